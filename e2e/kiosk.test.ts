/** Vorlen's kiosk, alone all day: whatever a guest, the terminal or its host does, the next guest can order. */
import type { FrameLocator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { goThroughSteps, payAtPickup } from './orderedAhead';
import { button, changeDish, holdTime, kiosk, ordersAt } from './roads';

const { open, mayFail } = useApplication();

/**
 * The button of the start screen. Waiting for it is how the tests know that the kiosk is free for
 * the next guest. Both locators take a frame or a page, since the kiosk runs inside its host's
 * page in some tests and alone in others.
 */
const home = (shop: FrameLocator | Page) => shop.getByRole('button', { name: 'Tag med' });
const toPayment = (shop: FrameLocator | Page) => shop.getByRole('button', { name: 'Til betaling' });
const second = 1000;

it('takes twenty orders in a row, and each paid one reaches the restaurant once', async () => {
  const page = await open('/stand-in/kiosk/100', { width: 2272, height: 1076 });
  const shop = page.frameLocator('#kiosk');
  const pass = (time: number) => page.clock.runFor(time);
  const hostAnswers = (how: string) => page.getByLabel('Værten svarer').selectOption(how);
  // Only an enabled button counts, so the click waits until the terminal has a payment to take.
  // "Betalt" is matched exactly, so longer texts that contain the word don't end the wait.
  const charge = async () => {
    await button(page, 'Betal').and(page.locator(':enabled')).click();
    await page.getByText('Betalt', { exact: true }).waitFor();
  };

  // Whoever is listed here ends with a paid order and sees the number. The `leavers` below end
  // without one, and must bring the kiosk back to its start screen themselves, as the loop doesn't
  // do it for them.
  const guests: Record<string, () => Promise<unknown>> = {
    async pays() {
      await charge();
      await pass(second);
    },
    async isRefusedFirst() {
      await button(page, 'Afvis kortet').click();
      await pass(second);
      await button(shop.getByRole('dialog'), 'Luk').click();
      await toPayment(shop).click();
      await charge();
      await pass(second);
    },
    // The kiosk has withdrawn the payment, but the card is charged all the same. The next press on
    // "Til betaling" must then lead to the number, without a second charge.
    async goesBackAndHasPaid() {
      await shop.locator('body').evaluate(() => history.back());
      await toPayment(shop).waitFor();
      await page.getByText('Afbrudt af kiosken').waitFor();
      await charge();
      await toPayment(shop).click();
    },
  };
  const leavers: Record<string, () => Promise<unknown>> = {
    async leavesAfterARefusal() {
      await button(page, 'Afbryd på terminalen').click();
      await pass(second);
      await shop.getByText('Betalingen gik ikke igennem').waitFor();
      // Nobody touches the kiosk for 71 seconds, after which it must be back at the start for the
      // next guest.
      await pass(71 * second);
    },
    async meetsASilentHost() {
      await hostAnswers('never');
      await pass(361 * second);
      await home(shop).waitFor();
      // Set back here, because the loop leaves the host's setting alone for a leaver.
      await hostAnswers('once');
    },
  };
  // Guests 4, 9, 14 and 19, counted from zero, are refused first. The three lines below replace
  // guests 6, 11 and 16, who would just have paid. That makes 13 who pay at once, 4 after a
  // refusal, 1 who went back and 2 who leave: 18 paid orders from 20 guests.
  const day = Array.from({ length: 20 }, (_, index): string => (index % 5 === 4 ? 'isRefusedFirst' : 'pays'));
  day.splice(6, 1, 'leavesAfterARefusal');
  day.splice(11, 1, 'meetsASilentHost');
  day.splice(16, 1, 'goesBackAndHasPaid');

  for (const [index, guest] of day.entries()) {
    // Every other guest gets the host's answer twice, which must not turn into two orders.
    if (!(guest in leavers)) await hostAnswers(index % 2 ? 'twice' : 'once');
    await home(shop).click();
    await shop.getByRole('link', { name: 'Dip' }).click();
    await shop.getByRole('button', { name: 'Chilidip' }).click();
    await toPayment(shop).click();
    // The terminal must have the payment before the guest's own part begins, as some of them act
    // on it at once.
    await button(page, 'Afvis kortet').and(page.locator(':enabled')).waitFor();
    if (guest in leavers) {
      await leavers[guest]!();
      continue;
    }
    // It stands for four seconds.
    await Promise.all([shop.getByText('Husk dit nummer!').waitFor(), guests[guest]!()]);
    // Lets the number's time run out, so that the next turn finds the start screen. The wait for
    // the number above began before the payment, so it can't come and go unseen.
    await pass(4 * second);
  }
  await home(shop).waitFor();

  const orders = await ordersAt(page, '100_11397', 'kiosk@example.com');
  const paid = orders.filter(({ aggregatePaymentStatus }) => aggregatePaymentStatus === 'paid');
  expect(paid.map(({ totalAmountCents }) => totalAmountCents)).toEqual(Array(18).fill(1200));
  // Counts the orders of any status, so no guest, neither a leaver nor one who was refused first,
  // may leave an unpaid one in this list.
  expect(orders).toHaveLength(18);
  // The refused payments, and the order that the server had already.
  mayFail(/Betalingen gik ikke igennem|409|OrderIsSent/);
});

it('keeps a guest at the terminal while the kiosk starts anew, and nobody after them', async () => {
  const page = await open('/stand-in/kiosk/100', { width: 2272, height: 1076 });
  const shop = page.frameLocator('#kiosk');
  const isReady = () => shop.getByText('Terminalen er klar til betaling').waitFor();
  // Takes one dip as far as the terminal and then reloads the kiosk alone, leaving its host with
  // the payment still open. The wait for the navigation is set up before the reload, so that the
  // event can't be missed.
  async function startAnewWhilePaying(): Promise<void> {
    await home(shop).click();
    await shop.getByRole('link', { name: 'Dip' }).click();
    await shop.getByRole('button', { name: 'Chilidip' }).click();
    await toPayment(shop).click();
    await button(page, 'Betal').and(page.locator(':enabled')).waitFor();
    const isLoaded = page.waitForEvent('framenavigated');
    // Assigning the same address again makes the frame load anew.
    await page.evaluate(`document.getElementById('kiosk').src += ''`);
    await isLoaded;
  }
  await startAnewWhilePaying();
  await isReady();
  // The host's page shows the order's number. It is kept to check at the end that this first order
  // is the last one in the list.
  const [number] = /VO\d+/.exec(await page.getByText(/^Ordre VO/).innerText())!;
  const charge = async () => {
    await button(page, 'Betal').click();
    await page.getByText('Betalt', { exact: true }).waitFor();
    await page.clock.runFor(second);
  };
  // It stands for four seconds.
  await Promise.all([shop.getByText('Husk dit nummer!').waitFor(), charge()]);
  await page.clock.runFor(4 * second);

  await startAnewWhilePaying();
  await isReady();
  // The host has begun anew, too, and knows of no payment.
  await page.reload();
  await isReady();
  await page.clock.runFor(10 * second);
  await shop.getByText('Betalingen gik ikke igennem').waitFor();
  await page.clock.runFor(71 * second);
  // The guest who never paid is gone: the start screen is back, and the next one begins with an
  // empty basket.
  await home(shop).click();
  await shop.getByText('Din kurv er tom').waitFor();
  const orders = await ordersAt(page, '100_11397', 'kiosk@example.com');
  expect(orders.at(-1)).toMatchObject({ orderNumber: number, aggregatePaymentStatus: 'paid' });
  mayFail(/Betalingen gik ikke igennem/);
});

it('asks for the table, and brings nobody there who has left', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  await button(page, 'Spis her').click();
  await page.getByRole('link', { name: 'Dip' }).click();
  await button(page, 'Chilidip').click();
  await toPayment(page).click();
  const table = page.getByLabel('Indtast dit bordnummer');
  // Of the keys 0, 1, 0 and 7 only the middle two count: a leading zero adds nothing, and a third
  // digit has no room after 10. `exact` keeps a digit from matching other buttons whose names
  // contain it.
  for (const digit of ['0', '1', '0', '7']) await page.getByRole('button', { name: digit, exact: true }).click();
  expect(await table.inputValue()).toBe('10');
  // Fills the field directly, because the keys don't let a lone zero in. While it stands there,
  // the guest can go neither on nor back.
  await table.fill('0');
  await page.getByText('Table number must be empty or between 1 and 99').waitFor();
  expect([await toPayment(page).isDisabled(), await button(page, 'Tilbage').isDisabled()]).toEqual([true, true]);
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Slet et ciffer').click();
  // After 61 seconds without a touch the kiosk must have left the question about the table by
  // itself.
  await page.clock.runFor(61 * second);
  await page.getByRole('heading', { name: 'Burgere' }).waitFor();
});

