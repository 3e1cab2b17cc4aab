/*
 * Takes the dishes that put questions to the customer through the basket, with a catalog made of
 * their own products. Completed selections have to survive REMOVE_LOST_PRODUCTS, also in larger
 * quantities, while one with an open question has to be taken out.
 */
import { expect, it, vi } from 'vitest';
import { askedDishes, completed, offeredParts } from '@/domain/selections/askedDishes';
import { isCountedInBasket } from '@/domain/selections/choices';
import { createCompositeSelectedProducts } from '@/domain/selections/menuSelection';
import { faultsOf } from '../../../../server/api/productFaults';
import { openStore, startupData } from '../../testStore';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));

it('keeps every dish in the basket that lacks nothing, and takes out what lacks something', async () => {
  // Leaves out a dish as soon as one of its products has a fault for tenant 6.
  const dishes = askedDishes.filter(({ products }) => products.every((one) => !faultsOf(one, 6).length));
  const products = [...offeredParts, ...dishes.flatMap((dish) => dish.products)];
  // Dishes may share products. The map keeps one product per id, the last one found.
  const unique = [...new Map(products.map((one) => [one.id, one])).values()];
  const { store } = await openStore({}, startupData({ productCatalogData: { products: unique, categories: [] } }));
  const catalog = store.getters.productCatalog!;
  const begun = dishes.map(({ products: [{ id }] }) =>
    createCompositeSelectedProducts(catalog.getProduct(id), catalog),
  );
  const complete = begun.map((selection) => completed(catalog.getProduct(selection.productId), selection)!);
  for (const productSelection of complete) store.commit('ADD_TO_CART', { productSelection });
  expect(await store.dispatch('REMOVE_LOST_PRODUCTS')).toBe(false);
  expect(store.getters.selections).toHaveLength(dishes.length);

  // In the basket, more of the same are still the same.
  for (const { productId, productSelectionId } of complete) {
    if (!isCountedInBasket(catalog.getProduct(productId))) continue;
    await store.dispatch('UPDATE_CART_QUANTITY_BY_ID', { productSelectionId, quantity: 3 });
  }
  expect(await store.dispatch('REMOVE_LOST_PRODUCTS')).toBe(false);

  // `completed` hands back the same object when there was nothing to add. A different object
  // therefore marks a selection that began incomplete.
  const lacking = begun.find((selection, index) => selection !== complete[index])!;
  // On a line of its own, or it could be merged with the complete line of the same product.
  store.commit('ADD_TO_CART', { productSelection: { ...lacking, forceNewInCart: true } });
  expect(await store.dispatch('REMOVE_LOST_PRODUCTS')).toBe(true);
});
