/**
 * Pages stay open for hours and weeks. What this one knows of the customer's shop, and of a payment that was under way, is
 * asked again as it opens and whenever somebody comes back to it.
 */
import { endPaidOrder } from '@/components/ShopComponents/shared/payment/endPaidOrder';
import { closureText } from '@/store/closureText';
import type { Store } from '@/store/core';
import { chosenShop } from '@/store/shopView';

const pauseMs = 30_000;

/** Until it is told to stop. */
export function followVisits(store: Store): () => void {
  const { dispatch, getters } = store;
  function askAgain(): void {
    if (document.hidden) return;
    void dispatch('renewSelectedShop');
    void dispatch('ASK_FULL_AGAIN');
    void endPaidOrder(store);
  }
  // Who reads that the shop is closed for a while waits for it to open.
  const timer = setInterval(() => {
    if (!document.hidden && closureText(chosenShop(getters))) void dispatch('renewSelectedShop');
  }, pauseMs);
  // The browser's "back" shows a page as it was left.
  const onShow = ({ persisted }: PageTransitionEvent) => persisted && askAgain();
  document.addEventListener('visibilitychange', askAgain);
  window.addEventListener('pageshow', onShow);
  askAgain();
  return () => {
    clearInterval(timer);
    document.removeEventListener('visibilitychange', askAgain);
    window.removeEventListener('pageshow', onShow);
  };
}
