/*
 * Checks the dialog in which a customer puts a product together, and how its choices reach the
 * basket. `openDialog` opens it for a product, optionally with lines that the basket already has.
 * Tests then act through labels and values, and read the result from `basket` or the store's
 * selections. A unit that lacks a required choice stays out of the basket, and most of the tests
 * turn on that: it leads the customer to the gap, or makes closing ask first.
 */
import { flushPromises } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { openDialog } from './testDialog';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));

// The large size has a drinks group of its own, so Milkshake must move from Drinks to Large
// drinks, while the burger stays as it is.
it('lets the basket follow each choice, and keeps them all when the size changes', async () => {
  const { basket, choose, press, untick } = await openDialog('Menu');
  await choose('Glutenfri');
  await press('Add Bacon');
  await choose('Egg');
  await untick('Onions');
  await choose('Milkshake');
  // Filling lists by index what is left in the dish: unticking the onions turns the initial [0, 1]
  // into [0].
  const burger = { Bread: ['Glutenfri'], Extras: ['1 Bacon'], Additions: ['Egg'], Filling: [0] };
  expect(basket()).toEqual([{ Size: 0, Drinks: ['Milkshake'], Main: [burger] }]);
  await press('Large');
  expect(basket()).toEqual([{ Size: 1, 'Large drinks': ['Milkshake'], Main: [burger] }]);
});

// Units come off the last line first: [1, 2] becomes [1, 1], then [1], then nothing.
it.each([
  { presses: ['One less'], left: [1, 1] },
  { presses: ['One less', 'One less'], left: [1] },
  { presses: ['One less', 'One less', 'One less'], left: [] },
])('takes units off a line of several, and the line with its last unit: $presses', async ({ presses, left }) => {
  const { press, store } = await openDialog('Cola', [{ quantity: 1 }, { quantity: 2 }]);
  // The order button comes last in each case, also when no unit is left.
  for (const name of [...presses, 'LÆG I KURV']) await press(name);
  expect(store.getters.selections.map(({ quantity }) => quantity)).toEqual(left);
});

it('lets two menus that the basket has in one line be made different', async () => {
  const { basket, dialog, store } = await openDialog('Menu', [{ quantity: 2 }]);
  // A line of two shows as two units, so each choice is there twice: index 0 belongs to the first
  // menu, index 1 to the second.
  await dialog.findAll('[value=Brioche]')[0]!.setValue();
  await dialog.findAll('[value=Glutenfri]')[1]!.setValue();
  expect(basket().map(({ Main }) => Main)).toMatchObject([[{ Bread: ['Brioche'] }], [{ Bread: ['Glutenfri'] }]]);
  // Once they differ they can't share a line, so one line of 2 becomes two lines of 1.
  expect(store.getters.selections.map(({ quantity }) => quantity)).toEqual([1, 1]);
});

it('leads to what each unit lacks, and names it', async () => {
  const { basket, button, dialog, press } = await openDialog('Burger');
  await press('One more');
  const breads = dialog.findAll('[value=Brioche]');
  // Both units lack bread. Each round goes to the first unit still without one, so the second
  // round only reaches the second unit because the first was served.
  for (const bread of breads) {
    await button().trigger('click');
    expect(dialog.get('[role=alert]').text()).toBe('Bread: Vælg 1 stk.');
    expect(document.activeElement).toBe(bread.element);
    await bread.setValue();
    expect(dialog.get('[role=alert]').text()).toBe('');
  }
  await button().trigger('click');
  // With nothing missing, the same button closes without a question, and both units are in the
  // basket.
  expect([basket().length, dialog.find('.modal-mask').exists()]).toEqual([2, false]);
});

it('opens the part of a menu in which something is missing', async () => {
  const { button, dialog } = await openDialog('Menu');
  await button().trigger('click');
  // The part has to be unfolded on the page before the input in it can take the focus.
  await flushPromises();
  const bread = dialog.get<HTMLInputElement>('[value=Brioche]').element;
  // Focus alone is not enough: in a folded part the customer would not see where it went.
  expect([document.activeElement, bread.closest('details')!.open]).toEqual([bread, true]);
});

