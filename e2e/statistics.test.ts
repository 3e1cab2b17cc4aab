/** What head office reads about the orders, over orders whose place in each count is known. */
import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { ProductCatalogData } from '@/domain/records/catalog';
import { seed } from '../server/seed';
import type { SeedOrder } from '../server/seed/collections';
import { uid } from '../server/seed/dish';
import { seriousFindings, useApplication } from './application';
import { button, pressAndRead } from './roads';
import { signIn } from './staff';

const roast = 'Flæskesteg med det hele';
const order = (shop: number, quantity: number, createdAt: string, pickupDate: string): SeedOrder => ({
  tenantId: 3,
  shopId: uid(shop),
  status: 'confirmed',
  pickupDate,
  pickupTime: '12:00',
  createdAt,
  customerDetails: { name: 'Anna Holm', email: 'anna@example.com' },
  productSelections: [{ productSelectionId: `roast-${createdAt}`, productId: uid(202), quantity }],
});
/**
 * Each quantity is a different power of two, so a sum tells which orders are in it: 10 is 2 + 8,
 * 42 is 2 + 8 + 32, and 46 is all but the 16 that were rejected. A new order needs a power of its
 * own, such as 64.
 */
const orders: SeedOrder[] = [
  order(1, 4, '2021-12-01T10:00:00.000Z', '2021-12-31'),
  // Half an hour before midnight in Denmark, and half an hour after it.
  order(2, 2, '2020-12-31T22:30:00.000Z', '2020-12-31'),
  order(2, 8, '2020-12-31T23:30:00.000Z', '2020-12-31'),
  order(2, 32, '2021-12-01T10:00:00.000Z', '2022-01-01'),
  { ...order(1, 16, '2021-12-01T10:00:00.000Z', '2021-12-31'), status: 'rejected' },
];
/**
 * Shops, dishes and the rest stay as seeded; only the orders are replaced, as any others would
 * spoil the sums.
 */
const { open, ask, mayFail } = useApplication({ seed: (now) => ({ ...seed(now), orders }) });
const lundo = { tenantId: 3, shopNumber: '1303' };
/**
 * Reads again until the value fits, for at most 20 seconds, because the reports fill in after the
 * page has come.
 */
const soon = <T>(read: () => T) => expect.poll(read, { timeout: 20_000 });

/**
 * The first row that contains the text, without its header cells: the text must be chosen so that
 * no earlier row has it too.
 */
const cellsOf = (page: Page, row: string) => page.getByRole('row').filter({ hasText: row }).first().locator('td');
const sums = (page: Page) => page.locator('.statistics dd').allInnerTexts();

/** The orders' page wants orders to show; here the address is enough. */
async function openReport(address: string, timezoneId?: string): Promise<Page> {
  // A time zone belongs to a browser context, so another zone needs a page of its own. The first
  // page then only tells the address of the server.
  const first = await open('/open/3/admin', { width: 1280, height: 900 });
  const page = timezoneId
    ? await first
        .context()
        .browser()!
        .newPage({ viewport: { width: 1280, height: 900 }, locale: 'da-DK', timezoneId })
    : first;
  if (timezoneId) await page.goto(new URL('/open/3/admin', first.url()).href);
  await signIn(page, lundo.shopNumber);
  // The sign-in has to be through before the next address is opened, or the page would leave while
  // it is still under way.
  await page.waitForURL(/admin(\/orders)?$/);
  await page.goto(new URL(`/admin/${address}`, page.url()).href);
  return page;
}

it('counts each order in its own season, shop and region', async () => {
  const page = await openReport('productMonitoring?betaMode=1');
  await page.getByLabel(roast).check();
  // The 4 come from shop 1 and the rest from shop 2. The order of 2, placed before midnight in
  // Denmark, is in both of the last columns, that of 8 only in the last. The 32, fetched on 1
  // January 2022, are in none.
  await soon(() => cellsOf(page, 'TOTAL').allInnerTexts()).toEqual(['TOTAL', '4', '2', '10']);
  expect(await cellsOf(page, 'Region 2').allInnerTexts()).toEqual(['Region 2', '0', '2', '10']);
  expect(await cellsOf(page, '1306-').allInnerTexts()).toEqual(['1306-Lundo Skive', '0', '2', '10']);
  expect(await seriousFindings(page)).toEqual([]);

  await page.goto(new URL('/admin/productCounterOverview', page.url()).href);
  // Here the pickup in 2022 counts as well: 2 + 8 + 32 for this shop, and with the 4 of the other
  // shop 46 for the dish.
  await soon(() => cellsOf(page, 'Lundo Skive').allInnerTexts()).toEqual(['Lundo Skive', '1306', '42']);
  expect(await cellsOf(page, roast).allInnerTexts()).toEqual([roast, '46']);
  await page.close();
});

