import { computed, reactive, ref } from 'vue';
import { useAttempt } from '../messages/useAttempt';

export interface SavedSwitch {
  /** What staff have chosen, also while it is being saved. */
  readonly isOn: boolean;
  readonly isSaving: boolean;
  /** Saves at once; a switch that could not be saved goes back, and says so. */
  flip: (isOn: unknown) => Promise<boolean>;
}

/** `<v-switch :model-value="open.isOn" :loading="open.isSaving" @update:model-value="open.flip" />` */
export function useSavedSwitch({
  stored,
  save,
}: {
  stored: () => boolean;
  /** Afterwards `stored` tells the new state. */
  save: (isOn: boolean) => Promise<unknown>;
}): SavedSwitch {
  const attempt = useAttempt();
  const wanted = ref<boolean>();
  return reactive({
    isOn: computed(() => wanted.value ?? stored()),
    isSaving: computed(() => wanted.value !== undefined),
    async flip(isOn: unknown) {
      if (wanted.value !== undefined) return false;
      wanted.value = Boolean(isOn);
      const isDone = await attempt(() => save(Boolean(isOn)));
      wanted.value = undefined;
      return isDone;
    },
  });
}
