/*
 * Shows the game page with a configurable game address and posts messages to the window as the
 * framed game would. A prize has to pass the checks on its sender before it becomes a basket line
 * and a temporary order, so the tests compare both the store and the sent requests.
 */
import { flushPromises } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { openStore, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import GamePage from './GamePage-gtDemo.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 1, CHANNEL_ALIAS: 'browser' }));

const muffin = '00000000-0000-0000-0000-000000000410';

async function open(gameUrl?: string) {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  const data = startupData();
  // The prize dish has to be in the catalog before the store opens; it is a copy of the first
  // product under the id that the basket lines are checked for.
  data.productCatalogData.products.push({ ...data.productCatalogData.products[0]!, id: muffin });
  if (gameUrl) data.serverData.tenantSettings.gameSettings = { tenantHasGame: false, gameUrl };
  const { store, sent } = await openStore({ 'POST /api/logger': {}, 'POST /api/temp-orders': {} }, data);
  await showScreen(GamePage, store, { at: '/game' });
  return { store, sent, frame: document.querySelector('iframe') };
}

it('gives the same dish for every prize, each as a line of its own', async () => {
  const { frame, sent, store } = await open('https://game.test/');
  expect(frame?.src).toBe('https://game.test/');
  // The prize names a car, yet the basket gets the dish: the value has no influence on what is
  // given.
  const prize = { winner: true, bulkPrize: { value: 'a car' } };
  const data = JSON.stringify({ type: 'leadfamly-campaign', action: 'game-state', data: prize });
  const origin = 'https://game.test';
  const game = { origin, source: frame!.contentWindow };
  // The first and last messages are genuine. The second has the right origin but comes from
  // another window, the third comes from the frame's window but with another origin. Four messages
  // therefore give two lines.
  for (const sender of [game, { origin, source: window }, { ...game, origin: 'https://other.test' }, game]) {
    window.dispatchEvent(new MessageEvent('message', { data, ...sender }));
    await flushPromises();
  }
  expect(store.getters.cartProducts.map(({ productId, quantity }) => [productId, quantity])).toEqual([
    [muffin, 1],
    [muffin, 1],
  ]);
  expect(sent.filter(({ line }) => line === 'POST /api/temp-orders')).toHaveLength(2);
});

// A missing address, plain http and a script address each leave the page without a frame.
it.each([undefined, 'http://game.test/', 'javascript:alert(1)'])(
  'frames neither the shop itself nor an unsafe page: %s',
  async (gameUrl) => expect((await open(gameUrl)).frame).toBeNull(),
);
