/*
 * Checks through the running API that a recipe written by staff reaches both the menu and the
 * kitchen, and that bad or unsigned writing is refused. The first test takes its product from an
 * existing order, so the same recipe can be read from that order and from the catalog. Its steps
 * build on each other: create, link, change, unlink.
 */
import { expect, it } from 'vitest';
import { useServer } from '../testServer';

const { ask, signIn } = useServer();

/**
 * Reads the first line of the first order afresh on each call, so a change shows without a new
 * order. A product without a recipe counts as an empty list.
 */
const kitchenSheet = async (headers: Record<string, string>) => {
  const orders = await ask('/orders', { headers: { ...headers, includeingredients: 'true' } });
  return orders.body.data[0].orderLinesWithIngredients[0].productIngredients ?? [];
};

it('tells menu and kitchen what staff say that a product is made of', async () => {
  const headers = await signIn();
  const order = (await ask('/orders', { headers })).body.data[0];
  const { productId } = order.productSelections[0];
  const send = (method: string, path: string, body?: object) => ask(path, { method, headers, body });

  const { id } = (await send('POST', '/ingredients/', { name: 'Oksekød', unit: 'g', foodCategoryId: 1 })).body;
  // Four decimals would show if the amount were rounded on its way to the kitchen.
  const link = { productId, ingredientId: id, amount: 0.3333 };
  expect((await send('POST', '/products-ingredients/', link)).status).toBe(200);
  // The same link a second time is refused; its amount is changed with PUT instead.
  expect((await send('POST', '/products-ingredients/', link)).status).toBe(409);
  expect(await kitchenSheet(headers)).toMatchObject([{ amount: 0.3333, ingredient: { name: 'Oksekød', unit: 'g' } }]);

  await send('PUT', `/ingredients/${id}`, { id, name: 'Hakket oksekød', unit: 'kg' });
  await send('PUT', `/products-ingredients/${productId}`, { ...link, amount: 150 });
  const { products } = (await ask('/product-catalog')).body;
  const inMenu = products.find((product: { id: string }) => product.id === productId).productIngredients;
  // Menu and kitchen must agree in full, not just in the fields that are named below.
  expect(inMenu).toEqual(await kitchenSheet(headers));
  expect(inMenu).toMatchObject([{ amount: 150, ingredient: { name: 'Hakket oksekød', unit: 'kg' } }]);

  // Without a `productId` the ingredient is taken from each product that has it.
  await send('DELETE', `/products-ingredients?ingredientId=${id}`);
  expect(await kitchenSheet(headers)).toEqual([]);
});

it('takes ingredients of staff only, and no amounts that are none', async () => {
  const ingredient = { name: 'Løg', unit: 'g' };
  expect((await ask('/ingredients/', { method: 'POST', body: ingredient })).status).toBe(401);
  const headers = await signIn();
  const { id } = (await ask('/ingredients/', { method: 'POST', headers, body: ingredient })).body;
  // "lidt" becomes NaN as a number, and NaN is not at least 0, so the link is refused before
  // product or ingredient is looked up.
  const link = { productId: '201', ingredientId: id, amount: 'lidt' };
  expect((await ask('/products-ingredients/', { method: 'POST', headers, body: link })).status).toBe(400);
  expect((await ask('/ingredients/-1', { headers })).body).toMatchObject({ errorCode: 'NotFound' });
});
