/** Steps at the brands that cook days ahead: from a dish to the last questions before the order is sent. */
import type { Page } from 'playwright-core';
import type { useApplication } from './application';
import { button } from './roads';

export const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

async function tellWho(page: Page): Promise<void> {
  await page.getByLabel('Navn').fill('Mette');
  await page.getByLabel('E-mail', { exact: true }).fill('mette@example.com');
  const repeated = page.getByLabel('Gentag e-mail');
  if (await repeated.count()) await repeated.fill('mette@example.com');
  await page.getByLabel('Telefon').fill('12345678');
}
async function chooseTime(page: Page): Promise<void> {
  await page.getByLabel('Dato').click();
  await page.getByRole('dialog').locator('td button:enabled').last().click();
  await page.getByLabel('TT:MM').click();
  await button(page, '12:00').click();
}
const answers = [
  ['Hvem henter maden?', tellWho],
  ['Hvor henter du maden?', (page: Page) => page.getByRole('radio', { name: 'Strandby' }).check()],
  ['Hvornår henter du?', chooseTime],
] as const;

/** Whatever order the brand asks in. */
export async function goToLastQuestions(
  open: ReturnType<typeof useApplication>['open'],
  tenant: number,
  dish = 'Ostefad',
): Promise<Page> {
  const page = await open(`/open/${tenant}/browser`);
  if (tenant === 5) await page.locator('.shop-photo').first().click();
  await page.getByRole('link', { name: /kurv/i }).or(button(page, /kurv/i)).first().waitFor();
  await page.goto(new URL(`/product/${encodeURIComponent(dish)}`, page.url()).href);
  await button(page, 'En mere').first().click();
  await button(page, 'Læg i kurv').click();
  await button(page, 'Gå til kurven').click();
  await button(page, 'Næste').click();
  const last = heading(page, 'Er det rigtigt?');
  const titles = answers.map(([title]) => heading(page, title)).reduce((one, other) => one.or(other));
  while (!(await last.or(titles).first().textContent())?.startsWith('Er det')) {
    const title = (await titles.first().textContent())?.trim();
    await answers.find(([name]) => name === title)![1](page);
    await button(page, 'Næste').click();
    await heading(page, title!).waitFor({ state: 'detached' });
  }
  return page;
}