it('takes a new build between two guests, never during an order', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  // Read at each request for the version, so changing it later has the effect of a deployment.
  let build = 'first';
  await page.route(/\/api\/version\?/, async (route) => {
    const response = await route.fetch();
    const answer = (await response.json()) as { version: { data: { GIT_COMMIT_SHOP: string } } };
    // Only the build is replaced; the rest of the server's real answer goes through as it came.
    answer.version.data.GIT_COMMIT_SHOP = build;
    await route.fulfill({ response, json: answer });
  });
  // The first load asked before the route was there. This one makes the page start out with the
  // build "first".
  await page.reload();
  // The mark lives on `window` and is lost with any reload, so it tells whether the page is still
  // the same one.
  const isSamePage = () => page.evaluate<boolean>(`window.isMarked === true`);
  await home(page).and(page.locator(':enabled')).waitFor();
  await page.evaluate(`window.isMarked = true`);

  await home(page).click();
  await page.getByRole('link', { name: 'Dip' }).click();
  await button(page, 'Chilidip').click();
  build = 'second';
  // Seven rounds of 50 seconds make 350 seconds in which the kiosk could notice the new build. The
  // mouse moves to a new place in each, so that the guest isn't taken to have left.
  for (let step = 0; step < 7; step++) {
    await page.clock.runFor(50 * second);
    await page.mouse.move(700 + step, 500);
  }
  expect(await isSamePage()).toBe(true);
  expect(await toPayment(page).isEnabled()).toBe(true);

  await button(page, 'Afbryd bestilling').click();
  await button(page, 'Ja, afbryd').click();
  await expect.poll(isSamePage).toBe(false);
  await home(page).waitFor();
  // A request for the version may still be in the route's hands when the test ends; its error is
  // not to count.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

const vesterbro = '100_11397';
const close = (shop: FrameLocator | Page) => button(shop.getByRole('dialog') as unknown as Page, 'Luk').click();

it('tells of an order that was charged after all, and lets what came since be paid', async () => {
  const page = await open('/stand-in/kiosk/100', { width: 2272, height: 1076 });
  const shop = page.frameLocator('#kiosk');
  const add = (dish: string) => shop.getByRole('button', { name: dish }).click();
  const dips = shop.getByRole('link', { name: 'Dip' });
  await home(shop).click();
  await dips.click();
  await add('Chilidip');
  await toPayment(shop).click();
  await button(page, 'Afbryd på terminalen').and(page.locator(':enabled')).click();
  await page.clock.runFor(second);
  await close(shop);
  // The kiosk has already been told of a refusal, and only now does the terminal charge the card.
  await button(page, 'Betal').click();
  await page.getByText('Betalt', { exact: true }).waitFor();
  await dips.click();
  await add('Urtecreme');
  await toPayment(shop).click();
  await shop.getByText(/Din ordre VO\d+ var allerede betalt.*ligger der stadig/).waitFor();
  await close(shop);
  await shop.locator('.basket-line', { hasText: 'Urtecreme' }).waitFor();
  // The Chilidip belongs to the order already paid and must have left the basket; only what was
  // added since remains.
  expect(await shop.locator('.basket-line').count()).toBe(1);

  // Nothing is charged and no receipt printed for what is free: the number shows here.
  await changeDish(page, vesterbro, 'Urtecreme', { price: 0 });
  await toPayment(shop).click();
  await shop.getByText('Husk dit nummer!').waitFor();
  const number = await shop.getByText(/^VO\d+$/).innerText();
  const orders = await ordersAt(page, vesterbro, 'kiosk@example.com');
  // The last two orders are the one charged late, at 1200, and the free one at 0, whose number
  // must be the one on the screen.
  expect(orders.slice(-2).map(({ orderNumber, totalAmountCents }) => [orderNumber, totalAmountCents])).toEqual([
    [expect.any(String), 1200],
    [number, 0],
  ]);
  mayFail(/Betalingen gik ikke igennem|409|OrderIsSent/);
});

it('marks a dish that is sold out, sells the rest, and asks over any message whether somebody is there', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  await home(page).click();
  await page.getByRole('link', { name: 'Dip' }).click();
  await button(page, 'Chilidip').click();
  await button(page, 'Sennepsmayonnaise').click();
  // The dish is already in the basket when it is switched off, so the guest learns of it only on
  // the way to the payment.
  await changeDish(page, vesterbro, 'Chilidip', { isActive: false });
  await toPayment(page).click();
  const message = page.getByText('Chilidip er udsolgt');
  await message.waitFor();

  await holdTime(page);
  await page.clock.runFor(62 * second);
  const question = page.getByRole('dialog', { name: 'Er du der stadig?' });
  await question.waitFor();
  // Finding the dialog proves that it exists, not that it can be seen. This asks which dialog lies
  // uppermost in the middle of the screen, where the message about the dish is still open.
  const onTop = 'document.elementFromPoint(innerWidth / 2, innerHeight / 2).closest("[role=dialog]").innerText';
  expect(await page.evaluate(onTop)).toContain('Er du der stadig?');
  await page.mouse.move(900, 40);
  await page.clock.runFor(second);
  await question.waitFor({ state: 'detached' });
  // Twice 40 seconds is longer than the 62 that brought the question up, but the movement in
  // between starts the count again, so it must not appear.
  await page.clock.runFor(40 * second);
  await page.mouse.move(900, 50);
  await page.clock.runFor(40 * second);
  expect(await question.count()).toBe(0);
  // The clock was held to count the seconds exactly; the steps to the terminal need it running
  // again.
  await page.clock.resume();

  await close(page);
  await page.locator('.sold-out', { hasText: 'Chilidip' }).getByText('Udsolgt').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await toPayment(page).click();
  await page.getByText('Terminalen er klar til betaling').waitFor();
  mayFail(/ProductIsInactive|400/);
});

