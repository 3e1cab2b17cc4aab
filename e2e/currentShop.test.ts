/** A restaurant is what its staff say now, for whoever has chosen it before; and looking for another one takes nothing. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { Shop } from '@/domain/records/shop';
import { seriousFindings, useApplication } from './application';
import { fillBasket, goThroughSteps, heading, next, openShop, when, who } from './orderedAhead';
import {
  accept,
  addDish,
  button,
  chooseShop,
  goToBasket,
  kiosk,
  openMenu,
  pay,
  sendOrder,
  staffAt,
  tellWho,
} from './roads';

/**
 * Whatever a test here changes about a shop it changes back through changeShop before it ends, so
 * a new test that pauses or alters one needs the same last step.
 */
const { open, mayFail } = useApplication();
/**
 * Every test looks for this text literally. It must be a sentence that the pages never show of
 * their own accord, because the tests wait for it to vanish, and one expects it exactly once.
 */
const words = 'Vi maler vinduer.';

/** As staff do in the back office. A shop is its tenant's id, "_" and its number. */
async function changeShop(page: Page, shop: string, change: (before: Shop) => Partial<Shop>): Promise<void> {
  const { api, headers } = await staffAt(page, shop);
  // Shops that are switched off are asked for too. The first test sets shopIsActive to false and
  // must still find Harbour in this list to switch it on again.
  const list = await page.request.get(`${api}/shops?onlyActive=false`, { headers });
  // "100_11397" splits into "100" and "11397", and the second part is compared as text with
  // shopNumber. A number that no shop has leaves this undefined, and the change then fails on it.
  const before = ((await list.json()) as Shop[]).find(({ shopNumber }) => shopNumber === shop.split('_')[1])!;
  // Only the fields that the callback returns are sent. It is given the shop as it stands, so that
  // a caller can build a new value from the old one, as setPause does.
  const answer = await page.request.put(`${api}/shops/${before.id}`, { headers, data: change(before) });
  // Playwright's request does not throw on an error status. Without this check a refused change
  // would show up only later, as a wait that times out on the page.
  if (!answer.ok()) throw new Error(await answer.text());
}
/**
 * The other shop options are spread back in, because shopOptions is sent as one value. The message
 * goes along when the shop opens again too, so the text vanishing from the page proves that it
 * heeds the closed flag and not just an empty message.
 */
const setPause = (page: Page, shop: string, closed: boolean) =>
  changeShop(page, shop, ({ shopOptions }) => ({
    shopOptions: { ...shopOptions, temporarilyClosedOptions: { closed, message: words } },
  }));

it('tells a phone that has chosen the restaurant before that it is closed, and that it is open again', async () => {
  const page = await open('/open/1/browser');
  const harbour = '1_1';
  const dish = button(page, 'Margherita');
  await chooseShop(page, 'Harbour');
  await button(page, 'Eat here').click();
  await dish.click();
  await setPause(page, harbour, true);
  // This is the first way to learn of the pause: the phone loads the page anew with the restaurant
  // and the dish it chose earlier.
  await page.reload();
  await page.getByText(words).first().waitFor();
  await setPause(page, harbour, false);
  // Phones keep a page for weeks without loading it anew.
  await page.evaluate("document.dispatchEvent(new Event('visibilitychange'))");
  // This is the second way: there was no reload, so the event alone has to make the page ask for
  // the shop again.
  await page.getByText(words).first().waitFor({ state: 'detached' });
  // The notice going away is not enough. The dish must also be a button that can be pressed again.
  await dish.and(page.locator(':enabled')).waitFor();
  expect(await page.getByText(words).count()).toBe(0);

  // The page knows the list, too, from a time when it was open.
  await page.getByRole('link', { name: 'Your order' }).click();
  await page.getByText('Havnegade 12, 8000 Aarhus C').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  const seeOthers = () => page.getByRole('link', { name: 'Choose another restaurant' }).click();
  // A locator is looked up each time it is used, so this one serves for every visit to the list
  // below.
  const listed = page.locator('.shop', { hasText: 'Harbour' });
  await seeOthers();
  // The list is shown once while Harbour is open, so that the page has something old to remember
  // when the pause comes.
  await listed.waitFor();
  await page.goBack();
  await setPause(page, harbour, true);
  await seeOthers();
  // The pause was made while the page was on the basket, and nothing has been reloaded. A list
  // kept from the first visit would lack these words.
  await listed.getByText(words).waitFor();
  await page.goBack();
  await setPause(page, harbour, false);
  await seeOthers();
  await chooseShop(page, 'Harbour');
  await button(page, 'Next').click();
  await page.getByRole('link', { name: 'Your order' }).click();
  // The Margherita was put in the basket before the pauses, the visits to the list and the second
  // choice of Harbour. It has to survive all of them.
  await page.getByText('Margherita', { exact: true }).waitFor();

  // Being switched off is another state than a pause: it has a sentence of its own instead of the
  // staff's message, and it also blocks the way to payment.
  await changeShop(page, harbour, () => ({ shopIsActive: false }));
  await page.reload();
  await page.getByText('Orders are no longer taken here.').waitFor();
  expect(await button(page, /^Check out/).isDisabled()).toBe(true);
  await changeShop(page, harbour, () => ({ shopIsActive: true }));
});

