import { computed, shallowRef } from 'vue';
import type { ComputedRef, ShallowRef } from 'vue';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { lacksOf } from '@/domain/selections/lacks';
import type { Lack } from '@/domain/selections/lacks';
import {
  changeConfigSelection,
  changeGroupProductSelection,
  changeMainSelection,
} from '@/domain/selections/selectionEditor';
import { describeLack } from './choiceTerms';

type WithId = { id: string };

/** One unit of a product under configuration: what is chosen of it, and the ways to change that. */
export interface ConfiguredUnit {
  readonly product: ProductNode;
  readonly selection: ProductSelectionData;
  /** What keeps it out of an order, in the order in which the dish asks. */
  readonly lacks: readonly Lack[];
  /** Of these, what the customer was led to last: another record each time, and nothing once it has its answer. */
  readonly reminder: Lack | undefined;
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
  /** Leads to the first thing that any unit lacks, or to the first that is due. Nothing where there is none. */
  remind: (isDue?: (lack: Lack) => boolean) => Lack | undefined;
  /** What the customer was led to last, in words. */
  readonly missing: ComputedRef<string | undefined>;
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
    // Taken back later, the answer is asked for with the next press.
    if (!missing.value) reminded.value = undefined;
    onChange?.(index);
  }

  const reminded = shallowRef<{ unitId: string | undefined; lack: Lack }>();
  function remind(isDue: (lack: Lack) => boolean = () => true): Lack | undefined {
    const unit = units.value.find(({ lacks }) => lacks.some(isDue));
    reminded.value = unit && { unitId: unit.selection.productSelectionId, lack: { ...unit.lacks.find(isDue)! } };
    return reminded.value?.lack;
  }

  const createUnit = (selection: ProductSelectionData): ConfiguredUnit => {
    const id = selection.productSelectionId;
    const lacks = computed(() => lacksOf(product(), selection));
    return {
      selection,
      get product() {
        return product();
      },
      get lacks() {
        return lacks.value;
      },
      get reminder() {
        const { unitId, lack } = reminded.value ?? {};
        return unitId === id && lacks.value.some((one) => one.id === lack!.id) ? lack : undefined;
      },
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
  const missing = computed(() => {
    const unit = units.value.find(({ reminder }) => reminder);
    const lack = unit?.lacks.find(({ id }) => id === unit.reminder!.id);
    return lack && describeLack(lack, unit!.selection);
  });
  return {
    productSelections,
    units,
    remind,
    missing,
    replaceUnits(selections) {
      productSelections.value = selections.map(complete);
      reminded.value = undefined;
    },
  };
}