/** The page stands for a while, and then its files are replaced. */
async function deploy(page: Page): Promise<void> {
  const asked: string[] = [];
  page.on('request', (request) => asked.push(request.url()));
  await page.reload();
  // All that is to come has come when nothing more does.
  for (let known = -1; known < asked.length || !asked.some((url) => url.includes('/sending-'));) {
    // The loop ends after a whole second without a new request, and not before a file with
    // `/sending-` in its address was asked for. With 40, 43 and again 43 requests it waits three
    // times. The wait is in real time, as the network doesn't follow the page's clock.
    known = asked.length;
    await page.waitForTimeout(1000);
  }
  // From here on, scripts and styles not yet loaded are missing, as they are after a deployment.
  // The page has to get by with what it fetched before.
  await page.route('**/assets/*.{js,css}', (route) => route.fulfill({ status: 404 }));
}

it('keeps a guest’s basket after a deployment, and asks how they eat whoever comes by an old address', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  await home(page).waitFor();
  await deploy(page);
  await home(page).click();
  await page.getByRole('link', { name: 'Drikkevarer' }).click();
  await button(page, 'Filterkaffe').first().click();
  await page.getByRole('link', { name: 'Burgere' }).click();
  await button(page, 'Torsk i sprød dej').click();
  await page.locator('.wizard').waitFor();
  await page.locator('.basket-line', { hasText: 'Filterkaffe' }).waitFor();

  await page.unroute('**/assets/*.{js,css}');
  // The address still points into the menu, but the kiosk must begin at its start screen and ask
  // again.
  await page.reload();
  await home(page).waitFor();
});

it('leads a guest to the end of the checkout after a deployment', async () => {
  const page = await open('/open/3/kiosk', { width: 1080, height: 1920 });
  await page.locator('.product-tile').first().waitFor();
  // `deploy` reloads the page it is given, so the product is opened first: the guest is then
  // already at the dish when the files disappear, and everything up to the payment must work
  // without them.
  await page.goto(new URL('/product/ostefad', page.url()).href);
  await button(page, 'En mere').first().waitFor();
  await deploy(page);
  await button(page, 'En mere').first().click();
  await button(page, 'Læg i kurv').click();
  await button(page, 'Gå til kurven').click();
  await goThroughSteps(page, 3);
  await payAtPickup(page);
});
