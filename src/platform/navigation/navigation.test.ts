/*
 * Follows extras through a named push and a redirect, with a memory history in place of the
 * browser's.
 */
import { expect, it } from 'vitest';
import { createMemoryHistory, createRouter } from 'vue-router';
import { goTo, replaceWith, routeExtras, startNavigation } from '.';

it('hands values beside the address to the next screen only', async () => {
  const component = {};
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/category/:categoryId', name: 'productCatalog', component },
      { path: '/category/:categoryId/:productId', name: 'productDetails', component },
      { path: '/old', redirect: '/category/3' },
    ],
  });
  startNavigation(router);
  await goTo('/category/5?sort=price');
  const item = { name: 'Burger' };
  await goTo('productDetails', { productId: 201 }, { item });
  // Category 5 is taken from the current address; its query is dropped.
  expect(router.currentRoute.value.fullPath).toBe('/category/5/201');
  expect(routeExtras()['item']).toBe(item);
  // The extras are announced for /old, which has no name, but `productCatalog` is reached, so they
  // are discarded.
  await replaceWith('/old', undefined, { item });
  expect(routeExtras()).toEqual({});
});
