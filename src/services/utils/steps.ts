/** The steps that a product's wizard can have; a category lists those its products go through. */
export const CONFIGURATION_STATE_TYPE = Object.freeze({
  SIZE: 'SIZE',
  GROUPS_CONFIGS: 'GROUPS_CONFIGS',
  DRINKS: 'DRINKS',
  EXTRAS: 'EXTRAS',
});

/** The stepper under the checkout, and under the sign-in. */
export const ORDER_STEPS = Object.freeze({ 1: 'USER_DATA', 2: 'PICKUP_TIME', 3: 'PENDING_ORDER' });
export const LOGIN_STEPS = Object.freeze({ 1: 'LOGIN', 2: 'SIGNUP' });