it('lets nobody choose more than there may be, and says how many', async () => {
  const { choose, dialog, untick } = await openDialog('Burger');
  // Looks the input up anew each time, so it reads the state after the latest choice.
  const isOpen = () => !dialog.get<HTMLInputElement>('[value="Fried onions"]').element.disabled;
  expect([dialog.text().includes('Vælg maximum 1 stk.'), isOpen()]).toEqual([true, true]);
  // Egg and Fried onions share a group with room for one, so choosing either closes the other
  // until it is given up.
  await choose('Egg');
  expect(isOpen()).toBe(false);
  await untick('Egg');
  expect(isOpen()).toBe(true);
});

it('asks before a choice is lost that the basket can’t have yet', async () => {
  const groups = [{ groupId: 'Bread', selectedProducts: ['Brioche'] }];
  const { basket, dialog, press } = await openDialog('Burger', [{ groups }]);
  // The new unit has no bread, so it can't be in the basket, and closing now would lose it.
  await press('One more');
  await dialog.get('.close-button').trigger('click');
  expect(dialog.text()).toContain('kommer dine sidste valg ikke med i kurven');
  await press('Vælg færdig');
  expect(dialog.find('.order-bar').exists()).toBe(true);
  await dialog.get('.close-button').trigger('click');
  await press('Gå alligevel');
  await flushPromises();
  // Only the finished burger remains. Its Filling is the initial one, though the line it was
  // opened with named none.
  expect([basket(), dialog.find('.order-bar').exists()]).toEqual([[{ Bread: ['Brioche'], Filling: [0, 1] }], false]);
});

it('asks nobody who has only looked, or has everything in the basket', async () => {
  // The first round lacks bread too, but nothing was chosen, so nothing can be lost. In the second
  // the burger is complete and already in the basket.
  for (const choices of [[], ['Brioche', 'Egg']]) {
    const { choose, dialog } = await openDialog('Burger');
    for (const choice of choices) await choose(choice);
    await dialog.get('.close-button').trigger('click');
    expect(dialog.find('.modal-mask').exists()).toBe(false);
  }
});

// A fixed menu has one dish and shows its choices directly, but they must still be recorded under
// Main, not on the menu itself.
it('records what is chosen for the dish in a fixed menu', async () => {
  const { basket, button, choose, dialog } = await openDialog('Fixed menu');
  await choose('Glutenfri');
  await choose('Egg');
  expect(dialog.get<HTMLInputElement>('[value=Glutenfri]').element.checked).toBe(true);
  await button().trigger('click');
  expect(basket()).toEqual([{ Main: [{ Bread: ['Glutenfri'], Extras: [], Additions: ['Egg'], Filling: [0, 1] }] }]);
});

it('serves in a menu what is not sold by itself', async () => {
  const { button, choose, dialog, store } = await openDialog('Menu');
  await choose('Brioche');
  await choose('Iced tea');
  expect(dialog.findAll('summary').map((summary) => summary.get('b').text())).toContain('Iced tea');
  // The button joins its label and the price, and that price must agree with the total of the
  // basket afterwards.
  expect(button().text()).toBe('LÆG I KURV64,-');
  await button().trigger('click');
  expect(store.getters.totalPrice).toBe(64);
});

it('tells what each choice costs', async () => {
  const { dialog } = await openDialog('Menu');
  // Gathers the notes from three kinds of controls in the order of the page. Choices without an
  // extra price have no note, so the list also proves that they stay silent.
  const notes = dialog.findAll('.toggle small, .line-name small, .option > span:not(.dish)').map((note) => note.text());
  expect(notes).toEqual(['+15,-', '+8,-', '+4,-', '+8,-', '8,- kr. pr stk', '+8,-']);
});
