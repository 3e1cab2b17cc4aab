/** The kitchen takes one more order, and a customer is at the payment page with it. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seed } from '../server/seed';
import { uid } from '../server/seed/dish';
import { useApplication } from './application';
import { aarhus, accept, addDish, button, giveEmail, goToBasket, isOrdered } from './roads';
import { payUnnoticed, sendOrder, staffAt, startOrder, takeAway } from './roads';

const { open, mayFail } = useApplication({ seed: (now) => ({ ...seed(now), orders: [] }) });

/** Of one order with any of these dishes. */
async function payForLast(dish: string, ...products: number[]): Promise<{ page: Page; menu: string }> {
  const page = await open('/open/6/browser');
  const { api, headers } = await staffAt(page, aarhus);
  const filters = { weekDayFilter: null, departmentFilter: null, productFilter: products.map(uid) };
  const data = { name: 'Én', dateFilter: ['*-*-*'], ...filters, capacityLimit: 1, capacityType: 'perDay' };
  expect((await page.request.post(`${api}/capacity-rules`, { headers, data })).ok()).toBe(true);
  await startOrder(page, dish);
  const menu = page.url();
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page);
  await takeAway(page);
  await accept(page);
  await sendOrder(page);
  await page.waitForURL('**/stand-in/payment/**');
  return { page, menu };
}

it('is free for whoever holds it, steps back, and chooses something else', async () => {
  const { page, menu } = await payForLast('Softice', 601, 310);
  await page.goBack();
  await button(page, 'Til betaling').waitFor();
  await page.goto(menu);
  await addDish(page, 'Filterkaffe');
  await goToBasket(page);
  await button(page.locator('.basket-line', { hasText: 'Softice' }), 'Fjern').click();
  await button(page, 'Næste').click();
  await button(page, 'Næste').click();
  await accept(page);
  await sendOrder(page);
  await page.waitForURL('**/stand-in/payment/**');
});

it.each([
  ['late', 'Coleslaw', 408],
  ['never', 'Brownie', 602],
])('is not missed by whoever has paid for it, though the server says so %s', async (when, dish, product) => {
  const { page } = await payForLast(dish, product);
  await payUnnoticed(page);
  if (when === 'late') {
    await page.route('**/api/orders/*', async (route) => {
      await new Promise((resolve) => setTimeout(resolve, 2000));
      await route.continue();
    });
  }
  const isAsked = page.waitForResponse('**/api/capacity-limit*');
  await page.goBack();
  await isAsked;
  if (when === 'never') {
    await accept(page);
    await sendOrder(page);
  }
  await isOrdered(page);
  expect(await page.getByText('bestilles i dag').count()).toBe(0);
  mayFail();
});
