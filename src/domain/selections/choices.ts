/** What a selection holds, counted. */
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { Choice, GroupSelection, ProductSelectionData } from '@/domain/records/selection';

export interface GroupQuestion {
  group: ProductGroupRecord;
  product: ProductRecord;
  productSelection: ProductSelectionData;
}

export const productIdOf = (choice: Choice): string => (typeof choice === 'string' ? choice : choice.productId);

const sumQuantities = (choices: readonly Choice[] = []): number =>
  choices.reduce((sum, choice) => sum + (typeof choice === 'string' ? 0 : (choice.quantity ?? 0)), 0);

export const findGroupSelection = (
  { groups }: Pick<ProductSelectionData, 'groups'>,
  groupId: string,
): GroupSelection | undefined => groups?.find((entry) => entry.groupId === groupId);

/** The units of a selection, which some products count in the choices of their groups. */
export const extractQuantityFromProductSelection = ({ quantity, groups }: ProductSelectionData): number =>
  quantity ?? (groups ?? []).reduce((sum, { selectedProducts }) => sum + sumQuantities(selectedProducts), 0);

/** How much was chosen in a group: units where the group counts them, else products. */
export const getGroupSum = ({
  product,
  selectedGroup,
  group,
}: {
  product: ProductRecord;
  selectedGroup: Pick<GroupSelection, 'selectedProducts'>;
  group: ProductGroupRecord;
}): number =>
  product.options?.useProductsInGroup || group.options?.countPerAmount
    ? sumQuantities(selectedGroup.selectedProducts)
    : selectedGroup.selectedProducts.length;

/** A group may ask for its minimum and maximum once for each unit of the product. */
export const boundPerQuantity = (
  bound: number | undefined,
  { options }: { options?: ProductGroupRecord['options'] | ProductConfiguration['options'] },
  { quantity }: ProductSelectionData,
): number | undefined => (bound && options?.groupQuantityPerProductQuantity && quantity ? bound * quantity : bound);

export const getFreeQuantityFulfilled = ({ group, product, productSelection }: GroupQuestion): boolean => {
  const selectedGroup = findGroupSelection(productSelection, group.id);
  const { freeQuantity } = group.options ?? {};
  if (!selectedGroup || productSelection.quantity === undefined || !freeQuantity) return false;
  return getGroupSum({ product, selectedGroup, group }) >= freeQuantity;
};

export const getMaxQuantityFulfilled = ({ group, product, productSelection }: GroupQuestion): boolean => {
  const selectedGroup = findGroupSelection(productSelection, group.id);
  const maximum = boundPerQuantity(group.options?.maxQuantity, group, productSelection);
  return Boolean(selectedGroup && maximum && getGroupSum({ product, selectedGroup, group }) >= maximum);
};

/** Sets the quantity of the selection itself. True when it fell below the product's minimum: the line is to go. */
export const ChangeQuantity = (
  selection: Pick<ProductSelectionData, 'quantity'>,
  product: Pick<ProductRecord, 'minQuantity'>,
  quantity: number,
): boolean => {
  const minimum = product.minQuantity ?? 0;
  const isIncrease = quantity > (selection.quantity ?? 0);
  const isGone = !isIncrease && quantity < minimum && minimum > 1;
  selection.quantity = isGone ? 0 : isIncrease ? Math.max(quantity, minimum) : quantity;
  return isGone;
};

export const changeQuantity = <Selection extends Pick<ProductSelectionData, 'quantity'>>(
  selection: Selection,
  product: Pick<ProductRecord, 'minQuantity'>,
  quantity: number,
): Selection => {
  ChangeQuantity(selection, product, quantity);
  return selection;
};
