import { danishOr } from '@/services/i18n';
import type { SentOrder } from '@/store/contracts/sentOrders';
import type { Store } from '@/store/core';

const words = {
  da: {
    paid: (orderNumber: string) => `Din ordre ${orderNumber} er betalt og modtaget.`,
    paidBefore: 'Din ordre var allerede betalt og modtaget.',
    sentBefore: 'Vi havde allerede fået din ordre.',
    basketStays: 'Det, du har lagt i kurven siden, ligger der stadig.',
  },
  en: {
    paid: (orderNumber: string) => `Your order ${orderNumber} is paid for, and we have received it.`,
    paidBefore: 'Your order was paid for before, and we have received it.',
    sentBefore: 'We had received your order already.',
    basketStays: 'What you have put into the basket since is still there.',
  },
};
const wordsNow = () => words[danishOr('da', 'en')];

/** For whoever has paid in another browser than the one that has sent the order. */
export const tellOfPayment = ({ commit }: Store, orderNumber: string): void =>
  commit('ADD_GLOBAL_ERROR', { friendlyMessage: wordsNow().paid(orderNumber) });

/** Whoever sends a basket once more may think that what they have added or changed since is ordered too. */
export function tellIfPaidBefore({ commit, getters }: Store, order: SentOrder): void {
  if (!order.wasPaidBefore && !order.wasSentBefore) return;
  const { paidBefore, sentBefore, basketStays } = wordsNow();
  const news = order.wasPaidBefore ? paidBefore : sentBefore;
  commit('ADD_GLOBAL_ERROR', { friendlyMessage: getters.selections.length ? `${news} ${basketStays}` : news });
}
