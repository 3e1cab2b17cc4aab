/** What is paid is what was sent, whatever the basket holds by then: in another tab, after a way back, or a lost page. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { aarhus, accept, isOrdered, sendOrder, startOrder, takeAway } from './roads';
import {
  addDish,
  button,
  closeOrder,
  giveEmail,
  goToBasket,
  openMenu,
  ordersAt,
  ordersOf,
  pay,
  payUnnoticed,
  tellWho,
} from './roads';
import { applicationOn } from './screens';

const { open, mayFail } = useApplication();

/**
 * The road of a customer's first order, from a page that shows the basket's button. The email
 * stays known afterwards: tests that order again in the same tab press "Næste" twice instead of
 * calling this.
 */
async function sendBasket(page: Page, email: string): Promise<void> {
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page, email);
  await takeAway(page);
  await accept(page);
  await sendOrder(page);
}

/** The basket is sent, and the payment page shows. */
async function toPayment(page: Page, email: string): Promise<void> {
  await sendBasket(page, email);
  // This button stands on the payment page, so once it shows, page.url() is the payment's address.
  // The test with the old payment page copies it from there.
  await button(page, 'Afbryd').waitFor();
}

/** Another tab of the same customer. */
async function openTab(page: Page, address: string): Promise<Page> {
  // The wait begins before the window opens, or its event could be missed. The page's own script
  // opens the tab, unlike openTab in roads.ts, and "void" keeps evaluate from handing the window
  // itself back as a result.
  const opened = page.waitForEvent('popup');
  await page.evaluate(`void open(${JSON.stringify(address)})`);
  return opened;
}

/** The shop tells it in a dialog, once. */
async function readMessage(page: Page, text: string): Promise<void> {
  const message = page.getByRole('dialog').filter({ hasText: text });
  await button(message, 'Luk').click();
  // Waiting until the dialog is gone lets the next step meet the page itself, and would time out
  // if the message stayed.
  await message.waitFor({ state: 'detached' });
}

/**
 * Call it on the page of a finished order, with the receipt closed. Seven hours go by on the
 * page's clock so that the order can be closed; then the checkout is loaded anew. The result is
 * the whole text of the page's main part, so look for dishes in it by name.
 */
async function basketAfter(page: Page): Promise<string> {
  await page.clock.fastForward('07:00:00');
  await closeOrder(page);
  await button(page, 'Bestil uden login').waitFor();
  await page.goto(new URL('/checkout', page.url()).href);
  await page.getByRole('heading', { name: 'Din kurv' }).waitFor();
  return page.getByRole('main').innerText();
}

/**
 * Leaves the receipt open: press "Tilbage" before going on with the order's page, as the tests
 * that call basketAfter do.
 */
async function receiptOf(page: Page): Promise<string> {
  await button(page, 'Se kvittering').click();
  return page.getByRole('region', { name: 'KVITTERING' }).innerText();
}

/**
 * What the console may say where a test aborts requests or has an order refused; such tests hand
 * it to mayFail.
 */
const expected =
  /ERR_FAILED|Failed to load resource|Network Error|HttpError|OrderIsSent|variable orderNumber|VoucherRefused|ProductIsInactive|er udsolgt/;

// The second tab opens the menu after the order was sent but before it is paid. Its dish must
// therefore be missing on the receipt and still be in the basket once the order is closed.
it('keeps a dish that another tab adds while the order is being paid', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice');
  // Taken now, since page.url() gives the payment's address later.
  const menu = page.url();
  await toPayment(page, 'added@example.com');
  const other = await openTab(page, menu);
  await addDish(other, 'Filterkaffe');
  await goToBasket(other);
  await pay(page, 'Betal');
  await isOrdered(page);
  const receipt = await receiptOf(page);
  expect([receipt.includes('Softice'), receipt.includes('Filterkaffe')]).toEqual([true, false]);
  await button(page, 'Tilbage').click();
  const basket = await basketAfter(page);
  expect([basket.includes('Softice'), basket.includes('Filterkaffe')]).toEqual([false, true]);
  // One order, with 1500 cents paid: ordersOf divides by 100 and gives 15. A second order, or the
  // coffee on this one, would fail the comparison.
  expect(await ordersOf(page, 'added@example.com', aarhus)).toEqual([{ lines: ['Softice'], paid: 15 }]);
});

