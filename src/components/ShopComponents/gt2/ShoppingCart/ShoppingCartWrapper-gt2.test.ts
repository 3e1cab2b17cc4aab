/*
 * Mounts the cart wrapper on a test store and checks which checkout step it shows and which
 * progress dot is current. openAt fills the store, moves it forward by the wanted number of steps
 * and mounts the wrapper. The fake steps render their own names, so the page text tells which one
 * is on screen. The later tests change the store or the props after mounting and read shown again.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { nextTick } from 'vue';
import { choose, openStore } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import ShoppingCartWrapper from './ShoppingCartWrapper-gt2.vue';

// vi.hoisted runs ahead of the imports, so modules that read these values while loading already
// find them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const step = (name: string, { showInStepper } = { showInStepper: true }) => ({
  name,
  showInStepper,
  component: () => name,
});
const withShop = [
  step('stepCheckoutInit', { showInStepper: false }),
  step('stepUserData'),
  step('stepShop'),
  step('stepPickupData'),
  step('stepCompleted', { showInStepper: false }),
];
const withoutShop = withShop.filter(({ name }) => name !== 'stepShop');

async function openAt(position: number, { basket = [choose('cola')], submitted = false } = {}) {
  const { store } = await openStore();
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', basket);
  store.commit('USER_DATA_SET', { email: 'anna@example.com' });
  store.commit('CART_SUBMIT_USER_DATA');
  store.commit('CART_SET_SHOP_DATA', { submitted: true });
  store.commit('CART_SET_PICKUP_DATA', { submitted: true });
  const guards = ['stepCheckoutInit', 'stepUserDataWrapper', 'stepShop', 'stepPickupData'];
  for (const currentStep of guards.slice(0, position)) store.commit('CART_INCREASE_STEP', { currentStep });
  // The pickup data counted as submitted while the steps went up; now it gets the state the test
  // asks for.
  store.commit('CART_SET_PICKUP_DATA', { submitted });
  const { page } = await showScreen(ShoppingCartWrapper, store, {
    props: { checkoutSteps: withShop, decreaseStep: () => undefined },
  });
  const shown = () => {
    const dots = page.findAll('.step-dots li');
    // Without a current dot findIndex gives -1, so the last value is 0; otherwise it is the dot's
    // place counted from 1.
    return [page.text(), dots.length, dots.findIndex((dot) => dot.attributes('aria-current')) + 1];
  };
  return { store, page, shown };
}

it.each([
  [0, 'stepCheckoutInit', 0, 0],
  [1, 'stepUserData', 3, 1],
  [3, 'stepPickupData', 3, 3],
])('shows the step at %i and its dot', async (position, name, dots, active) => {
  expect((await openAt(position)).shown()).toEqual([name, dots, active]);
});

it('thanks for the order once the pickup time is submitted', async () => {
  expect((await openAt(4, { submitted: true })).shown()).toEqual(['stepCompleted', 3, 0]);
});

it('stays at the pickup time when a chosen shop takes its step out of the list', async () => {
  const { page, shown, store } = await openAt(3);
  // stepPickupData stands at index 3 of withShop but at index 2 of withoutShop, so the stored step
  // has to drop from 3 to 2 for the same screen to stay.
  await page.setProps({ checkoutSteps: withoutShop });
  expect([...shown(), store.getters.getCurrentStep]).toEqual(['stepPickupData', 2, 2, 2]);
});

it('goes back to the basket once it is empty', async () => {
  const { shown, store } = await openAt(3);
  await store.dispatch('CART_EMPTY');
  await nextTick();
  expect(shown()).toEqual(['stepCheckoutInit', 0, 0]);
});

it('asks anew who the order is for once they have signed out in another tab', async () => {
  const { shown, store } = await openAt(3);
  store.commit('REMOVE_USER_DATA');
  await nextTick();
  expect(shown()).toEqual(['stepUserData', 3, 1]);
});
