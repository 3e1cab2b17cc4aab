import { computed, ref, shallowRef, watch } from 'vue';
import type { ComputedRef, Ref, ShallowRef } from 'vue';
import type { Category, GroupNode, ProductNode } from '@/domain/catalog/productCatalog';
import { leastOf } from '@/domain/catalog/questions';
import { isForSale, isQuestion } from '@/domain/catalog/soldOut';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { Lack } from '@/domain/selections/lacks';
import { copyObject } from '@/domain/values/values';
import { goTo, replaceWith } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { findChoices } from '../choices/chosen';
import { useOfferedChoices } from '../choices/offeredChoices';
import { dishOf, listOtherGroups } from '../choices/productGroupHelper';
import { useConfiguredUnits } from '../choices/useConfiguredUnits';
import type { ConfiguredUnit, ConfiguredUnits } from '../choices/useConfiguredUnits';
import { withUsualChoices } from '../choices/usualChoices';
import { useSending } from '../payment/useSending';
import type { Sending } from '../payment/useSending';
import { createTileItems } from '../tiles/catalogItems';
import { replaceProductLines } from '../tiles/replaceProductLines';
import { withLine } from './openDish';
import { stepAfter, stepAfterSize, stepBefore, stepNamed, stepsOf } from './wizardSteps';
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

/** Everything is there from the first moment that `isOpen`. */
export interface ConfigurationWizard {
  /** False when there is nothing to configure: the customer is then on the way to the category. */
  isOpen: ComputedRef<boolean>;
  item: ComputedRef<Pick<CatalogTileItem, 'product' | 'productPrice'>>;
  /** The product whose ingredients and extras are chosen: itself, or the main product of a menu. */
  dish: ComputedRef<ProductNode>;
  /** What is chosen of it, and the ways to change that. The basket knows nothing of it before the last step. */
  unit: ComputedRef<ConfiguredUnit>;
  /** It was in the basket before. */
  isEdited: ComputedRef<boolean>;
  /** Whoever goes elsewhere now loses choices that the basket knows nothing of. */
  isUnkept: ComputedRef<boolean>;
  /** The customer wants none of the extras that they were offered: an answer, too, and the selection has no place for it. */
  isDeclined: Ref<boolean>;

  steps: ComputedRef<readonly WizardStep[]>;
  step: ComputedRef<WizardStep | undefined>;
  isLastStep: ComputedRef<boolean>;
  /** The sizes lead on, and no button. */
  asksSize: ComputedRef<boolean>;
  /** The drinks or extras that belong to the chosen size, each group with what can be had now. */
  groups: ComputedRef<GroupNode[]>;
  /** In the same way, what the menu itself asks, and then the dish's own breads, extras and additions. */
  dishGroups: ComputedRef<GroupNode[]>;
  /** What the customer has to choose before the way goes on, once it was tried. */
  missing: ConfiguredUnits['missing'];

  /** A part of a menu that has a step of its own. */
  isShownLater: (group: Pick<GroupNode, 'options'>) => boolean;
  /** Takes a size and goes on. */
  chooseSize: (configurationId: string, optionIndex: number) => Promise<void>;
  /**
   * To the next step. After the last one the unit goes into the basket and the customer back to the category. What the
   * dish lacks by then is asked for first, and after it what the step may have to ask itself.
   */
  next: (isAnswered?: () => boolean) => Promise<void>;
  /**
   * For whoever wants to pay: brings the unit into the basket from any step, and tells whether it is there. Else it leads
   * to what the dish lacks, or to the next choice that nobody has seen yet.
   */
  complete: (isAnswered?: () => boolean) => Promise<boolean>;
  /** It has led to a step where nothing is missing, so that the customer may wonder why. */
  isHeldUp: ComputedRef<boolean>;
  /** To the step before. From the first one back to the category, and the basket stays as it was. */
  back: () => Promise<void>;
  /** Nobody is there any more to say what becomes of it. */
  giveUp: () => void;
  isSending: Sending['isSending'];
}

/** The step of the extras shows groups whose type is empty. */
const groupTypes: Partial<Record<WizardStep, string>> = { DRINKS: 'drinks', EXTRAS: '' };

/** Where a press has led. Nowhere while the step's own question has no answer, or the last press is still at work. */
type Goal = 'basket' | 'step' | 'nowhere';