// The payment is posted without following the way back, and the shop's own questions about the
// order are aborted. So the page still takes the order for unpaid when the customer adds a dish
// and sends again; that second sending has to find out about the payment.
it('charges once who paid but never came back, also if nobody can tell yet, and says what the shop makes', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice');
  const menu = page.url();
  await toPayment(page, 'once@example.com');
  await payUnnoticed(page);
  await page.goto(menu);
  await addDish(page, 'Filterkaffe');
  await goToBasket(page);
  // Two steps, the basket and the email that was given before.
  await button(page, 'Næste').click();
  await button(page, 'Næste').click();
  // A time that the paid order doesn't have. It serves as a mark: if the receipt showed 18:00, it
  // would tell of the second sending and not of what the shop makes.
  await page.getByLabel('Hvornår').selectOption('18:00');
  await accept(page);
  await sendOrder(page);
  await readMessage(page, 'var allerede betalt');
  expect(await receiptOf(page)).not.toContain('18:00');
  await button(page, 'Tilbage').click();
  expect(await basketAfter(page)).toContain('Filterkaffe');
  // The second sending made no order of its own: one remains, with the first dish and its 15
  // kroner.
  expect(await ordersOf(page, 'once@example.com', aarhus)).toEqual([{ lines: ['Softice'], paid: 15 }]);
  mayFail(expected);
});

// Two tabs hold the same payment page. One pays, closes the order and fills a new basket; then the
// other pays the old order once more. The tabs share the basket, so the old tab's checkout tells
// whether the new dish survived.
it('leaves the next basket alone when an old payment page is pressed again', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice');
  const menu = page.url();
  await toPayment(page, 'old@example.com');
  const old = await openTab(page, page.url());
  await pay(page, 'Betal');
  await isOrdered(page);
  await page.clock.fastForward('07:00:00');
  await closeOrder(page);
  await button(page, 'Bestil uden login').waitFor();
  await page.goto(menu);
  await addDish(page, 'Filterkaffe');
  await pay(old, 'Betal');
  // With its order closed, the old tab ends at the start page. Waiting for it makes sure that the
  // way back from the payment has run before the basket is looked at.
  await button(old, 'Bestil uden login').waitFor();
  await old.goto(new URL('/checkout', old.url()).href);
  await old.getByText('Filterkaffe').waitFor();
});

it('shows the price that was paid, not the one that the page was loaded with', async () => {
  const page = await open('/open/6/browser');
  // Changes the catalog on its way to the browser: the page shows 10 for a dish that costs 15 at
  // the server. The rest of the answer stays as it was.
  await page.route('**/api/product-catalog*', async (route) => {
    const response = await route.fetch();
    const catalog = (await response.json()) as { products: { name: string; price: number }[] };
    for (const product of catalog.products) if (product.name === 'Softice') product.price = 10;
    await route.fulfill({ response, json: catalog });
  });
  // The page had its catalog before the route was set, so it must load it again to get the changed
  // price.
  await page.reload();
  await startOrder(page, 'Softice');
  // Not toPayment: this first sending is answered with the new price, and no payment page comes
  // until the second.
  await sendBasket(page, 'price@example.com');
  await readMessage(page, 'Ny pris: 15,-');
  await sendOrder(page);
  await pay(page, 'Betal');
  await isOrdered(page);
  // "[^]*" also runs across line breaks, which a dot would not. The dish's price has to come
  // before the total.
  expect(await receiptOf(page)).toMatch(/Softice\s+15,-[^]*At betale\s+15,00/);
  mayFail(/PriceHasChanged/);
});

