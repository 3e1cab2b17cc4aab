/** How much of a group or a configuration is to be chosen. It may be that of a menu's main product. */
import type { GroupNode } from '@/domain/catalog/productCatalog';
import type { ProductConfiguration } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { boundPerQuantity, getGroupSum, productIdOf } from '@/domain/selections/choices';
import type { Lack } from '@/domain/selections/lacks';
import { getGroupMaximumQuantityInfo, getGroupMinimumQuantityInfo } from '@/domain/selections/validation';
import { danishOr } from '@/services/i18n';
import { findChoices } from './chosen';
import { dishOf } from './productGroupHelper';
import type { ConfiguredUnit } from './useConfiguredUnits';

export type Asked = Pick<GroupNode, 'id' | 'options'> | Pick<ProductConfiguration, 'id' | 'options'>;

/** "Vælg minimum 1 stk. Vælg maximum 3 stk." */
export function termsOf(asked: Asked, selection: ProductSelectionData): string {
  const question = { group: asked, productSelection: selection };
  const danish = [getGroupMinimumQuantityInfo(question), getGroupMaximumQuantityInfo(question)];
  const { minQuantity, maxQuantity } = asked.options ?? {};
  const [least, most] = [minQuantity, maxQuantity].map((bound) => boundPerQuantity(bound, asked, selection));
  const english =
    least === most
      ? [least && `Choose ${least}.`]
      : [least && `Choose at least ${least}.`, most && `Choose at most ${most}.`];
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

/** "Bolle: Vælg 1 stk." Some groups have a heading in place of a name. */
export function describeLack(
  { id, name, sentence }: Lack,
  { product, selection }: Pick<ConfiguredUnit, 'product' | 'selection'>,
): string {
  const asked = [product, dishOf(product)]
    .flatMap(({ configurations = [], groups = [] }): Asked[] => [...groups, ...configurations])
    .find((one) => one.id === id);
  const title = name || String((asked?.options as GroupNode['options'] | undefined)?.['description'] ?? '');
  const terms = danishOr(sentence, asked ? termsOf(asked, selection) : 'Please choose more.');
  return [title, terms].filter(Boolean).join(': ');
}
