/** The demonstration shop, in English: from the choice of the restaurant to the payment, on every kind of screen. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, untilStill, useApplication } from './application';
import { button, chooseShop, ordersAt, pay, reloadAt } from './roads';

const { open } = useApplication({ settings: { pointOfSaleDelay: 0 } });
const desktop = { width: 1280, height: 800 };
const phone = { width: 360, height: 740 };

const line = (page: Page, name: string) => page.locator('.basket-line').filter({ hasText: name });
/**
 * The check waits until the page is still, so that it does not judge something half faded in. The
 * address is passed as the message, because this is called on many pages.
 */
const isFine = async (page: Page) => {
  await untilStill(page);
  expect(await seriousFindings(page), page.url()).toEqual([]);
};

/**
 * The defaults give a desktop browser at Harbour, so a test names only what differs. It ends on
 * the menu, with "Eat here" already answered.
 */
async function openMenu(viewport = desktop, shop = 'Harbour', channel = 'browser'): Promise<Page> {
  const page = await open(`/open/1/${channel}`, viewport);
  await chooseShop(page, shop);
  await button(page, 'Eat here').click();
  await page.getByRole('heading', { name: 'Mains' }).waitFor();
  return page;
}

// The constant phone has to stand in this table itself, because the test later compares with it by
// identity. A copy with the same width and height would skip the steps on the basket page.
it.each([
  ['browser', phone],
  ['browser', desktop],
  ['kiosk', { width: 1080, height: 1920 }],
])('takes an order in a %s of %o, and keeps it through reloads and a cancelled payment', async (channel, viewport) => {
  const page = await open(`/open/1/${channel}`, viewport);
  await button(page, /Harbour/).waitFor();
  await isFine(page);
  await chooseShop(page, 'Harbour');
  // The choice of restaurant must outlast a reload, on the kiosk as well.
  await reloadAt(button(page, 'Eat here'));
  await isFine(page);
  await button(page, 'Eat here').click();

  // Each tap is one more.
  await button(page, /^Mild red curry$/).click();
  await button(page, /^Mild red curry$/).click();
  await page.getByRole('link', { name: 'Drinks' }).click();
  await button(page, 'Add Cola').click();
  // A kiosk that starts anew has another guest.
  if (channel !== 'kiosk') await reloadAt(page.getByRole('heading', { name: 'Drinks' }));
  await isFine(page);

  if (viewport === phone) {
    await page.getByRole('link', { name: 'Your order' }).click();
    // On a phone the basket is a page of its own, so it is loaded anew there too.
    await reloadAt(line(page, 'Cola'));
    await isFine(page);
  }
  // Two taps made one line with the number two and not two lines: 2 x 88 is 176.
  expect(await line(page, '2 x Mild red curry').innerText()).toContain('176,-');
  await button(page, /^Check out/).click();
  await pay(page, 'Afbryd');
  // The Cola can be removed only if the cancelled payment has left the basket as it was. Taking it
  // out also makes the final sum differ from the first attempt.
  await button(page, 'Remove Cola').click();
  // An impatient double click must still lead to a payment that can be carried through.
  await button(page, /^Check out/).dblclick();
  await pay(page, 'Betal');
  await page.waitForURL('**/pending-order');

  const orders = await ordersAt(page, '1_1', 'kiosk@example.com');
  // The sum is in cents, so 176 is 17600 here. That is the curry alone, so what was sent is the
  // basket after the change. If no order has this sum, the check of its status fails as well.
  const sent = orders.find(({ totalAmountCents }) => totalAmountCents === 17_600);
  expect(sent?.aggregatePaymentStatus).toBe('paid');
});

it('speaks Danish too, on the page that is open and after a reload', async () => {
  const page = await openMenu();
  await page.getByLabel('Language').selectOption('Dansk');
  await reloadAt(button(page, /^Til betaling/));
  // The label of the field is translated too, so it must be found as "Sprog" now.
  await page.getByLabel('Sprog').selectOption('English');
  await button(page, /^Check out/).waitFor();

  const small = await open('/open/1/browser', { width: 320, height: 640 });
  await small.getByLabel('Language').selectOption('Dansk');
  await chooseShop(small, 'Harbour');
  await button(small, 'Afhent i restaurant').waitFor();
  // On the narrowest screen the longer Danish words must not push the page wider than its 320
  // pixels, or it would scroll sideways.
  expect(await small.evaluate<number>('document.documentElement.scrollWidth')).toBe(320);
});

it('says from when on a restaurant can be ordered from, above the menu and in the basket', async () => {
  const page = await openMenu(phone, 'Riverside');
  // One locator serves both places: it is awaited above the menu and again in the basket.
  const opening = page.getByText('The restaurant opens at 16:00. You can order then.');
  await opening.waitFor();
  await button(page, 'Margherita').click();
  await page.getByRole('link', { name: 'Your order' }).click();
  await line(page, 'Margherita').waitFor();
  await opening.waitFor();
  // A dish can be put in the basket before the restaurant opens, but the way to payment stays
  // shut.
  expect(await button(page, /^Check out/).isDisabled()).toBe(true);
  await isFine(page);
});

it('asks a guest who begins with the menu first where they will eat', async () => {
  const page = await open('/open/1/kiosk', { width: 1080, height: 1920 });
  // This guest passes over the question of where to eat and goes straight for the drinks. The
  // question has to come before the menu can be used.
  await page.getByRole('link', { name: 'Drinks' }).click();
  await button(page, 'Eat here').click();
  await page.getByRole('heading', { name: 'Mains' }).waitFor();
});

it('says when a restaurant takes no more orders, and leads to another one', async () => {
  const page = await openMenu(phone, 'Station');
  await page.getByText('The restaurant takes no more orders today.').waitFor();
  await button(page, 'Choose another restaurant').click();
  // In the list, the restaurant that the customer has just left cannot be chosen again today.
  expect(await button(page, /Station/).isDisabled()).toBe(true);
  await isFine(page);
  await chooseShop(page, 'Garden Square');
  // It has no tables.
  await page.getByText('This restaurant offers only: Take away').waitFor();
  // "Eat here" was answered at the first restaurant and does not hold at this one. The customer
  // has to confirm that before the dishes can be ordered.
  await button(page.getByRole('dialog'), 'Next').click();
  await button(page, 'Margherita').and(page.locator(':enabled')).waitFor();
});

it('empties the basket of a customer who cancels', async () => {
  const page = await openMenu();
  await button(page, 'Margherita').click();
  await line(page, 'Margherita').waitFor();
  await button(page, 'Cancel order').click();
  await isFine(page);
  await button(page, 'Yes, cancel').click();
  // After the order is cancelled the question of where to eat is put again, so that answer is
  // forgotten along with the basket.
  await button(page, 'Take away').click();
  await page.getByText('Nothing here yet.').waitFor();
});