// The part before "_" becomes the tenant in the address, so "3_1303" opens /open/3/kiosk, while
// the whole text tells setPause which shop to change.
it.each([
  ['Vorlen', '100_11397', kiosk],
  ['Demo', '1_1', { width: 1080, height: 1920 }],
  ['Lundo', '3_1303', { width: 1080, height: 1920 }],
])('tells the guests of %s’s kiosk of a pause before they begin', async (brand, shop, screen) => {
  const page = await open(`/open/${shop.split('_')[0]}/kiosk`, screen);
  // Only Demo's kiosk has to be told here which restaurant it stands in. The other two show their
  // first page straight away.
  if (brand === 'Demo') await chooseShop(page, 'Harbour');
  await page.getByRole('heading').first().waitFor();
  await setPause(page, shop, true);
  // Nobody touches or reloads the kiosk. The page's clock is run on by three minutes and ten
  // seconds, and the timers that fall due in that time must fetch the news.
  await page.clock.runFor('03:10');
  await page.getByText(words).waitFor();
  await setPause(page, shop, false);
  // The same span has to be enough for the way back, so a kiosk must go on asking while it shows
  // the pause.
  await page.clock.runFor('03:10');
  await page.getByText(words).waitFor({ state: 'detached' });
});

it('begins anew when a kiosk starts in the middle of an order, in the same restaurant', async () => {
  const page = await open('/open/1/kiosk', { width: 1080, height: 1920 });
  await chooseShop(page, 'Harbour');
  await page.getByLabel('Language').selectOption('Dansk');
  await button(page, 'Spis i restaurant').click();
  await button(page, 'Margherita').click();
  await button(page, /^Til betaling/).waitFor();
  // The guest has left Danish and a Margherita behind. After the reload the button says "Eat here"
  // in English, the basket is empty, and no restaurant has to be chosen again.
  await page.reload();
  await button(page, 'Eat here').click();
  await page.getByText('Nothing here yet.').waitFor();

  // Whoever was paying meanwhile gets the number all the same.
  await button(page, 'Margherita').click();
  await button(page, /^Check out/).click();
  await page.getByRole('heading', { name: 'Betaling' }).waitFor();
  // The address is kept because the kiosk is about to leave the payment and begin anew at its
  // first page.
  const payment = page.url();
  await page.goto(new URL('/', payment).href);
  await button(page, 'Eat here').waitFor();
  await page.goto(payment);
  await pay(page, 'Betal');
  // The payment is finished after the kiosk has forgotten the order. The thanks come in English,
  // the language it began anew with, though the guest was paying in Danish.
  await page.getByRole('heading', { name: 'Thank you for your order' }).waitFor();

  // The delivery methods change while the thanks are on the screen, so "New order" has to bring
  // the shop as it is now and not as it was when the kiosk started.
  await changeShop(page, '1_1', () => ({ deliveryMethods: ['TAKE_OUT'] }));
  await button(page, 'New order').click();
  await button(page, 'Eat here').waitFor({ state: 'detached' });
  await button(page, 'Take away').waitFor();
  await changeShop(page, '1_1', () => ({ deliveryMethods: ['EAT_IN', 'TAKE_OUT'] }));
});

it('shows nothing of a guest to whoever finds their payment page, and thanks whoever pays there', async () => {
  const page = await open('/open/3/kiosk', { width: 1080, height: 1920 });
  await fillBasket(page, 'Ostefad');
  await goThroughSteps(page, 3);
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Betal nu').click();
  await page.waitForURL('**/stand-in/payment/**');
  const payment = page.url();
  // Half an hour passes while the payment page is open, as when a guest walks away from it.
  await page.clock.fastForward('30:00');
  await pay(page, 'Afbryd');
  await page.getByText('Til fødselsdagen').waitFor();
  // Both storages are turned into one string and searched without regard to case, so the guest's
  // name would be found under whatever key it was kept.
  expect(await page.evaluate(() => /mette/i.test(JSON.stringify([localStorage, sessionStorage])))).toBe(false);
  // The same payment address is opened a second time, now by somebody who pays. The cancelled
  // attempt must not keep them from being thanked.
  await page.goto(payment);
  await pay(page, 'Betal');
  await heading(page, 'Tak for din bestilling').waitFor();
});

