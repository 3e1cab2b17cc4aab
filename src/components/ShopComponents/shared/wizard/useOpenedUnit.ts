import { computed, ref, shallowRef, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { Category } from '@/domain/catalog/productCatalog';
import { isForSale } from '@/domain/catalog/soldOut';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import { copyObject } from '@/domain/values/values';
import { goTo, replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { choicesAsText } from '../choices/chosen';
import { useOfferedChoices } from '../choices/offeredChoices';
import { useConfiguredUnits } from '../choices/useConfiguredUnits';
import type { ConfiguredUnit, ConfiguredUnits } from '../choices/useConfiguredUnits';
import { withUsualChoices } from '../choices/usualChoices';
import { createTileItems } from '../tiles/catalogItems';
import { isEmptied } from './stepQuestions';
import type { AskedUnit } from './stepQuestions';
import { stepNamed, stepsOf } from './wizardSteps';
import type { WizardStep } from './wizardSteps';

/** What the route gives its screen. */
export interface WizardInput {
  categoryId: string;
  productId: string;
  /** The step, in lower case. */
  type: string;
  /** Which unit of the product is configured. */
  productSelectionId: string;
  /** As its tile has it, with the unit that the tile has begun. Whoever comes by address alone has none. */
  item?: CatalogTileItem;
  category?: Partial<Pick<Category, 'configurationSteps'>>;
}

/**
 * What the open unit is to the customer:
 * - looked at: the order is without it, and all that is chosen of it was chosen for them;
 * - wanted: the order is without it, but they have begun to choose, or said that it is to come along;
 * - ordered: the order has it like this;
 * - changed: the order has it with other choices;
 * - settled: it is where it is to be, or they have gone.
 */
export type UnitState = 'looked at' | 'wanted' | 'ordered' | 'changed' | 'settled';

/** Everything is there from the first moment that `isOpen`. */
export interface OpenedUnit {
  /** False when there is nothing to configure: the customer is then on the way to the category. */
  isOpen: ComputedRef<boolean>;
  item: ComputedRef<Pick<CatalogTileItem, 'product' | 'productPrice'>>;
  /** What is chosen of it, and the ways to change that. The basket knows nothing of it before the last step. */
  unit: ComputedRef<ConfiguredUnit>;
  state: ComputedRef<UnitState>;
  /** Holds from now on, whatever is chosen. */
  declare: (state: 'wanted' | 'settled') => void;
  /** As the basket shows it beside the wizard, be it sold out by now. Nothing for a new one. */
  earlier: ComputedRef<ProductSelectionData | undefined>;
  /** Whether the customer wants none of the extras that they were offered, once they said: the selection has no place for it. */
  isDeclined: Ref<boolean | undefined>;
  /** What the customer has to choose before the way goes on, once it was tried. */
  missing: ConfiguredUnits['missing'];
  steps: ComputedRef<readonly WizardStep[]>;
  step: ComputedRef<WizardStep | undefined>;
}

/** For the wizard alone. */
interface OpeningUnit extends OpenedUnit {
  asked: ComputedRef<AskedUnit>;
  remind: ConfiguredUnits['remind'];
  showCategory: (go?: typeof goTo) => Promise<void>;
}

/** The unit that a wizard's address names, for as long as it can be had and its line is not removed beside it. */
export function useOpenedUnit(input: Readonly<WizardInput>): OpeningUnit {
  const { dispatch, getters } = useStore();
  const opened = shallowRef<CatalogTileItem>();
  const item = computed(() => opened.value!);
  const offered = useOfferedChoices();
  const { missing, remind, replaceUnits, units } = useConfiguredUnits(() => item.value.product, {
    complete: (selection) => withUsualChoices(selection, item.value.product, offered.value),
  });
  const unit = computed(() => units.value[0]!);

  const asked = computed((): AskedUnit => {
    const { product } = item.value;
    const { lacks, selection } = unit.value;
    const { deliveryChoice } = getters.tenantSpecificData;
    const all = { product, selection, lacks, offered: offered.value, deliveryChoice };
    return { ...all, steps: stepsOf(product, input.category).filter((name) => !isEmptied(all, name)) };
  });
  const steps = computed(() => (opened.value ? asked.value.steps : []));
  const step = computed(() => stepNamed(input.type));

  const isThisUnit = ({ productId, productSelectionId }: ProductSelectionData) =>
    productId === input.productId && productSelectionId === input.productSelectionId;
  const ordered = computed(() => getters.selections.find(isThisUnit));
  const earlier = computed(() => ordered.value ?? getters.soldOut.find(isThisUnit));

  /** The choices with which the unit was opened. */
  const begun = shallowRef<string>();
  const declared = shallowRef<'wanted' | 'settled'>();
  const isDeclined = ref<boolean>();
  const isUntouched = () => choicesAsText(unit.value.selection) === begun.value;
  const state = computed((): UnitState => {
    if (!opened.value) return 'settled';
    if (declared.value) return declared.value;
    if (ordered.value) return isUntouched() ? 'ordered' : 'changed';
    return isUntouched() && !isDeclined.value && step.value === steps.value[0] ? 'looked at' : 'wanted';
  });

  const showCategory = (go = goTo) => go('defaultProductCatalog', { categoryId: input.categoryId });

  /** By address alone only what the basket has can be found. */
  function findItem(): CatalogTileItem | undefined {
    const product = getters.productCatalog?.mapperWithDisabled.productMap[input.productId];
    // The menu may have changed since.
    if (input.item?.product.id === input.productId) return { ...input.item, ...(product && { product }) };
    return product && createTileItems(getters, [[product]], 'withDefaultChoices')[0]?.[0];
  }
  function open(): void {
    if (!getters.productCatalog) return;
    const found = findItem();
    // The menu is worked out anew at midnight, or when the kitchen has used up a dish, and another tab may change the line.
    // What the customer has chosen here stays, if the dish is still sold.
    const underWay = units.value.map((one) => one.selection).find(isThisUnit);
    const isTouched = underWay && !isUntouched();
    const kept = isTouched || !earlier.value ? underWay : undefined;
    const selection = kept ?? earlier.value ?? found?.productSelections.find(isThisUnit);
    opened.value = selection && found?.isProductEnabled && isForSale(found.product) ? found : undefined;
    if (!opened.value) return void showCategory(replaceWith);
    replaceUnits([kept ?? copyObject(selection!)]);
    // What takes the place of something sold out is nobody's choice.
    if (!isTouched) begun.value = choicesAsText(unit.value.selection);
    if (!underWay) declared.value = isDeclined.value = undefined;
    dispatch('REMOVE_FULL_DISHES', { selections: [unit.value.selection] }).catch(() => undefined);
  }
  const lineAsText = () => ordered.value && choicesAsText(ordered.value);
  watch([() => getters.productCatalog, () => input.productId, () => input.productSelectionId, lineAsText], open, {
    immediate: true,
  });

  // The basket stands beside the wizard: its line may be removed there.
  watch([earlier, () => input.productSelectionId], ([line, id], [lineBefore, idBefore]) => {
    if (!lineBefore || line || id !== idBefore) return;
    declared.value = 'settled';
    void showCategory();
  });

  return {
    isOpen: computed(() => Boolean(opened.value && step.value)),
    item,
    unit,
    state,
    declare: (word) => void (declared.value = word),
    earlier,
    isDeclined,
    missing,
    steps,
    step,
    asked,
    remind,
    showCategory,
  };
}
