/** What staff set for their own shop, and how its customers meet it. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { addDish, button, chooseShop, goToBasket, pressAndRead, tellWho } from './roads';
import { openOffice } from './staff';

const { open, mayFail } = useApplication();

/**
 * The same shop that `enterShop` finds by its name, so what staff save here is what the customer
 * meets there.
 */
const harbour = { tenantId: 100, shopNumber: '11415' };
const time = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

/**
 * The edit button returns when the form has closed after saving. Customers who enter after this
 * meet the new values.
 */
async function saveShop(page: Page): Promise<void> {
  await button(page, 'Gem butikken').click();
  await button(page, 'Rediger').waitFor();
}
/**
 * Opens a new page on each call, so the shop is loaded afresh and nothing remains from an earlier
 * visit.
 */
async function enterShop(): Promise<Page> {
  const phone = await open('/open/100/mobileBrowser');
  await button(phone, 'Bestil').click();
  await chooseShop(phone, 'Aarhus Ø');
  return phone;
}

it('lets two people change one shop at once, and its customers meet what both have set', async () => {
  const record = await openOffice(open, 'shops', harbour);
  // Editing starts before the second page changes the hours, so this form still holds the old ones
  // when it is saved. Saving must not put them back.
  await button(record, 'Rediger').click();

  const hours = await openOffice(open, 'timePicker', harbour);
  await time(hours, 'Lukker').fill('13.30');
  expect(await seriousFindings(hours)).toEqual([]);
  await pressAndRead(button(hours, 'Gem'), 'Åbningstiderne er gemt.');
  await hours.close();

  // The label tells the present state, and the click turns it round: from here on the shop is
  // closed, until the opposite label is clicked below.
  await record.getByLabel('Ikke midlertidigt lukket').click();
  await record.getByLabel('Besked til kunderne').fill('Vi maler vinduer.');
  await record.getByRole('checkbox', { name: 'Spis i restaurant' }).click();
  await saveShop(record);
  const early = await enterShop();
  await early.getByText('Vi maler vinduer.').waitFor();
  await early.close();

  // Back to what it was when the page was opened: that is a change, too.
  await button(record, 'Rediger').click();
  await record.getByLabel('Midlertidigt lukket').click();
  await saveShop(record);
  await record.close();
  const phone = await enterShop();
  // Follows from the checkbox for eating in, cleared in the first save; the second save must have
  // left that alone.
  await phone.getByText('Denne restaurant tilbyder kun').waitFor();
  await button(phone, 'Næste').click();
  await addDish(phone, 'Filterkaffe');
  await goToBasket(phone);
  await button(phone, /Videre/).click();
  await tellWho(phone, 'late@example.com');
  // Keeps only entries with a time, leaving out those in words such as "Hurtigst muligt".
  const offered = phone.getByLabel('Tidspunkt').locator('option', { hasText: /\d\d:\d\d/ });
  // Options of a closed list do not count as visible, so the wait is for their presence.
  await offered.first().waitFor({ state: 'attached' });
  const last = (await offered.last().textContent())!.trim();
  // Times with two digits for the hour sort as text just as they do by the clock: "13:15" passes
  // and "13:45" fails. This is where the hours saved from the other page show up.
  expect(last <= '13:30', `the last time is ${last}`).toBe(true);
  await phone.close();
});

it('saves no opening hours that could not be read, from the server or from what was typed', async () => {
  // Another page of the office comes first, so that the failing answer is in place before the
  // opening hours are asked for.
  const page = await openOffice(open, 'orders');
  await page.route('**/api/fast-food/shop-picker/**', (route) => route.fulfill({ status: 500, json: {} }), {
    times: 1,
  });
  await page.goto(new URL('/admin/timePicker', page.url()).href);
  await page.getByText('Åbningstiderne kunne ikke hentes.').waitFor();
  // While the hours are unknown there must be nothing to save, or empty fields could replace the
  // real ones.
  expect(await button(page, 'Gem').count()).toBe(0);
  await button(page, 'Prøv igen').click();

  await time(page, 'Åbner').fill('ni');
  await button(page, 'Gem').click();
  await page.getByText('Skriv tiden som 09:00').waitFor();
  await time(page, 'Åbner').fill('9.30');
  await pressAndRead(button(page, 'Gem'), 'Åbningstiderne er gemt.');
  // Reads the time back from the server instead of the field: "9.30" as typed has become "09:30".
  await page.reload();
  await expect.poll(() => time(page, 'Åbner').inputValue()).toBe('09:30');
  mayFail(/500|errorObject/);
  await page.close();
});
