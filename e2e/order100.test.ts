/** From the first page to food in hand, as customers of Vorlen walk it on their phones. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { addDish, button, goToBasket, openMenu, ordersOf, pay, pressAndRead, reloadAt, tellWho } from './roads';

/**
 * Called once for the file, so the setting holds for both tests below.
 */
const { open } = useApplication({ settings: { pointOfSaleDelay: 0 } });

/**
 * Resolves only when the confirmation has been read, so callers can rely on the discount in their
 * next step. The exact name keeps out other buttons that merely contain these letters.
 */
async function redeem(page: Page, code: string): Promise<void> {
  await page.getByLabel('Har du en rabatkode?').fill(code);
  await pressAndRead(page.getByRole('button', { name: 'Ok', exact: true }), 'Voucher is active!');
}

it('serves a guest at the table as soon as possible, and goes on where the guest was after every reload', async () => {
  const page = await open('/open/100/mobileBrowser');
  await openMenu(page, 'Vesterbro', 'Spis i restaurant');
  await addDish(page, 'Frokosttallerken');
  const menu = page.getByRole('dialog');
  await button(menu, 'Stor').click();
  await menu.getByText('Klassisk med cheddar').click();
  await button(menu, 'LÆG I KURV').click();
  await addDish(page, 'Sprød kylling');
  await goToBasket(page);
  await redeem(page, 'kylling');
  // The redeemed code must come back with the basket; otherwise the guest would pay the full price
  // after a reload.
  await reloadAt(page.getByText('Kylling til 69'));
  expect(await seriousFindings(page)).toEqual([]);

  await button(page, /Videre/).click();
  await reloadAt(page.getByLabel('Navn'));
  await tellWho(page, 'table@example.com');
  const time = page.getByLabel('Tidspunkt');
  await time.selectOption('Hurtigst muligt');
  await reloadAt(time);
  await page.getByLabel('Jeg accepterer').check();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Til betaling').click();
  const table = page.getByLabel('Indtast dit bordnummer');
  await reloadAt(table);
  await table.fill('12');
  expect(await seriousFindings(page)).toEqual([]);
  // Both presses together may start only one payment, which is then cancelled.
  await button(page, 'Til betaling').dblclick();
  await pay(page, 'Afbryd');

  // After a cancelled payment the terms and the table number are both given again before the
  // second attempt.
  await page.getByLabel('Jeg accepterer').check();
  await button(page, 'Til betaling').click();
  await table.fill('12');
  await button(page, 'Til betaling').click();
  await pay(page, 'Betal');
  await page.getByText('Din mad udleveres hurtigst muligt').waitFor();
  // The number by which the food is called out comes from the till.
  await page.clock.runFor(5000);
  // The anchored pattern accepts only an element whose whole text is three digits, so 123 fits,
  // while 12:30 or a price does not.
  await page
    .getByRole('main')
    .getByText(/^\d{3}$/)
    .waitFor();
  // The shop is named by tenant and shop number, joined by an underscore. One entry also shows
  // that the double press and the cancelled attempt left no second order.
  expect(await ordersOf(page, 'table@example.com', '100_11397')).toEqual([
    { lines: ['Frokosttallerken', 'Sprød kylling'], paid: 198 },
  ]);
  await button(page, 'Se kvittering').click();
  await page.getByText(/ \d{4} - \d\d:\d\d$/).waitFor();
});

it('asks for no payment where there is nothing to pay, and tells when the food is ready', async () => {
  const page = await open('/open/100/mobileBrowser');
  await openMenu(page, 'Aarhus Ø', 'Afhent i restaurant');
  await addDish(page, 'Filterkaffe');
  await goToBasket(page);
  await redeem(page, 'gratis');
  await button(page, /Videre/).click();
  await tellWho(page, 'free@example.com');
  // Counted from 0, so this is the fourth entry. Choosing by position works whatever times are on
  // offer when the test runs.
  await page.getByLabel('Tidspunkt').selectOption({ index: 3 });
  await page.getByLabel('Jeg accepterer').check();
  // Food that is taken away needs no table number, and with nothing to pay the press leads
  // directly to the waiting page.
  await button(page, 'Til betaling').dblclick();
  await page.getByText('Din mad er klar om ca.').waitFor();
  // Three quarters of an hour on, the estimate has to give way to the message that the food is
  // being handed out.
  await page.clock.fastForward('45:00');
  await page.getByText('Din mad udleveres hurtigst muligt').waitFor();
  expect(await ordersOf(page, 'free@example.com', '100_11415')).toEqual([{ lines: ['Filterkaffe'], paid: 0 }]);
});
