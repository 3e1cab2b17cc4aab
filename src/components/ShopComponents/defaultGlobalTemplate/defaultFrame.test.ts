/** A kiosk whose customer has left asks, and then makes itself ready for the next one. */
import { beforeEach, expect, it, vi } from 'vitest';
import { choose, openStore, startupData } from '@/store/testStore';
import { showScreen } from '../shared/pages/testScreen';
import GlobalTemplateRoot from './GlobalTemplateRoot.vue';

// Runs before the imports are evaluated, so a module that reads these globals while it loads
// already finds a kiosk.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 3, CHANNEL_ALIAS: 'kiosk' }));

/**
 * Undefined as long as no dialog is open.
 */
const question = () => document.querySelector('[role=dialog]')?.textContent;

async function openKiosk() {
  const texts = { utilityComponents: { modalComponent: { cancel: 'Annuller' } } };
  const answers = { 'GET /api/localization/da': texts, 'HEAD /': {} };
  const { store } = await openStore(answers, startupData());
  const screen = await showScreen(GlobalTemplateRoot, store, { at: '/category/2' });
  return { store, ...screen };
}

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = '';
  // Just these timers are faked. Promises still settle by themselves, and the asynchronous advance
  // lets them do so between timers.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  // Vitest runs a function returned from `beforeEach` as the clean-up after the test.
  return () => vi.useRealTimers();
});

it('empties the basket of a customer who has left, not that of one who comes back', async () => {
  const { store, press, address } = await openKiosk();
  // Five minutes with an empty basket raise no question.
  await vi.advanceTimersByTimeAsync(300_000);
  expect(question()).toBeUndefined();

  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  await vi.advanceTimersByTimeAsync(62_000);
  expect(question()).toContain('Vil du afbryde din bestilling?');
  // This button turns down the question, not the order: the basket keeps its burger and the wait
  // starts afresh.
  await press('Annuller');
  await vi.advanceTimersByTimeAsync(59_000);
  expect([question(), store.getters.selections.length]).toEqual([undefined, 1]);

  // Now 71 seconds have passed since the button was pressed. The question has come up, nobody has
  // answered it, and the kiosk has emptied the basket and gone home.
  await vi.advanceTimersByTimeAsync(12_000);
  expect([question(), store.getters.selections.length, address()]).toEqual([undefined, 0, '/']);
});

it('forgets the name of who has emptied the basket and left', async () => {
  const { store } = await openKiosk();
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  await store.dispatch('USER_DATA_SET', { name: 'Anna', email: 'anna@example.dk', tel: '12345678' });
  // With the basket empty again, the name is all that the customer leaves behind. The 72 seconds
  // are longer than the 71 after which the test above finds the kiosk reset.
  await store.dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', 'burger × 1');
  await vi.advanceTimersByTimeAsync(72_000);
  expect(store.getters.getUserData.name).toBeFalsy();
});

it('gives more time while a card’s number is typed', async () => {
  const { store } = await openKiosk();
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('burger'));
  // Keys pressed inside an iframe raise no events in the page around it, so typing there cannot
  // show that the customer is still present. With this element in the page, the question comes
  // between 290 and 302 seconds instead of within 62.
  document.body.insertAdjacentHTML('beforeend', '<div id="dibs-complete-checkout"><iframe></iframe></div>');
  await vi.advanceTimersByTimeAsync(290_000);
  expect(question()).toBeUndefined();
  await vi.advanceTimersByTimeAsync(12_000);
  expect(question()).toContain('Vil du afbryde');
});
