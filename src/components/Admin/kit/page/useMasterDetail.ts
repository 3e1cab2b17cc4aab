import { computed, onScopeDispose, reactive, watch } from 'vue';
import { useRoute } from 'vue-router';
import { goTo, replaceWith } from '@/platform/navigation';

export interface MasterDetail {
  /** Of the record on the right. */
  readonly selectedId: string | null;
  /** The address names a record, or is that of a new one. */
  readonly isOpen: boolean;
  /** While a record is edited, the list is shut. */
  readonly isEditing: boolean;
  setEditing: (isEditing: boolean) => void;
  /** Where a record's link in the list leads. */
  addressOf: (id: string | number) => string;
  /** Opens a record, or none. A form with changes asks first, and may say no. */
  select: (id: string | number | null) => Promise<void>;
}

/** Phones have room for the list or the record, as `MasterDetail` draws them: there a page begins with the list. */
export const hasRoomForBoth = (): boolean => innerWidth > 700;

/**
 * A list beside an editor. The address says which record is open, and the store follows it; a page that is opened without
 * one returns to the record that the store remembers.
 */
export function useMasterDetail({
  root,
  param,
  remembered,
  remember,
  editing,
  setEditing,
}: {
  /** The page's address, such as "/admin/products/". */
  root: string;
  /** The record's id in the address of the child page. */
  param: string;
  remembered: () => string | number | null | undefined;
  remember: (id: string | null) => unknown;
  editing: () => boolean;
  setEditing: (isEditing: boolean) => unknown;
}): MasterDetail {
  const route = useRoute();
  const addressOf = (id: string | number) => root + encodeURIComponent(String(id));
  const select = (id: string | number | null) => goTo(id === null ? root : addressOf(id));
  const isHere = () => route.path.startsWith(root.replace(/\/$/, ''));
  const idInAddress = () => (route.params[param] as string | undefined) || null;

  const isAtRoot = () => route.path.replace(/\/$/, '') === root.replace(/\/$/, '');
  const last = remembered();
  if (isAtRoot() && last != null && last !== '' && hasRoomForBoth()) {
    void replaceWith(addressOf(last));
  }
  watch(
    idInAddress,
    (id, before) => {
      // Also without an id, once there was one: the record is gone. On the way to another page nothing is forgotten.
      if (isHere() && (id !== null || before)) void remember(id);
    },
    { immediate: true },
  );
  // Another page would find its list shut.
  onScopeDispose(() => editing() && void setEditing(false));

  return reactive({
    selectedId: computed(() => (remembered() == null ? null : String(remembered()))),
    isOpen: computed(() => isHere() && !isAtRoot()),
    isEditing: computed(editing),
    setEditing: (isEditing: boolean) => void setEditing(isEditing),
    addressOf,
    select,
  });
}
