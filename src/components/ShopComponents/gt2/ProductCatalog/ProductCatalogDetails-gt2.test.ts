import { expect, it, vi } from 'vitest';
import { openDialog } from './testDialog';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));

it('keeps all choices when the size changes, and brings them into the basket with the button', async () => {
  const { basket, button, choose, press, untick } = await openDialog('Menu');
  await choose('Glutenfri');
  await press('Add Bacon');
  await choose('Egg');
  await untick('Onions');
  await choose('Milkshake');
  await press('Large');
  expect([basket(), button().text()]).toEqual([[], expect.stringMatching(/LÆG I KURV\s*\d+,-/)]);
  await button().trigger('click');
  const burger = { Bread: ['Glutenfri'], Extras: ['1 Bacon'], Additions: ['Egg'], Filling: [0] };
  expect(basket()).toEqual([{ Size: 1, 'Large drinks': ['Milkshake'], Main: [burger] }]);
});

it.each([
  { presses: ['One less'], left: [1, 1] },
  { presses: ['One less', 'One less'], left: [1] },
  { presses: ['One less', 'One less', 'One less'], left: [] },
])('takes units off a line of several, and the line with its last unit: $presses', async ({ presses, left }) => {
  const { press, store } = await openDialog('Cola', [{ quantity: 1 }, { quantity: 2 }]);
  for (const name of [...presses, 'LÆG I KURV']) await press(name);
  expect(store.getters.selections.map(({ quantity }) => quantity)).toEqual(left);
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
  expect(dialog.get<HTMLInputElement>('[value=Glutenfri]').element.checked).toBe(true);
  await button().trigger('click');
  expect(basket()).toEqual([{ Main: [{ Bread: ['Glutenfri'], Extras: [], Additions: ['Egg'], Filling: [0, 1] }] }]);
});

it('serves in a menu what is not sold by itself', async () => {
  const { button, choose, dialog, store } = await openDialog('Menu');
  await choose('Brioche');
  await choose('Iced tea');
  expect(dialog.findAll('summary').map((summary) => summary.get('b').text())).toContain('Iced tea');
  expect(button().text()).toBe('LÆG I KURV64,-');
  await button().trigger('click');
  expect(store.getters.totalPrice).toBe(64);
});

it('tells what each choice costs', async () => {
  const { dialog } = await openDialog('Menu');
  const notes = dialog.findAll('.toggle small, .line-name small, .option > span:not(.dish)').map((note) => note.text());
  expect(notes).toEqual(['+15,-', '+8,-', '+4,-', '+8,-', '8,- kr. pr stk', '+8,-']);
});
