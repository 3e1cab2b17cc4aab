/** Where customers find their restaurant. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, chooseShop } from './roads';

const { open } = useApplication();

/**
 * Reads the names as they stand, without waiting, so a test first waits for something that shows
 * the list has settled.
 */
const names = (page: Page) => page.locator('.shop-name').allInnerTexts();
const search = (page: Page, text: string) => page.getByRole('searchbox').fill(text);

it('leads customers of Brixo to the nearest restaurant, or to the one that they look for', async () => {
  const page = await open('/open/6/browser');
  // Permission and position are both in place before the button is pressed, so that the page finds
  // them when it asks where the customer is.
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation({ latitude: 56.1567, longitude: 10.2108 });
  await button(page, 'Bestil uden login').click();
  // A distance on the page shows that the position has been used. Read earlier, the names could
  // still stand in another order.
  await page.getByText('100 m', { exact: true }).waitFor();
  expect((await names(page)).slice(0, 3)).toEqual(['Brixo Aarhus C', 'Brixo Trøjborg', 'Brixo Viby']);
  // Others are closed on some days.
  expect(await page.locator('.shop:disabled', { hasText: 'Skanderborg' }).innerText()).toContain('CLOSED');
  expect(await seriousFindings(page)).toEqual([]);

  await search(page, '82a');
  await page.getByText('NO RESTAURANT FOUND').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  // Filling replaces the old text, so the list has to recover from a search that found nothing.
  await search(page, 'vesterbro');
  await chooseShop(page, 'Vesterbro');
  await page.getByRole('heading', { name: 'Deals' }).waitFor();
});

it('tells customers of Vorlen what a restaurant offers before they choose it', async () => {
  const page = await open('/open/100/mobileBrowser');
  await button(page, 'Bestil').click();
  await chooseShop(page, 'Ishøj');
  await page.getByText('Vi bygger nyt køkken').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Forstået').click();
  await chooseShop(page, 'Nørreport');
  await page.getByText('Denne restaurant tilbyder kun').waitFor();
  // Closing the dialog leaves the customer at the list, free to choose another restaurant. Further
  // down the same one is chosen again and accepted with Næste.
  await button(page.getByRole('dialog'), 'Luk').click();
  await chooseShop(page, 'Vesterbro');
  await button(page, 'Afhent på P-plads').waitFor();
  await button(page, 'Tilbage').click();
  await chooseShop(page, 'Nørreport');
  await button(page, 'Næste').click();
  await page.getByRole('heading', { name: 'Burgere' }).waitFor();
});
