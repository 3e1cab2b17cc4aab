/** What staff choose of a product for a customer. A change gives a new selection; the one before it stays as it was. */
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { hasBoxes, isNeeded } from '@/domain/catalog/questions';
import { isForSale } from '@/domain/catalog/soldOut';
import type { ConfigurationOption, ProductConfiguration, ProductGroupRecord } from '@/domain/records/catalog';
import type { Choice, ConfigurationSelection, ProductSelectionData } from '@/domain/records/selection';
import { findGroupSelection, productIdOf } from '@/domain/selections/choices';
import { createFromProduct } from '@/domain/selections/createSelection';
import type { CreateSelectionOptions } from '@/domain/selections/createSelection';
import { countsInGroups } from '@/domain/selections/lacksForStaff';
import { changeGroupProductSelection, changeMainSelection } from '@/domain/selections/selectionEditor';

type Group = Pick<ProductGroupRecord, 'id' | 'appearance' | 'options' | 'products'>;
type Configuration = Pick<ProductConfiguration, 'id' | 'options'>;
type Value = ConfigurationSelection['selectedValue'];

/** There is none of it before something is chosen in its groups: nothing there is usual. */
export const beginsInGroups = (product: Pick<ProductNode, 'options' | 'groups'>): boolean =>
  countsInGroups(product) ||
  (!!product.options?.noMainProduct &&
    !product.groups?.some((group) => isNeeded(group) || group.options?.defaultSelected));

/** By its id, or where it has none by its place. */
export const valueOf = (option: ConfigurationOption, position: number): number | string => option.id ?? position;

/** One unit with the usual choices; where something must be chosen and nothing is usual, the first. */
export function createUnit(product: ProductNode, options?: CreateSelectionOptions): ProductSelectionData {
  const configurations = product.configurations?.map((configuration) => {
    const { defaultSelected, defaultSelectedArray } = configuration.options ?? {};
    const isOpen = defaultSelected == null && !defaultSelectedArray && !hasBoxes(configuration);
    return isOpen && configuration.options?.options
      ? { ...configuration, options: { ...configuration.options, defaultSelected: 0 } }
      : configuration;
  });
  const selection = createFromProduct({ ...product, configurations }, options);
  return countsInGroups(product) ? selection : { ...withNeeded(selection, product), quantity: 1 };
}

/** A dish has all its parts, also where staff order it although one of them is sold out. */
function withNeeded(selection: ProductSelectionData, product: ProductNode): ProductSelectionData {
  const groups = selection.groups?.map((entry) => {
    const group = product.groups!.find(({ id }) => id === entry.groupId)!;
    const { appearance, options, products } = group;
    const usual = products.find(({ id }) => id === options?.defaultSelected) ?? products.find(({ id }) => id);
    const needed = isNeeded(group) ? (products.find(isForSale) ?? usual) : undefined;
    const chosen = entry.selectedProducts.length || !needed ? entry.selectedProducts : [needed.id];
    return { ...entry, selectedProducts: appearance === 'amount' ? chosen.map(asAmount) : chosen };
  });
  return groups ? { ...selection, groups } : selection;
}

const asAmount = (choice: Choice): Choice => (typeof choice === 'string' ? { productId: choice, quantity: 1 } : choice);

/** Nothing of it is left to sell. */
export const isGone = (product: ProductNode, { quantity = 1, groups = [] }: ProductSelectionData): boolean =>
  quantity <= 0 ||
  (!!product.options?.noMainProduct && groups.every(({ selectedProducts }) => !selectedProducts.length));

export const chosenIn = (selection: ProductSelectionData | undefined, { id }: Pick<Group, 'id'>): string[] =>
  (selection && findGroupSelection(selection, id)?.selectedProducts.map(productIdOf)) ?? [];

export function amountIn(selection: ProductSelectionData | undefined, group: Pick<Group, 'id'>, id: string): number {
  const choices = (selection && findGroupSelection(selection, group.id)?.selectedProducts) ?? [];
  const choice = choices.find((one) => productIdOf(one) === id);
  return typeof choice === 'object' ? (choice.quantity ?? 0) : Number(choice !== undefined);
}

/** Sets what is chosen in a group, or with `quantity` the units of one product. */
export function choose(
  selection: ProductSelectionData,
  product: ProductNode,
  group: Group,
  choice: string | string[],
  quantity?: number,
): ProductSelectionData {
  const { groups = [] } = selection;
  const isKnown = !!findGroupSelection(selection, group.id);
  const entry = { groupId: group.id, selectedProducts: [], options: group.options };
  const complete = isKnown ? selection : { ...selection, groups: [...groups, entry] };
  return changeGroupProductSelection(complete, product, group, choice, quantity && Math.max(0, quantity));
}

export const toggled = <Entry>(entries: readonly Entry[], entry: Entry): Entry[] =>
  entries.includes(entry) ? entries.filter((one) => one !== entry) : [...entries, entry];

export const valueIn = (selection: ProductSelectionData | undefined, { id }: Pick<Configuration, 'id'>): Value =>
  selection?.configurations?.find(({ configurationId }) => configurationId === id)?.selectedValue;

/** Some groups belong to one option, such as the drinks of the large menu: they come and go with it. */
export function configure(
  selection: ProductSelectionData,
  product: ProductNode,
  { id }: Pick<Configuration, 'id'>,
  selectedValue: Value,
): ProductSelectionData {
  const others = (selection.configurations ?? []).filter(({ configurationId }) => configurationId !== id);
  const places = product.configurations?.map((configuration) => configuration.id) ?? [];
  const configurations = [...others, { configurationId: id, selectedValue }].sort(
    (one, other) => places.indexOf(one.configurationId) - places.indexOf(other.configurationId),
  );
  const changed = { ...selection, configurations };
  if (typeof selectedValue !== 'number') return changed;
  const sized = changeMainSelection(changed, product, id, selectedValue);
  return countsInGroups(product) ? sized : withNeeded(sized, product);
}
