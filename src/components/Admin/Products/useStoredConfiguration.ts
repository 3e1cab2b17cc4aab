import { originOf } from '@/domain/catalog/originOf';
import { conditionOf } from '@/domain/catalog/questions';
import type { ProductConfiguration } from '@/domain/records/catalog';
import { unlessGone } from '@/services/isGone';
import { isUncertain } from '@/services/isUncertain';
import { useStore } from '@/store/core';
import { useEditorCatalog } from '../editorCatalog';
import { useFreshCatalog } from '../useFreshCatalog';
import { isNewList, toDraft } from './productConfiguration';
import type { ConfigurationDraft } from './productConfiguration';
import { findPart, useNewParts } from './useNewParts';

export interface StoredConfiguration {
  /** As colleagues have left it by now; nothing once it is deleted. */
  read: () => Promise<ConfigurationDraft | undefined>;
  save: (draft: ConfigurationDraft) => Promise<unknown>;
  /** Groups show with its options, such as the drinks of the large menu: they know it by its id. */
  hasGroups: () => boolean;
}

/** The configuration that a dialog edits, or a new one. Another list of choices takes its place under an id of its own. */
export function useStoredConfiguration(productId: string, opened?: ProductConfiguration): StoredConfiguration {
  const { dispatch } = useStore();
  const catalog = useEditorCatalog();
  const fresh = useFreshCatalog();
  const newParts = useNewParts();
  let stored = opened;
  let insert = newParts.one('configurations', productId);
  /** The other list may be there already, and only the old one is left to go. */
  let isReplaced = false;

  const hasGroups = () =>
    catalog.value.mapperWithDisabled.productMap[productId]?.groups?.some(
      (group) => stored && conditionOf(group)?.configurationId === stored.id,
    ) ?? false;

  return {
    hasGroups,
    async read() {
      const now = await fresh.read(() => findPart(catalog.value, 'configurations', productId, stored!));
      if (now && now.id !== stored!.id) {
        insert = newParts.one('configurations', productId);
        isReplaced = false;
      }
      stored = now ?? stored;
      return now && toDraft(now);
    },
    async save(draft) {
      const configData = { ...draft, productId };
      if (!stored) return insert(configData);
      const { id } = stored;
      const isOther = !hasGroups() && isNewList(toDraft(stored), draft);
      if (!isReplaced && !isOther) return dispatch('updateProductConfiguration', { configId: id, configData });
      try {
        await insert({ ...configData, options: { ...draft.options, replaces: originOf(stored) } });
        isReplaced = true;
      } catch (failure) {
        isReplaced ||= isUncertain(failure);
        throw failure;
      }
      return dispatch('removeProductConfiguration', id).catch(unlessGone);
    },
  };
}
