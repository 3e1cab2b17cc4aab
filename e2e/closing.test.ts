/** Restaurants that close while a customer is at it. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { uid } from '../server/seed/dish';
import { defaultSettings } from '../server/settings';
import { seriousFindings, useApplication } from './application';
import { accept, button, chooseShop, giveEmail, goToBasket, pay, sendOrder, startOrder, takeAway } from './roads';

const { open, mayFail } = useApplication();

/** As its staff do it, by a rule that leaves no hours. */
async function closeToday(page: Page, shop: number): Promise<void> {
  const api = new URL('/api', page.url()).href;
  const headers = { 'x-tenant-id': '6' };
  const credentials = { strategy: 'local', shopNumber: `6_${1000 + shop}`, password: defaultSettings.demoPassword };
  const signIn = await page.request.post(`${api}/authentication`, { headers, data: credentials });
  const { accessToken } = (await signIn.json()) as { accessToken: string };
  const filters = { weekDayFilter: null, departmentFilter: null, productFilter: null, shopFilter: [uid(shop)] };
  const closing = { name: 'Lukket', dateFilter: '*-*-*', ...filters, pickupRangeFrom: null, pickupRangeTo: null };
  const stored = await page.request.post(`${api}/pickup-date-time-rules`, {
    headers: { ...headers, authorization: accessToken },
    data: closing,
  });
  expect(stored.status()).toBeLessThan(300);
}

it('sends nobody to pay for food that is not made, and leads to another restaurant', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice', 'Trøjborg');
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page, 'late@example.com');
  await takeAway(page);
  await accept(page);
  await closeToday(page, 2);
  await sendOrder(page);
  await page.getByText('Du har valgt en ugyldig udleveringsdato').waitFor();
  await button(page.getByRole('dialog'), 'Luk').click();
  await page.getByText('Restauranten har lukket for bestillinger i dag.').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  mayFail();

  await button(page, 'Skift restaurant').click();
  await page.locator('.shop:disabled', { hasText: 'Trøjborg' }).waitFor();
  await chooseShop(page, 'Viby');
  await button(page, 'Næste').click();
  await giveEmail(page, 'late@example.com');
  await accept(page);
  await sendOrder(page);
  await pay(page, 'Betal');
});

it('says above the menu that a restaurant has closed', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice', 'Vesterbro');
  await closeToday(page, 8);
  await page.reload();
  await page.getByText('Restauranten har lukket i dag.').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
});
