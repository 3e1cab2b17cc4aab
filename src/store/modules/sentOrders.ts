/*
 * Tracks orders from sending to completion. An order is kept among the open ones under its extId
 * until it is either forgotten or confirmed as sent; a confirmed one becomes the last order, from
 * which the getters for number, price and products read.
 */
import { markRaw } from 'vue';
import type { SentOrdersState } from '../contracts/sentOrders';
import { defineModule } from '../core';

/**
 * Builds a new object without the order. An extId that isn't there changes nothing, so taking
 * twice does no harm.
 */
function take({ persistedData }: SentOrdersState, extId: string): void {
  persistedData.open = Object.fromEntries(Object.entries(persistedData.open).filter(([id]) => id !== extId));
}

/** What this browser has ordered, apart from the basket: emptying that must not lose an order that is being paid. */
export const sentOrders = defineModule<SentOrdersState>({
  state: () => ({ persistedData: { open: {}, last: null, pixelPurchaseFired: false } }),
  getters: {
    openOrders: ({ persistedData }) => Object.values(persistedData.open),
    // Without a last order this is false, not an empty text or zero.
    lastOrderNumber: ({ persistedData }) => persistedData.last?.orderNumber ?? false,
    lastOrderPrice: ({ persistedData }) => persistedData.last?.price ?? 0,
    lastOrderPriceWithReturnableItems: ({ persistedData }) => persistedData.last?.priceWithReturnableItems ?? 0,
    lastOrderProductIds: ({ persistedData }) => persistedData.last?.productIds ?? [],
    pixelPurchaseFired: ({ persistedData }) => persistedData.pixelPurchaseFired,
  },
  mutations: {
    // The same extId again replaces the earlier entry instead of adding a second.
    KEEP_SENT_ORDER({ persistedData }, order) {
      persistedData.open = { ...persistedData.open, [order.extId]: markRaw(order) };
    },
    FORGET_SENT_ORDER: (state, { extId }) => take(state, extId),
    // The cart takes the order's lines out of the basket.
    CHECKOUT_ORDER_SENT(state, { order }) {
      take(state, order.extId);
      state.persistedData.last = markRaw(order);
      // The flag belongs to the last order, so a new one must start with its purchase not yet
      // fired.
      state.persistedData.pixelPurchaseFired = false;
    },
    FACEBOOK_PIXEL_PURCHASE: ({ persistedData }) => void (persistedData.pixelPurchaseFired = true),
  },
});
