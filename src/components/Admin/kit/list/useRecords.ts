import { computed, reactive, ref, shallowRef } from 'vue';
import { useNewest } from './useNewest';

export type RecordState = 'loading' | 'loaded' | 'failed';

export interface RecordList<Record extends object> {
  /** In the order in which `load` gives them. */
  readonly records: readonly Record[];
  /** While a list is read anew, its old records stand. */
  readonly state: RecordState;
  search: string;
  /** The records whose text holds every word of the search; all of them without one. */
  readonly found: readonly Record[];
  /** Never fails: `state` tells how it went. */
  reload: () => Promise<void>;
  /** Takes records out of the list, once the server has deleted them. */
  drop: (isGone: (record: Record) => boolean) => void;
}

/** A list from the server. It is loaded at once; late answers are dropped. */
export function useRecords<Record extends object>({
  load,
  textOf = () => '',
}: {
  load: () => Promise<readonly Record[]>;
  /** What the search looks through. */
  textOf?: (record: Record) => string;
}): RecordList<Record> {
  const begin = useNewest();
  const records = shallowRef<readonly Record[]>([]);
  const state = ref<RecordState>('loading');
  const search = ref('');

  async function reload(): Promise<void> {
    const isNewest = begin();
    state.value = 'loading';
    try {
      const loaded = await load();
      if (!isNewest()) return;
      records.value = loaded;
      state.value = 'loaded';
    } catch {
      if (isNewest()) state.value = 'failed';
    }
  }
  void reload();

  return reactive({
    records,
    state,
    search,
    found: computed(() => {
      const matches = findWords(search.value);
      return matches ? records.value.filter((record) => matches(textOf(record))) : records.value;
    }),
    reload,
    drop: (isGone: (record: Record) => boolean) =>
      void (records.value = records.value.filter((record) => !isGone(record))),
  }) as RecordList<Record>;
}

/** Tests whether a text holds every word of a search, in any order and any case. Nothing to test without a word. */
export function findWords(search: string | null | undefined): ((text: string) => boolean) | undefined {
  const words = (search ?? '').toLowerCase().split(/\s+/).filter(Boolean);
  if (!words.length) return undefined;
  return (text) => {
    const lower = text.toLowerCase();
    return words.every((word) => lower.includes(word));
  };
}
