/*
 * Puts together the cart module from its state, getters, mutations and actions, and sets the state
 * that a new store begins with.
 */
import { markRaw } from 'vue';
import type { CartState } from '../contracts/cart';
import { defineModule } from '../core';
import { actions } from './cart/actions';
import { initialEditBasket, newBasket } from './cart/basket';
import { getters } from './cart/getters';
import { mutations } from './cart/mutations';

/**
 * A function, so that stores don't share these objects. Vue doesn't track changes inside the
 * `markRaw` lists: replace such a list whole, or no screen will notice.
 */
const state = (): CartState => ({
  persistedData: {
    orderEditMode: false,
    customerEvaluationData: null,
    orderEditType: null,
    orderEditOriginalOrder: null,
    newCartData: { ...newBasket(), vouchersRedeemed: [] },
    editModeData: initialEditBasket(),
    discount: { promoCode: '' },
  },
  cachedShops: markRaw([]),
  cachedPickupRules: markRaw([]),
  capacityAnswers: markRaw([]),
});

/** The customer's basket, the order that staff edit, and what is remembered of the last order. */
export const cart = defineModule({ state, getters, mutations, actions });