it('leads nobody to the payment who has left the step, and changes that order next time', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice');
  const menu = page.url();
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page, 'left@example.com');
  await takeAway(page);
  await accept(page);
  // The promise sets this to its resolve function at once, so calling it later lets the held
  // request go.
  let answer = (): void => undefined;
  const isAnswered = new Promise<void>((resolve) => (answer = resolve));
  // Holds back the first order sent, and no other: with "times: 1" the sending at the end of the
  // test goes straight through.
  await page.route('**/api/orders', async (route) => void (await isAnswered, await route.continue()), { times: 1 });
  // Awaited further down, but begun before the press, so that the answer can't slip by.
  const sent = page.waitForResponse('**/api/orders');
  await sendOrder(page);
  // The customer goes back while the order is still held. Its answer then finds the page at the
  // email step, where it must not lead on to the payment.
  await button(page, 'Tilbage').click();
  await page.getByLabel('Email').waitFor();
  answer();
  await sent;
  // One second of the page's time, for a late move to the payment to happen. Without it the check
  // below could pass too early.
  await page.clock.runFor(1000);
  expect(await page.getByLabel('Email').isVisible()).toBe(true);
  await page.goto(menu);
  await addDish(page, 'Filterkaffe');
  await goToBasket(page);
  await button(page, 'Næste').click();
  await button(page, 'Næste').click();
  await accept(page);
  await sendOrder(page);
  await pay(page, 'Betal');
  await isOrdered(page);
  // One order with both dishes, 15 + 18 = 33: the second sending changed the first order instead
  // of adding another.
  expect(await ordersOf(page, 'left@example.com', aarhus)).toEqual([{ lines: ['Softice', 'Filterkaffe'], paid: 33 }]);
});

it('asks again when the payment could not be confirmed', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice');
  await toPayment(page, 'confirm@example.com');
  const saving = '**/api/payments/save*';
  // Of two routes for one address the later one is asked first. So the first question gets an
  // empty answer, once, and those after it are aborted. In the other order the abort would take
  // them all.
  await page.route(saving, (route) => route.abort());
  await page.route(saving, (route) => route.fulfill({ json: {} }), { times: 1 });
  await pay(page, 'Betal');
  await page.getByText('Vi bekræfter din betaling').waitFor();
  // The page also asks by itself: no answer helps until the button was pressed.
  await button(page, 'Prøv igen nu').click();
  // Takes both routes away, so the next question reaches the server. A minute on the page's clock,
  // "01:00", then brings on the page's own asking.
  await page.unroute(saving);
  await page.clock.fastForward('01:00');
  await isOrdered(page);
  mayFail(expected);
});

// The order is first sent for a table, cancelled at the payment, and sent again for a later time.
// The table number of the first sending must not stay on it. Meanwhile another tab empties the
// basket, and the receipt must show the dish all the same.
it('serves at the table only the order that was sent from its page, also when the shops are looked at meanwhile', async () => {
  const page = await open('/open/100/mobileBrowser');
  const email = 'table12@example.com';
  await openMenu(page, 'Vesterbro', 'Spis i restaurant');
  await addDish(page, 'Sprød kylling');
  await goToBasket(page);
  await button(page, /Videre/).click();
  await tellWho(page, email);
  await page.getByLabel('Tidspunkt').selectOption('Hurtigst muligt');
  await accept(page);
  await sendOrder(page);
  await page.getByLabel('Indtast dit bordnummer').fill('12');
  // The first press brought up the question for the table; this one sends the order with the
  // number.
  await sendOrder(page);
  await pay(page, 'Afbryd');
  // Counted from 0, so the fifth choice. At such a later time no table is asked for.
  await page.getByLabel('Tidspunkt').selectOption({ index: 4 });
  await accept(page);
  await sendOrder(page);
  await button(page, 'Afbryd').waitFor();
  // Looking for a shop begins another order, with an empty basket.
  const other = await openTab(page, new URL('/shop-selection', page.url()).href);
  await other.locator('.shop:enabled').first().waitFor();
  await pay(page, 'Betal');
  await isOrdered(page);
  expect(await receiptOf(page)).toMatch(/sprød kylling/i);
  // Tenant 100, shop number 11397. "others" must be empty, as both sendings belong to the same
  // order.
  const [order, ...others] = await ordersAt(page, '100_11397', email);
  expect([order!.aggregatePaymentStatus, order!.orderOptions.tableNumber, others]).toEqual(['paid', undefined, []]);
});

