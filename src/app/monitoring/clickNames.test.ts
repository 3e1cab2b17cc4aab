/*
 * Clicks real elements in jsdom and checks the name and labels that nameTransaction gives a plain
 * object in place of the agent's transaction.
 */
import { expect, it, vi } from 'vitest';
import { nameTransaction } from './clickNames';

// The last text has 31 letters without its spaces. It is cut to 30, losing the final n, and then
// grows to 35 as five Danish letters become two each.
it.each([
  ['/category/12', '[data-apm-span] b', 'category/add to basket', { categoryId: '12' }],
  ['/checkout', '#next', 'checkout/next', undefined],
  ['/checkout', 'p', 'checkout/RoedgroedmedfloedepaaOesterbroiafte', undefined],
])('on %s a click on %s is named %s', (path, selector, name, label) => {
  document.body.innerHTML = `
    <div data-apm-span="add to basket"><b>+</b></div><button id="next">Videre</button><p></p>`;
  // jsdom has no innerText.
  Object.assign(document.querySelector('p')!, { innerText: 'Rødgrød med fløde på Østerbro i aften' });
  const transaction = { name: 'Click', addLabels: vi.fn() };
  document.body.onclick = (event) => nameTransaction(transaction, event, `https://shop.example${path}`);
  document.querySelector<HTMLElement>(selector)!.click();
  expect(transaction.name).toBe(name);
  expect(transaction.addLabels.mock.calls).toEqual(label ? [[label]] : []);
});
