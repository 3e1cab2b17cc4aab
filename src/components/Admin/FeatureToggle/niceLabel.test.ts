/*
 * Pins the exact labels that makeNiceLabel gives, with their double and leading blanks.
 */
import { expect, it } from 'vitest';
import { makeNiceLabel } from './niceLabel';

it.each([
  ['enableSubscription', 'Enable  subscription'],
  ['posIDList', 'Pos id list'],
  ['Kiosk', '  kiosk'],
  ['new_menu', 'New menu'],
])('names %s', (name, label) => {
  expect(makeNiceLabel(name)).toBe(label);
});
