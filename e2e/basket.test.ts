/** What customers find in the basket after something has happened to it, and where "back" leads them. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { uid } from '../server/seed/dish';
import { seriousFindings, useApplication } from './application';
import { goToLastQuestions, heading, payAtPickup } from './orderedAhead';
import { accept, addDish, button, chooseShop, giveEmail, goToBasket, isOrdered, openTab, pay } from './roads';
import { sendOrder, staffAt, startOrder, takeAway } from './roads';

const { open, mayFail } = useApplication();

/** Staff change a product, or take it out of these shops. */
async function change(page: Page, shop: string, product: number, by: { isActive: boolean } | { shopIds: string[] }) {
  // The change goes straight to the server and not through the customer's screen, so the open page
  // still offers the product until it asks again.
  const { api, headers } = await staffAt(page, shop);
  const [address, data] =
    'shopIds' in by ? ['assortment-rules', { productId: uid(product), ...by }] : [`products/${uid(product)}`, by];
  const answer = await page.request.put(`${api}/${address}`, { headers, data });
  expect(answer.ok()).toBe(true);
}

/**
 * Goes from the menu to the point where only `sendOrder` is left. The tests change products after
 * this, so that the server is the first to notice.
 */
async function goToPayment(page: Page): Promise<void> {
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page);
  await takeAway(page);
  await accept(page);
}
/**
 * Picks the dialog by its text, so a different message, or none, makes the test fail here.
 */
const readNews = async (page: Page, news: string) => {
  const message = page.getByRole('dialog').filter({ hasText: news });
  await button(message, /Luk|Close/).click();
};

// Product 301, the Cola inside the menu, is switched off and on again. The menu must stay in the
// basket as something to choose anew, and lose its mark as sold out once it has been.
it('brings a menu back into the basket that can be had again', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Murermester Menu');
  await button(page, 'LÆG I KURV').click();
  await goToPayment(page);
  await change(page, '6_1001', 301, { isActive: false });
  await sendOrder(page);
  await readNews(page, 'Cola er udsolgt');
  // Nothing else is in the basket, and the menu leads back to it all the same.
  await button(page, 'Tilbage').click();
  await goToBasket(page);
  await change(page, '6_1001', 301, { isActive: true });
  // The page was loaded while the Cola was off and has to fetch the products again to learn that
  // it is back.
  await page.reload();
  await button(page, /^Vælg igen/).click();
  await button(page, 'LÆG I KURV').click();
  await goToBasket(page);
  await page.locator('.basket-line', { hasText: 'Murermester Menu' }).getByText('Cola').waitFor();
  await page.locator('.sold-out').waitFor({ state: 'detached' });
  mayFail(/400|ProductIsInactive/);
});

// One product is a dish of its own and the other a part of a menu, and the message words the two
// differently. Filterkaffe is untouched and stays orderable.
it('names what staff have taken out of this restaurant, and lets the rest be ordered', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Murermester Menu', 'Viby');
  await button(page, 'LÆG I KURV').click();
  await addDish(page, 'Softice');
  await addDish(page, 'Filterkaffe');
  await goToPayment(page);
  await change(page, '6_1003', 301, { shopIds: [uid(3)] });
  await change(page, '6_1003', 601, { shopIds: [uid(3)] });
  await sendOrder(page);
  await readNews(page, 'Brixo Viby har ikke Softice. Murermester Menu: Brixo Viby har ikke Cola.');
  // Two lines are marked: Softice itself, and the menu because of its Cola.
  await expect.poll(() => page.locator('.sold-out .basket-line').count()).toBe(2);
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, /^Vælg igen/).click();
  await button(page, 'LÆG I KURV').waitFor();
  // Choosing anew must not offer the part that this restaurant lacks.
  expect(await page.getByRole('dialog').getByText('Cola', { exact: true }).count()).toBe(0);
  await button(page, 'LÆG I KURV').click();
  // Only the menu was mended. Softice is neither replaced nor removed by the test, and still the
  // order goes through.
  await goToPayment(page);
  await sendOrder(page);
  await pay(page, 'Betal');
  await isOrdered(page);
  mayFail(/400|OrderAssortmentRuleBrokenError|ProductIsInactive/);
});

