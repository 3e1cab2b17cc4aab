/*
 * Mounts parts of the top bar in a back office set up for the test and checks what staff see
 * there. The first test drives a department's button through store commits and clicks, the second
 * drives the whole menu through navigation and a prepared answer for the orders. Both flush
 * promises before they look, so that requests and redrawing are done.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import { afterEach, expect, it, vi } from 'vitest';
import type { Order } from '@/domain/records/order';
import { startupData } from '@/store/testStore';
import { openBackOffice } from '../testBackOffice';
import DepartmentButton from './DepartmentButton.vue';
import TopMenuAdmin from './TopMenuAdmin.vue';

// Hoisted above the imports, so that modules which read the tenant while they load already find
// it.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 3 }));
enableAutoUnmount(afterEach);

/**
 * The cast lets a test give just the fields it needs.
 */
const order = (extId: string, productId: string, fields: Partial<Order> = {}) =>
  ({ extId, productSelections: [{ productId, quantity: 1 }], ...fields }) as Order;

const withDepartments = startupData();
withDepartments.productCatalogData.departments = [{ id: 7, name: 'Grillen' }];
// Ties the first product to the department; the counts below rely on its being "burger".
withDepartments.productCatalogData.products[0]!.departmentId = 7;

it('tells each department how many of its orders wait, and whether one is late', async () => {
  const { page, store } = await openBackOffice(DepartmentButton, {
    data: withDepartments,
    props: { department: { id: 7, name: 'Grillen' } },
  });
  const [first, second] = [order('a', 'burger'), order('b', 'burger')];
  // Three orders wait, but the one with "cola" is not the department's, so the badge says 2.
  store.commit('ADMIN_ORDER_TOTAL_PENDING_ORDERS', [first, second, order('c', 'cola')]);
  await flushPromises();
  expect(page.get('.waiting-badge').text()).toBe('2');
  expect(page.get('.waiting-badge').classes()).not.toContain('error');

  // The same order "b" comes back as overdue through another mutation, and the badge has to pick
  // that up from there.
  store.commit('ADMIN_ORDER_SET_ORDERS', [{ ...second, pendingOverdue: true }]);
  await flushPromises();
  expect(page.get('.waiting-badge').classes()).toContain('error');

  await page.get('button').trigger('click');
  expect(store.getters.selectDepartmentId).toBe(7);
  // A second click on the chosen department takes the choice back.
  await page.get('button').trigger('click');
  expect(store.getters.selectDepartmentId).toBeNull();
});

it('asks for unread messages whenever the orders page opens', async () => {
  const { page, router, sent } = await openBackOffice(TopMenuAdmin, {
    address: '/admin/login',
    answers: { 'GET /api/orders': { data: [{ extId: 'a', orderNumber: '17', newOrderMessageFlag: true }] } },
  });
  expect(page.find('[aria-label^=mail]').exists()).toBe(false);
  // The products page lies in between because pushing the address one is already at would be no
  // navigation.
  for (const address of ['/admin/orders', '/admin/products', '/admin/orders']) {
    await router.push(address);
    await flushPromises();
  }
  // One request for each visit to the orders page; the login and products pages send none.
  expect(sent).toHaveLength(2);
  expect(page.get('[aria-label^=mail]').text()).toBe('1');
});
