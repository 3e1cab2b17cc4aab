/** What staff have switched off since it was chosen. */
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { isExcludedFrom, isGroupSoldOut, isProductDisabled } from '@/domain/catalog/soldOut';
import type { GroupSelection, ProductSelectionData } from '@/domain/records/selection';
import { productIdOf } from './choices';
import { createNestedSelection } from './menuSelection';
import type { Choices } from './menuSelection';
import { productsAndQuantities } from './orderProducts';

/**
 * The dishes themselves, and everything that was chosen with them, each once. The order may go to another shop than the
 * one that the catalog is for.
 */
export function listSwitchedOff(
  { mapperWithDisabled: { productMap } }: ProductCatalog,
  selections: readonly ProductSelectionData[],
  shopId?: string,
): ProductNode[] {
  const ids = new Set(productsAndQuantities(selections).map(({ productId }) => productId));
  return [...ids]
    .flatMap((id) => productMap[id] ?? [])
    .filter((product) => isProductDisabled(product) || isExcludedFrom(shopId, product));
}

/**
 * Leaves out what its groups don't sell any more, to be chosen anew. A menu is then built around the dish that it has by
 * now; what nothing can take the place of stays. A selection that loses nothing comes back as it is.
 */
export function withoutSwitchedOff<Selection extends Choices>(
  selection: Selection,
  dish: Pick<ProductNode, 'groups' | 'options'>,
): Selection {
  const strip = (entry: GroupSelection): GroupSelection => {
    const group = dish.groups?.find(({ id }) => id === entry.groupId);
    if (!group) return entry;
    const isKept = isGroupSoldOut(group, dish);
    const main = group.appearance === 'single' && group.products.find(({ id }) => id === group.options.defaultSelected);
    const selectedProducts = entry.selectedProducts.flatMap((choice) => {
      const product = group.products.find(({ id }) => id === productIdOf(choice));
      if (!isKept && (!product || isProductDisabled(product))) return main ? createNestedSelection(main) : [];
      return typeof choice === 'string' || !product ? choice : withoutSwitchedOff(choice, product);
    });
    const isSame = entry.selectedProducts.every((choice, index) => choice === selectedProducts[index]);
    return isSame ? entry : { ...entry, selectedProducts };
  };
  const groups = selection.groups?.map(strip);
  return groups?.some((entry, index) => entry !== selection.groups![index]) ? { ...selection, groups } : selection;
}
