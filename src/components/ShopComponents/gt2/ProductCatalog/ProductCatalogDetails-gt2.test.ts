import { expect, it, vi } from 'vitest';
import { openDialog } from './testDialog';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));

it('lets the basket follow each choice, and keeps them all when the size changes', async () => {
  const { basket, button, choose, press, untick } = await openDialog('Menu');
  await choose('Glutenfri');
  await press('Add Bacon');
  await choose('Egg');
  await untick('Onions');
  await choose('Milkshake');
  const burger = { Bread: ['Glutenfri'], Extras: ['1 Bacon'], Additions: ['Egg'], Filling: [0] };
  expect(basket()).toEqual([{ Size: 0, Drinks: ['Milkshake'], Main: [burger] }]);
  await press('Large');
  expect(basket()).toEqual([{ Size: 1, 'Large drinks': ['Milkshake'], Main: [burger] }]);
  expect(button().text()).toMatch(/LÆG I KURV\s*\d+,-/);
});

it('takes one unit off a line of several, and the line with its last unit', async () => {
  const { press, store } = await openDialog('Burger', [{ quantity: 1 }, { quantity: 2 }]);
  const quantities = () => store.getters.selections.map(({ quantity }) => quantity);
  await press('One less');
  expect(quantities()).toEqual([1, 1]);
  await press('One less');
  expect(quantities()).toEqual([1]);
  await press('One more');
  expect(quantities()).toEqual([1, 1]);
});

it('waits until each unit has its bread', async () => {
  const { button, choose, dialog, press } = await openDialog('Burger');
  expect(button().element.disabled).toBe(true);
  await choose('Brioche');
  expect(button().element.disabled).toBe(false);
  await press('One more');
  expect(button().element.disabled).toBe(true);
  await dialog.findAll('[value=Glutenfri]')[1]!.setValue();
  expect(button().element.disabled).toBe(false);
});

it('records what is chosen for the dish in a fixed menu', async () => {
  const { basket, button, choose, dialog } = await openDialog('Fixed menu');
  await choose('Glutenfri');
  await choose('Egg');
  expect(basket()).toEqual([{ Main: [{ Bread: ['Glutenfri'], Extras: [], Additions: ['Egg'], Filling: [0, 1] }] }]);
  expect(dialog.get<HTMLInputElement>('[value=Glutenfri]').element.checked).toBe(true);
  expect(button().element.disabled).toBe(false);
});

it('serves in a menu what is not sold by itself', async () => {
  const { button, choose, dialog, store } = await openDialog('Menu');
  await choose('Iced tea');
  expect(dialog.findAll('summary').map((summary) => summary.get('b').text())).toContain('Iced tea');
  expect([button().text(), store.getters.totalPrice]).toEqual(['LÆG I KURV64,-', 64]);
});

it('tells what each choice costs', async () => {
  const { dialog } = await openDialog('Menu');
  const notes = dialog.findAll('.toggle small, .line-name small, .option > span:not(.dish)').map((note) => note.text());
  expect(notes).toEqual(['+15,-', '+8,-', '+4,-', '+8,-', '8,- kr. pr stk', '+8,-']);
});
