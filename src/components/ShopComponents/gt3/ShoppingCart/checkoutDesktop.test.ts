/*
 * Plays the desktop checkout, where a wizard asks for the contact data and then for the pickup
 * time at one address. The helper open() sets the clock, the shop, the basket, the contact data
 * and the count of steps before it mounts the wizard, since the wizard judges them as it starts.
 * It returns the screen's tools along with the store, the requests sent and order(), which
 * completes the second step. The tests cover moving between the steps, the reasons to leave the
 * checkout, and the times offered.
 */
import { config } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { Shop } from '@/domain/records/shop';
import { refused } from '@/services/fakeServer';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
// The wizard loads its steps when they show, which would cost the first test its time.
import './_steps/ShoppingCartPickupTime-gt3.vue';
import './_steps/ShoppingCartUserData-gt3.vue';
import ShoppingCartWizard from './ShoppingCartWizard-gt3.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'desktopBrowser' }));
vi.mock('../../shared/pages/leavePage', () => ({ leavePage: async () => undefined }));

// Vue hands errors from components to this handler, so a refused order doesn't break the test that
// provokes it.
config.global.config = { errorHandler: vi.fn() };
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const texts = {
  shoppingCart: {
    shoppingCartUserData: { title: 'Hvem er du?' },
    shoppingCartPickupTime: { question: 'Hvornår?', shopClosed: 'Lukket', readTerms: 'Læs' },
  },
  footer: { next: { userData: 'Næste', pickupTime: 'Betal' }, back: { pickupTime: 'Tilbage' } },
};
/**
 * The only delivery method of the shop, and so the one at index 0 that open() chooses as
 * deliveryChoice.
 */
const asap = { ref: 'EAT_IN' as const, ASAP: true, ASAPmessage: 'Straks', title: '', description: '' };
const anna = { name: 'Anna', email: 'anna@example.dk', tel: '12 34 56 78' };

interface Given {
  time?: string;
  step?: number;
  isEmpty?: boolean;
  answers?: object;
  shopOptions?: Shop['shopOptions'];
}
/**
 * Anything left out gives an ordinary checkout: a Friday afternoon within opening hours, one
 * burger in the basket, and the first step.
 */
async function open({ time = '15:02', step = 0, isEmpty, answers = {}, shopOptions }: Given = {}) {
  // This date is a Friday, the one day for which the shop below has hours, and +01:00 is Danish
  // winter time. Without fake timers only Date is mocked, so timers run on and vi.waitFor really
  // waits.
  vi.setSystemTime(new Date(`2027-01-08T${time}:00+01:00`));
  const shop = shopRecord('Odense', {
    openingHoursByWeekDay: [{ Friday: { opens: '10:00', closes: '21:00' } }],
    shopOptions: { deliveryMethods: [asap], ...shopOptions },
  });
  const data = startupData();
  // The products get the same tenant as TENANT_ID above.
  for (const product of data.productCatalogData.products) product.tenantId = 100;
  const { store, sent } = await openStore(
    {
      'GET /api/localization/da': { shopComponents: { gt3: texts } },
      'GET /api/shops/Odense': shop,
      'POST /api/orders': { extId: '1', orderNumber: 'A1', payment: { redirectUrl: 'https://pay.example/1' } },
      ...answers,
    },
    data,
  );
  store.commit('SET_GLOBAL_SELECTED_SHOP', shop);
  if (!isEmpty) store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: 0 });
  store.commit('USER_DATA_SET', anna);
  // The store has commits only for a single step, so the count is reached one by one; a negative
  // one goes below zero, as -1 does with one decrease.
  for (let count = 0; count < Math.abs(step); count++) {
    store.commit(step > 0 ? 'CART_INCREASE_STEP_GT3' : 'CART_DECREASE_STEP_GT3');
  }
  const screen = await showScreen(ShoppingCartWizard, store, { at: '/checkout' });
  // Works only on the pickup step. It takes the value of an option, not its label: "ASAP" is the
  // one shown as "Straks".
  async function order(at: string) {
    await screen.page.get('select').setValue(at);
    await screen.page.get('input[type=checkbox]').setValue(true);
    await screen.press('Betal');
  }
  return { store, sent, ...screen, order };
}

