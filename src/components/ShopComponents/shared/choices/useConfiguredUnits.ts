import { computed, shallowRef } from 'vue';
import type { ComputedRef, ShallowRef } from 'vue';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import {
  changeConfigSelection,
  changeGroupProductSelection,
  changeMainSelection,
} from '@/domain/selections/selectionEditor';

type WithId = { id: string };

/** One unit of a product under configuration: what is chosen of it, and the ways to change that. */
export interface ConfiguredUnit {
  readonly selection: ProductSelectionData;
  /** Takes an option of a configuration, such as the size, or a product of a group that is shown in the same way. */
  changeMainSelection: (id: string, choice: number | string) => void;
  /** Takes a product, a list of them, or an amount of one. The group may belong to a menu's main product. */
  changeGroupProductSelection: (group: WithId, choice: string | string[], quantity?: number) => void;
  /** Keeps these ingredients. */
  changeConfigSelection: (configuration: WithId, optionIndexes: number[]) => void;
}

export interface ConfiguredUnits {
  readonly productSelections: Readonly<ShallowRef<ProductSelectionData[]>>;
  readonly units: ComputedRef<ConfiguredUnit[]>;
  /** Adds units or takes them away. */
  replaceUnits: (selections: ProductSelectionData[]) => void;
}

interface Options {
  /** Chooses what a unit cannot do without. One that lacks nothing comes back as it is. */
  complete?: (selection: ProductSelectionData) => ProductSelectionData;
  /** Told which unit the customer has changed. */
  onChange?: (index: number) => void;
}

/** The working copy of a product's selections. The basket knows nothing of it until somebody writes it there. */
export function useConfiguredUnits(
  product: () => ProductNode,
  { complete = (selection) => selection, onChange }: Options = {},
): ConfiguredUnits {
  const productSelections = shallowRef<ProductSelectionData[]>([]);

  function change(id: string, edit: (selection: ProductSelectionData) => ProductSelectionData): void {
    const before = productSelections.value;
    const index = before.findIndex(({ productSelectionId }) => productSelectionId === id);
    const edited = before[index] && edit(before[index]);
    if (!edited || edited === before[index]) return;
    productSelections.value = before.map((selection, position) => (position === index ? complete(edited) : selection));
    onChange?.(index);
  }

  const createUnit = (selection: ProductSelectionData): ConfiguredUnit => {
    const id = selection.productSelectionId;
    return {
      selection,
      changeMainSelection: (mainId, choice) =>
        change(id, (unit) =>
          typeof choice === 'number'
            ? changeMainSelection(unit, product(), mainId, choice)
            : changeGroupProductSelection(unit, product(), { id: mainId }, choice),
        ),
      changeGroupProductSelection: (group, choice, quantity) =>
        change(id, (unit) => changeGroupProductSelection(unit, product(), group, choice, quantity)),
      changeConfigSelection: (configuration, optionIndexes) =>
        change(id, (unit) => changeConfigSelection(unit, product(), configuration, optionIndexes)),
    };
  };

  // Units that stay as they are remain the same objects, so that only the changed one is drawn anew.
  const known = new WeakMap<ProductSelectionData, ConfiguredUnit>();
  const units = computed(() =>
    productSelections.value.map((selection) => {
      const unit = known.get(selection) ?? createUnit(selection);
      known.set(selection, unit);
      return unit;
    }),
  );
  return {
    productSelections,
    units,
    replaceUnits: (selections) => void (productSelections.value = selections.map(complete)),
  };
}
