/** From the choice of the restaurant to the receipt, as Vorlen's customers walk it in desktop browsers. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { accept, addDish, button, chooseShop, isOrdered, logIn, ordersAt, pay, reloadAt, sendOrder } from './roads';

const { open } = useApplication({ settings: { pointOfSaleDelay: 0 } });
const vesterbro = '100_11397';

/**
 * Stops right after the click on "Til kassen" and doesn't wait for the next step; callers do that
 * by waiting for or filling "Navn". `delivery` is the visible label of the button, so a test can
 * look for the same words again later.
 */
async function fillBasket(delivery: string): Promise<Page> {
  const page = await open('/open/100/desktopBrowser', { width: 1440, height: 900 });
  await page.getByRole('link', { name: 'Bestil' }).click();
  await chooseShop(page, 'Vesterbro');
  await button(page, delivery).click();
  await page.getByRole('link', { name: 'Drikkevarer' }).click();
  await addDish(page, 'Filterkaffe');
  await button(page, 'Til kassen').click();
  return page;
}

/**
 * Submits with Enter in the phone field instead of a button, so the form's own submit is tested
 * along the way. The tests look their orders up by `email`, so each takes one of its own and
 * doesn't count another test's orders.
 */
async function tellWho(page: Page, email: string): Promise<void> {
  await page.getByLabel('Navn').fill('Mette');
  await page.getByLabel('E-mail *').fill(email);
  await page.getByLabel('Telefon').fill('12345678');
  await page.getByLabel('Telefon').press('Enter');
}

it('pays at the table, or for a later time after all, and forgets the table then', async () => {
  const page = await fillBasket('Spis i restaurant');
  await page.getByLabel('Navn').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await tellWho(page, 'desktop-table@example.com');
  await page.getByLabel('Tidspunkt').selectOption('Hurtigst muligt');
  await accept(page);
  await sendOrder(page);
  await page.waitForURL('**/table-serving');
  await button(page, '7').click();
  await button(page, 'Til betaling').click();
  await pay(page, 'Afbryd');

  await reloadAt(page.getByLabel('Tidspunkt'));
  // Index 3 is the fourth option, chosen by position so that the test needn't know which times are
  // on offer.
  await page.getByLabel('Tidspunkt').selectOption({ index: 3 });
  await accept(page);
  // Two quick clicks must still make one order. A second one under this e-mail would lengthen the
  // list compared below.
  await button(page, 'Til betaling').dblclick();
  await pay(page, 'Betal');
  await isOrdered(page);
  const orders = await ordersAt(page, vesterbro, 'desktop-table@example.com');
  // Compares the whole list, so a separate order left behind by the cancelled payment would fail
  // here too. The table number must be undefined although 7 was chosen in the first round.
  expect(
    orders.map(({ aggregatePaymentStatus, orderOptions }) => [aggregatePaymentStatus, orderOptions.tableNumber]),
  ).toEqual([['paid', undefined]]);
});

it('leads whoever signs in on the way to the payment back there', async () => {
  const page = await fillBasket('Afhent i restaurant');
  await page.getByLabel('Navn').waitFor();
  await button(page, 'Log ind').click();
  await logIn(page, 'peter@example.com');
  // Nothing is typed into the form after the sign-in, so it has to be complete with what the
  // account brings, or the time never appears.
  await page.getByLabel('Telefon').press('Enter');
  await page.getByLabel('Tidspunkt').waitFor();
});

it('leads another tab from the menu to the order that has been paid', async () => {
  const page = await fillBasket('Afhent i restaurant');
  await tellWho(page, 'desktop-tabs@example.com');
  await page.getByLabel('Tidspunkt').selectOption({ index: 3 });
  // Starts listening before the tab is opened, since a popup event that fires earlier would be
  // missed.
  const opened = page.waitForEvent('popup');
  // `void` drops the window that `open` returns, so that `evaluate` has no such object to hand
  // back.
  await page.evaluate('void open("/category/204")');
  const other = await opened;
  await addDish(other, 'Danskvand');
  await accept(page);
  await sendOrder(page);
  await pay(page, 'Betal');
  await isOrdered(page);
  // Nothing has been done in the other tab since the Danskvand was added, so it must get to the
  // order by itself.
  await isOrdered(other);
});

it.each(['Afhent på P-plads', 'Afhent i restaurant'])(
  'follows an order to be had by "%s" to its receipt',
  async (delivery) => {
    const page = await fillBasket(delivery);
    // The length of the label tells the two runs apart: "Afhent på P-plads" has 17 characters and
    // "Afhent i restaurant" 19, which gives desktop-17 and desktop-19.
    const email = `desktop-${delivery.length}@example.com`;
    await tellWho(page, email);
    await page.getByLabel('Tidspunkt').selectOption({ index: 3 });
    // Whoever reads the terms comes back to the same step.
    await button(page, 'Læs handelsbetingelser').click();
    await page.getByRole('heading', { name: 'Handelsbetingelser' }).waitFor();
    await page.getByRole('heading', { name: 'Medlemsbetingelser' }).waitFor();
    await button(page, 'Tilbage').click();
    await page.getByLabel('Tidspunkt').waitFor();
    // One step further back is the contact form. It must still hold what `tellWho` filled in,
    // because only Enter is pressed there before the time is chosen again.
    await page.goBack();
    await page.getByLabel('Telefon').press('Enter');
    await page.getByLabel('Tidspunkt').selectOption({ index: 3 });
    await accept(page);
    expect(await seriousFindings(page)).toEqual([]);
    await sendOrder(page);
    await pay(page, 'Betal');

    await isOrdered(page);
    // Moves the page's clock on by five seconds and fires the timers due in them, without the test
    // waiting that long.
    await page.clock.runFor(5000);
    await page.getByText(`Du har valgt: ${delivery}`).waitFor();
    expect(await seriousFindings(page)).toEqual([]);
    // `others` must be empty, which proves that there is exactly one order. With no order at all
    // `order?.` gives undefined and the comparison fails readably; past it, `order!` below is
    // certain to exist.
    const [order, ...others] = await ordersAt(page, vesterbro, email);
    expect([order?.aggregatePaymentStatus, others]).toEqual(['paid', []]);
    await button(page, 'Se kvittering').click();
    const receipt = page.getByRole('region', { name: 'Kvittering' });
    await receipt.getByText(order!.orderNumber).waitFor();
    await receipt.getByText('Filterkaffe').waitFor();
    expect(await seriousFindings(page)).toEqual([]);
    await button(page, 'Tilbage').click();

    const close = button(page.getByRole('main'), 'Luk ordren');
    await close.click();
    await page.getByRole('dialog').waitFor();
    // The browser's back button must close only the dialog. `close` is a locator and finds its
    // button anew, so it can be clicked again afterwards.
    await page.goBack();
    await page.getByRole('dialog').waitFor({ state: 'detached' });
    await close.click();
    await button(page.getByRole('dialog'), 'Ja').click();
    const isHome = () => page.getByText('Velkommen til').waitFor();
    await isHome();
    // Going back after the order is closed must not bring it up again.
    await page.goBack();
    await isHome();
  },
);
