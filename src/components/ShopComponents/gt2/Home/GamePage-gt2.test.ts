/*
 * Plays the part of a game that runs in an iframe and tells the page about prizes through window
 * messages. `play` opens the page for a signed-in customer and returns `tell`, which sends a
 * message as if from the frame, and `requests`, which shows what reached the fake server. The
 * tests then compare basket, requests and address.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import type { ProductRecord } from '@/domain/records/catalog';
import { openStore, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import GamePage from './GamePage-gt2.vue';
import './NoGameDialog-gt2.vue'; // loads on demand: a busy machine would keep the test waiting

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

async function play(gameUrl = 'https://game.test/') {
  const data = startupData();
  // A copy of the first product that is not for sale. It can be won all the same.
  const fries: Partial<ProductRecord> = { id: 'fries', isActive: false };
  data.productCatalogData.products.push({ ...data.productCatalogData.products[0]!, ...fries });
  data.serverData.tenantSettings.gameSettings = { tenantHasGame: true, gameUrl };
  const { store, sent } = await openStore({ 'POST /api/logger': {}, 'POST /api/temp-orders': {} }, data);
  // Shaped like a JSON web token, of which the middle part carries the user's id. The game's
  // address gets `anna` from here.
  store.commit('SET_USER_IDP_TOKEN', `a.${btoa(JSON.stringify({ sub: 'anna' }))}.c`);
  const screen = await showScreen(GamePage, store, { at: '/game' });
  // Null when no game address is set. `tell` reads the frame when it is called, so that test can
  // still use the rest.
  const frame = document.querySelector('iframe');
  const tell = async (message: unknown, source: Window | null = frame!.contentWindow) => {
    // Objects travel as JSON text. A string goes out as it is, which lets a test send something
    // that is not JSON.
    const data = typeof message === 'string' ? message : JSON.stringify(message);
    window.dispatchEvent(new MessageEvent('message', { data, source }));
    await flushPromises();
  };
  // Keeps what follows the last slash: 'POST /api/temp-orders' becomes 'temp-orders'.
  const requests = () => sent.map(({ line }) => line.replace(/.*\//, ''));
  return { store, sent, frame, tell, requests, ...screen };
}
const won = (value: string) => ({
  type: 'leadfamly-campaign',
  action: 'game-state',
  data: { winner: true, bulkPrize: { value } },
});

it('puts each prize into the basket, and keeps it for the next visit', async () => {
  const { frame, tell, store, sent, requests } = await play();
  expect(frame?.src).toBe('https://game.test/?userId=anna');
  await tell(won('fries'));
  await tell(won('fries'));
  // Two wins of the same dish stay two lines of one each, rather than one line with quantity 2.
  expect(store.getters.cartProducts).toMatchObject([
    { productId: 'fries', quantity: 1, addedByGame: true },
    { productId: 'fries', quantity: 1, addedByGame: true },
  ]);
  expect(requests()).toEqual(['logger', 'temp-orders', 'logger', 'temp-orders']);
  expect(sent[0]).toMatchObject({
    query: { message: '|Games| User: anna has won' },
    body: { games: { giftId: 'fries' } },
  });
});

it('hears the game alone, and only what it says of prizes', async () => {
  const { tell, store, requests } = await play();
  // The content is right but the sender is the page's own window, so it must be ignored.
  await tell(won('fries'), window);
  await tell({ ...won('fries'), type: 'another' });
  await tell({ ...won('fries'), data: { winner: false } });
  // An empty message is passed over in silence, whereas other text that is not JSON gets reported,
  // as the next test shows.
  await tell('');
  expect([store.getters.cartProducts, requests()]).toEqual([[], []]);
});

it.each([
  ['a prize that the catalog lacks', won('gone'), ['logger', 'clientlogging']],
  ['no JSON', 'spin', ['clientlogging']],
])('reports %s', async (_what, message, logs) => {
  const { tell, store, requests } = await play();
  await tell(message);
  expect([store.getters.cartProducts, requests()]).toEqual([[], logs]);
});

it('goes home when the player leaves the game', async () => {
  const { tell, address } = await play();
  await tell({ type: 'leadfamly-campaign', action: 'close-game' });
  expect(address()).toBe('/');
});

it('says so when no game runs', async () => {
  const { press, address } = await play('');
  // The dialog is loaded on demand and may appear later than the page.
  await vi.waitFor(() => expect(document.body.textContent).toContain('Spil snart med igen'));
  await press('tilbage til forsiden');
  expect(address()).toBe('/');
});
