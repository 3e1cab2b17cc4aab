import { computed, shallowRef, watch } from 'vue';
import type { ComputedRef } from 'vue';
import type { GroupNode } from '@/domain/catalog/productCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { goTo } from '@/platform/navigation';
import { useStore } from '@/store/core';
import { dishOf } from '../choices/productGroupHelper';
import type { ConfiguredUnit } from '../choices/useConfiguredUnits';
import { useSending } from '../payment/useSending';
import type { Sending } from '../payment/useSending';
import { replaceProductLines } from '../tiles/replaceProductLines';
import { withLine } from './openDish';
import { askedIn, findUnseen, groupsOfDish, groupsOfStep, listSizes } from './stepQuestions';
import { useOpenedUnit } from './useOpenedUnit';
import type { OpenedUnit, WizardInput } from './useOpenedUnit';
import { stepAfter, stepAfterSize, stepBefore } from './wizardSteps';
import type { WizardStep } from './wizardSteps';

export interface Wizard extends OpenedUnit {
  /** The sizes lead on, and no button. */
  asksSize: ComputedRef<boolean>;
  /** The drinks or extras that belong to the chosen size, each group with what can be had now. */
  groups: ComputedRef<GroupNode[]>;
  /** In the same way, what the menu itself asks, and then the dish's own breads, extras and additions. */
  dishGroups: ComputedRef<GroupNode[]>;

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
  isSending: Sending['isSending'];
}

/** Where a press has led. Nowhere while the step's own question has no answer, or the last press is still at work. */
type Goal = 'basket' | 'nowhere' | WizardStep;

/** Configures one unit of a product, step by step. The steps share an address but for its `type`. */
export function useConfigurationWizard(input: Readonly<WizardInput>): Wizard {
  const store = useStore();
  const { getters } = store;
  const { asked, remind, showCategory, ...opened } = useOpenedUnit(input);
  const { declare, earlier, isOpen, item, step, steps, unit } = opened;
  const dishGroups = computed(() => groupsOfDish(asked.value));

  const { isSending, send } = useSending();
  async function finish(): Promise<Goal> {
    let goal: Goal = 'nowhere';
    await send(async () => {
      const { product } = item.value;
      const { selection } = unit.value;
      // Other lines of the product may have changed meanwhile.
      const lines = getters.selections.filter(({ productId }) => productId === product.id);
      await replaceProductLines(store, product, withLine(lines, selection));
      declare('settled');
      await showCategory();
      goal = 'basket';
    });
    return goal;
  }

  const showStep = (name: WizardStep) => goTo('productDetailsConfiguration', { type: name.toLowerCase() });
  /** Unless a step that is still to come asks for what the dish lacks, the way leads there first. */
  async function goOn(name: WizardStep | undefined, isAnswered = () => true): Promise<Goal> {
    const asks = (one: WizardStep, id?: string) => askedIn(asked.value, one).some((askedId) => askedId === id);
    const coming = name ? steps.value.slice(steps.value.indexOf(name)) : [];
    const lack = remind(({ id }) => !coming.some((one) => asks(one, id)));
    if (!lack && !isAnswered()) return 'nowhere';
    if (!lack && !name) return finish();
    const asking = lack ? [...steps.value, 'GROUPS_CONFIGS' as const].find((one) => asks(one, lack.id)) : name;
    const goal = asking ?? step.value!;
    if (goal !== step.value) await showStep(goal);
    return goal;
  }

  /** What was chosen when the customer left each step. Whoever has ordered the unit knows all of it. */
  let left: Partial<Record<WizardStep, ProductSelectionData>> = {};
  /** Who wanted to pay was led there with this unit: until they change it or go to another step, they may wonder why. */
  const heldUp = shallowRef<{ unit: ConfiguredUnit; at: Goal }>();
  watch([step, () => input.productSelectionId], ([now, id], [before, idBefore]) => {
    if (id !== idBefore) left = {};
    else if (before && isOpen.value) left = { ...left, [before]: unit.value.selection };
    if (heldUp.value?.at !== now) heldUp.value = undefined;
  });
  async function complete(isAnswered?: () => boolean): Promise<boolean> {
    const unseen = findUnseen(asked.value, step.value!, (one) => left[one] ?? earlier.value);
    const goal = await goOn(unseen, isAnswered);
    heldUp.value = { unit: unit.value, at: goal };
    return goal === 'basket';
  }

  return {
    ...opened,
    asksSize: computed(() => step.value === 'SIZE' && listSizes(item.value.product).length > 0),
    groups: computed(() =>
      step.value ? groupsOfStep(asked.value, step.value).filter(({ products }) => products.length) : [],
    ),
    dishGroups,
    async chooseSize(configurationId, optionIndex) {
      unit.value.changeMainSelection(configurationId, optionIndex);
      const { product } = item.value;
      await goOn(stepAfterSize(steps.value, dishGroups.value.length > 0 || dishOf(product).isComposite()));
    },
    next: async (isAnswered) => void (await goOn(step.value && stepAfter(steps.value, step.value), isAnswered)),
    complete,
    isHeldUp: computed(() => heldUp.value?.unit === unit.value && heldUp.value.at === step.value),
    async back() {
      const before = step.value && stepBefore(steps.value, step.value);
      await (before ? showStep(before) : showCategory());
    },
    isSending,
  };
}
