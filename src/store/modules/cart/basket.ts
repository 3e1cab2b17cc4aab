import { markRaw } from 'vue';
import type { CartData, CartState } from '../../contracts/cart';
import type { BasketShop } from '../../shopView';

/** The basket that the checkout screens work on: the customer's own, or the order that staff edit. */
export const activeBasket = ({ persistedData }: CartState): CartData =>
  persistedData.orderEditMode ? persistedData.editModeData : persistedData.newCartData;

const emptyBasket = () => ({
  cartOrderId: null,
  specialNotes: '',
  productSelections: [],
  checkoutStep: 0,
  checkoutStepGt3: 0,
  cartUserDataSubmitted: false,
  shopData: storedShop({}),
  pickupData: { submitted: false },
  orderIsPrepaid: false,
  mustBeHeated: false,
});

const noChoiceYet = () => ({ asapPickup: false, tenantSpecificData: {} });

export const newBasket = (): CartData => ({
  ...emptyBasket(),
  ...noChoiceYet(),
  userConsent: false,
  cartSmsVerified: false,
  orderSent: false,
});

export const initialEditBasket = (): CartData => ({ ...emptyBasket(), ...noChoiceYet() });

export const closedEditBasket = (): CartData => ({ ...emptyBasket(), userConsent: false });

/** Replaced whole, never changed inside: a shop may bring the opening hours of a year. */
export const storedShop = (shop: BasketShop): CartData['shopData'] =>
  markRaw({ ...shop, submitted: Boolean(shop.submitted) });
