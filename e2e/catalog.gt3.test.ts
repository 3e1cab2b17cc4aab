/** Vorlen's menu and basket on one screen: on the restaurants' kiosks, and in desktop browsers. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, changeQuantity, chooseShop, holdTime, kiosk } from './roads';

const { open } = useApplication();

const category = (page: Page, name: string) => page.getByRole('link', { name }).click();
/**
 * Dishes have buttons both in the menu and in the basket, so several steps search inside this part
 * only.
 */
const basket = (page: Page) => page.getByRole('complementary', { name: 'Kurv' });
/** "2 x Cola 70,00" */
const lines = (page: Page) =>
  basket(page)
    .getByRole('listitem')
    .evaluateAll((items) =>
      items.map((item) =>
        Array.from(item.querySelectorAll('h3, .line-total > *'), (part) => part.textContent)
          .join(' ')
          // Long names tell where they may be parted.
          .replaceAll('\u00ad', ''),
      ),
    );

// Løgringe costs 38 and Cola 35, so three and two make 114,00 and 70,00. The expected list also
// fixes the order: Løgringe stands first although Cola was added before it.
it('a kiosk counts drinks on their plates, adds a dish with each tap, and pays on the next page', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  await button(page, 'Spis her').click();
  await category(page, 'Drikkevarer');
  await changeQuantity(button(page, 'Tilføj Cola'), button(page, 'En mere'));
  await category(page, 'Tilbehør');
  await button(page, 'Løgringe').click({ clickCount: 3 });
  await expect.poll(() => lines(page)).toEqual(['3 x Løgringe 114,00', '2 x Cola 70,00']);
  expect(await seriousFindings(page)).toEqual([]);

  await button(basket(page), 'Fjern Cola').click();
  // Takes one of the three away, which leaves 2 x 38 = 76,00.
  await changeQuantity(button(basket(page), '3 Løgringe, ret antal'), button(basket(page), 'En færre'));
  await expect.poll(() => lines(page)).toEqual(['2 x Løgringe 76,00']);
  await button(page, 'Til betaling').click();
  await page.waitForURL('**/table-serving');
});

it('a kiosk that nobody touches asks, and then is there for the next customer', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  await button(page, 'Tag med').click();
  await category(page, 'Dip');
  await button(page, 'Chilidip').click();
  const question = page.getByRole('dialog', { name: 'Er du der stadig?' });

  // With the clock held, only `runFor` moves it, so the seconds below can be counted exactly.
  await holdTime(page);
  await page.mouse.move(600, 500);
  await page.clock.runFor(59_000);
  expect(await question.isVisible()).toBe(false);
  // 61 seconds without a touch: the question came after 60 and has counted from 10 down to 9.
  await page.clock.runFor(2000);
  await question.getByText('9 sekunder').waitFor();
  await page.mouse.move(700, 500);
  await page.clock.runFor(1000);
  await question.waitFor({ state: 'hidden' });
  // Together with the second above this is 59 since the mouse moved. The count began anew, so
  // there is no question yet and the basket is untouched.
  await page.clock.runFor(58_000);
  expect([await question.isVisible(), await lines(page)]).toEqual([false, ['Chilidip 12,00']]);

  await page.clock.resume();
  // At least 71 seconds since the last touch, which is past the 60 before the question and the 10
  // it stays. The start screen is back and the next basket is empty.
  await page.clock.runFor(12_000);
  await button(page, 'Spis her').click();
  await basket(page).getByText('Din kurv er tom').waitFor();
});

it('a desktop customer chooses the shop, fills the basket, and can call it all off', async () => {
  const page = await open('/open/100/desktopBrowser', { width: 1440, height: 900 });
  await page.getByRole('link', { name: 'Bestil' }).click();
  // This shop has one way to have the food, and opens its menu at once.
  await chooseShop(page, 'Nørreport');
  await button(page, 'Næste').click();
  await page.getByRole('heading', { name: 'Burgere' }).waitFor();
  await category(page, 'Drikkevarer');
  await button(page, 'Filterkaffe').first().click();
  // What is only served at a table is not offered to take away.
  expect(await button(page, 'Pilsner fra hanen').count()).toBe(0);
  await page.getByLabel('Har du en rabatkode?').fill('gratis');
  await button(page, 'Ok').click();
  // A single dish is listed without a number before it. The two amounts are the price before and
  // after the discount, as the code makes the coffee free.
  await expect.poll(() => lines(page)).toEqual(['Filterkaffe 25,00 0,00']);
  expect(await seriousFindings(page)).toEqual([]);

  await button(page, 'Afbryd bestilling').click();
  await button(page, 'Ja, afbryd').click();
  await page.getByText('Velkommen til').waitFor();
});