/** Configures one unit of a product, step by step. The steps share an address but for its `type`. */
export function useConfigurationWizard(input: Readonly<WizardInput>): ConfigurationWizard {
  const store = useStore();
  const { getters } = store;
  const opened: ShallowRef<CatalogTileItem | undefined> = shallowRef();
  const item = computed(() => opened.value!);
  const determineGroup = useOfferedChoices();
  const { missing, remind, replaceUnits, units } = useConfiguredUnits(() => item.value.product, {
    complete: (selection) => withUsualChoices(selection, item.value.product, determineGroup.value),
  });
  const unit = computed(() => units.value[0]!);

  const step = computed(() => stepNamed(input.type));
  const steps = computed(() =>
    opened.value ? stepsOf(opened.value.product, input.category).filter((name) => !isEmptied(name)) : [],
  );
  const following = computed(() => step.value && stepAfter(steps.value, step.value));

  /** The choices with which the unit was opened. Nothing once its way has ended. */
  const begun = shallowRef<string>();
  const giveUp = () => void (begun.value = undefined);
  const isDeclined = ref(false);
  const showCategory = (go: typeof goTo = goTo) => go('defaultProductCatalog', { categoryId: input.categoryId });

  /** Who wanted to pay was led on with this unit: until they change it or go to another step, they may wonder why. */
  const heldUp = shallowRef<ConfiguredUnit>();
  function showStep(name: WizardStep): Promise<void> {
    heldUp.value = undefined;
    return goTo('productDetailsConfiguration', { type: name.toLowerCase() });
  }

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
    const selection = [...(found?.productSelections ?? []), ...getters.soldOut].find(isThisUnit);
    opened.value = selection && found?.isProductEnabled && isForSale(found.product) ? found : undefined;
    if (!opened.value) return void showCategory(replaceWith);
    // At midnight the menu is worked out anew. What the customer has chosen until then stays, if it is still sold.
    const underWay = units.value[0]?.selection;
    const isUnderWay = underWay?.productSelectionId === input.productSelectionId;
    replaceUnits([isUnderWay ? underWay : copyObject(selection!)]);
    store.dispatch('REMOVE_FULL_DISHES', { selections: [unit.value.selection] }).catch(() => undefined);
    if (!isUnderWay) begun.value = choicesOf(unit.value.selection);
  }
  watch([() => getters.productCatalog, () => input.productId, () => input.productSelectionId], open, {
    immediate: true,
  });

  const isEdited = computed(() => [...getters.selections, ...getters.soldOut].some(isThisUnit));
  function isThisUnit({ productSelectionId }: { productSelectionId: string }): boolean {
    return productSelectionId === input.productSelectionId;
  }
  // The basket stands beside the wizard: its line may be removed there.
  watch([isEdited, () => input.productSelectionId], ([is, id], [was, earlierId]) => {
    if (!was || is || id !== earlierId) return;
    giveUp();
    void showCategory();
  });

  const groupsOf = (product: ProductNode, delivery?: { choice: unknown }): GroupNode[] =>
    listOtherGroups(product, unit.value.selection, delivery).map(determineGroup.value);
  function groupsOfStep(name: WizardStep): GroupNode[] {
    const groupType = groupTypes[name];
    if (groupType === undefined) return [];
    const delivery = { choice: getters.tenantSpecificData.deliveryChoice };
    return groupsOf(item.value.product, delivery).filter(({ options }) => options?.['groupType'] === groupType);
  }
  const isEmpty = ({ products }: GroupNode): boolean => !products.length;
  /** Nothing is left of what the step would ask. */
  function isEmptied(name: WizardStep): boolean {
    const asked = groupsOfStep(name);
    return asked.length > 0 && asked.every(isEmpty);
  }
  const groups = computed(() => (step.value ? groupsOfStep(step.value).filter((group) => !isEmpty(group)) : []));

  /** However the food is had: what the dish is sold with can be seen. */
  const dishGroups = computed(() => {
    const { product } = item.value;
    const dish = dishOf(product);
    const ofMenu = dish === product ? [] : groupsOf(product).filter((group) => isQuestion(group) || isAskedHere(group));
    // Where the selection has no place for a group, nothing can be chosen of it.
    const asked = [...ofMenu, ...groupsOf(dish)].filter(({ id }) => findChoices(unit.value.selection, id));
    return asked.filter((group) => !isEmpty(group) || unit.value.lacks.some(({ id }) => id === group.id));
  });
  /** A menu may need several of something that none of its other steps shows. */
  function isAskedHere(group: GroupNode): boolean {
    const { appearance, options } = group;
    const takesSeveral = appearance === 'amount' || (appearance === 'checklist' && options.allowMultipleSelection);
    return Boolean(takesSeveral && leastOf(group)) && !isShownLater(group);
  }
  function isShownLater({ options }: Pick<GroupNode, 'options'>): boolean {
    return steps.value.some((name) => groupTypes[name] !== undefined && groupTypes[name] === options.groupType);
  }
  function asks(name: WizardStep, { id }: Lack): boolean {
    const isIt = (one: { id: string }) => one.id === id;
    const { configurations = [] } = item.value.product;
    if (name === 'SIZE') return configurations.some((one) => isIt(one) && one.options.appearanceType === 'tile');
    if (name !== 'GROUPS_CONFIGS') return groupsOfStep(name).some(isIt);
    return dishGroups.value.some(isIt) || Boolean(dishOf(item.value.product).configurations?.some(isIt));
  }

  const { isSending, send } = useSending();
  async function finish(): Promise<Goal> {
    let goal: Goal = 'nowhere';
    await send(async () => {
      const { product } = item.value;
      const { selection } = unit.value;
      // Other lines of the product may have changed meanwhile.
      const lines = getters.selections.filter(({ productId }) => productId === product.id);
      await replaceProductLines(store, product, withLine(lines, selection));
      giveUp();
      await showCategory();
      goal = 'basket';
    });
    return goal;
  }
  /** Unless a step that is still to come asks for what the dish lacks, the way leads there first. */
  async function goOn(name: WizardStep | undefined, isAnswered = () => true): Promise<Goal> {
    const coming = name ? steps.value.slice(steps.value.indexOf(name)) : [];
    const lack = remind((one) => !coming.some((step) => asks(step, one)));
    if (!lack && !isAnswered()) return 'nowhere';
    if (!lack && !name) return finish();
    const next = lack ? [...steps.value, 'GROUPS_CONFIGS' as const].find((step) => asks(step, lack)) : name;
    if (next && next !== step.value) await showStep(next);
    return 'step';
  }

  const asksSize = computed(
    () =>
      step.value === 'SIZE' &&
      Boolean(item.value.product.configurations?.some(({ options }) => options.appearanceType === 'tile')),
  );
  /** What was chosen for the customer in steps that they have not seen. Extras that nobody has taken can wait. */
  function findUnseen(): WizardStep | undefined {
    const { selection } = unit.value;
    const line = getters.selections.find(isThisUnit);
    const coming = steps.value.slice(steps.value.indexOf(step.value!) + 1);
    // In another size the menu may come with another drink, and keep that when the customer returns to the first.
    if (line && sizesOf(line) === sizesOf(selection)) {
      const isOther = ({ id }: GroupNode) => choicesOf(findChoices(selection, id)) !== choicesOf(findChoices(line, id));
      return coming.find((name) => groupsOfStep(name).some(isOther));
    }
    if (asksSize.value) return 'SIZE';
    const isChosen = ({ id }: GroupNode) => Boolean(findChoices(selection, id)?.length);
    return coming.find((name) => name !== 'EXTRAS' || groupsOfStep(name).some(isChosen));
  }
  async function complete(isAnswered?: () => boolean): Promise<boolean> {
    const goal = await goOn(findUnseen(), isAnswered);
    heldUp.value = goal === 'step' ? unit.value : undefined;
    return goal === 'basket';
  }

  return {
    isOpen: computed(() => Boolean(opened.value && step.value)),
    item,
    dish: computed(() => dishOf(item.value.product)),
    unit,
    isEdited,
    isUnkept: computed(() => {
      if (!begun.value || !opened.value) return false;
      const isUnderWay = !isEdited.value && (isDeclined.value || step.value !== steps.value[0]);
      return isUnderWay || choicesOf(unit.value.selection) !== begun.value;
    }),
    isDeclined,
    steps,
    step,
    isLastStep: computed(() => !following.value),
    asksSize,
    groups,
    dishGroups,
    missing,
    isShownLater,
    async chooseSize(configurationId, optionIndex) {
      unit.value.changeMainSelection(configurationId, optionIndex);
      const { product } = item.value;
      await goOn(stepAfterSize(steps.value, dishGroups.value.length > 0 || dishOf(product).isComposite()));
    },
    next: async (isAnswered) => void (await goOn(following.value, isAnswered)),
    complete,
    isHeldUp: computed(() => heldUp.value === unit.value),
    async back() {
      const before = step.value && stepBefore(steps.value, step.value);
      await (before ? showStep(before) : showCategory());
    },
    giveUp,
    isSending,
  };
}

/** In whichever order they were made: what was taken off and put back again is no change. */
const choicesOf = (chosen: unknown): string =>
  JSON.stringify(chosen, (_name, value: unknown) =>
    Array.isArray(value) && value.every((one) => typeof one !== 'object') ? [...(value as unknown[])].sort() : value,
  );

const sizesOf = ({ configurations = [] }: ProductSelectionData): string =>
  configurations
    .map(({ selectedValue }) => selectedValue)
    .filter(Number.isInteger)
    .join();
