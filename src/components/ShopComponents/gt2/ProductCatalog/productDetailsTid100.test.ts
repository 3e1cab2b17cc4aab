import { expect, it, vi } from 'vitest';
import { openDialog } from './testDialog';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));

it('leaves the basket alone until the button is pressed, which says what the basket will cost', async () => {
  const { basket, button, choose, dialog, press, store } = await openDialog('Menu', [{}]);
  await choose('Glutenfri');
  await press('Large');
  await choose('Milkshake');
  expect(basket()).toMatchObject([{ Size: 0, Drinks: ['Cola'] }]);
  const total = button().text();
  await button().trigger('click');
  expect(basket()).toMatchObject([{ Size: 1, 'Large drinks': ['Milkshake'], Main: [{ Bread: ['Glutenfri'] }] }]);
  expect(total).toContain(`${store.getters.totalPrice},00`);
  expect(dialog.find('.modal-mask').exists()).toBe(false);
});

it('drops the changes when the dialog is closed in another way', async () => {
  const { basket, choose, press } = await openDialog('Menu', [{}]);
  await choose('Milkshake');
  await press('Luk');
  expect(basket()).toMatchObject([{ Drinks: ['Cola'] }]);
});

it('replaces a drink that is sold out, and offers it to nobody', async () => {
  const groups = [{ groupId: 'Drinks', selectedProducts: ['Ginger beer'] }];
  const { dialog } = await openDialog('Menu', [{ groups }]);
  expect(dialog.get('summary').text()).toBe('Cola');
  expect(dialog.text()).not.toContain('Ginger beer');
});

it('prices extras once the free ones are chosen', async () => {
  const { dialog, press, untick } = await openDialog('Menu');
  const bacon = () => dialog.get('li.choice').text();
  expect(bacon()).toBe('Bacon');
  await press('Add Bacon');
  expect(bacon()).toContain('+8,00');
  await untick('Onions');
  expect(dialog.text()).toMatch(/Onions\s*\(fravalgt\)/);
});
