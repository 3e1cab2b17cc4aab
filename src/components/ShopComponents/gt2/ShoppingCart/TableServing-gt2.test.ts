/*
 * Drives the table number screen from typing to sending, with tenant 100 and a fake server. One
 * test first tries several table numbers, then sends the last one in three ways at once and looks
 * at what reached the server.
 */
import { expect, it, vi } from 'vitest';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { settled, showScreen } from '../../shared/pages/testScreen';
import TableServing from './TableServing-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));
vi.mock('../../shared/pages/leavePage', () => ({ leavePage: async () => undefined }));

it('takes a table from 1 to 99 or none, and makes one order however often it is sent', async () => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  const data = startupData();
  // The products from startupData are moved to the tenant set above, before the store is opened
  // with them.
  for (const product of data.productCatalogData.products) product.tenantId = 100;
  const order = { extId: '1', orderNumber: 'A1', payment: { redirectUrl: 'https://pay.example/1' } };
  const { store, sent } = await openStore({ 'POST /api/orders': order }, data);
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  store.commit('CART_SUBMIT_USER_DATA');
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('Odense'));
  const { page } = await showScreen(TableServing, store);

  const accepted = [];
  for (const table of ['0', '00', '', '99', '7']) {
    await page.get('input').setValue(table);
    // An absent aria-disabled attribute means that the number is accepted: "0" and "00" are
    // refused, an empty field passes.
    if (page.get('footer button').attributes('aria-disabled') === undefined) accepted.push(table);
  }
  expect(accepted).toEqual(['', '99', '7']);

  const button = page.get<HTMLElement>('footer button').element;
  // Nothing is awaited between these three attempts, so the second and third come before the first
  // order has been answered.
  button.click();
  void page.get('form').trigger('submit');
  button.click();
  await settled();
  expect(sent.map(({ line, body }) => [line, body])).toEqual([
    ['POST /api/orders', expect.objectContaining({ orderOptions: { mustBeHeated: false, tableNumber: '7' } })],
  ]);
});