it('lets a dish go to another supermarket when the chosen one doesn’t have it', async () => {
  const page = await goToLastQuestions(open, 2);
  await change(page, '2_1651', 410, { shopIds: [uid(1)] });
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Betal ved afhentning').click();
  await page.getByLabel('Jeg har læst og accepterer').check();
  await button(page, 'Fortsæt').click();
  await readNews(page, 'har ikke Ostefad');
  // Choosing the dish again leads back to the checkout by itself, with the dish in it and no
  // dialog left open.
  await button(page, /^Vælg igen/).click();
  await button(page, 'Læg i kurv').click();
  await page.waitForURL('**/checkout');
  await heading(page, '1 x Ostefad').waitFor();
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0);
  mayFail(/400|OrderAssortmentRuleBrokenError|ProductIsInactive/);
});

it('keeps the thanks and the number on the screen while another tab begins anew', async () => {
  const page = await goToLastQuestions(open, 3);
  await payAtPickup(page);
  // The whole line is kept, number included, and must be found unchanged after the other tab has
  // started and after a reload.
  const number = await page.getByText(/ordrenummer/i).innerText();
  const other = await openTab(page, new URL('/checkout', page.url()).href);
  await heading(other, 'Din kurv').waitFor();
  // By then the first tab has heard of it.
  await page.waitForTimeout(500);
  await page.getByText(number).waitFor();
  await page.reload();
  await page.getByText(number).waitFor();
});

// Each step back must undo one layer only: the open dish, then the terms, the question about
// pickup, the email and the basket, until the menu is reached. Waiting after each one keeps two
// steps from running into one.
it('closes a dish, a text or a step with the phone’s "back" before it leaves the page', async () => {
  const page = await open('/open/6/browser');
  await button(page, 'Bestil uden login').click();
  await chooseShop(page, 'Aarhus C');
  await addDish(page, 'Murermester Menu');
  const dish = page.getByRole('dialog');
  await dish.waitFor();
  await page.goBack();
  await dish.waitFor({ state: 'detached' });
  await addDish(page, 'Softice');
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page);
  await button(page, /betingelser/).click();
  await heading(page, 'Handelsbetingelser for Brixo').waitFor();
  await page.goBack();
  await page.getByText('Hvornår vil du afhente din mad?').waitFor();
  await page.goBack();
  await page.getByLabel('Email').waitFor();
  await page.goBack();
  await heading(page, 'Din kurv').waitFor();
  await page.goBack();
  await page.waitForURL('**/category/**');
});

it('tells a customer who waits that the order was refused', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Filterkaffe');
  await goToPayment(page);
  await sendOrder(page);
  await pay(page, 'Betal');
  await isOrdered(page);
  const { api, headers } = await staffAt(page, '6_1001');
  // Sorted by falling id and cut to one, this is the newest order, the one just placed.
  const orders = await page.request.get(`${api}/orders?$limit=1&$sort[id]=-1`, { headers });
  const { data } = (await orders.json()) as { data: [{ extId: string; changeStatusToken: string }] };
  const [{ extId, changeStatusToken: token }] = data;
  // The token belongs to this one order and goes along with the new status.
  const answer = { token, status: 'rejected', rejectData: { comment: 'Udsolgt', employeeName: 'Karen' } };
  await page.request.put(`${api}/change-order-status/${extId}`, { headers, data: answer });
  // The page isn't reloaded: it has to learn of the refusal by itself. Moving its clock 31 seconds
  // saves the wait.
  await page.clock.runFor(31_000);
  await heading(page, 'Din ordre er afvist').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Bestil noget andet').click();
  await button(page, 'Bestil uden login').waitFor();
});
