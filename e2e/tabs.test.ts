/** Customers who look at the menu in several tabs fill one basket. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { addDish, button, chooseShop, goToBasket } from './roads';

const { open } = useApplication();

const patiently = { timeout: 20_000 };

/** The menu names the same dishes, and stands until the basket has come. */
const basketOf = async (page: Page): Promise<string[]> => {
  const lines = await page.locator('.basket-line').allInnerTexts();
  return ['Softice', 'Filterkaffe'].filter((dish) => lines.some((line) => line.includes(dish)));
};

it('puts the dishes of all tabs into one basket', async () => {
  const page = await open('/open/6/browser');
  await button(page, 'Bestil uden login').click();
  await chooseShop(page, 'Aarhus C');
  await addDish(page, 'Softice');
  const opened = page.waitForEvent('popup');
  await page.evaluate('void open(location.href)');
  const other = await opened;
  await addDish(other, 'Filterkaffe');
  await goToBasket(page);
  await expect.poll(() => basketOf(page), patiently).toEqual(['Softice', 'Filterkaffe']);
  await button(page.locator('.basket-line', { hasText: 'Softice' }), 'Fjern').click();
  await goToBasket(other);
  await expect.poll(() => basketOf(other), patiently).toEqual(['Filterkaffe']);
});
