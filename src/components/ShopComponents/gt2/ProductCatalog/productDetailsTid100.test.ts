/*
 * Opens the configuration dialog of tenant 100 over a small menu and compares what it shows with
 * what the basket holds. The tests change choices by the text of labels and buttons, then read the
 * basket, the dialog's text or whether its mask is still there. Lines given to openDialog stand
 * for dishes already in the basket; without them the dish is new.
 */
import { flushPromises } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { openDialog } from './testDialog';

// Runs before the imports: testDialog reads window.TENANT_ID while it loads, to build its
// products.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));

it('leaves the basket alone until the button is pressed, which says what the basket will cost', async () => {
  const { basket, button, choose, dialog, press, store } = await openDialog('Menu', [{}]);
  await choose('Glutenfri');
  await press('Large');
  await choose('Milkshake');
  expect(basket()).toMatchObject([{ Size: 0, Drinks: ['Cola'] }]);
  const total = button().text();
  await button().trigger('click');
  // Size 1 has a drinks group of its own, so the milkshake stands under 'Large drinks' and nothing
  // of 'Drinks' is expected to matter.
  expect(basket()).toMatchObject([{ Size: 1, 'Large drinks': ['Milkshake'], Main: [{ Bread: ['Glutenfri'] }] }]);
  expect(total).toContain(`${store.getters.totalPrice},00`);
  expect(dialog.find('.modal-mask').exists()).toBe(false);
  // Its notice goes by itself, and must not outlive the test.
  await vi.waitFor(() => expect(store.getters.indicateAddToBasket).toBe(false));
});

it.each([
  ['stays in the basket as it was', [{}], 'står retten i kurven, som den gjorde før', [{ Drinks: ['Cola'] }]],
  ['is left out', undefined, 'kommer retten ikke med i kurven', []],
])('asks before choices are lost with the dialog: the dish %s', async (_what, lines, told, left) => {
  const { basket, choose, dialog, press, untick } = await openDialog('Menu', lines);
  await untick('Onions');
  await choose('Milkshake');
  await press('Luk');
  expect(dialog.text()).toContain(told);
  await press('Gå alligevel');
  await flushPromises();
  expect([basket(), dialog.find('.modal-mask').exists()]).toMatchObject([left, false]);
});

it('takes nothing for a change that was taken back', async () => {
  const { choose, dialog, press, untick } = await openDialog('Menu', [{}]);
  await untick('Salad');
  await choose('Salad');
  await press('Luk');
  expect(dialog.find('.modal-mask').exists()).toBe(false);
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
  // One unit of the group is free (freeQuantity 1), so the first bacon shows no price. Once it is
  // taken, the next one costs its 8.
  expect(bacon()).toBe('Bacon');
  await press('Add Bacon');
  expect(bacon()).toContain('+8,00');
  await untick('Onions');
  expect(dialog.text()).toMatch(/Onions\s*\(fravalgt\)/);
});
