import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { useStore } from '@/store/core';
import { usePendingOrderClose } from './usePendingOrderClose';
import type { PendingOrderClose } from './usePendingOrderClose';

interface Variant {
  /** Elsewhere an order can be closed without a question, by the logo. */
  isProduction: boolean;
  /** Whether an order may be closed whose pickup time lies ahead. */
  closesEarly: boolean;
}

export interface OrderClosing extends PendingOrderClose {
  /** The logo was pressed: the next press on the cross beside it closes the order without a question. */
  closesAtOnce: Readonly<Ref<boolean>>;
  canClose: ComputedRef<boolean>;
  pressLogo: () => void;
  pressClose: () => void;
}

/** The logo and the cross beside it, by which a pending order is closed from the top menu. */
export function useOrderClosing({ isProduction, closesEarly }: Variant): OrderClosing {
  const { getters } = useStore();
  const closing = usePendingOrderClose();
  const { isAsking, isExpired, close } = closing;
  const closesAtOnce = ref(false);
  const canClose = computed(() => Boolean(getters.hasPendingOrder) && (closesEarly || isExpired.value));

  const ask = () => void (isAsking.value = canClose.value);
  const pressLogo = () => (isProduction ? ask() : void (closesAtOnce.value = true));
  function pressClose(): void {
    if (!closesAtOnce.value) return ask();
    closesAtOnce.value = false;
    void close();
  }
  return { ...closing, closesAtOnce, canClose, pressLogo, pressClose };
}
