import { config } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { settled, showScreen } from '../../shared/pages/testScreen';
import TableServing from './TableServingWithInactivityTimeout-gt3.vue';
import '@/store/modules/cart/sending';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk' }));
config.global.config = { errorHandler: vi.fn() };

it('makes room for the next guest also when the last one has left before the order failed', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval', 'Date'] });
  for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockImplementation(() => undefined);
  let answer: (response: Response) => void = () => undefined;
  const order = new Promise<Response>((resolve) => (answer = resolve));
  const { store } = await openStore({ 'POST /api/orders': () => order, 'POST /api/clientlogging': {} }, startupData());
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1'));
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  store.commit('CART_SET_PICKUP_DATA', { pickupDate: '2027-01-08', pickupTime: '12:00' });
  const { page, address } = await showScreen(TableServing, store, { at: '/table-serving' });

  await page.findAll('footer button')[1]!.trigger('click');
  await vi.advanceTimersByTimeAsync(61_000);
  expect(address()).toBe('/table-serving');
  answer(refused(500));
  await settled();
  await vi.advanceTimersByTimeAsync(61_000);
  await settled();
  expect(address()).not.toBe('/table-serving');
  vi.useRealTimers();
});
