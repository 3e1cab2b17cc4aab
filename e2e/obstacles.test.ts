/** What browsers, networks and hasty fingers put in a customer's way. */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { untilStill, useApplication } from './application';
import { accept, addDish, button, changeQuantity, chooseShop, closeOrder, giveEmail, goToBasket } from './roads';
import { identify, isOrdered, openMenu, pay, sendOrder, startOrder, takeAway } from './roads';

const { open, mayFail } = useApplication();

// An init script takes effect from the next load on, hence the reload. The method is replaced on
// the prototype that localStorage and sessionStorage share, so writing to either one throws.
it('sells in a browser that refuses to store anything', async () => {
  const page = await open('/open/6/browser');
  await button(page, 'Bestil uden login').waitFor();
  await page.addInitScript(
    `Storage.prototype.setItem = () => { throw new DOMException('full', 'QuotaExceededError') }`,
  );
  await page.reload();
  await startOrder(page, 'Softice');
  await goToBasket(page);
  await button(page, 'Næste').click();
  await page.getByLabel('Email').waitFor();
});

it('takes the log-in page of a wifi for no answer, and goes on once there is a connection', async () => {
  const page = await open('/open/6/browser');
  // The status is 200, as with a real answer; only the type and the body show that it is none.
  const wifi = { status: 200, contentType: 'text/html', body: '<!doctype html><title>Log ind på wifi</title>' };
  await page.route('**/api/shops?*', (route) => route.fulfill(wifi));
  await button(page, 'Bestil uden login').click();
  await page.getByText('Vi kan ikke hente restauranterne lige nu.').waitFor();
  // The way has to be free before the button is pressed, or the second attempt would get the
  // log-in page as well.
  await page.unroute('**/api/shops?*');
  await button(page, 'Prøv igen').click();
  await chooseShop(page, 'Aarhus C');

  // Whatever was stored is wiped, the texts included, and just the tenant and the channel are put
  // back. The page then knows which shop it is, but has to fetch its words.
  await page.evaluate('localStorage.clear(), localStorage.tenant = 6, localStorage.channel = "browser"');
  // Once is enough: the first reload gets the wifi's page for its texts, and the second gets the
  // real ones. Had the wrong answer been kept, the second reload would show missing translations.
  await page.route('**/api/localization/da', (route) => route.fulfill(wifi), { times: 1 });
  await page.reload();
  await page.getByRole('heading').first().waitFor();
  await page.reload();
  // Either of the two may be on the page, or both, and waiting for a locator that matches two
  // elements would fail without first().
  await page.getByRole('heading', { name: 'Deals' }).or(button(page, 'Bestil uden login')).first().waitFor();
  expect(await page.getByText('Translation missing!').count()).toBe(0);
  mayFail();
});

it('doesn’t call a page closed that lacks only pickup times', async () => {
  const page = await open('/open/100/mobileBrowser');
  // Here the request breaks off without any answer, unlike the wifi above, which answers with the
  // wrong thing.
  await page.route('**/api/pickup-date-time-rules*', (route) => route.abort());
  await page.reload();
  await button(page, 'Bestil').waitFor();
  expect(await page.getByText('Siden kunne ikke åbnes').isVisible()).toBe(false);
  mayFail();
});

it('says that a log-in has failed, and keeps neither code nor e-mail in the address', async () => {
  const page = await open('/open/6/browser');
  // The customer identifies themselves as usual; what fails is the exchange of the code that
  // follows, when the address still carries code and state.
  await page.route('**/identity/token', (route) => route.fulfill({ status: 400, json: { error: 'invalid_grant' } }));
  await page.getByLabel('Log ind eller opret dig med e-mail').fill('sofie@example.com');
  await button(page, 'Log ind').click();
  await identify(page);
  await page.getByText('Vi kunne ikke logge dig ind. Prøv igen.').waitFor();
  // The address may be tidied a little after the message appears, so it is asked repeatedly.
  await expect.poll(() => page.url()).not.toMatch(/code=|state=/);
  mayFail();
});

