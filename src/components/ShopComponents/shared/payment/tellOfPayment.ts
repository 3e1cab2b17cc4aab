/*
 * Puts what became of an order into a Danish or English sentence and commits it to the store as a
 * global error's friendly message, good news included. Callers hand over the store and the order
 * or its number; for a settled order, its own state picks the sentence.
 */
import { danishOr } from '@/services/i18n';
import type { SentOrder } from '@/store/contracts/sentOrders';
import type { Store } from '@/store/core';
import { refusalReason } from '../orderStatus/refusalReason';

/**
 * An order's settled value serves as a key here, so each value it can take needs a sentence in
 * both languages.
 */
const words = {
  da: {
    free: (orderNumber: string) => `Vi har modtaget din ordre ${orderNumber}.`,
    paid: (orderNumber: string) => `Din ordre ${orderNumber} er betalt og modtaget.`,
    paidBefore: (orderNumber: string) => `Din ordre ${orderNumber} var allerede betalt og modtaget.`,
    sentBefore: (orderNumber: string) => `Vi havde allerede fået din ordre ${orderNumber}.`,
    refused: (orderNumber: string) => `Din ordre ${orderNumber} er betalt, men butikken har desværre afvist den.`,
    basketStays: 'Det, du har lagt i kurven siden, ligger der stadig.',
  },
  en: {
    free: (orderNumber: string) => `We have received your order ${orderNumber}.`,
    paid: (orderNumber: string) => `Your order ${orderNumber} is paid for, and we have received it.`,
    paidBefore: (orderNumber: string) => `Your order ${orderNumber} was paid for before, and we have received it.`,
    sentBefore: (orderNumber: string) => `We had received your order ${orderNumber} already.`,
    refused: (orderNumber: string) => `Your order ${orderNumber} is paid for, but sorry, the shop has refused it.`,
    basketStays: 'What you have put into the basket since is still there.',
  },
};
/**
 * Asked anew for each message, so that it follows the language of that moment.
 */
const wordsNow = () => words[danishOr('da', 'en')];

/** For whoever has paid in another browser than the one that has sent the order. */
export const tellOfPayment = ({ commit }: Store, orderNumber: string): void =>
  commit('ADD_GLOBAL_ERROR', { friendlyMessage: wordsNow().paid(orderNumber) });

/** Where no page follows the order. */
export const tellOfRefusal = ({ commit, getters }: Store, { orderNumber }: SentOrder): void =>
  commit('ADD_GLOBAL_ERROR', { friendlyMessage: `${wordsNow().refused(orderNumber)} ${refusalReason(getters)}` });

/** For whoever sees no page of thanks. */
export function tellOfSettledOrder({ commit, getters }: Store, { orderNumber, settled = 'free' }: SentOrder): void {
  const { basketStays, [settled]: news } = wordsNow();
  // With A1, sentBefore and a filled basket: "We had received your order A1 already. What you have
  // put into the basket since is still there." An empty basket leaves the first sentence alone.
  const friendlyMessage = [news(orderNumber), ...(getters.selections.length ? [basketStays] : [])].join(' ');
  commit('ADD_GLOBAL_ERROR', { friendlyMessage });
}

/** Whoever sends a basket once more may think that what they have added or changed since is ordered too. */
export function tellIfPaidBefore(store: Store, order: SentOrder): void {
  // Without this check, an order with no settled value would be announced as free.
  if (order.settled === 'paidBefore' || order.settled === 'sentBefore') tellOfSettledOrder(store, order);
}
