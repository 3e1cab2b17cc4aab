/** Changes of a product selection. Each gives a new selection; the one it is given stays as it is. */
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { isOffered } from '@/domain/catalog/questions';
import type { ProductGroupRecord } from '@/domain/records/catalog';
import type {
  Choice,
  ConfigurationSelection,
  GroupSelection,
  NestedSelection,
  ProductSelectionData,
} from '@/domain/records/selection';
import { findGroupSelection, productIdOf } from './choices';
import { selectDefault } from './createSelection';
import { createNestedSelection, findMainGroup, replaceChoices } from './menuSelection';
import type { Choices } from './menuSelection';

type WithId = { id: string };

const isAmountGroup = (group?: Pick<ProductGroupRecord, 'appearance'>): boolean => group?.appearance === 'amount';
const replaceValue = <Selection extends Choices>(
  selection: Selection,
  configurationId: string,
  selectedValue: ConfigurationSelection['selectedValue'],
): Selection => ({
  ...selection,
  configurations: selection.configurations?.map((entry) =>
    entry.configurationId === configurationId ? { ...entry, selectedValue } : entry,
  ),
});

/**
 * Chooses an option of a tile configuration, such as the size. Of the groups that belong to its options, only those of
 * this one stay or come; what was chosen before moves into a new group that offers the same products.
 */
export const changeMainSelection = (
  selection: ProductSelectionData,
  product: ProductNode,
  configurationId: string,
  optionIndex: number,
): ProductSelectionData => {
  if (!selection.configurations?.some((entry) => entry.configurationId === configurationId)) return selection;
  const chosenLists = (selection.groups ?? []).map(({ groupId, selectedProducts }) =>
    isAmountGroup(product.groups?.find(({ id }) => id === groupId))
      ? selectedProducts.map(toAmount)
      : selectedProducts.map(productIdOf),
  );

  const createEntry = (group: ProductGroupRecord): GroupSelection => {
    const offered = new Set(group.products.map(({ id }) => id));
    const belongs = (choice: Choice): boolean =>
      isAmountGroup(group) === (typeof choice !== 'string') && offered.has(productIdOf(choice));
    const carriedOver = chosenLists.find((choices) => choices.length && choices.every(belongs));
    const entry = selectDefault(group);
    return carriedOver ? { ...entry, selectedProducts: carriedOver } : entry;
  };

  const changed = replaceValue(selection, configurationId, optionIndex);
  const groups = (product.groups ?? []).filter((group) => isOffered(group, changed));
  return {
    ...changed,
    groups: groups.map((group) => findGroupSelection(selection, group.id) ?? createEntry(group)),
  };
};

const toAmount = (choice: Choice): NestedSelection =>
  typeof choice === 'string'
    ? { productId: choice, quantity: 1 }
    : { productId: choice.productId, quantity: choice.quantity };

/** A default choice is a bare id: it counts as one unit as soon as the group counts units. */
const setAmount = (choices: Choice[], productId: string, quantity: number): Choice[] => {
  if (quantity < 0) return choices;
  const amounts = choices.map((choice) => (typeof choice === 'string' ? toAmount(choice) : choice));
  if (quantity === 0) return amounts.filter((choice) => choice.productId !== productId);
  return amounts.some((choice) => choice.productId === productId)
    ? amounts.map((choice) => (choice.productId === productId ? { ...choice, quantity } : choice))
    : [...amounts, { productId, quantity }];
};

/** A menu may name its main product by a bare id, which has no choices yet. */
const openChoice = (product: ProductNode, groupId: string, choice: Choice): NestedSelection | undefined => {
  if (typeof choice !== 'string') return choice;
  const mainGroup = findMainGroup(product);
  const main = mainGroup?.id === groupId && mainGroup.products.find(({ id }) => id === choice);
  return main ? createNestedSelection(main) : undefined;
};

/** Changes the selection itself or, where a group or configuration is its main product's, the selection of that. */
const changeWhereItBelongs = (
  selection: ProductSelectionData,
  product: ProductNode,
  holds: (choices: Choices) => boolean,
  change: <Selection extends Choices>(selection: Selection) => Selection,
): ProductSelectionData => {
  if (holds(selection)) return change(selection);
  for (const { groupId, selectedProducts } of selection.groups ?? []) {
    for (const choice of selectedProducts) {
      const nested = openChoice(product, groupId, choice);
      if (!nested || !holds(nested)) continue;
      return replaceChoices(selection, groupId, (choices) =>
        choices.map((one) => (one === choice ? change(nested) : one)),
      );
    }
  }
  return selection;
};

/**
 * Sets what is chosen in a group; with a quantity the units of one product, where 0 removes it. The group may be the
 * product's own or that of a menu's main product.
 */
export const changeGroupProductSelection = (
  selection: ProductSelectionData,
  product: ProductNode,
  group: WithId,
  choice: string | string[],
  quantity?: number,
): ProductSelectionData =>
  changeWhereItBelongs(
    selection,
    product,
    (choices) => Boolean(findGroupSelection(choices, group.id)),
    (choices) =>
      replaceChoices(choices, group.id, (chosen) =>
        quantity === undefined ? [choice].flat() : setAmount(chosen, String(choice), quantity),
      ),
  );

/** For callers outside: the same as `changeGroupProductSelection` without a quantity. */
export const changeSubGroupProductSelection = (
  selection: ProductSelectionData,
  product: ProductNode,
  group: WithId,
  productIds: string[],
): ProductSelectionData => changeGroupProductSelection(selection, product, group, productIds);

/** Sets the ticked options of a check list, which may be the product's own or that of a menu's main product. */
export const changeConfigSelection = (
  selection: ProductSelectionData,
  product: ProductNode,
  configuration: WithId,
  optionIndexes: number[],
): ProductSelectionData =>
  changeWhereItBelongs(
    selection,
    product,
    ({ configurations }) => Boolean(configurations?.some((entry) => entry.configurationId === configuration.id)),
    (choices) => replaceValue(choices, configuration.id, [...optionIndexes]),
  );
