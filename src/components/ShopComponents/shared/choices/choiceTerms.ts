/** How much of a group or a configuration is to be chosen. It may be that of a menu's main product. */
import type { GroupNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { boundPerQuantity, getGroupSum, productIdOf } from '@/domain/selections/choices';
import type { Bounded } from '@/domain/selections/choices';
import { describeBound, tellBound, unitOf } from '@/domain/selections/lacks';
import type { Lack, TermWords } from '@/domain/selections/lacks';
import { danishOr } from '@/services/i18n';
import { findChoices } from './chosen';
import type { ConfiguredUnit } from './useConfiguredUnits';

const kinds = (unit?: string) => (unit === 'slags' ? ' different ones' : '');
const english: TermWords = {
  minQuantity: (bound, unit) => `Choose at least ${bound}${kinds(unit)}.`,
  maxQuantity: (bound, unit) => `Choose at most ${bound}${kinds(unit)}.`,
  exactly: (bound, unit) => `Choose ${bound}${kinds(unit)}.`,
};

/** "Vælg minimum 1 stk. Vælg maximum 3 stk." */
export function termsOf(asked: Bounded, selection: ProductSelectionData): string {
  const unit = unitOf(asked);
  const terms = (['minQuantity', 'maxQuantity'] as const).map((bound) =>
    danishOr(tellBound(bound, asked, selection, unit), describeBound(bound, asked, selection, unit, english)),
  );
  return [...new Set(terms)].filter(Boolean).join(' ');
}

/** One more of the product fits into what the group may have. */
export function hasRoomFor(
  productId: string,
  group: GroupNode,
  { product, selection }: Pick<ConfiguredUnit, 'product' | 'selection'>,
): boolean {
  const maximum = boundPerQuantity(group.options.maxQuantity, group, selection);
  if (!maximum) return true;
  const choices = findChoices(selection, group.id) ?? [];
  const before = choices.find((choice) => productIdOf(choice) === productId);
  const quantity = 1 + (typeof before === 'string' ? 1 : (before?.quantity ?? 0));
  const more = group.appearance === 'amount' ? { productId, quantity } : productId;
  const selectedProducts = [...choices.filter((choice) => choice !== before), more];
  return getGroupSum({ product, selectedGroup: { selectedProducts }, group }) <= maximum;
}

/** "Bolle: Vælg 1 stk." */
export function describeLack({ asked, name, sentence }: Lack, selection: ProductSelectionData): string {
  const english = (asked && termsOf(asked, selection)) || 'Please choose again.';
  return [name, danishOr(sentence, english)].filter(Boolean).join(': ');
}
