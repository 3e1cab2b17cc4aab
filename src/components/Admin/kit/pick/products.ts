import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { useStore } from '@/store/core';
import type { Choice } from './choices';

/** What the back office lists of the catalog, also what is not sold now. */
export function useProductChoices(): ComputedRef<Choice<string>[]> {
  const { getters } = useStore();
  return computed(() =>
    (getters.productCatalog?.getAllProducts({ includeDisabled: true }) ?? [])
      .filter(({ isListedOnAdmin }) => isListedOnAdmin === true)
      .map(({ id, name }) => ({ id, name })),
  );
}

const idLength = 36;

/** Names what a rule's list of products holds: ids, "*-*-*" for all, or an id, "|" and more. Nothing for what is gone. */
export function useProductNames(): (entry: string) => string {
  const { getters } = useStore();
  const names = computed(
    () =>
      new Map(
        (getters.productCatalog?.getAllProducts({ includeDisabled: true }) ?? []).map(({ id, name }) => [id, name]),
      ),
  );
  const nameOf = (id: string) => names.value.get(id) ?? '';
  return (entry) => {
    if (entry.includes('*-*-*')) return '["*-*-*"]';
    return entry.includes('|') ? `${nameOf(entry.slice(0, idLength))}|${entry.slice(idLength + 1)}` : nameOf(entry);
  };
}