it('asks who, then when, at the same address, and leads back', async () => {
  const { page, press, address } = await open();
  await press('Næste');
  await vi.waitFor(() => expect(page.text()).toContain('Hvornår?'));
  expect(address()).toBe('/checkout');
  await press('Tilbage');
  expect(page.text()).toContain('Hvem er du?');
});

// There are two steps, 0 and 1. A count outside them has to be set back to 0 in the store as well,
// not just shown as the first step.
it.each([-1, 7])('begins with the contact data when the count of steps is %s', async (step) => {
  const { page, store } = await open({ step });
  expect([page.text().includes('Hvem er du?'), store.getters.getCurrentStepGt3]).toEqual([true, 0]);
});

it('leaves the checkout when there is nothing to pay for', async () => {
  expect((await open({ isEmpty: true })).address()).toBe('/');
});

it('leaves the checkout when no restaurant is chosen any more, as after an order that another tab has paid', async () => {
  const { address, store } = await open();
  // Makes sure that the wizard had stayed, so that the way out below is due to the lost shop
  // alone.
  expect(address()).toBe('/checkout');
  store.commit('UNSET_GLOBAL_SELECTED_SHOP');
  await vi.waitFor(() => expect(address()).toBe('/'));
  // Losing the shop must not cost the customer the basket.
  expect(store.getters.selections).toHaveLength(1);
});

it('leaves the checkout when the only dish turns out to be sold out', async () => {
  const [burger] = startupData().productCatalogData.products;
  // The refusal names no dish. Which one is sold out shows only in the catalog, where the burger
  // has become inactive.
  const answers = {
    'POST /api/orders': () => refused(400, { errorCode: 'ProductIsInactive' }),
    'GET /api/product-catalog': { products: [{ ...burger, tenantId: 100, isActive: false }], categories: [] },
  };
  const { address, order, store } = await open({ step: 1, answers });
  await order('15:30');
  await vi.waitFor(() => expect(store.getters.soldOut).toMatchObject([{ productId: 'burger' }]));
  // With the burger gone the basket is empty, and the wizard leaves as it does when opened with
  // nothing to pay for.
  await vi.waitFor(() => expect(address()).toBe('/'));
});

// The shop closes at 21:00. Ten minutes before, an order at once can still be made; three minutes
// before, no time is offered and the footer says closed instead of offering to pay.
it.each([
  ['20:50', ['Straks'], 'Betal'],
  ['20:57', [], 'Lukket'],
])('takes orders at %s as the list of restaurants has it', async (time, offered, footer) => {
  const { page } = await open({ time, step: 1 });
  expect(page.findAll('option').map((option) => option.text())).toEqual(offered);
  expect(page.get('footer').text()).toContain(footer);
});

// The table is asked for before the order is sent, so no order may have gone out yet. The failed
// request for the shop must not stop the guest, as the store already has its options.
it('sends guests to the table page also when the shop can’t be looked up again', async () => {
  const { order, address, sent, store } = await open({
    step: 1,
    shopOptions: { tableServing: true },
    answers: { 'GET /api/shops/Odense': () => refused(500, {}) },
  });
  await order('ASAP');
  expect([address(), sent.some(({ line }) => line === 'POST /api/orders')]).toEqual(['/table-serving', false]);
  expect(store.getters.tenantSpecificData['type']).toBe(3);
});

it('tells the page of the terms where to lead back', async () => {
  const { press, address, store } = await open({ step: 1 });
  await press('Læs');
  expect([address(), store.getters.termsConditionsInitiator]).toEqual(['/terms-conditions', '/checkout']);
});
