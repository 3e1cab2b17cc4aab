import { computed, reactive, ref, shallowRef, watch } from 'vue';
import type { Ingredient } from '@/domain/records/ingredient';
import { useStore } from '@/store/core';
import type { ReadingState } from '@/store/contracts/backOffice';

export interface IngredientList {
  /** In the server's order. While the list is read anew, that of the last reading stands. */
  readonly records: readonly Ingredient[];
  readonly state: ReadingState;
  /** All of them have been read once. */
  readonly isKnown: boolean;
  reload: () => Promise<void>;
  /** Takes one out of the list, once the server has deleted it. */
  drop: (id: number) => void;
}

/** All ingredients of the tenant, as the store holds them; `reload` reads them. */
export function useIngredients(): IngredientList {
  const { getters, dispatch } = useStore();
  const last = shallowRef<readonly Ingredient[]>([]);
  const isKnown = ref(false);
  watch(
    () => getters.ingredientsReadingFinished,
    (isFinished) => {
      if (!isFinished) return;
      last.value = getters.ingredients;
      isKnown.value = true;
    },
    { immediate: true },
  );
  return reactive({
    isKnown,
    records: computed(() =>
      getters.ingredientsReadingFinished || !last.value.length ? getters.ingredients : last.value,
    ),
    state: computed(() => {
      if (getters.ingredientsReadingFailed) return 'failed';
      return getters.ingredientsReadingFinished ? 'loaded' : 'loading';
    }),
    reload: () => dispatch('refreshIngredients'),
    drop: (id: number) => void (last.value = last.value.filter((one) => one.id !== id)),
  });
}
