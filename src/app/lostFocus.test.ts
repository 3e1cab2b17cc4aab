/*
 * Checks where followLostFocus puts the keyboard focus once part of the page has been replaced,
 * read from document.activeElement. Both tests build a new body, focus a button, change the markup
 * inside the watched element and wait.
 */
import { expect, it, vi } from 'vitest';
import { followLostFocus } from './lostFocus';

it.each([
  ['the new heading', '<main><h1>Betaling</h1><button>Betal</button></main>', 'H1'],
  ['the new part', '<main><button>Betal</button></main>', 'MAIN'],
  ['an open dialog', '<main><h1>Kurv</h1></main><div role="dialog">Slet?</div>', 'DIV'],
])('goes on at %s when the pressed button has gone', async (_where, next, tag) => {
  document.body.innerHTML = '<div><main><button>Næste</button></main></div>';
  const page = document.body.firstElementChild as HTMLElement;
  const stop = followLostFocus(page);
  page.querySelector('button')!.focus();
  page.innerHTML = next;
  // The focus moves some 50 ms after the change, so a check made at once would still find the
  // body.
  await vi.waitFor(() => expect(document.activeElement?.tagName).toBe(tag));
  stop();
});

it('goes on at the new heading when the pressed button stays, out of use', async () => {
  document.body.innerHTML = '<div><main><h1>Menu</h1></main><aside><button>Rediger</button></aside></div>';
  const page = document.body.firstElementChild as HTMLElement;
  const stop = followLostFocus(page);
  const button = page.querySelector('button')!;
  button.focus();
  // Blur leaves the remembered button and heading alone but makes the body the active element,
  // without which takeUp does nothing.
  button.blur();
  page.querySelector('main')!.innerHTML = '<h1>Tilpas din burger</h1>';
  await vi.waitFor(() => expect(document.activeElement?.textContent).toBe('Tilpas din burger'));
  stop();
});
