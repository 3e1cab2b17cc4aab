/** Customers who look at the menu in several tabs fill one basket, and pay for it in one of them. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { accept, addDish, button, chooseShop, giveEmail, goToBasket, isOrdered, openTab, pay, reloadAt } from './roads';
import { sendOrder, startOrder, takeAway } from './roads';

const { open } = useApplication();

/**
 * What is done in one tab may take a while to show in another.
 */
const patiently = { timeout: 20_000 };

/** The menu names the same dishes, and stands until the basket has come. */
const basketOf = async (page: Page): Promise<string[]> => {
  const lines = await page.locator('.basket-line').allInnerTexts();
  // The result follows this list and not the basket, so the order in which the tabs' dishes arrive
  // doesn't matter.
  return ['Softice', 'Filterkaffe'].filter((dish) => lines.some((line) => line.includes(dish)));
};

it('puts the dishes of all tabs into one basket', async () => {
  const page = await open('/open/6/browser');
  await button(page, 'Bestil uden login').click();
  await chooseShop(page, 'Aarhus C');
  await addDish(page, 'Softice');
  // Opened when the basket already holds the first dish. The first tab isn't loaded again
  // afterwards, so it has to learn of the second dish by itself.
  const other = await openTab(page);
  await addDish(other, 'Filterkaffe');
  await goToBasket(page);
  await expect.poll(() => basketOf(page), patiently).toEqual(['Softice', 'Filterkaffe']);
  // Removal must reach the other tab as well: its older copy of the basket may not bring the dish
  // back.
  await button(page.locator('.basket-line', { hasText: 'Softice' }), 'Fjern').click();
  await goToBasket(other);
  await expect.poll(() => basketOf(other), patiently).toEqual(['Filterkaffe']);
});

it.each(['the same tab', 'a new tab'])(
  'thanks for an order whose payment comes back in %s, while another one stands at the checkout',
  async (place) => {
    const page = await open('/open/6/browser');
    await startOrder(page, 'Softice');
    await goToBasket(page);
    await button(page, 'Næste').click();
    await giveEmail(page);
    await takeAway(page);
    await accept(page);
    // This tab is left open with the full basket while the first one orders and pays.
    await (await openTab(page)).getByRole('heading', { name: 'Din kurv' }).waitFor();
    await sendOrder(page);
    let back = page;
    if (place === 'the same tab') await pay(page, 'Betal');
    else {
      // The address is read next, so the tab must have arrived at the payment page first.
      await page.getByRole('heading', { name: 'Betaling' }).waitFor();
      // Pays without the tab: the form is posted directly, and the redirect isn't followed but
      // read from the answer. The way back can then be opened in a new tab, while the first stays
      // at the payment.
      const answer = await page.request.post(page.url(), { form: { answer: 'pay' }, maxRedirects: 0 });
      back = await openTab(page, answer.headers()['location']);
    }
    await isOrdered(back);
    // The thanks must also stand after a reload, when nothing is left of what the page held in
    // memory.
    await reloadAt(back.getByText(/Ordrenummer BX\d+/));
    await button(back, 'Se kvittering').click();
    // The receipt names the dish that was paid for, even though another tab still stands open with
    // the same basket.
    await back.locator('#receipt-order-element').getByText('Softice').waitFor();
  },
);
