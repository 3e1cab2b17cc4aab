/** A menu in the basket: its main product has choices of its own. */
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { includedIn } from '@/domain/catalog/productPrice';
import { isQuestion } from '@/domain/catalog/soldOut';
import type { Choice, NestedSelection, ProductSelectionData } from '@/domain/records/selection';
import { changeQuantity, findGroupSelection } from './choices';
import { createFromProduct, selectDefault, type CreateSelectionOptions } from './createSelection';

export type Choices = Pick<NestedSelection, 'groups' | 'configurations'>;

export const findMainGroup = (product: ProductNode) =>
  product.groups?.find(({ appearance }) => appearance === 'single');

export const replaceChoices = <Selection extends Choices>(
  selection: Selection,
  groupId: string,
  change: (choices: Choice[]) => Choice[],
): Selection => ({
  ...selection,
  groups: selection.groups?.map((entry) =>
    entry.groupId === groupId ? { ...entry, selectedProducts: change(entry.selectedProducts ?? []) } : entry,
  ),
});

/** Without a quantity of its own, the main product follows the menu. */
export const createNestedSelection = (product: ProductNode): NestedSelection => {
  const { groups, configurations } = createFromProduct(product);
  return { productId: product.id, groups, configurations };
};

/** One unit as it is sold to whoever changes nothing: of a menu's dish, only the bread is chosen. */
export const createUsual = (product: ProductNode): ProductSelectionData => {
  const selection = { ...createFromProduct(product), quantity: 1 };
  const mainGroup = findMainGroup(product);
  const dish = mainGroup && includedIn(mainGroup);
  const breads = dish?.groups?.filter(isQuestion).map(selectDefault);
  return breads?.length
    ? replaceChoices(selection, mainGroup!.id, () => [{ productId: dish!.id, groups: breads }])
    : selection;
};

/** One unit of a product; of a menu together with its main product, of which nothing is chosen yet. */
export const createCompositeSelectedProducts = (
  product: ProductNode,
  catalog: ProductCatalog,
  options?: CreateSelectionOptions,
): ProductSelectionData => {
  const selection = changeQuantity(createFromProduct(product, options), product, 1);
  const mainGroup = findMainGroup(catalog.getProduct(product.id, { includeDisabled: true }));
  if (!mainGroup || !findGroupSelection(selection, mainGroup.id)) return selection;
  return replaceChoices(selection, mainGroup.id, ([main, ...others]) => {
    if (!main) return others;
    const { id, groups = [], configurations = [] } = catalog.getProduct(main, { includeDisabled: true });
    const nested: NestedSelection = {
      productId: id,
      groups: groups.map((group) => ({ groupId: group.id, selectedProducts: [] })),
      configurations: configurations
        .filter(({ appearance }) => appearance === 'checklist')
        .map(({ id: configurationId, options }) => ({
          configurationId,
          selectedValue: [...(options?.defaultSelectedArray ?? [])],
        })),
    };
    return [...others, nested];
  });
};
