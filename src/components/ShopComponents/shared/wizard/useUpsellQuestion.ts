import { computed, ref, watch } from 'vue';
import type { ComputedRef, Ref, WritableComputedRef } from 'vue';
import type { GroupNode, ProductNode } from '@/domain/catalog/productCatalog';
import { isNeeded } from '@/domain/catalog/questions';
import type { ProductSelectionData } from '@/domain/records/selection';
import { chosenIds } from '../choices/chosen';
import type { Wizard } from './useConfigurationWizard';

/** Only among check boxes can one say no, and not where something must be taken. */
const canAsk = (group: GroupNode): boolean =>
  group.appearance === 'checklist' && !isNeeded(group) && group.products.some(isUpsell);
const isUpsell = ({ additionalDetails }: ProductNode): boolean => Boolean(additionalDetails?.['upsellProduct']);

/** Stands among the extras. The basket never has it. */
export const NO_THANKS_PRODUCT = { id: '999999', imageLinks: ['123T144/nej-tak-v1-cropped.png'] };
const noThanks = NO_THANKS_PRODUCT.id;

export interface UpsellQuestion {
  /** The group of extras that customers are asked about, as far as they can be had now. Nothing where nobody is asked. */
  group: ComputedRef<GroupNode | undefined>;
  /** Shown large, beside "no thanks". */
  offers: ComputedRef<ProductNode[]>;
  /** The other extras of the group. */
  others: ComputedRef<ProductNode[]>;
  /** The chosen extras, or `NO_THANKS_PRODUCT` alone: each choice takes the other answer back. */
  answer: WritableComputedRef<string[]>;
  /** How often customers tried to go on without an answer. The extras draw attention until there is one. */
  reminders: Readonly<Ref<number>>;
  /** Whether there is an answer. Without one it reminds of the question. */
  isAnswered: () => boolean;
}

/** Some extras are offered so that one has to say no. The answer "no thanks" is not kept: the basket has no extra then. */
export function useUpsellQuestion(wizard: Wizard): UpsellQuestion {
  const { dishGroups, earlier, isDeclined, isOpen, step, unit } = wizard;
  const group = computed(() => (isOpen.value ? dishGroups.value.findLast(canAsk) : undefined));
  const reminders = ref(0);

  const extrasOf = (selection: ProductSelectionData) => (group.value ? chosenIds(selection, group.value.id) : []);
  /** Whoever has ordered the dish without extras declined them then. */
  const hasDeclined = () => isDeclined.value ?? Boolean(earlier.value && !extrasOf(earlier.value).length);

  const answer = computed({
    get: () => (hasDeclined() ? [noThanks] : extrasOf(unit.value.selection)),
    set(ids) {
      isDeclined.value = !hasDeclined() && ids.includes(noThanks);
      reminders.value = 0;
      const extras = isDeclined.value ? [] : ids.filter((id) => id !== noThanks);
      unit.value.changeGroupProductSelection(group.value!, extras);
    },
  });
  watch(step, () => (reminders.value = 0));
  return {
    group,
    offers: computed(() => group.value?.products.filter(isUpsell) ?? []),
    others: computed(() => group.value?.products.filter((product) => !isUpsell(product)) ?? []),
    answer,
    reminders,
    isAnswered() {
      const isAnswered = !group.value || answer.value.length > 0;
      if (!isAnswered) reminders.value++;
      return isAnswered;
    },
  };
}
