/** Customers order in cellars and on trains. Whatever is lost on the way is asked for again, and nobody has to know. */
import { beforeAll, beforeEach, expect, it } from 'vitest';
import { useApplication } from './application';
import type { Line } from './line';
import { goToLastQuestions } from './orderedAhead';
import { accept, button, giveEmail, goToBasket, isOrdered, kiosk, ordersOf, pay, sendOrder } from './roads';
import { startOrder, takeAway } from './roads';

const { goThroughLine, mayFail, open } = useApplication();
let line: Line;
// One line serves all tests here. The void keeps the hook from returning it, because Vitest would
// take a returned function for a teardown.
beforeAll(async () => void (line = await goThroughLine()));
// The line is shared, so a rule left by one test would go on losing requests in the next. The
// record is emptied in place, so that it stays the same array.
beforeEach(() => {
  line.loses = () => false;
  line.lost.length = 0;
});

/** Each of these requests gets lost the first time. */
function loseOnce(requests: RegExp): void {
  const seen = new Set<string>();
  // At the first matching request has() is false and add() returns the set, which Boolean turns
  // into true: lost. Asked for again, the same string is in the set and gets through. The pattern
  // must not carry the g flag, or test() would start from where it last stopped.
  line.loses = (request) => requests.test(request) && !seen.has(request) && Boolean(seen.add(request));
}

const roads: Record<string, () => Promise<unknown>> = {
  async 'on Brixo’s phones'() {
    const page = await open('/open/6/browser');
    await startOrder(page, 'Softice');
    await goToBasket(page);
    await button(page, 'Næste').click();
    await giveEmail(page, 'brixo@example.com');
    await takeAway(page);
    await accept(page);
    await sendOrder(page);
    await pay(page, 'Betal');
    await isOrdered(page);
    // Comparing the whole list also catches an order that was stored twice.
    expect(await ordersOf(page, 'brixo@example.com', '6_1001')).toEqual([{ lines: ['Softice'], paid: 15 }]);
  },
  async 'ahead, at Marvik'() {
    const page = await goToLastQuestions(open, 2);
    await page.getByLabel('Jeg giver samtykke').check();
    await button(page, 'Betal nu').click();
    await page.waitForURL('**/stand-in/payment/**');
    await pay(page, 'Betal');
    await page.getByRole('heading', { name: 'Tak for din bestilling' }).waitFor();
  },
  async 'at Vorlen’s kiosk'() {
    const page = await open('/stand-in/kiosk/100', { width: 2272, height: 1076 });
    const shop = page.frameLocator('#kiosk');
    await shop.getByRole('button', { name: 'Tag med' }).click();
    await shop.getByRole('link', { name: 'Dip' }).click();
    await shop.getByRole('button', { name: 'Chilidip' }).click();
    await shop.getByRole('button', { name: 'Til betaling' }).click();
    // The pay button lies in the outer page, not in the kiosk's frame, and is matched only while
    // it is enabled.
    await button(page, 'Betal').and(page.locator(':enabled')).click();
    await shop.getByText('Husk dit nummer!').waitFor();
  },
};

it.each(Object.keys(roads))('takes an order %s, though each file gets lost once', async (road) => {
  mayFail(/ERR_INVALID_HTTP_RESPONSE/);
  // Set before the road opens its page, or the first files would slip through. The dots stand for
  // the slashes, as in "GET /assets/".
  loseOnce(/ .assets./);
  await roads[road]!();
  // Without this the test would also pass if the pattern matched nothing.
  expect(line.lost.length).toBeGreaterThan(20);
});

it.each([
  ['/open/6/browser', undefined],
  ['/open/100/kiosk', kiosk],
  ['/open/3/admin', kiosk],
])('opens %s by itself once the connection is back', async (address, viewport) => {
  mayFail(/ERR_INVALID_HTTP_RESPONSE/);
  // The GET of the page itself doesn't match, so its document arrives and can show the notice,
  // while everything it asks for afterwards is lost.
  line.loses = (request) => / .(assets|api)./.test(request) || request === 'HEAD /';
  const page = await open(address, viewport);
  await page.getByText('Siden åbner af sig selv').waitFor();
  // Longer than it would try for something that never comes.
  for (let tries = 0; tries < 8; tries += 1) await page.clock.runFor(3000);
  // By now 24 seconds have passed on the page's clock, 8 times 3000 ms. Nothing is clicked or
  // reloaded from here on, so a button inside the app means that the page recovered unaided.
  line.loses = () => false;
  await page.locator('#app button').first().waitFor();
});

it('keeps customers where they are until the next page is there', async () => {
  mayFail(/ERR_INVALID_HTTP_RESPONSE|Network Error|errorObject/);
  const page = await open('/open/6/browser');
  // Set after the first page has opened, so that the menu works and just the way to the basket is
  // cut.
  line.loses = (request) => /ShoppingCart|HEAD/.test(request);
  await startOrder(page, 'Softice');
  await goToBasket(page);
  await page.getByText('Siden kunne ikke hentes.').waitFor();
  // The button to the basket still being there shows that the customer hasn't left the menu.
  await button(page, /Gå til kurv/).waitFor();
  line.loses = () => false;
  await button(page, 'Næste').waitFor();
});

it('opens a dish once its dialog is there, and tells what it waits for before the notice itself is there', async () => {
  mayFail(/ERR_INVALID_HTTP_RESPONSE|errorObject/);
  // Here the rule comes before the page opens, so GlobalError can't have been loaded earlier. The
  // alert awaited below has to appear without it.
  line.loses = (request) => /ProductCatalogDetails|GlobalError|HEAD/.test(request);
  const page = await open('/open/6/browser');
  await startOrder(page, 'Murermester Menu');
  await page.getByRole('alert').getByText('Siden kunne ikke hentes.').waitFor();
  line.loses = () => false;
  // The dish isn't pressed a second time: the first press has to open the dialog once its files
  // arrive.
  await button(page.getByRole('dialog'), 'Stor').waitFor();
});

it('begins anew at a kiosk, though its page gets lost', async () => {
  mayFail(/ERR_INVALID_HTTP_RESPONSE/);
  const page = await open('/open/100/kiosk', kiosk);
  // Resolves when a service worker is active; reloading earlier could happen without one.
  await page.evaluate(() => navigator.serviceWorker.ready);
  // Matches the root with a query, such as "GET /?a=1", and no file or API request.
  loseOnce(/^GET .[?]/);
  await page.evaluate(() => location.reload());
  // Polled, because the reload is merely started by the line before. Exactly one loss also shows
  // that the second attempt wasn't lost.
  await expect.poll(() => line.lost.length).toBe(1);
  await button(page, 'Tag med').waitFor();
});

it('shows the pictures of a kiosk’s first page, though each gets lost once', async () => {
  mayFail(/ERR_INVALID_HTTP_RESPONSE/);
  loseOnce(/ .(static|images)./);
  const page = await open('/open/100/kiosk', kiosk);
  const signs = page.locator('.start-choice img');
  await signs.first().waitFor();
  // A picture that is missing or broken has a naturalWidth of 0. The comparison with two values
  // also demands that there are exactly two signs.
  await expect
    .poll(() => signs.evaluateAll((all: HTMLImageElement[]) => all.map(({ naturalWidth }) => naturalWidth > 0)))
    .toEqual([true, true]);
});
