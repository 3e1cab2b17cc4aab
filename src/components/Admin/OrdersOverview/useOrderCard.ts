import { onBeforeUnmount, onMounted, ref } from 'vue';
import type { Ref, ShallowRef } from 'vue';
import type { Order } from '@/domain/records/order';
import { goTo } from '@/platform/navigation';
import { useStore } from '@/store/core';

export interface OrderCard {
  /**
   * The card is on the screen or not far from it: only then it draws its signs and buttons, which are what costs time.
   * The texts of all cards are there from the first, to be searched and walked through.
   */
  isNear: Readonly<Ref<boolean>>;
  /** Somebody has come to the card, by pointer or keyboard. */
  isVisited: Ref<boolean>;
  open: (order: Order) => void;
}

/** For a plain link: hundreds of the router's own would each follow every change of the address. */
export const addressOf = ({ extId }: Order): string => `/admin/orders/${extId}`;

export function useOrderCard(card: Readonly<ShallowRef<HTMLElement | null>>): OrderCard {
  const store = useStore();
  const isNear = ref(false);
  onMounted(() =>
    // A focused button stays, however far the list is scrolled.
    watchDistance(card.value!, (now) => (isNear.value = now || card.value!.contains(document.activeElement))),
  );
  onBeforeUnmount(() => {
    observer?.unobserve(card.value!);
    changed.delete(card.value!);
  });

  return {
    isNear,
    isVisited: ref(false),
    open(order) {
      const { extId: orderId, newOrderMessageFlag } = order;
      // Whoever opens an order reads what its customer has written.
      if (newOrderMessageFlag) store.dispatch('setOrderMessageAsRead', { orderId }).catch(() => undefined);
      void goTo(addressOf(order));
    },
  };
}

/** One for all cards. */
let observer: IntersectionObserver | undefined;
const listeners = new WeakMap<Element, (isNear: boolean) => void>();
/** The cards whose distance has changed: a few with each frame, or a week that opens would hold up the page. */
const changed = new Map<Element, boolean>();
const perFrame = 6;

function tellSome(): void {
  for (const [card, isNear] of [...changed].slice(0, perFrame)) {
    changed.delete(card);
    listeners.get(card)?.(isNear);
  }
  if (changed.size) requestAnimationFrame(tellSome);
}

function watchDistance(card: HTMLElement, tell: (isNear: boolean) => void): void {
  if (!('IntersectionObserver' in window)) return tell(true);
  // The lists scroll by themselves: there `scrollMargin` counts.
  const margins = { rootMargin: '150px', scrollMargin: '150px' };
  observer ??= new IntersectionObserver((entries) => {
    const isIdle = !changed.size;
    for (const { target, isIntersecting } of entries) changed.set(target, isIntersecting);
    if (isIdle) tellSome();
  }, margins);
  listeners.set(card, tell);
  observer.observe(card);
}
