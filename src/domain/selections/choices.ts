/** What a selection holds, counted. */
import { countsUnits } from '@/domain/catalog/soldOut';
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { Choice, GroupSelection, ProductSelectionData } from '@/domain/records/selection';

/** What the rules read of a selection, be it a dish or a part of a menu. */
export type Chosen = Pick<ProductSelectionData, 'quantity' | 'groups' | 'configurations'>;

export interface GroupQuestion<Selection extends Chosen = Chosen> {
  group: ProductGroupRecord;
  product: ProductRecord;
  productSelection: Selection;
}

/** A group, or a configuration, which has the same bounds. */
export interface Bounded {
  appearance?: string;
  options?: ProductGroupRecord['options'] | ProductConfiguration['options'];
}

export const productIdOf = (choice: Choice): string => (typeof choice === 'string' ? choice : choice.productId);

/** What is ticked has no number: it is one unit. */
const sumQuantities = (choices: readonly Choice[] = []): number =>
  choices.reduce((sum, choice) => sum + (typeof choice === 'string' ? 1 : (choice.quantity ?? 1)), 0);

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
  countsUnits(group, product) ? sumQuantities(selectedGroup.selectedProducts) : selectedGroup.selectedProducts.length;

/**
 * A group may ask for its minimum and maximum once for each unit of the product. Who ticks products does so for all units
 * at once.
 */
export const boundPerQuantity = (
  bound: number | undefined,
  { appearance, options }: Bounded,
  { quantity }: Chosen,
): number | undefined =>
  bound && appearance === 'amount' && options?.groupQuantityPerProductQuantity && quantity ? bound * quantity : bound;

const hasGroupPerUnit = ({ groups }: Pick<ProductRecord, 'groups'>): boolean =>
  groups?.some(({ appearance, options }) => appearance === 'amount' && options?.groupQuantityPerProductQuantity) ??
  false;

/** Another number of such a dish, or of a menu that is built around it, wants other choices. */
export const asksPerUnit = (product: Pick<ProductRecord, 'groups'>): boolean =>
  [product, ...(product.groups ?? []).flatMap(mainDishes)].some(hasGroupPerUnit);
const mainDishes = ({ appearance, products }: ProductGroupRecord) =>
  appearance === 'single' ? (products as ProductRecord[]) : [];

/** Customers change the number in the basket, too. */
export const isCountedInBasket = (product: Pick<ProductRecord, 'groups' | 'options'>): boolean =>
  product.options?.['editableOnCheckout'] !== false && !asksPerUnit(product);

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

/** More of one dish in a line is a slip, such as a telephone number, and takes pages minutes to price. */
export const largestQuantity = 999;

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
