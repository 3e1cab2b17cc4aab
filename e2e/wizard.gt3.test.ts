/** A dish is configured step by step beside the basket: on Vorlen's kiosks, and in desktop browsers. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, chooseShop, kiosk, reloadAt } from './roads';

const { open } = useApplication();

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const choice = (page: Page, name: string) => page.locator('.wizard label', { hasText: name });
// Many tap twice. The second tap must not reach the next step, or a dish of the menu.
const next = (page: Page) => button(page, 'Næste').dblclick({ delay: 50 });
const finish = (page: Page) => button(page, 'Læg i kurv').dblclick({ delay: 50 });
const lineOf = (page: Page, text: string) =>
  page.getByRole('complementary', { name: 'Kurv' }).getByRole('listitem').filter({ hasText: text });
const prices = (page: Page) => page.locator('.basket .line-total').allInnerTexts();

it('a kiosk sells two menus of two sizes, with extras, drinks and a no thanks, and changes one of them', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  await button(page, 'Spis her').click();
  await page.getByRole('link', { name: 'Menuer' }).click();
  await button(page, 'Frokosttallerken').click();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, /Stor menu/i).click();

  // Whoever overlooks the extras is led to them.
  await next(page);
  await page.getByText('Vælg venligst ekstra tilvalg').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await choice(page, 'Fire løgringe').click();
  // No thanks takes back the rings that were chosen, so their 18 must not be in the price of this
  // menu.
  await choice(page, 'Nej tak').click();
  expect(await choice(page, 'Fire løgringe').getByRole('checkbox').isChecked()).toBe(false);
  // The salad comes with the dish, so a click takes it out, and the next line waits for the word
  // that says so.
  await choice(page, 'Hjertesalat').click();
  await page.getByText('(fravalgt)').waitFor();
  await next(page);
  await choice(page, 'Cola').click();
  expect(await seriousFindings(page)).toEqual([]);
  await next(page);
  // Two quick clicks count as two dips, which make 16 in the price.
  await page.getByText('Chilidip').click({ clickCount: 2 });
  expect(await seriousFindings(page)).toEqual([]);
  await finish(page);
  await lineOf(page, 'Cola').waitFor();

  await button(page, 'Frokosttallerken').first().click();
  await button(page, /Mellem menu/i).click();
  await choice(page, 'Fire løgringe').click();
  // Goes past the drinks without choosing one. The deposit in the sum below shows that the menu
  // has a drink all the same.
  await next(page);
  await next(page);
  await finish(page);
  // 119 and 18 for the rings, 126 and two dips of 8; each drink has a deposit of 3.
  await expect.poll(() => prices(page)).toEqual(['140,00', '145,00']);

  // The line with Cola is the large menu of 145. Its size goes from 126 to 119 while dips and
  // drink stay, so 138 is expected: 119, 16 and 3.
  await button(lineOf(page, 'Cola'), /^Rediger/).click();
  await button(page, /Mellem menu/i).click();
  // An answer of before stands.
  expect(await choice(page, 'Nej tak').getByRole('checkbox').isChecked()).toBe(true);
  await next(page);
  expect(await choice(page, 'Cola').getByRole('radio').isChecked()).toBe(true);
  await next(page);
  await finish(page);
  await expect.poll(async () => (await prices(page)).sort()).toEqual(['138,00', '140,00']);
});

it('a desktop customer can remove a line beside its open wizard, load the page anew, and leave without a trace', async () => {
  const page = await open('/open/100/desktopBrowser', { width: 1440, height: 900 });
  await page.getByRole('link', { name: 'Bestil' }).click();
  await chooseShop(page, 'Nørreport');
  await button(page, 'Næste').click();
  for (const bread of ['Grov', 'Glutenfri']) {
    await button(page, 'Sprød kylling').first().click();
    await choice(page, bread).click();
    await choice(page, 'Nej tak').click();
    await finish(page);
    await lineOf(page, bread).waitFor();
  }

  await button(lineOf(page, 'Grov'), /^Rediger/).click();
  // A line that is being changed survives the reload with its answers, unlike the dish further
  // down that is only begun.
  await reloadAt(heading(page, 'Tilpas DIN BURGER'));
  expect(await choice(page, 'Grov').getByRole('radio').isChecked()).toBe(true);
  // The wizard is open for the other line, and must go on changing that one after this line has
  // left the basket. The single price at the end shows that Brioche took the place of Grov and
  // wasn't added beside it.
  await button(lineOf(page, 'Glutenfri'), /^Fjern/).click();
  await choice(page, 'Brioche').click();
  await finish(page);
  await lineOf(page, 'Brioche').waitFor();
  await expect.poll(() => prices(page)).toEqual(['92,00']);

  await button(lineOf(page, 'Brioche'), /^Rediger/).click();
  await heading(page, 'Tilpas DIN BURGER').waitFor();
  // This removes the very line that the wizard is open for. Nothing is left to change, so the menu
  // must come back.
  await button(lineOf(page, 'Brioche'), /^Fjern/).click();
  await heading(page, 'Burgere').waitFor();

  // What was only begun is nowhere afterwards, whichever way one leaves it.
  await button(page, 'Sprød kylling').first().click();
  await button(page, 'Tilbage').click();
  await heading(page, 'Burgere').waitFor();
  // Going forward must not bring back what was begun: the next line needs the dish of the menu to
  // be there to press.
  await page.goForward();
  await button(page, 'Sprød kylling').first().click();
  await heading(page, 'Tilpas DIN BURGER').waitFor();
  // This dish was never put into the basket, so the reload leads to the menu, and the basket is
  // still empty.
  await page.reload();
  await heading(page, 'Burgere').waitFor();
  await page.getByText('Din kurv er tom').waitFor();
});
