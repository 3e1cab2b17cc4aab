/** Staff tell a customer on the telephone what an order costs, while a colleague changes prices and dishes. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, changeDish, loseAnswer, ordersAt, pressAndRead, staffAt } from './roads';
import { openOffice } from './staff';

const { open, mayFail } = useApplication();

const marvik = { tenantId: 2, shopNumber: '1651' };
const add = (page: Page, dish: string) => page.getByLabel(`+ ${dish}`, { exact: true }).click();
/** A table has four, of which the first comes with it. */
async function chooseSalads(page: Page): Promise<void> {
  for (const name of ['Tomat og rødløg', 'Pastasalat', 'Råkost med æble']) {
    await page.getByRole('checkbox', { name }).check();
  }
}
const create = (page: Page) => button(page, 'Opret bestilling').click();
/**
 * A string is found anywhere in the alert, while an expression can also tie down where the message
 * ends.
 */
const isTold = (page: Page, text: string | RegExp) => page.getByRole('alert').filter({ hasText: text }).waitFor();
const total = (page: Page) => page.locator('.order-details tfoot').innerText();

/** Down to the button that makes the order. */
async function tellWho(page: Page, email: string): Promise<void> {
  await page.getByLabel('Navn').fill('Åse Østergaard');
  await page.getByLabel('E-mail').fill(email);
  await page.getByLabel('Tidspunkt').click();
  await button(page, '17:30').click();
}
/**
 * Fills in a whole order but doesn't press the button, so that a test can change prices or dishes
 * between the choosing and the making. Choices that a dish asks for are left to the caller, as the
 * salads of Salatbord are.
 */
async function startOrder(email: string, ...dishes: string[]): Promise<Page> {
  const page = await openOffice(open, 'newOrder', marvik);
  for (const dish of dishes) await add(page, dish);
  await page.getByLabel('Dato').fill('2027-12-01');
  await tellWho(page, email);
  return page;
}

it('tells a higher price and what is off the menu first, and then makes the order as it was told', async () => {
  const page = await openOffice(open, 'orders', marvik);
  // Sets a known price before the new order is opened. The poll below waits for it in the list, so
  // the later rise is told from 240.
  await changeDish(page, '2_1651', 'Ostefad', { price: 240 });
  await page.getByText('Ny bestilling').click();
  await expect.poll(() => page.locator('[data-product]', { hasText: 'Ostefad' }).innerText()).toContain('240,-');
  await add(page, 'Ostefad');
  await add(page, 'Salatbord');
  await chooseSalads(page);
  await page.getByLabel('Dato').fill('2027-12-01');
  await tellWho(page, 'dearer@example.com');

  // Both changes come after the choosing, so the page still counts with what it showed: 240 and 49
  // for the salads are 289, and with 250 they are 299. The feta salad is the one that came with
  // the table.
  await changeDish(page, '2_1651', 'Ostefad', { price: 250 });
  await changeDish(page, '2_1651', 'Sommersalat med feta', { isActive: false });
  await create(page);
  await isTold(page, 'Ikke længere til salg: Sommersalat med feta. Prisen er steget fra 289,- til 299,-.');
  expect(await seriousFindings(page)).toEqual([]);
  // The first press only told. This one accepts the new price and the table without the feta
  // salad.
  await create(page);
  await expect.poll(() => total(page)).toContain('299,00');
  await page.close();
});

it('stops for no lower price, and says the right one', async () => {
  const page = await startOrder('cheaper@example.com', 'Receptionsfad');
  await changeDish(page, '2_1651', 'Receptionsfad', { price: 80 });
  // One press is enough here: the total below is read without pressing again.
  await pressAndRead(button(page, 'Opret bestilling'), 'Bestillingen koster 80,- og ikke 89,-.');
  await expect.poll(() => total(page)).toContain('80,00');
  await page.close();
});

it('names a dish that a colleague has deleted, and goes on without it', async () => {
  const page = await startOrder('deleted@example.com', 'Landgang', 'Salatbord');
  const { api, headers } = await staffAt(page, '2_1651');
  // The id is read while the dish is still in the list, and names it to the server in the next
  // line.
  const landgang = await page.locator('[data-product]', { hasText: 'Landgang' }).getAttribute('data-product');
  await page.request.delete(`${api}/products/${landgang}`, { headers });
  await create(page);
  await isTold(page, 'Kan ikke længere bestilles, som det er valgt: Landgang.');
  await button(page, 'Tag ud').click();
  await create(page);
  // No salads have been chosen yet, so the order is stopped a second time, now for the table. The
  // end mark in the expression makes sure that nothing follows, such as a word about Landgang.
  await isTold(page, /Et valg passer ikke\. Salatbord, Salater: Vælg 4 stk\.$/);
  await chooseSalads(page);
  await create(page);
  await expect.poll(() => total(page)).toContain('49,00');
  await page.close();
});

it('says that the answer was lost, and makes one order of both tries', async () => {
  const page = await startOrder('lost@example.com', 'Salatbord');
  await chooseSalads(page);
  await loseAnswer(page, '**/api/orders');
  await create(page);
  await isTold(page, 'Butikken har måske allerede bestillingen.');
  // The name changes between the tries, so the one stored order must take over the new name and
  // not stand beside a second one. The double press must not make another order either.
  await page.getByLabel('Navn').fill('Åse Vestergaard');
  await button(page, 'Opret bestilling').dblclick();
  await page.locator('.order-details', { hasText: 'Åse Vestergaard' }).waitFor();
  expect(await ordersAt(page, '2_1651', 'lost@example.com')).toHaveLength(1);
  mayFail(/ERR_FAILED|Network Error/);
  await page.close();
});

it.each([
  ['Marvik', marvik],
  ['Lundo', { tenantId: 3, shopNumber: '1303' }],
  ['Kestrup', { tenantId: 5, shopNumber: '501' }],
])('%s: sells fewer pieces than the website does', async (_brand, shop) => {
  const page = await openOffice(open, 'newOrder', shop);
  const pieces = page.locator('[data-product]', { hasText: 'Smørrebrød' }).locator('.amounts .more');
  for (let piece = 0; piece < 3; piece += 1) await pieces.nth(piece).click();
  await page.getByLabel('Dato').fill('2027-12-01');
  await tellWho(page, 'three@example.com');
  await create(page);
  await page.locator('.order-details', { hasText: 'three@example.com' }).waitFor();
  await page.close();
});

it('marks a menu whose drinks are sold out, and leaves out no drink', async () => {
  const page = await openOffice(open, 'orders');
  for (const drink of ['Æblesaft', 'Danskvand']) await changeDish(page, '6_1001', drink, { isActive: false });
  await page.getByText('Ny bestilling').click();
  const menu = page.locator('[data-product]', { hasText: 'Lærlinge Menu' });
  await menu.getByText('(ikke til salg)').waitFor();
  // The mark doesn't forbid it: staff can still add the menu, and the order at the end must name
  // Æblesaft although it is not for sale.
  await add(page, 'Lærlinge Menu');
  await tellWho(page, 'menu@example.com');
  await create(page);
  await page.locator('.order-details', { hasText: 'Æblesaft' }).waitFor();
  await page.close();
});
