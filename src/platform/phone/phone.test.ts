/*
 * Sends one list of addresses through `openExternal` in both surroundings and expects only the
 * permitted ones, in order.
 */
import { expect, it, vi } from 'vitest';
import { phone } from '.';
import { fakePhone } from './fakePhone';

it.each([
  { where: 'in the phone app', opened: () => vi.mocked(fakePhone().openExternal) },
  { where: 'in a browser', opened: () => vi.spyOn(window, 'open').mockReturnValue(null) },
])('opens pages, e-mails, calls and the apps that are named, and nothing else, $where', ({ opened }) => {
  const open = opened();
  const sound = ['https://brixo.dk/', 'http://localhost:8080/', 'mailto:a@b.dk', 'tel:+4512345678', 'maps://?q=55, 12'];
  // The last two are no complete addresses, and `intent:` is a scheme that the call doesn't name.
  const others = [
    'http://brixo.dk/',
    'javascript:alert(1)',
    'file:///etc',
    'intent://x',
    'data:text/html,x',
    '/menu',
    '',
  ];
  for (const address of [...sound, ...others]) phone.openExternal(address, ['maps:']);
  // Compares the first argument only, as `window.open` gets two more.
  expect(open.mock.calls.map(([address]) => address)).toEqual(sound);
});