// The same moment, 23:30 UTC, is half past midnight on New Year's Day in Copenhagen and still the
// old year in Reykjavik.
it.each([
  ['Europe/Copenhagen', '2021-01-01 kl. 00:30'],
  ['Atlantic/Reykjavik', '2020-12-31 kl. 23:30'],
])('finds and adds up the same orders in %s, told in the time of the clock there', async (zone, shown) => {
  const page = await openReport('productstatistics', zone);
  // At 99 a piece the 46 come to 4554, and the 8 found below to 792.
  await soon(() => sums(page)).toEqual(['4554', '46']);
  // The search goes by the time in UTC as it is stored, so it finds the same order in both zones,
  // whatever the clock there shows.
  await page.getByPlaceholder('Search').fill('2020-12-31T23');
  await soon(() => sums(page)).toEqual(['792', '8']);
  await page.getByText(shown).waitFor();
  await button(page, 'Ryd søgningen').click();
  await soon(() => sums(page)).toEqual(['4554', '46']);

  await page.goto(new URL('/admin/orderstatistics', page.url()).href);
  await page.getByPlaceholder('Search').fill('rejected');
  // On this page the second number counts orders, not dishes: the one rejected order gives 1
  // although it holds 16.
  await soon(async () => (await sums(page))[1]).toBe('1');
  await page.context().close();
});

it('gives staff the export as a file, and asks before it deletes one', async () => {
  const page = await openReport('operations/');
  // The wait starts together with the click, so that a quick download isn't missed.
  const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'Hent').click()]);
  expect(download.suggestedFilename()).toMatch(/^ordrer-[\d-]+\.csv$/);
  const table = await readFile(await download.path(), 'utf8');
  // The order of 8 again: created at 00:30 in Danish time, a day after its pickup date, and 8
  // times 99 with a decimal comma.
  expect(table).toContain(';1306;confirmed;2021-01-01 00:30;2020-12-31;12:00;792,00');
  await button(page, 'Slet').click();
  await button(page.getByRole('dialog'), 'Slet').click();
  await page.getByText('Der er ingen filer.').waitFor();
  await page.close();
});

it('takes over the till’s price once it is approved, and shows the old state when that could not be sent', async () => {
  // Asks the server itself, so what counts is the price that customers get and not what the page
  // shows.
  const priceOf = async (name: string) => {
    const { products } = await ask<ProductCatalogData>('/product-catalog', { 'x-tenant-id': '3' });
    return products.find((product) => product.name === name)!.price;
  };
  const page = await openReport('synchronizations');
  // It stands for a few seconds.
  await Promise.all([page.getByText('Successfully read data').waitFor(), page.reload()]);
  await page.locator('.delta .v-select').first().click();
  await page.getByRole('option').first().click();
  // Looked up anew at each use: once a row is approved and no longer pending, the first one is the
  // next in line. Rows with a cell of exactly 0,00 are passed over.
  const row = page
    .getByRole('row')
    .filter({ hasText: 'pending' })
    .filter({ hasNot: page.getByText('0,00', { exact: true }) });
  // Name and price are the first and the fifth cell. They are read before the click, while the row
  // is still pending.
  const [name = '', , , , price = ''] = await row.first().locator('td').allInnerTexts();
  await row.first().click();
  await pressAndRead(button(page, 'Approve'), 'Successfully updated');
  // The table writes a decimal comma and the catalog holds a number: "12,50" is compared as 12.5.
  await soon(() => priceOf(name)).toBe(Number(price.replace(',', '.')));

  // Set up only now, so that the approval above reached the real server and just the dismissal
  // fails.
  await page.route('**/api/synchronisation/*', (route) => route.fulfill({ status: 500, json: {} }));
  const next = await row.first().locator('td').first().innerText();
  await row.first().click();
  await pressAndRead(button(page, 'Dismiss'), 'Failed to update the database!');
  // The second cell holds the state, which has to read as it did before the failed attempt.
  await soon(() => cellsOf(page, next).nth(1).innerText()).toBe('pending');
  mayFail(/500|errorObject/);
  await page.close();
});
