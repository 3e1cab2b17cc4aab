/** Customers who look at the menu in several tabs fill one basket. */
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { addDish, button, chooseShop, goToBasket } from './roads';

const { open } = useApplication();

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
  await page.getByText('Filterkaffe').waitFor();
  await button(page, 'Fjern').first().click();
  await goToBasket(other);
  await other.getByText('Filterkaffe').waitFor();
  expect(await other.getByText('Softice').count()).toBe(0);
});