it('takes nothing from the basket of a customer who looks for a restaurant', async () => {
  const page = await open('/open/100/mobileBrowser');
  const menuBar = page.getByRole('navigation', { name: 'Hovedmenu' });
  await openMenu(page, 'Vesterbro', 'Afhent i restaurant');
  await addDish(page, 'Filterkaffe');
  // This button is the proof that the basket still holds something each time the customer comes
  // back from the list.
  const basket = button(page, /Gå til kurv/);
  for (const door of ['Bestil', 'Find os']) {
    await menuBar.getByRole('link', { name: door }).click();
    // The shop chosen before is marked in the list with aria-current, so looking around has not
    // unset it either.
    await page.locator('.shop[aria-current]', { hasText: 'Vesterbro' }).waitFor();
    await page.goBack();
    await basket.waitFor();
  }
  await menuBar.getByRole('link', { name: 'Bestil' }).click();
  // Here the customer really does change to another restaurant, and the coffee put in the basket
  // at Vesterbro must come along.
  await chooseShop(page, 'Aarhus Ø');
  await button(page, 'Næste').click();
  await goToBasket(page);
  await page.getByText('Filterkaffe').waitFor();

  // Demo's first page is where its restaurants are chosen.
  const demo = await open('/open/1/browser');
  await chooseShop(demo, 'Harbour');
  await button(demo, 'Eat here').click();
  await button(demo, 'Margherita').click();
  await demo.goBack();
  // The first step back leads from the menu to the question of where to eat, the second to the
  // list of restaurants.
  await demo.goBack();
  await demo.locator('.shop[aria-current]', { hasText: 'Harbour' }).waitFor();
  // Going forward gives the question of where to eat again, with Harbour still chosen, and the
  // Margherita is still in the basket after it.
  await demo.goForward();
  await button(demo, 'Eat here').click();
  await demo.getByRole('link', { name: 'Your order' }).click();
  await demo.getByRole('heading', { name: 'Margherita' }).waitFor();
});

it('says once that a restaurant is paused, also where the customer would choose the time', async () => {
  const page = await openShop(open, 5);
  await fillBasket(page, 'Ostefad');
  await next(page);
  await who.answer(page);
  await next(page);
  await heading(page, when.title).waitFor();
  await setPause(page, '5_501', true);
  // The reload happens on the step that asks for the time, so the pause is met in the middle of
  // the order and not on the first page.
  await page.reload();
  await page.getByRole('link', { name: 'Vælg en anden butik' }).waitFor();
  // The count is polled until it is exactly one. A notice for the whole page and another in place
  // of the times would make two.
  await expect.poll(() => page.getByText(words).count()).toBe(1);
  await page.goto(new URL('/', page.url()).href);
  await page.getByText(words).waitFor();
  await setPause(page, '5_501', false);
});

it('refuses an order in staff’s own words when they have just closed', async () => {
  const shop = '100_11415';
  const page = await open('/open/100/mobileBrowser');
  await openMenu(page, 'Aarhus Ø', 'Afhent i restaurant');
  await addDish(page, 'Filterkaffe');
  await goToBasket(page);
  await button(page, /Videre/).click();
  await tellWho(page, 'paused@example.com');
  await page.getByLabel('Tidspunkt').selectOption({ index: 3 });
  await accept(page);
  // The pause comes after every field is filled in and just before sending, so it is the answer to
  // the order that has to tell the customer.
  await setPause(page, shop, true);
  await sendOrder(page);
  const message = page.getByRole('dialog');
  await message.getByText(words).waitFor();
  await button(message, 'Luk').click();
  // Closing the dialog must not take the reason away: it stays on the page itself.
  await page.getByRole('main').getByText(words).waitFor();
  const shown = await page.locator('body').innerText();
  // None of these general phrases about being closed or trying again may stand beside what the
  // staff wrote.
  expect(shown).not.toMatch(/har lukket|på dette tidspunkt|Prøv igen/);
  // Whoever waits sees it open again.
  await setPause(page, shop, false);
  await page.clock.runFor('00:31');
  // The field for the time returns after 31 seconds on the page's clock, without a reload or a
  // click.
  await page.getByLabel('Tidspunkt').waitFor();
  mayFail(/OrderPickup|400/);
});
