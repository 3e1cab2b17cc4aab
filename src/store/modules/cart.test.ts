/*
 * Drives the cart through a real store, by commits where one mutation is meant and by dispatches
 * where the steps around it count too. The first tests follow lines into the basket and the
 * checkout from step to step. Later ones settle a sent order against a basket that has changed
 * since, and look at what is derived or cached: the shop, the marketing cards and the list of
 * shops. A new store is opened in every test, while localStorage and the channel are shared and
 * therefore reset.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { TargetGroup } from '@/domain/records/rules';
import type { Store } from '../core';
import { choose, openStore, sentOrder, shopRecord } from '../testStore';
import { marketing } from './marketing';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));
beforeEach(() => {
  localStorage.clear();
  // Set again for each test, because one of them turns the channel into a kiosk and the window
  // outlives it.
  window.CHANNEL_ALIAS = 'mobileBrowser';
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * Shortens the basket to texts such as `2 burger`, so that one comparison covers order, product
 * and quantity.
 */
const lines = ({ getters }: Store) => getters.selections.map(({ productId, quantity }) => `${quantity} ${productId}`);

it.each([
  ['changes the line of its own id', { productSelectionId: 'b', forceNewInCart: true }, ['1 burger', '5 burger']],
  ['changes the first line of its product', { productSelectionId: 'c' }, ['5 burger', '2 burger']],
  ['is a line of its own when it asks', { forceNewInCart: true }, ['1 burger', '2 burger', '5 burger']],
])('an added selection %s', async (_title, fields, expected) => {
  const { store } = await openStore();
  // Two lines of one product: `b` stands apart from `a` because it asks for a line of its own. An
  // added selection can thus match by line id, by product, or not at all.
  store.commit('ADD_TO_CART', {
    productSelection: [
      choose('burger', 1, { productSelectionId: 'a' }),
      choose('burger', 2, { productSelectionId: 'b', forceNewInCart: true }),
    ],
  });
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger', 5, fields));
  expect(lines(store)).toEqual(expected);
});

it('shows the newest line first where the basket stands beside the catalog', async () => {
  const { store } = await openStore();
  // Changed after the store was opened, so the order of lines has to follow the channel of the
  // moment.
  window.CHANNEL_ALIAS = 'kiosk';
  store.commit('ADD_TO_CART', { productSelection: [choose('burger'), choose('cola')] });
  expect(lines(store)).toEqual(['1 cola', '1 burger']);
});

it('keeps its own copy of what a screen adds', async () => {
  const { store } = await openStore();
  const selection = choose('burger', 1, { groups: [{ groupId: 'dips', selectedProducts: ['mayo'] }] });
  store.commit('ADD_TO_CART', { productSelection: selection });
  // Changes an array two levels down. A shallow copy would still share it with the screen, and the
  // basket would show the ketchup.
  selection.groups![0]!.selectedProducts.push('ketchup');
  expect(store.getters.selections[0]!.groups![0]!.selectedProducts).toEqual(['mayo']);
});

it('passes the checkout steps only with what they ask for, and again after a change', async () => {
  const { store } = await openStore();
  // Tries to leave a step and tells where the customer is afterwards. An unchanged number means
  // that the step did not let go.
  const leave = (currentStep: string) => {
    store.commit('CART_INCREASE_STEP', { currentStep });
    return store.getters.getCurrentStep;
  };
  expect(leave('stepCheckoutInit')).toBe(0);
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  // The filled basket opens the first step, 0 to 1. The second stays at 1, since no user data has
  // been submitted.
  expect([leave('stepCheckoutInit'), leave('stepUserDataWrapper')]).toEqual([1, 1]);
  await store.dispatch('CART_SUBMIT_USER_DATA');
  store.commit('MUST_BE_HEATED', true);
  // Submitting the user data led to 2, and the submitted shop leads to 3. This shop does not say
  // that it offers heatable food, so the wish for heating is dropped on the way.
  await store.dispatch('CART_SET_SHOP_DATA', { id: '1', submitted: true });
  expect([store.getters.getCurrentStep, store.getters.mustBeHeated]).toEqual([3, false]);
  expect(() => leave('stepCompleted')).toThrow();
  store.commit('CART_DECREASE_STEP', { destinationStep: 'stepShop' });
  // Going back from 3 to 2 keeps the shop but takes away its `submitted`, so the step can't be
  // left until the shop is submitted again.
  expect([store.getters.getShopData, leave('stepShop')]).toEqual([{ id: '1', submitted: false }, 2]);
  await store.dispatch('UPDATE_CART_QUANTITY', { id: 'burger', quantity: 2 });
  expect(store.getters.getCurrentStep).toBe(0);
});

