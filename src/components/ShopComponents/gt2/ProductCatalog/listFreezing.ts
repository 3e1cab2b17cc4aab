import { onBeforeUnmount } from 'vue';
import type { Ref } from 'vue';
import { isOn, type Flag } from '@/domain/values/flag';

/** Makes the list hold still beneath the configuration dialog, or (`restore`) move again. */
type ToggleParentScrolling = (
  position: string,
  height: string,
  maxWidth: string,
  overflow: string,
  padding: string,
  scrollPosition: number,
  restore?: Flag<'restore'>,
) => void;

/** By then the dialog has covered the list. */
const coveredAfterMs = 300;

export function useListFreezing(list: Readonly<Ref<HTMLElement | null>>): ToggleParentScrolling {
  let pending: ReturnType<typeof setTimeout> | undefined;
  let frozenAt: number | undefined;
  onBeforeUnmount(() => clearTimeout(pending));

  return (position, height, maxWidth, overflow, padding, _scrollPosition, restore = false) => {
    const setStyle = () => Object.assign(list.value?.style ?? {}, { position, height, maxWidth, overflow, padding });
    const keepRoom = (minHeight: string) => Object.assign(list.value?.parentElement?.style ?? {}, { minHeight });
    clearTimeout(pending);
    if (isOn(restore, 'restore')) {
      setStyle();
      keepRoom('');
      if (frozenAt !== undefined) window.scrollTo({ top: frozenAt, left: 0 });
      frozenAt = undefined;
    } else {
      pending = setTimeout(() => {
        frozenAt = window.scrollY;
        // Else the page would lose its height, and the top menu would come back as at the start of the page.
        keepRoom(`${list.value?.offsetHeight}px`);
        setStyle();
      }, coveredAfterMs);
    }
  };
}