/** Two taps on one spot, as a finger makes them: the browser counts them, however late the page comes to the second. */
async function doubleTap(page: Page, target: Locator): Promise<void> {
  // The mouse aims at a point, not at an element: a button at x 100 that is 40 wide is hit at 120,
  // and so is whatever has taken its place by the second tap. The target must be in view, as
  // nothing scrolls to it, and one without a box fails the test.
  const { x, y, width, height } = (await target.boundingBox())!;
  await page.mouse.dblclick(x + width / 2, y + height / 2, { delay: 50 });
}

it('takes a double tap for one', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice');
  await addDish(page, 'Filterkaffe');
  const plus = button(page, 'Tilføj Murermester Menu').first();
  // The mouse in doubleTap doesn't scroll, so the tile has to be brought into view first.
  await plus.scrollIntoViewIfNeeded();
  await doubleTap(page, plus);
  const add = button(page.getByRole('dialog'), 'LÆG I KURV');
  await add.waitFor();
  // The dialog's timers are run on and its movement awaited, because its button must stand still
  // between being measured and being tapped.
  await page.clock.runFor(500);
  await untilStill(page);
  await doubleTap(page, add);
  await page.clock.runFor(500);
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await goToBasket(page);
  const lines = page.locator('.basket-line');
  // Three dishes were ordered, one line each. Waiting for the third makes sure that the count of
  // two below comes from the removal and not from a basket that is still being drawn.
  await lines.nth(2).waitFor();
  await doubleTap(page, button(lines.first(), 'Fjern'));
  await expect.poll(() => lines.count()).toBe(2);
});

it('counts a dish that stands on two tiles once', async () => {
  const page = await open('/open/6/browser');
  const dish = '10 Kyllingestykker';
  await startOrder(page, dish);
  const tiles = page.locator('.tile', { hasText: dish });
  // The order starts with one, and two more make the 3 that the other tile must show in its own
  // button. One more there gives 4, which the first tile has to show in turn.
  await changeQuantity(button(tiles.first(), `1 ${dish}`), button(tiles.first(), 'En mere'), 2);
  await button(page, 'Tilbehør').click();
  await changeQuantity(button(tiles.last(), `3 ${dish}`), button(tiles.last(), 'En mere'));
  await page.clock.runFor(10_000);
  await expect.poll(() => button(tiles.first(), /ret antal/).innerText()).toBe('4');
  await goToBasket(page);
  // Four at 49,00 make 196,00. Tiles that counted for themselves would end at another sum.
  await page.getByText('Subtotal196,00').waitFor();
});

it('takes a telephone number as people write it', async () => {
  const page = await open('/open/100/mobileBrowser');
  await openMenu(page, 'Vesterbro', 'Afhent i restaurant');
  await addDish(page, 'Sprød kylling');
  await goToBasket(page);
  await button(page, /Videre/).click();
  const field = page.getByLabel('Telefonnummer');
  for (const number of ['+45 12 34 56 78', '4512345678', '12345678']) {
    // Typed key by key, the number passes through the field's formatting at each digit, so the
    // country code has to go while the rest is still coming in. The fill further down sets it in
    // one go, as pasting does.
    await field.clear();
    await field.pressSequentially(number);
    expect(await field.inputValue(), number).toBe('12 34 56 78');
  }
  await field.fill('(+45) 12345678');
  expect(await field.inputValue()).toBe('12 34 56 78');
});

it('goes home from an order that was closed in another tab', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice');
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page, 'closed@example.com');
  await takeAway(page);
  await accept(page);
  await sendOrder(page);
  await pay(page, 'Betal');
  await isOrdered(page);
  // The listener is set up before the tab is opened, or the event could pass unheard. The void
  // keeps the window itself from being handed back as the result of the script.
  const opened = page.waitForEvent('popup');
  await page.evaluate('void open(location.href)');
  const other = await opened;
  await isOrdered(other);
  await page.clock.fastForward('30:00');
  await closeOrder(page);
  await button(page, 'Bestil uden login').waitFor();
  // Nobody touches the second tab: it has to notice by itself that the order is gone.
  await button(other, 'Bestil uden login').waitFor();
});
