/** The groups of a menu. One of them holds its main product, such as the burger, which has choices of its own. */
import type { GroupNode, ProductNode } from '@/domain/catalog/productCatalog';
import { conditionOf, isOffered } from '@/domain/catalog/questions';
import { isQuestion } from '@/domain/catalog/soldOut';
import type { ProductSelectionData } from '@/domain/records/selection';
import { isMenu } from '@/domain/tiles/tileItems';

export const isMainProductGroup = ({ appearance }: Pick<GroupNode, 'appearance'>): boolean => appearance === 'single';

export const getSubProduct = (group: GroupNode): ProductNode | undefined => {
  if (!isMainProductGroup(group)) return undefined;
  const { options, products } = group;
  return products.find(({ id }) => id === options?.defaultSelected) ?? products[0];
};

export const findMainProduct = (product: ProductNode): ProductNode | undefined => {
  const group = product.groups?.find(isMainProductGroup);
  return group && getSubProduct(group);
};

/** The product whose ingredients, breads and extras are chosen: itself, or the main product of a menu. */
export const dishOf = (product: ProductNode): ProductNode => (isMenu(product) && findMainProduct(product)) || product;

/** A menu always has one product of it, such as its drink. */
export const isPartOfMenu = ({ appearance, options }: Pick<GroupNode, 'appearance' | 'options'>): boolean =>
  appearance === 'checklist' && !options.allowMultipleSelection;

/** A menu may ask something itself, before its dish does. */
export const listQuestions = (product: ProductNode): GroupNode[] =>
  [...new Set([product, dishOf(product)])].flatMap(({ groups = [] }) => groups).filter(isQuestion);

const isTile = ({ options }: Pick<GroupNode, 'options'>): boolean => options?.['appearanceType'] === 'tile';
const isHidden = ({ options }: Pick<GroupNode, 'options'>): boolean => options?.['isHidden'] === true;

/** Groups that stand beside the sizes. */
export const listTileGroups = ({ groups = [] }: ProductNode): GroupNode[] =>
  groups.filter((group) => isTile(group) && !isHidden(group));

type Condition = ReturnType<typeof conditionOf> & { deliveryMethodIndex?: unknown[] };

/** The other groups that belong to the chosen size. Some are for some delivery methods only, where there is a choice. */
export const listOtherGroups = (
  { groups = [] }: ProductNode,
  selection: ProductSelectionData,
  delivery?: { choice: unknown },
): GroupNode[] => {
  const isShown = (group: GroupNode): boolean => {
    if (isTile(group) || isHidden(group) || !isOffered(group, selection)) return false;
    const deliveryMethods = delivery && (conditionOf(group) as Condition | undefined)?.deliveryMethodIndex;
    return !deliveryMethods || deliveryMethods.includes(delivery.choice);
  };
  const position = ({ options }: GroupNode): number => parseInt(String(options?.position), 10);
  return groups.filter(isShown).sort((one, two) => position(one) - position(two) || 0);
};
