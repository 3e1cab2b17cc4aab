/*
 * Tests the kiosk's table page with its inactivity timeout over a real store and a fake server.
 * One test holds back the answer to an order, to see that the page neither leaves while it is
 * awaited nor stays for good after it failed. The other mounts the page repeatedly on one store,
 * to see how long a typed table number is remembered.
 */
import { config } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { nextTick } from 'vue';
import { refused } from '@/services/fakeServer';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { startOver } from '../../shared/kiosk/startOver';
import { settled, showScreen } from '../../shared/pages/testScreen';
import TableServing from './TableServingWithInactivityTimeout-gt3.vue';
import '@/store/modules/cart/sending';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk' }));
config.global.config = { errorHandler: vi.fn() };

it('makes room for the next guest also when the last one has left before the order failed', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'] });
  for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => undefined);
  // The promise's executor runs at once and puts its resolve function here, so the test decides
  // when the server answers.
  let answer: (response: Response) => void = () => undefined;
  const order = new Promise<Response>((resolve) => (answer = resolve));
  const { store } = await openStore({ 'POST /api/orders': () => order, 'POST /api/clientlogging': {} }, startupData());
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1'));
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  store.commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-01-08', pickupTime: '12:00' });
  const { page, address } = await showScreen(TableServing, store, { at: '/table-serving' });

  await page.findAll('footer button')[1]!.trigger('click');
  // Nobody moves for 61 seconds, but the order is still under way, so the page has to stay.
  await vi.advanceTimersByTimeAsync(61_000);
  expect(address()).toBe('/table-serving');
  answer(refused(500));
  await settled();
  // The timeout must work again after the refusal, although no guest is there to touch the screen:
  // another 61 seconds without movement lead away.
  await vi.advanceTimersByTimeAsync(61_000);
  await settled();
  expect(address()).not.toBe('/table-serving');
  vi.useRealTimers();
});

// The number is the index of the footer button that is pressed: 1 goes on to pay, 0 goes back.
it.each([
  ['has to pay in another try', 1],
  ['goes back for a drink', 0],
])('knows the table of whoever %s, and of nobody after them', async (_why, button) => {
  const { store } = await openStore({}, startupData());
  const order = (quantity: number) => store.commit('ADD_TO_CART', { productSelection: choose('burger', quantity) });
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1'));
  store.commit('CART_SET_SHOP_DATA', { id: '1' });
  // Mounts a new page each time, so a number found in its field must have outlived the page where
  // it was typed.
  const ask = async () => (await showScreen(TableServing, store, { at: '/table-serving' })).page;
  const tableOf = (page: Awaited<ReturnType<typeof ask>>) => page.get<HTMLInputElement>('#table-number').element.value;
  order(1);
  const first = await ask();
  await first.get('#table-number').setValue('12');
  vi.stubGlobal('PAYMENT_PROCESSING_LOGIC_HANDLE', 'terminal');
  await first.findAll('footer button')[button]!.trigger('click');
  await nextTick();
  // The same guest orders more before coming back, and a changed basket must not cost them the
  // table number.
  order(2);
  expect(tableOf(await ask())).toBe('12');

  // Ends the visit. The next guest has the same store and shop but must find the field empty, or
  // their food would go to table 12.
  await startOver(store);
  order(1);
  expect(tableOf(await ask())).toBe('');
});
