import { onScopeDispose, ref } from 'vue';
import type { Ref } from 'vue';

export interface QuantityPopup {
  /** Minus and plus are shown in place of the bare number. */
  isOpen: Readonly<Ref<boolean>>;
  /** Opens it, or keeps it open for another while. */
  open: () => void;
  close: () => void;
}

const openMs = 3000;

/** A quantity control that closes by itself, once nobody has used it for a while. */
export function useQuantityPopup(isOpen: Ref<boolean> = ref(false)): QuantityPopup {
  let timer: ReturnType<typeof setTimeout> | undefined;
  function close(): void {
    clearTimeout(timer);
    isOpen.value = false;
  }
  function open(): void {
    clearTimeout(timer);
    isOpen.value = true;
    timer = setTimeout(close, openMs);
  }
  onScopeDispose(() => clearTimeout(timer));
  return { isOpen, open, close };
}
