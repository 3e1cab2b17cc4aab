/** The kitchen takes one more order, and a customer is at the payment page with it. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seed } from '../server/seed';
import { uid } from '../server/seed/dish';
import { useApplication } from './application';
import { goToLastQuestions, heading } from './orderedAhead';
import {
  goToVorlensTime,
  aarhus,
  accept,
  addDish,
  button,
  chooseShop,
  giveEmail,
  goToBasket,
  isOrdered,
} from './roads';
import { pay, payUnnoticed, sendOrder, staffAt, startOrder, takeAway } from './roads';

/**
 * Plays customers who compete for the last order a shop accepts. The server starts without orders,
 * so nothing but what a test sends counts against the rule that `limitOrders` posts. An order
 * waiting at the payment page holds its place until it is paid or given up there. Some tests
 * follow that one customer back out of the payment page; others open a second page, which finds
 * the day full and gets its times back after the first has cancelled. The order of limiting,
 * sending and cancelling is therefore what each test is about.
 */
const { open, mayFail } = useApplication({ seed: (now) => ({ ...seed(now), orders: [] }) });

/** So many a day, of orders with any of these dishes, or of all. */
async function limitOrders(page: Page, shop: string, capacityLimit: number, products?: number[]): Promise<void> {
  const { api, headers } = await staffAt(page, shop);
  // Without products the filter is null and the rule counts all orders; with 601 and 310 it holds
  // the ids of these two.
  const filters = { weekDayFilter: null, departmentFilter: null, productFilter: products?.map(uid) ?? null };
  const data = { name: 'Få', dateFilter: ['*-*-*'], ...filters, capacityLimit, capacityType: 'perDay' };
  // A rule that was turned down has to fail here, or the rest would run without a limit and
  // mislead.
  expect((await page.request.post(`${api}/capacity-rules`, { headers, data })).ok()).toBe(true);
}

/** Of one order with any of these dishes. */
async function payForLast(dish: string, ...products: number[]): Promise<{ page: Page; menu: string }> {
  const page = await open('/open/6/browser');
  await limitOrders(page, aarhus, 1, products);
  await startOrder(page, dish);
  // Kept so that a test can return to the menu by address, whatever the history holds by then.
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
  // Both products share one place a day, so the customer's own first order must not count against
  // the second.
  const { page, menu } = await payForLast('Softice', 601, 310);
  await page.goBack();
  // The way back from the payment page has to be finished before the next navigation starts.
  await button(page, 'Til betaling').waitFor();
  await page.goto(menu);
  await addDish(page, 'Filterkaffe');
  await goToBasket(page);
  await button(page.locator('.basket-line', { hasText: 'Softice' }), 'Fjern').click();
  await button(page, 'Næste').click();
  // The second press passes the step where e-mail and take-away were given the first time; those
  // answers still stand.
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
  // In the late case the answer about the order comes two seconds after it was asked for, so the
  // one about capacity can overtake it. In the other case nothing is delayed, and the customer
  // agrees and sends once more.
  if (when === 'late') {
    await page.route('**/api/orders/*', async (route) => {
      await new Promise((resolve) => setTimeout(resolve, 2000));
      await route.continue();
    });
  }
  // The wait starts before going back, since the response could otherwise arrive unnoticed.
  const isAsked = page.waitForResponse('**/api/capacity-limit*');
  await page.goBack();
  await isAsked;
  if (when === 'never') {
    await accept(page);
    await sendOrder(page);
  }
  await isOrdered(page);
  // `count` does not wait, so it says something only after `isOrdered` has seen the final page.
  expect(await page.getByText('bestilles i dag').count()).toBe(0);
  mayFail();
});

/**
 * The time reads as minutes and seconds: the page's clock jumps 65 seconds ahead, and timers due
 * by then fire without the test waiting for them.
 */
const isAskedAgain = (page: Page) => page.clock.fastForward('01:05');
const over = 'Restauranten tager ikke imod flere bestillinger i dag.';
it.each([
  [
    'Brixo',
    '6_1003',
    async () => {
      const page = await open('/open/6/browser');
      await startOrder(page, 'Softice', 'Viby');
      await goToBasket(page);
      await button(page, 'Næste').click();
      await giveEmail(page);
      await takeAway(page);
      return page;
    },
  ],
  [
    'Vorlen',
    '100_11397',
    async () => {
      const page = await open('/open/100/mobileBrowser');
      await goToVorlensTime(page);
      return page;
    },
  ],
] as const)('%s: shows the times again once whoever held it has given it up', async (_, shop, goToTime) => {
  // `goToTime` runs twice and opens a page of its own each time, so `first` and `second` are two
  // customers.
  const first = await goToTime();
  // Posted after the first customer has reached the times but before the order goes out, so this
  // order takes the only place.
  await limitOrders(first, shop, 1);
  await accept(first);
  await sendOrder(first);
  await first.waitForURL('**/stand-in/payment/**');
  const second = await goToTime();
  await second.getByText(over).waitFor();
  // The place must be given up before the second page's clock moves, or that page would ask again
  // while the day is still full.
  await pay(first, 'Afbryd');
  await isAskedAgain(second);
  await second.getByRole('combobox').waitFor();
  expect(await second.getByText(over).count()).toBe(0);
});

it.each([
  [2, 'Marvik', '2_1651'],
  [5, 'Kestrup', '5_501'],
])('%i, %s: gives the chosen day back with its time', async (tenant, _, shop) => {
  // The two are awaited one after the other, and both have chosen a time before the limit exists.
  // That way the second customer learns of it only on sending.
  const [first, second] = [await goToLastQuestions(open, tenant), await goToLastQuestions(open, tenant)];
  const order = async (page: Page) => {
    await page.getByLabel('Jeg giver samtykke').check();
    await button(page, 'Betal nu').click();
  };
  await limitOrders(first, shop, 1);
  await order(first);
  await first.waitForURL('**/stand-in/payment/**');
  await order(second);
  await button(second.getByRole('dialog'), 'Luk').click();
  await second.getByText('Tidspunktet er ikke ledigt længere.').waitFor();
  expect(await second.getByLabel('Dato').textContent()).toBe('');
  await pay(first, 'Afbryd');
  await isAskedAgain(second);
  // No date is chosen again in between: getting on to the next heading shows that the emptied day
  // and its time have returned by themselves.
  await button(second, 'Næste').click();
  await heading(second, 'Er det rigtigt?').waitFor();
  mayFail(/400|OrderCapacity|HttpError/);
});

it('Vorlen’s desktop: sells what was beside the last coffee once that has gone', async () => {
  const page = await open('/open/100/desktopBrowser', { width: 1440, height: 900 });
  await page.getByRole('link', { name: 'Bestil' }).click();
  await chooseShop(page, 'Østerbro');
  await button(page, 'Afhent i restaurant').click();
  await page.getByRole('link', { name: 'Drikkevarer' }).click();
  await addDish(page, 'Filterkaffe');
  await addDish(page, 'Cola');
  await button(page, 'Til kassen').click();
  await page.getByLabel('Navn').fill('Mette');
  await page.getByLabel('E-mail *').fill('anna@example.com');
  // A limit of 0 leaves no place for product 3015. It is posted after both drinks are in the
  // basket and the checkout is open, so the customer runs into it only with the Enter key below.
  await limitOrders(page, '100_11401', 0, [3015]);
  await page.getByLabel('Telefon').fill('12345678');
  await page.getByLabel('Telefon').press('Enter');
  await button(page.getByRole('dialog').filter({ hasText: 'Filterkaffe kan ikke bestilles i dag' }), 'Luk').click();
  await page.getByRole('combobox').waitFor();
});
