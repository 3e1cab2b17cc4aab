/*
 * Runs the kiosk's parts against a test store: binding the kiosk to a shop, clearing up between
 * guests, and timing when a page makes way. The shop tests go through `setUp`, which mounts a
 * small page around `useKioskShop`, since the composable needs a component. The timing tests use
 * fake timers and put the real ones back at their end.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { defineComponent, h, ref } from 'vue';
import { choose, openStore, sentOrder, shopRecord } from '@/store/testStore';
import { settled, showScreen } from '../pages/testScreen';
import { endPaidOrder } from '../payment/endPaidOrder';
import { loadAfresh } from './loadAfresh';
import { startOver } from './startOver';
import { useGuestLeft } from './useGuestLeft';
import { useKioskShop } from './useKioskShop';
import type { KioskShop } from './useKioskShop';

// Hoisted above the imports, so that modules which read these values while loading find them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk', SHOP_NUMBER: '12' }));

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * A shop has two numbers: `id` is the one in the store, `onlinePosShopId` the one compared with
 * `SHOP_NUMBER`. So '12' means the shop with id '2', and a shop with null can't be preselected.
 */
const shopOf = (id: string, onlinePosShopId: string | null) =>
  shopRecord(id, { shopNameAlias: `Nr. ${id}`, foreignShopId: onlinePosShopId ? { onlinePosShopId } : null });
const shops = [shopOf('1', '11'), shopOf('2', '12'), shopOf('3', null)];

async function setUp({ at = '/shop-pre-selection', listed = shops as typeof shops } = {}) {
  const { store } = await openStore({ 'GET /api/shops': listed, 'GET /api/pickup-date-time-rules': { data: [] } });
  // Begins with shop 1, so that a test can tell whether the preselection has really put shop 2 in
  // its place.
  store.commit('SET_GLOBAL_SELECTED_SHOP', shops[0]!);
  let kioskShop!: KioskShop;
  const page = defineComponent(() => {
    kioskShop = useKioskShop({ searchIn: ['shopNameAlias'], foldsLetters: 'every' });
    return () => h('main');
  });
  const { address } = await showScreen(page, store, { at });
  return { store, address, kioskShop, chosen: () => store.getters.globalSelectedShop?.id };
}

it('binds the kiosk to the shop that is tapped, and keeps the one of its start address until then', async () => {
  const { address, chosen, kioskShop, store } = await setUp();
  expect([kioskShop.preselectedShopNumber.value, kioskShop.search.text.value, chosen()]).toEqual(['12', 'Nr. 2', '2']);
  await kioskShop.selectShop(shops[0]!);
  expect([chosen(), address(), store.getters.getUserData.name]).toEqual(['1', '/', 'kiosk']);
});

// The list shrinks to the own shop while the search text equals its name, for which `shopName`
// steps in here. Any other text brings the search results, which may take a moment.
it('shows the kiosk’s own shop alone until another one is searched for, also one without a name for customers', async () => {
  const unnamed = { ...shops[1]!, shopNameAlias: null };
  const { kioskShop } = await setUp({ listed: [shops[0]!, unnamed] });
  const shown = () => kioskShop.shops.value.map(({ id }) => id);
  expect([kioskShop.search.text.value, shown()]).toEqual([unnamed.shopName, ['2']]);
  kioskShop.search.text.value = 'Nr. 1';
  await vi.waitFor(() => expect(shown()).toEqual(['1']));
});

// The shop id in the address is what turns the way after the choice from the home page to the
// checkout.
it('leads back to the order for which another shop is chosen', async () => {
  const { address, kioskShop } = await setUp({ at: '/shop-pre-selection?selectedShopId=1' });
  expect(kioskShop.selectedShopId).toBe('1');
  await kioskShop.selectShop(shops[1]!);
  expect(address()).toBe('/checkout');
});

it('says why a shop cannot be taken, and takes none', async () => {
  window.setShopNumberInInitialUrl = () => 'Could not setup the shopNumber';
  const { address, chosen, kioskShop } = await setUp();
  // Not awaited, because `selectShop` ends with the question, which nobody answers here.
  void kioskShop.selectShop(shops[2]!);
  await settled();
  expect(kioskShop.question.value?.text).toBe('Could not setup the shopNumber');
  expect([chosen(), address()]).toEqual(['2', '/shop-pre-selection']);
  // Otherwise the refusal would also meet later tests that select a shop.
  delete window.setShopNumberInInitialUrl;
});

it('gives the next customer an order of their own, though the last one may still be paid', async () => {
  const { store } = await setUp();
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  store.commit('SET_CART_ORDER_ID', 'E1');
  store.commit('SET_CART_IDEMPOTENCY_KEY', 'K1');
  await startOver(store);
  const { cartOrderId, idempotencyKey } = store.state.cart.persistedData.newCartData;
  // An emptied basket is not enough: with the old order id or key left, the next guest's order
  // would be tied to the last one's.
  expect([store.getters.selections, cartOrderId, idempotencyKey]).toEqual([[], null, null]);
});

it.each([
  ['a guest', async () => undefined, '/payment/zero?orderNumber=A1'],
  ['nobody who has come after a guest', startOver, '/'],
])('thanks %s who has paid elsewhere, when the server is slow to tell', async (_who, meanwhile, to) => {
  const { address, store } = await setUp({ at: '/' });
  const order = sentOrder();
  store.commit('KEEP_SENT_ORDER', order);
  store.commit('SET_CART_ORDER_ID', order.extId);
  // The answer arrives only after `meanwhile` is done. In the second case `startOver` has by then
  // cleared the order id, so the thanks must not appear on the next guest's screen.
  await endPaidOrder(
    store,
    meanwhile(store).then(() => order),
  );
  expect(address()).toBe(to);
});

it('gives who has paid the time to wait for the number, and then to read it', async () => {
  vi.useFakeTimers();
  const { store } = await openStore();
  const makeRoom = vi.fn();
  const number = ref<string>();
  const page = defineComponent(() => {
    useGuestLeft(makeRoom, () => !number.value);
    return () => h('main');
  });
  await showScreen(page, store);
  // While there is no number the limit is 300 seconds, so 100 pass without effect. The number
  // starts a new limit of 60 seconds: 59 are too few, 61 are enough.
  await vi.advanceTimersByTimeAsync(100_000);
  number.value = '47';
  await vi.advanceTimersByTimeAsync(59_000);
  expect(makeRoom).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(2000);
  expect(makeRoom).toHaveBeenCalledOnce();
  vi.useRealTimers();
});

it('leaves the page only when the site answers again', async () => {
  vi.useFakeTimers();
  // Neither a failed request nor a 502 counts as reachable; only the third answer, a plain 200,
  // lets the reset through.
  const answers = [Promise.reject(new Error('offline')), new Response(null, { status: 502 }), new Response()];
  vi.stubGlobal('fetch', async () => answers.shift());
  const dispatch = vi.fn();
  void loadAfresh({ dispatch } as never);
  await vi.advanceTimersByTimeAsync(5000);
  expect(dispatch).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(dispatch).toHaveBeenCalledExactlyOnceWith('RESET_STORE_FOR_NEW_CUSTOMER');
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
