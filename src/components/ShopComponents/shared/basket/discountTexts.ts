import type { NamesIn } from '@/services/i18n';

/** Tags and the names of their texts. */
const memberships = {
  VorlenPlusForEmployees: 'vorlenPlusForEmployees',
  VorlenPlusBasic: 'vorlenPlusBasic',
  VorlenPlusExclusive: 'vorlenPlusExclusive',
  VorlenPlusPremium: 'vorlenPlusPremium',
} as const;
const names = { ...memberships, 'Total Discount': 'totalDiscount', FreeMeal: 'freeMeal' } as const;
const isIn = <Table extends object>(table: Table, tag: PropertyKey): tag is keyof Table => Object.hasOwn(table, tag);
const freeMealRule = 'FreeMeal:';

type Name = NamesIn<`shopComponents.${'gt2' | 'gt3'}.shoppingCart.orderDiscount`>;

/**
 * The text for a tag of the discount line. `label` is the line's first tag, which names the discount; `text` gives the
 * template's own.
 */
export function discountTagText(text: (name: Name) => string, tag: string, label = ''): string {
  if (isIn(names, tag)) return text(names[tag]);
  if (tag === 'Voucher') return 'Campaign code';
  if (tag !== 'DiscountCapped') return '';
  if (isIn(memberships, label)) return text(`${memberships[label]}Message`);
  if (label.startsWith(freeMealRule)) return `${label.slice(freeMealRule.length)} price rule applied`;
  return text('discountCapped');
}