it('keeps what came into the basket after the order was sent', async () => {
  const { store } = await openStore();
  // The first two are lines of the same product, in quantities of 1 and 2, and both go into the
  // order. The third joins the basket later.
  const [softice, fries, coffee] = [choose('burger', 1), choose('burger', 2), choose('cola', 1)];
  const order = sentOrder({
    productSelections: [softice, fries],
    redeemedVouchers: ['used'],
    orderTags: ['(Voucher, A, used, A)'],
  });
  store.commit('KEEP_SENT_ORDER', order);
  // The second line has grown from 2 to 5 since the order was sent. `forceNewInCart` keeps the two
  // burger lines from being merged into one.
  const lines = [softice, { ...fries, quantity: 5 }, coffee].map((line) => ({ ...line, forceNewInCart: true }));
  store.commit('ADD_TO_CART', { productSelection: lines });
  for (const voucher of ['used', 'later']) store.commit('ADD_VOUCHER_TO_ORDER', voucher);
  store.commit('SET_CART_ORDER_TAGS', ['(Voucher, A, used, A)', '(Voucher, B, later, B)']);
  store.commit('SET_CART_ORDER_ID', 'another order');
  store.commit('UPDATE_SPECIAL_NOTES', 'No ice');

  // The order is subtracted from the basket, not the basket emptied: burger 1 - 1 disappears,
  // burger 5 - 2 leaves 3, and the cola stays. The used voucher goes together with its tag. The
  // order id and the notes, which were set after sending, remain.
  store.commit('CHECKOUT_ORDER_SENT', { order });
  expect(store.getters).toMatchObject({
    selections: [{ productId: 'burger', quantity: 3 }, { productId: 'cola' }],
    vouchersRedeemed: ['later'],
    cartOrderTags: ['(Voucher, B, later, B)'],
    cartOrderId: 'another order',
    getSpecialNotes: 'No ice',
    openOrders: [],
    lastOrderNumber: 'A1',
  });
});

it('takes out of the order only what can’t be had any more', async () => {
  const { store } = await openStore();
  store.commit('ADD_TO_CART', { productSelection: [choose('gone'), choose('cola')] });
  expect(await store.dispatch('REMOVE_LOST_PRODUCTS')).toBe(true);
  expect(lines(store)).toEqual(['1 cola']);
});

it('takes the shop of the basket, else the one of the visit in the same form', async () => {
  const { commit, getters } = (await openStore()).store;
  expect(getters.getShopData).toEqual({ submitted: false });
  commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1'));
  expect(getters.getShopData).toMatchObject({ id: '1', shopStreet: 'Havnegade 1', shopCountryCode: 'DK' });
  // The address is text with line breaks. Its first part is empty because it begins with one.
  expect(getters.getShopData.shopAddress!.split(/\s*\n\s*/)).toEqual(['', 'Havnegade 1,', '5000', 'Odense']);
  commit('CART_SET_SHOP_DATA', { id: '2' });
  expect(getters.getShopData.id).toBe('2');
});

/**
 * A group that any guest belongs to. Its grid holds its own id, so the grid of the chosen card
 * tells which groups it came from.
 */
const group = (id: number, fields: Partial<TargetGroup>): TargetGroup => ({
  id,
  tenantId: 6,
  name: `Group ${id}`,
  isActive: true,
  priority: 10,
  expressions: ['return guest'],
  options: { grid: [id] },
  ...fields,
});

it('shows the cards of the first group that the customer belongs to, ad hoc cards before them', async () => {
  const groups = [
    group(1, {}),
    group(2, { priority: 20, expressions: ['return signedIn', 'alert(1)', 'return guest'] }),
    group(3, { name: 'Ad Hoc Target Group' }),
    group(4, { priority: 30, expressions: ['return signedIn'] }),
  ];
  const { store, sent } = await openStore({ 'GET /api/target-groups': groups, 'POST /api/logger': {} });
  store.registerModule('marketing', marketing);
  await store.dispatch('GATHER_EVALUATION_TAG_DATA');
  // Group 4 has the highest priority but wants a signed-in customer. Group 2 comes next, at 20,
  // and its last expression fits a guest, although the ones before it don't. Group 1 fits as well,
  // but has only 10. The ad hoc group 3 puts its card in front: [3, 2].
  expect(store.getters.marketingCard).toMatchObject({ id: 2, options: { grid: [3, 2] } });
  store.commit('STORE_TARGET_GROUP_DATA', [...groups]);
  expect(store.getters.marketingCard).toMatchObject({ id: 2 });
  // Told once, however often the cards are chosen.
  expect(sent.filter(({ line }) => line === 'POST /api/logger')).toHaveLength(1);
  // Ad hoc cards accompany the card of another group; alone they make none.
  store.commit('STORE_TARGET_GROUP_DATA', [groups[2]!]);
  expect(store.getters.marketingCard).toBeUndefined();
});

it('reads shops once, unless it is asked to read them again', async () => {
  const { store, sent } = await openStore({ 'GET /api/shops': [shopRecord('1')] });
  await store.dispatch('FETCH_AND_CACHE_SHOPS');
  await store.dispatch('FETCH_AND_CACHE_SHOPS');
  expect(sent).toHaveLength(1);
  expect(await store.dispatch('FETCH_AND_CACHE_SHOPS', { forceRefresh: true })).toEqual([shopRecord('1')]);
  expect(sent).toHaveLength(2);
});