it('takes an employee’s discount off the wages, and nowhere else', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Filterkaffe');
  await goToBasket(page);
  await page.getByLabel('Kampagnekode').fill('2931 123 456 789');
  await button(page, 'ok').click();
  await page.getByText('udbetalt med din næste lønseddel').waitFor();
  await button(page, 'Næste').click();
  await giveEmail(page, 'wages@example.com');
  await takeAway(page);
  await accept(page);
  await sendOrder(page);
  // 18 is the dish's full price: the discount lowers neither what is paid here nor the receipt's
  // total, which merely carries the note about the wages.
  await page.getByText('18,00').waitFor();
  await pay(page, 'Betal');
  await isOrdered(page);
  expect(await receiptOf(page)).toMatch(/At betale\s+18,00[^]*udbetalt med din næste lønseddel/);
});

/** The code was good when the customer gave it. */
const redeemed = (voucherId: string) => async (page: Page) => {
  const tags = [`(Voucher, ${voucherId.toUpperCase()}, ${voucherId}, Rabat)`];
  const running = await applicationOn(page);
  await running.evaluate(({ $store }, order) => $store.dispatch('ADD_VOUCHER_TO_ORDER', order), { voucherId, tags });
};

// In each row one Softice is left after the refusal, so 15,00 is what all three must come to in
// the end.
it.each([
  {
    what: 'a code that is good in another shop only',
    shop: 'Odense',
    dish: 'Softice',
    prepare: redeemed('aarhus'),
    told: 'Koden gælder i en anden restaurant. Den er taget af din ordre. Ny pris: 15,-',
  },
  {
    what: 'a code that has expired',
    shop: 'Aarhus C',
    dish: 'Softice',
    prepare: redeemed('sommer'),
    told: 'Koden er udløbet. Den er taget af din ordre. Ny pris: 15,-',
  },
  {
    what: 'a dish that can’t be bought any more',
    shop: 'Aarhus C',
    dish: 'Julemesteren',
    // The dish that stays when the other is taken out; without it nothing would be left to send.
    prepare: (page: Page) => addDish(page, 'Softice'),
    told: 'Julemesteren er udsolgt',
  },
])(
  'takes out $what, says so once, and sends the rest',
  async ({ shop, dish, prepare, told }) => {
    const page = await open('/open/6/browser');
    // As it was when the page was loaded.
    const catalog = '**/api/product-catalog*';
    // Marks the row's dish as active in the catalog that the page gets, while the server keeps its
    // own view. That is how a dish that is sold out gets into the basket.
    await page.route(catalog, async (route) => {
      const response = await route.fetch();
      const json = (await response.json()) as { products: { name: string; isActive: boolean }[] };
      for (const product of json.products) if (product.name === dish) product.isActive = true;
      await route.fulfill({ response, json });
    });
    await page.reload();
    await startOrder(page, dish, shop);
    // The dish is in the basket by now; from here on the catalog comes unchanged.
    await page.unroute(catalog);
    await prepare(page);
    await goToBasket(page);
    await button(page, 'Næste').click();
    await giveEmail(page, 'refused@example.com');
    await takeAway(page);
    await accept(page);
    await sendOrder(page);
    await readMessage(page, told);
    expect(await page.getByText('Prøv igen').count()).toBe(0);
    // A refusal may lead back to the basket or leave the customer at the last step. From the
    // basket the steps are walked again and the terms accepted anew; either way the second sending
    // follows.
    if (await page.getByRole('heading', { name: 'Din kurv' }).isVisible()) {
      await button(page, 'Næste').click();
      await button(page, 'Næste').click();
      await accept(page);
    }
    await sendOrder(page);
    await page.getByText('15,00').waitFor();
    mayFail(expected);
  },
  120_000,
);
