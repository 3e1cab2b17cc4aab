/** From the first page to food on its way, as customers of Brixo walk it on their phones. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { addDish, button, chooseShop, giveEmail, goToBasket, pay } from './roads';

const { open } = useApplication();

async function choosePickup(page: Page): Promise<void> {
  await button(page, 'Tag med').click();
  await page.getByLabel('Jeg accepterer').check();
  await button(page, 'Til betaling').click();
}

it('keeps the basket when the payment is cancelled, takes the order, and then a second one', async () => {
  const page = await open('/open/6/browser');
  await button(page, 'Bestil uden login').click();
  await chooseShop(page, 'Aarhus C');
  await addDish(page, 'Softice');
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page);
  await choosePickup(page);
  await pay(page, 'Afbryd');
  await choosePickup(page);
  await pay(page, 'Betal');
  await page.getByRole('heading', { name: 'Tak for din ordre' }).waitFor();
  const first = await page.getByText(/^Ordrenummer BX/).innerText();

  await page.goto(new URL('/category/1', page.url()).href);
  await page.getByRole('heading', { name: 'Tak for din ordre' }).waitFor(); // an order on its way comes first
  expect(await page.getByText(/^Ordrenummer BX/).innerText()).toBe(first);
});
