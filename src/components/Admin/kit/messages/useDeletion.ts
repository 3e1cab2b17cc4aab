import { reactive } from 'vue';
import { i18n } from '@/services/i18n';
import { unlessGone } from '@/services/isGone';
import { useAttempt } from './useAttempt';
import { useConfirm } from './useConfirm';

export interface Deletion<Id> {
  /** Asks, deletes, and says so when it failed. Resolves to whether the record is gone. */
  ask: (deleted: {
    id: Id;
    /** The record's name, where it has one: shown in the question. */
    name?: string | null;
    header?: string;
    text: string;
    work: () => Promise<unknown>;
  }) => Promise<boolean>;
  /** Whether the record is being deleted now: its buttons wait. */
  isBusy: (id: Id) => boolean;
}

/** Everything that is stored is deleted through this question. */
export function useDeletion<Id extends string | number>(): Deletion<Id> {
  const confirm = useConfirm();
  const attempt = useAttempt();
  const busy = reactive(new Set<string | number>());
  return {
    async ask({ id, name, header, text, work }) {
      if (busy.has(id)) return false;
      const isSure = await confirm({
        header,
        text: name ? `${text}\n\n${name}` : text,
        yes: i18n.t('admin.kit.deleteButton'),
        isFinal: true,
      });
      if (!isSure) return false;
      busy.add(id);
      const isDone = await attempt(() => work().catch(unlessGone));
      busy.delete(id);
      return isDone;
    },
    isBusy: (id) => busy.has(id),
  };
}
