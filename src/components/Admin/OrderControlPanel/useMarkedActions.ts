import { ref, shallowReactive, toRaw } from 'vue';
import type { Ref } from 'vue';
import { i18n } from '@/services/i18n';
import { isUncertain } from '@/services/isUncertain';
import { useAttempt } from '../kit/messages/useAttempt';

export interface MarkedActions {
  /** One request runs at a time. */
  loading: Readonly<Ref<boolean>>;
  isMarked: (record: object, action: string) => boolean;
  /** Its button has been used for this record. */
  mark: (record: object, action: string) => void;
  /** Does nothing while something else runs. A failure is told; however it ends, the button gets its mark. */
  run: (work: () => Promise<unknown>, marked?: [record: object, action: string]) => Promise<boolean>;
  forget: () => void;
}

/** For records that stay as they are: what was done with them is remembered beside them, as long as they are shown. */
export function useMarkedActions(explain?: (failure: unknown) => string | undefined): MarkedActions {
  const attempt = useAttempt();
  const loading = ref(false);
  const marks = shallowReactive(new Map<object, readonly string[]>());
  const marksOf = (record: object) => marks.get(toRaw(record)) ?? [];
  const mark = (record: object, action: string) => void marks.set(toRaw(record), [...marksOf(record), action]);
  return {
    loading,
    isMarked: (record, action) => marksOf(record).includes(action),
    mark,
    async run(work, marked) {
      if (loading.value) return false;
      loading.value = true;
      // "Try again" would register a sale twice.
      const tellUncertain = (failure: unknown) =>
        marked && isUncertain(failure) ? i18n.t('admin.orderControlPanel.orderControlPanel.noAnswer') : undefined;
      const isDone = await attempt(work, (failure) => explain?.(failure) ?? tellUncertain(failure));
      if (marked) mark(...marked);
      loading.value = false;
      return isDone;
    },
    forget: () => marks.clear(),
  };
}
