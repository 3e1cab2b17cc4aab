/** From the first page to food in hand, as customers of Brixo walk it on their phones. */
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, closeOrder, giveEmail, goToBasket, ordersOf, pay, payUnnoticed, reloadAt } from './roads';
import { aarhus, accept, isOrdered, sendOrder, startOrder, takeAway } from './roads';

/**
 * Tests that cut a request short on purpose hand `mayFail` the patterns of the errors this causes.
 */
const { open, mayFail } = useApplication();

it('goes on where the customer was after every reload, and keeps the basket until it is paid', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Murermester Menu');
  const menu = page.getByRole('dialog');
  await button(menu, 'Stor').click();
  await menu.getByText('Vælg brød og fyld').click();
  await menu.getByLabel('Stegt spejlæg').check();
  await button(menu, 'LÆG I KURV').click();
  await goToBasket(page);
  // The extra filling shows up with its surcharge, and the basket has to bring it back after the
  // reload, so it can't live in the page's memory alone.
  await reloadAt(page.getByText('Stegt spejlæg (+10,-)'));
  await page.getByLabel('Kampagnekode').fill('velkommen');
  await button(page, 'ok').click();
  // Label and amount are matched as one run of text, which is why no space stands between them.
  await page.getByText('Rabat20,-').waitFor();
  expect(await seriousFindings(page)).toEqual([]);

  await button(page, 'Næste').click();
  await reloadAt(page.getByLabel('Email'));
  await giveEmail(page, 'menu@example.com');
  await takeAway(page);
  const time = page.getByLabel('Hvornår');
  await time.selectOption('18:30');
  await reloadAt(time);
  // The field may be there before its earlier choice is set again, so the value is read repeatedly
  // until it matches.
  await expect.poll(() => time.inputValue()).toBe('18:30');
  await accept(page);
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Læs Brixos handelsbetingelser').click();
  await page.getByRole('heading', { name: 'Handelsbetingelser for Brixo' }).waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Tilbage').click();

  await sendOrder(page);
  // Cancelling leads back to the checkout, where the terms have to be accepted again before the
  // order can be sent a second time.
  await pay(page, 'Afbryd');
  await accept(page);
  await sendOrder(page);
  // A refused card leaves the customer at the payment, so the next attempt follows without
  // accepting or sending anything.
  await pay(page, 'Prøv et afvist kort');
  await pay(page, 'Betal');
  await isOrdered(page);
  await reloadAt(page.getByRole('status').getByText('18:30'));
  // Jumps the page's own clock ahead seven hours instead of waiting for the pickup time; the
  // server's clock is not moved by this.
  await page.clock.fastForward('07:00:00');
  await page.getByText('Din mad er klar', { exact: true }).waitFor();
  // The outer list must hold exactly one order, so neither the cancelled payment nor the refused
  // card may leave another behind. `arrayContaining` allows further lines in that order and
  // ignores their sequence.
  expect(await ordersOf(page, 'menu@example.com', aarhus)).toEqual([
    { lines: expect.arrayContaining(['Murermester Menu', 'Ved siden af - Stegt spejlæg']) as string[], paid: 114 },
  ]);
});

it('makes one order of a double press and of a lost answer, and another one of the next basket', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice');
  await goToBasket(page);
  // The second press may land on the page that follows. It must not carry the customer past the
  // email, which is still to be given there.
  await button(page, 'Næste').dblclick();
  await giveEmail(page, 'twice@example.com');
  await takeAway(page);
  await accept(page);
  // The server takes the order, but the customer never hears of it.
  await page.route('**/api/orders', async (route) => void (await route.fetch(), await route.abort()), { times: 1 });
  // Only the first request loses its answer, because the route is used up after one call; the
  // press after the warning gets through to the server and is answered.
  await sendOrder(page);
  await page.getByText('Vi fik ikke svar, så din ordre er måske nået frem.').waitFor();
  await button(page, 'Til betaling').dblclick();
  await pay(page, 'Betal');
  await isOrdered(page);

  // Minutes and seconds: half an hour passes before the finished order is closed.
  await page.clock.fastForward('30:00');
  await closeOrder(page);
  await startOrder(page, 'Filterkaffe');
  await goToBasket(page);
  await button(page, 'Næste').click();
  // Neither the email nor the way of pickup is given this time. The second press gets through only
  // if both were kept from the first order.
  await button(page, 'Næste').click();
  await accept(page);
  await sendOrder(page);
  await pay(page, 'Betal');
  await isOrdered(page);
  // Two baskets, two orders: the repeated sending of the first one must not show up as a third
  // entry.
  expect(await ordersOf(page, 'twice@example.com', aarhus)).toEqual([
    { lines: ['Softice'], paid: 15 },
    { lines: ['Filterkaffe'], paid: 18 },
  ]);
  mayFail(/ERR_FAILED|Network Error/);
});

it('charges customers once who have paid but never came back', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice');
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page, 'lost@example.com');
  await takeAway(page);
  await accept(page);
  await sendOrder(page);
  await payUnnoticed(page);
  // Keeps the origin of the current address and replaces the path, so the customer is back at the
  // checkout without having passed through the page that normally follows a payment.
  await page.goto(new URL('/checkout', page.url()).href);
  await accept(page);
  await sendOrder(page);
  // No payment comes between sending and this check: the server has to recognise the order as paid
  // already. Asking for money again would leave the test waiting here.
  await isOrdered(page);
  expect(await ordersOf(page, 'lost@example.com', aarhus)).toEqual([{ lines: ['Softice'], paid: 15 }]);
  // Besides the broken connection, sending an order that was sent before may be answered with a
  // conflict, status 409.
  mayFail(/ERR_FAILED|409|OrderIsSent|Network Error|errorObject/);
});

it('asks for no payment where there is nothing to pay', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Filterkaffe');
  await goToBasket(page);
  await page.getByLabel('Kampagnekode').fill('gratis');
  await button(page, 'ok').click();
  // Filterkaffe costs 18 without the code. Going on before the sum has dropped to zero could send
  // the order at its full price.
  await page.getByText('Subtotal0,00').waitFor();
  await button(page, 'Næste').click();
  await giveEmail(page, 'free@example.com');
  await takeAway(page);
  await accept(page);
  // The order is confirmed straight after this, with no visit to the payment page, and is still
  // recorded, with 0 as the amount paid.
  await sendOrder(page);
  await isOrdered(page);
  expect(await ordersOf(page, 'free@example.com', aarhus)).toEqual([{ lines: ['Filterkaffe'], paid: 0 }]);
});
