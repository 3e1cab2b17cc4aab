/** The demonstration shop, in English: from its first page to food in hand, on a phone, at a desk and on a kiosk. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, chooseShop, ordersOf, pay, pressAndRead, reloadAt } from './roads';

const { open } = useApplication({ settings: { pointOfSaleDelay: 0 } });

const kiosk = { width: 1080, height: 1920 };
/**
 * Names are matched whole, since a part would do otherwise and could find a longer heading.
 */
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const category = (page: Page, name: string) => page.getByRole('navigation').getByRole('link', { name }).click();
const isFine = async (page: Page) => expect(await seriousFindings(page)).toEqual([]);

/** From the category to the last step; the last button is still to be pressed. */
async function configureMenu(page: Page, name: string, drink: string): Promise<void> {
  // The steps come in a fixed order: size, what is in the burger, drink, extras. Waiting for the
  // headings keeps "Next" from being pressed twice on the same step.
  await category(page, 'Menus');
  await button(page, name).first().click();
  await button(page, /Large menu/i).click();
  await heading(page, 'Make it yours').waitFor();
  await button(page, 'Next').click();
  await page.locator('.wizard label', { hasText: drink }).click();
  await button(page, 'Next').click();
  await heading(page, 'A little extra?').waitFor();
}

/** The till's number comes with the next question for it. */
async function readNumber(page: Page): Promise<void> {
  // The thanks come before the number does. Running the clock on by five seconds makes the next
  // question due without the test having to sit it out; the number is then a text of exactly three
  // digits.
  await heading(page, 'Thank you for your order').waitFor();
  await page.clock.runFor(5000);
  await page
    .getByRole('main')
    .getByText(/^\d{3}$/)
    .first()
    .waitFor();
}

it('sells a menu on a phone, and goes on where the customer was after every reload', async () => {
  const page = await open('/open/1/browser');
  await chooseShop(page, 'Harbour');
  await reloadAt(heading(page, 'Where will you eat?'));
  await button(page, 'Take away').click();

  await configureMenu(page, 'Burger menu', 'Cola');
  await isFine(page);
  await button(page, 'Finish').click();
  await page.getByRole('link', { name: 'Your order' }).click();
  // A locator looks anew whenever it is used. The same one finds the cola here and proves further
  // down that the lemonade has replaced it.
  const cola = page.getByText('Cola', { exact: true });
  await reloadAt(cola);
  await isFine(page);

  // What is in the basket can be changed, also when its page was loaded anew.
  await button(page, 'Edit').click();
  await reloadAt(heading(page, 'Choose a size'));
  await isFine(page);
  await button(page, /Medium menu/i).click();
  await heading(page, 'Make it yours').waitFor();
  // Pickles are part of the burger, so the click leaves them out, and the basket has to list them
  // as left out.
  await page.locator('.wizard label', { hasText: 'Pickles' }).click();
  await isFine(page);
  await button(page, 'Next').click();
  await page.locator('.wizard label', { hasText: 'Lemonade' }).click();
  await isFine(page);
  await button(page, 'Next').click();
  await button(page, 'Finish').click();
  await page.getByRole('link', { name: 'Your order' }).click();
  await page.getByText('Lemonade', { exact: true }).waitFor();
  await page.getByText('- Pickles (left out)').waitFor();
  expect(await cola.count()).toBe(0);

  await button(page, 'Check out').click();
  // The first payment is broken off, and the basket must still be there to check out once more.
  // The second one goes through.
  await pay(page, 'Afbryd');
  await button(page, 'Check out').click();
  await pay(page, 'Betal');
  await readNumber(page);
  await isFine(page);
  await reloadAt(heading(page, 'Thank you for your order'));

  await button(page, 'See receipt').click();
  await heading(page, 'Receipt').waitFor();
  await isFine(page);
  await button(page, 'Back').click();
  // The page gets a second on its clock to settle after the receipt is closed.
  await page.clock.runFor(1000);
  // The order stays until it is closed, whichever page is opened.
  await page.goto(new URL('/checkout', page.url()).href);
  await button(page, 'New order').click();
  await button(page.getByRole('dialog'), 'Yes').click();
  await heading(page, 'Choose the restaurant').waitFor();
  // Lists must agree in length, while an order may have more fields than are named here. So the
  // broken-off payment has left no second order behind.
  expect(await ordersOf(page, 'kiosk@example.com', '1_1')).toMatchObject([{ lines: ['Burger menu'], paid: 126 }]);
});

it('sells one menu after the other on a kiosk, which stays in its restaurant', async () => {
  const page = await open('/open/1/kiosk', kiosk);
  // Chosen once, outside the loop: the second round begins at the question of where to eat, which
  // fails if the kiosk has forgotten its restaurant.
  await chooseShop(page, 'Harbour');
  for (const drink of ['Cola', 'Lemonade']) {
    // The first round eats in with a cola, the second takes a lemonade away, so nothing of the
    // first guest's choices can pass for the second's.
    await button(page, drink === 'Cola' ? 'Eat here' : 'Take away').click();
    await configureMenu(page, 'Chicken menu', drink);
    await button(page, 'Finish').click();
    await button(page, 'Check out').click();
    await pay(page, 'Betal');
    await readNumber(page);
    await isFine(page);
    await button(page, 'See receipt').click();
    // The receipt must name this round's drink; in the second round a cola here would mean the
    // previous order is still being shown.
    await page.getByText(drink, { exact: true }).waitFor();
    await button(page, 'Back').click();
    await page.clock.runFor(1000);
    await button(page, 'New order').click();
  }
  // Shows that the kiosk is ready for a third guest and doesn't ask for the restaurant again.
  await heading(page, 'Where will you eat?').waitFor();
});

it('tells who the customer is and by which terms they order, at a desk', async () => {
  const page = await open('/open/1/browser', { width: 1440, height: 900 });
  await chooseShop(page, 'Harbour');
  await page.getByRole('link', { name: 'My page' }).click();
  await button(page, 'Terms of trade').click();
  await heading(page, 'Terms of trade of Brixo').waitFor();
  await isFine(page);
  // The findings are checked once more after going back, as the page underneath is one that hasn't
  // been looked at yet.
  await button(page, 'Back').click();
  await isFine(page);
  await button(page, 'My details').click();
  await page.getByLabel('Name').fill('Ida');
  // Without an @ this is no address, so the button has to stay disabled until the next fill
  // completes it.
  await page.getByLabel('E-mail').fill('ida');
  expect(await button(page, 'Update').isDisabled()).toBe(true);
  await page.getByLabel('E-mail').fill('ida@example.com');
  await pressAndRead(button(page, 'Update'), 'Your changes are saved');
  await isFine(page);
  // The language takes effect at once: no button is pressed, and the heading of the same page
  // turns Danish.
  await page.getByLabel('Language').selectOption('da');
  await heading(page, 'Mine oplysninger').waitFor();
});
