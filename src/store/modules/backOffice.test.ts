/*
 * Runs the staff-only store against a fake server, whose answers are given to openStore by method
 * and path. The tests dispatch an action, wait for the getters to settle, and then compare them
 * with the requests gathered in `sent`. They cover paged reading, choosing an ingredient while
 * answers come late or not at all, and the marker that is written along with a changed shop.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import type { SentRequest } from '@/services/fakeServer';
import { openStore, shopRecord } from '../testStore';

// Hoisted above the imports, so that modules which read these globals while they load already find
// them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'admin' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

/**
 * With pages of 100, 250 entries take three readings: 100, 100 and 50. The last one is short,
 * which tests the end of the loop.
 */
const stock = Array.from({ length: 250 }, (_, id) => ({ id: id + 1, name: `Ingredient ${id + 1}` }));
const page = ({ query }: SentRequest) => {
  const skip = Number(query['$skip']);
  return { total: stock.length, data: stock.slice(skip, skip + 100) };
};

it('reads all ingredients page by page, also when a newer reading begins in between', async () => {
  const { store, sent } = await openStore({ 'GET /api/ingredients': page });
  await store.dispatch('refreshIngredients');
  await vi.waitFor(() => expect(store.getters.ingredientsReadingFinished).toBe(true));
  expect(sent.map(({ query }) => query['$skip'])).toEqual(['0', '100', '200']);

  // Both readings fill the same list. If their pages were mixed, the list would hold doubles and
  // differ from `stock`.
  await Promise.all([store.dispatch('refreshIngredients'), store.dispatch('refreshIngredients')]);
  await vi.waitFor(() => expect(store.getters.ingredientsReadingFinished).toBe(true));
  expect(store.getters.ingredients).toEqual(stock);
});

it('chooses an ingredient only when the server knows it', async () => {
  const { store, sent } = await openStore({
    'GET /api/ingredients/7': { id: 7 },
    'GET /api/ingredients/8': refused(404),
    'GET /api/products-ingredients': [{ productId: 'burger', ingredientId: 7 }],
  });
  await store.dispatch('setSelectedIngredient', { ingredientId: 7 });
  await vi.waitFor(() => expect(store.getters.productsIngredients).toHaveLength(1));
  // `sent[0]` asked for the ingredient itself, `sent[1]` for its products. The id is a number in
  // the store but text in a query.
  expect([store.getters.selectedIngredientId, sent[1]!.query['ingredientId']]).toEqual([7, '7']);
  await store.dispatch('setSelectedIngredient', { ingredientId: 8 });
  await vi.waitFor(() => expect(store.getters.selectedIngredientId).toBe(-1));
});

it('drops the late answer to an older choice', async () => {
  let answerFirst!: (answer: Response) => void;
  const { store } = await openStore({
    'GET /api/ingredients/7': () => new Promise<Response>((resolve) => (answerFirst = resolve)),
    'GET /api/ingredients/8': { id: 8 },
    'GET /api/products-ingredients': ({ query }: SentRequest) => [{ ingredientId: Number(query['ingredientId']) }],
  });
  await store.dispatch('setSelectedIngredient', { ingredientId: 7 });
  await store.dispatch('setSelectedIngredient', { ingredientId: 8 });
  await vi.waitFor(() => expect(store.getters.productsIngredients).toHaveLength(1));
  answerFirst(Response.json({ id: 7 }));
  // Nothing visible should change, so there is nothing to wait for. One timer turn lets the late
  // answer run through its promise callbacks first.
  await new Promise((resolve) => setTimeout(resolve));
  expect([store.getters.selectedIngredientId, store.getters.productsIngredients]).toEqual([8, [{ ingredientId: 8 }]]);
});

it.each([
  ['adds its marker to those of the other shops', { tenantSettings: { shopRefreshTokens: { other: 'marker' } } }, true],
  ['saves no marker while the settings cannot be read', refused(500), false],
])('a changed shop %s', async (_title, serverData, saved) => {
  // A Response body can be read once only, so a refusal is cloned for every request that gets it.
  const { store, sent } = await openStore({
    'PUT /api/shops/1': {},
    'GET /api/shops': [shopRecord('1')],
    'GET /api/monitoring': () => (serverData instanceof Response ? serverData.clone() : serverData),
    'GET /api/feature-toggles': {},
    'POST /api/monitoring': {},
  });
  const update = store.dispatch('updateShop', shopRecord('1'));
  await (saved ? update : expect(update).rejects.toThrow('no shop marker'));
  const write = sent.find(({ line }) => line === 'POST /api/monitoring');
  // The write has to carry the markers of other shops along: `other` stays as it was read, and
  // shop 1 gets a new text beside it.
  if (saved) expect(write!.body).toMatchObject({ tenantSettingValue: { other: 'marker', 1: expect.any(String) } });
  else expect(write).toBeUndefined();
  // Holds in both cases: the list of shops is there even when the marker could not be saved.
  expect(store.getters.shops).toHaveLength(1);
});
