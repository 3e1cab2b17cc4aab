import { expect, it } from 'vitest';
import { createMemoryHistory, createRouter } from 'vue-router';
import {
  getScreenId,
  goTo,
  isAdminRoute,
  isHideMenuRoute,
  isPrivateAdminRoute,
  replaceWith,
  routeExtras,
  startNavigation,
} from '.';
import { ROUTE_NAMES } from './routeNames';

it('knows 112 routes, 56 of them for signed-in admins', () => {
  const names = Object.values(ROUTE_NAMES);
  expect(names).toHaveLength(112);
  expect(new Set(names.filter(isPrivateAdminRoute)).size).toBe(56);
  expect(names.filter((name) => isAdminRoute(name) && !isPrivateAdminRoute(name))).toEqual([
    'adminLogin',
    'adminADLogin',
  ]);
});

it.each([
  ['payment', 'gtDemo', true],
  ['checkout', 'gt3', true],
  ['Payment', 'gt2', false],
  ['SetMembership', 'gt2', false],
  ['Home', 'gt4', false],
  [undefined, 'gt2', false],
])('hides the menu on %s of %s: %s', (name, template, isHidden) => {
  expect(isHideMenuRoute(name, template)).toBe(isHidden);
});

it('tells screens apart whose names differ in case', () => {
  expect([getScreenId('UserData'), getScreenId('userData'), getScreenId('adminOrders')]).toEqual(['S0c', 'S0', '']);
});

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
  expect(router.currentRoute.value.fullPath).toBe('/category/5/201');
  expect(routeExtras()['item']).toBe(item);
  await replaceWith('/old', undefined, { item });
  expect(routeExtras()).toEqual({});
});
