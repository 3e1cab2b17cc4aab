/** What is chosen in a group or a configuration, be it the product's own or that of a menu's main product. */
import type { Choice, NestedSelection, ProductSelectionData } from '@/domain/records/selection';
import { findGroupSelection, productIdOf } from '@/domain/selections/choices';

const withMainProducts = (selection: ProductSelectionData): Pick<NestedSelection, 'groups' | 'configurations'>[] => [
  selection,
  ...(selection.groups ?? [])
    .flatMap(({ selectedProducts }) => selectedProducts)
    .filter((choice) => typeof choice !== 'string'),
];

/** Nothing for a group that the selection has no place for. */
export const findChoices = (selection: ProductSelectionData, groupId: string): Choice[] | undefined => {
  const entries = withMainProducts(selection).map((one) => findGroupSelection(one, groupId));
  return entries.find(Boolean)?.selectedProducts;
};

export const chosenIds = (selection: ProductSelectionData, groupId: string): string[] =>
  (findChoices(selection, groupId) ?? []).map(productIdOf);

/** Units by product id. A choice without an amount is one unit. */
export const chosenAmounts = (selection: ProductSelectionData, groupId: string): Record<string, number> =>
  Object.fromEntries(
    (findChoices(selection, groupId) ?? []).map((choice) => [
      productIdOf(choice),
      typeof choice === 'string' ? 1 : (choice.quantity ?? 0),
    ]),
  );

export const chosenOptions = (selection: ProductSelectionData, configurationId: string): number[] => {
  const value = withMainProducts(selection)
    .flatMap(({ configurations }) => configurations ?? [])
    .find((entry) => entry.configurationId === configurationId)?.selectedValue;
  return Array.isArray(value) ? value : typeof value === 'number' ? [value] : [];
};

/** The same text in whichever order the choices were made: what was taken off and put back again is no change. */
export const choicesAsText = (chosen: unknown): string =>
  JSON.stringify(chosen, (_name, value: unknown) => (Array.isArray(value) ? value.map(choicesAsText).sort() : value));
