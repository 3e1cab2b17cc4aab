import { i18n } from '@/services/i18n';

const memberships = ['VorlenPlusForEmployees', 'VorlenPlusBasic', 'VorlenPlusExclusive', 'VorlenPlusPremium'];
const others: Record<string, string> = { 'Total Discount': 'totalDiscount', FreeMeal: 'freeMeal' };
const freeMealRule = 'FreeMeal:';

const keyOf = (tag: string): string => tag.charAt(0).toLowerCase() + tag.slice(1);

/**
 * The text for a tag of the discount line. `label` is the line's first tag, which names the discount; `keys` is where the
 * template has its texts.
 */
export function discountTagText(keys: string, tag: string, label = ''): string {
  const text = (key: string) => i18n.t(`${keys}.${key}`);
  if (memberships.includes(tag)) return text(keyOf(tag));
  if (tag in others) return text(others[tag]!);
  if (tag === 'Voucher') return 'Campaign code';
  if (tag !== 'DiscountCapped') return '';
  if (memberships.includes(label)) return text(`${keyOf(label)}Message`);
  if (label.startsWith(freeMealRule)) return `${label.slice(freeMealRule.length)} price rule applied`;
  return text('discountCapped');
}
