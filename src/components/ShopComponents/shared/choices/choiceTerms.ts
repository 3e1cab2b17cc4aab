/** How much of a group or a configuration is to be chosen. It may be that of a menu's main product. */
import type { GroupNode } from '@/domain/catalog/productCatalog';
import { leastOf } from '@/domain/catalog/questions';
import type { ProductSelectionData } from '@/domain/records/selection';
import { boundPerQuantity, getGroupSum, productIdOf } from '@/domain/selections/choices';
import type { Bounded } from '@/domain/selections/choices';
import { tellBound, unitOf } from '@/domain/selections/lacks';
import type { Lack } from '@/domain/selections/lacks';
import { danishOr } from '@/services/i18n';
import { findChoices } from './chosen';
import type { ConfiguredUnit } from './useConfiguredUnits';

/** "Vælg minimum 1 stk. Vælg maximum 3 stk." */
export function termsOf(asked: Bounded, selection: ProductSelectionData): string {
  const unit = unitOf(asked);
  const danish = (['minQuantity', 'maxQuantity'] as const).map((bound) => tellBound(bound, asked, selection, unit));
  const bounds = [leastOf(asked), asked.options?.maxQuantity];
  const [least, most] = bounds.map((bound) => boundPerQuantity(bound, asked, selection));
  const kinds = unit === 'slags' ? ' different ones' : '';
  const english =
    least === most
      ? [least && `Choose ${least}${kinds}.`]
      : [least && `Choose at least ${least}${kinds}.`, most && `Choose at most ${most}${kinds}.`];
  return [...new Set<unknown>(danishOr(danish, english))].filter(Boolean).join(' ');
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
