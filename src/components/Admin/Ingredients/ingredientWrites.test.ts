/*
 * Runs the ingredient writes in a back office whose server is a table of answers by request. One
 * test adds portions to products and compares the result with the stored links; the other lets a
 * deletion fail and checks both the promise and the store.
 */
import { enableAutoUnmount } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import type { ProductIngredient } from '@/domain/records/ingredient';
import { refused } from '@/services/fakeServer';
import type { SentRequest } from '@/services/fakeServer';
import { openBackOffice } from '../testBackOffice';
import { useIngredients } from './useIngredients';
import { useIngredientWrites } from './useIngredientWrites';
import type { IngredientWrites } from './useIngredientWrites';

// Hoisted above the imports, so that the tenant id is set before the imported modules run.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 3 }));
enableAutoUnmount(afterEach);

async function openWrites(answers: Record<string, unknown>) {
  let writes!: IngredientWrites;
  // The composables are called in the setup of a component that draws nothing, and the result is
  // handed out through the variable.
  const { store } = await openBackOffice(
    { setup: () => ((writes = useIngredientWrites(useIngredients())), () => null) },
    { answers },
  );
  return { writes, store };
}

it('puts an ingredient into the products that lack it, and tells what the others have', async () => {
  const stored = [{ productId: 'burger', ingredientId: 7, amount: 1.5 }];
  const { writes } = await openWrites({
    'GET /api/products-ingredients': stored,
    'POST /api/products-ingredients/': ({ body }: SentRequest) =>
      (body as ProductIngredient).productId === 'deleted' ? refused(404) : stored.push(body as ProductIngredient),
    'GET /api/ingredients/7': { id: 7, name: 'Salt', unit: 'g' },
  });
  const wanted = ['burger', 'cola', 'deleted'].map((productId) => ({ productId, amount: 2 }));
  // Burger keeps its 1.5 and is reported, cola gets the wanted 2 and is not. For the deleted
  // product the amount is undefined, which toEqual treats like a missing key.
  expect(await writes.addToProducts(7, wanted)).toEqual([
    { productId: 'burger', amount: 1.5 },
    { productId: 'deleted' },
  ]);
  expect(stored.map(({ productId, amount }) => `${productId} ${amount}`)).toEqual(['burger 1.5', 'cola 2']);
});

it.each([
  ['is refused', true, 'failed'],
  ['has lost its answer', false, 'done'],
])('looks what is left when a deletion %s', async (_case, isLeft, outcome) => {
  const salt = { id: 7, tenantId: 3, name: 'Salt', unit: 'g' };
  // After either failure the ingredient is asked for again: a 404 there turns the lost answer into
  // a success.
  const { writes, store } = await openWrites({
    'DELETE /api/products-ingredients': [],
    'DELETE /api/ingredients/7': refused(isLeft ? 409 : 502),
    'GET /api/ingredients/7': isLeft ? salt : refused(404),
    'GET /api/ingredients': { total: 0, data: [] },
    'GET /api/products-ingredients': [],
  });
  store.commit('REFRESH_PRODUCTS_INGREDIENTS', [{ productId: 'burger', ingredientId: 7, tenantId: 3, amount: 1 }]);
  const deletion = writes.remove(salt).then(
    () => 'done',
    () => 'failed',
  );
  expect(await deletion).toBe(outcome);
  // The link committed above is gone, because the links are read anew before the failure is passed
  // on.
  if (isLeft) expect(store.getters.productsIngredients).toEqual([]);
  else expect(store.getters.selectedIngredientId).toBe(-1);
});
