/**
 * Customers leave a page for a telephone call, another tab, or until the next morning. What it knew of the time, of them and
 * of their payment is asked again, and the last step leads on.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { goToLastQuestions, heading, openShop, fillBasket, next, stepsOf } from './orderedAhead';
import {
  goToVorlensTime,
  accept,
  addDish,
  button,
  chooseShop,
  giveEmail,
  goToBasket,
  openTab,
  pay,
  sendOrder,
  startOrder,
  takeAway,
} from './roads';
import { applicationOn } from './screens';

const { open } = useApplication();
type Size = { width: number; height: number };

/** Each leads to the last step, where only the terms are left to accept. */
const roads: Record<string, (size?: Size) => Promise<Page>> = {
  async Brixo(size) {
    const page = await open('/open/6/browser', size);
    await startOrder(page, 'Softice');
    await goToBasket(page);
    await button(page, 'Næste').click();
    await giveEmail(page);
    await takeAway(page);
    return page;
  },
  async Vorlen(size) {
    const page = await open('/open/100/mobileBrowser', size);
    await goToVorlensTime(page);
    return page;
  },
  async 'Vorlen’s desktop'() {
    // Takes no size, because its layout needs the wide window; the tests that pass one run on
    // phones alone.
    const page = await open('/open/100/desktopBrowser', { width: 1440, height: 900 });
    await page.getByRole('link', { name: 'Bestil' }).click();
    await chooseShop(page, 'Vesterbro');
    await button(page, 'Afhent i restaurant').click();
    await page.getByRole('link', { name: 'Drikkevarer' }).click();
    await addDish(page, 'Filterkaffe');
    await button(page, 'Til kassen').click();
    await page.getByLabel('Navn').fill('Mette');
    await page.getByLabel('E-mail *').fill('anna@example.com');
    await page.getByLabel('Telefon').fill('12345678');
    // Enter in the last field sends the form and leads on to the last step, so no button is
    // pressed here.
    await page.getByLabel('Telefon').press('Enter');
    return page;
  },
};
const brands = Object.keys(roads);
/**
 * Relies on the order in which roads are written: the first two are Brixo and Vorlen. A road put
 * before them would change which tests run on a phone, and likewise the slice from 1 further down,
 * which leaves out Brixo.
 */
const phones = brands.slice(0, 2);

/** Grey as it is, the button leads to what is missing. A step that has just come takes no press yet. */
const pressGrey = (pressed: Locator, missing: Locator) =>
  expect
    .poll(async () => {
      // Without force, Playwright would wait for a disabled button to become enabled. The press is
      // repeated by the poll until the missing field has the focus.
      await pressed.click({ force: true });
      return missing.evaluate((field) => field === document.activeElement);
    })
    .toBe(true);
const sendFrom = async (page: Page) => {
  await accept(page);
  await sendOrder(page);
  return page;
};
/** Each leads to the payment page. */
const payments: Record<string, () => Promise<Page>> = {
  ...Object.fromEntries(brands.map((brand) => [brand, async () => sendFrom(await roads[brand]!())])),
  // Demo asks for neither contact details nor terms on this road: checking out leads straight to
  // the payment.
  async Demo() {
    const page = await open('/open/1/browser');
    await chooseShop(page, 'Harbour');
    await button(page, 'Eat here').click();
    await button(page, 'Margherita').click();
    await page.getByRole('link', { name: 'Your order' }).click();
    await button(page, /^Check out/).click();
    return page;
  },
  async Marvik() {
    const page = await goToLastQuestions(open, 2);
    // Leaves the focus on the consent box, which is what lets the space bar tick it in the next
    // step.
    await pressGrey(button(page, 'Betal nu'), page.getByLabel('Jeg giver samtykke'));
    await page.keyboard.press('Space');
    await button(page, 'Betal nu').click();
    return page;
  },
};

it.each(Object.keys(payments))(
  '%s: thanks whoever has paid, never came back, and looks in after closing time',
  async (brand) => {
    const page = await payments[brand]!();
    await page.waitForURL('**/stand-in/payment/**');
    // Pays by a request beside the page, with the page's cookies. Redirects are not followed, so
    // nothing opens the address that leads back to the shop, just as when a customer closes the
    // window after paying.
    await page.request.post(page.url(), { form: { answer: 'pay' }, maxRedirects: 0 });
    await page.clock.fastForward('11:00:00');
    await page.goto(new URL('/', page.url()).href);
    await page.getByRole('heading', { name: /^(Tak for din|Thank you for your) / }).waitFor();
    await page
      .getByText(/(?:BA|MA|BX|VO)?\d{4}/)
      .first()
      .waitFor();
  },
);

const time = (page: Page) => page.getByRole('combobox').inputValue();
const news = (page: Page) => page.getByRole('alert').filter({ hasText: 'Tiden er ikke ledig længere.' });

it.each(brands)('%s: chooses the next time for whoever takes a quarter of an hour, and says so', async (brand) => {
  const page = await roads[brand]!();
  // Accepted before the time passes, so that sending the order afterwards also shows that the
  // terms are still accepted.
  await accept(page);
  const before = await time(page);
  // Reads as minutes and seconds, so 25 minutes go by, whereas '21:00:00' further down is 21
  // hours.
  await page.clock.fastForward('25:00');
  await news(page).waitFor();
  // Times are compared as text, which works because they have two digits for the hour: '12:30'
  // sorts after '12:15', and '09:00' before '12:00'.
  expect((await time(page)) > before).toBe(true);
  await sendOrder(page);
  await page.waitForURL('**/stand-in/payment/**');
});

it.each(brands)('%s: tells whoever was called away from the payment page that the time has gone', async (brand) => {
  const page = await sendFrom(await roads[brand]!());
  await page.waitForURL('**/stand-in/payment/**');
  await page.clock.fastForward('25:00');
  // Cancelling leads back to the shop, where the chosen time has meanwhile passed.
  await pay(page, 'Afbryd');
  await news(page).waitFor();
});

it('takes no time of yesterday for one of today', async () => {
  const page = await roads['Brixo']!();
  await page.getByRole('combobox').selectOption('18:00');
  // Begun at noon, this ends at nine the next morning. By the clock alone 18:00 still lies ahead,
  // so a page that forgot the date would keep it; the morning's time expected below shows that it
  // did not.
  await page.clock.fastForward('21:00:00');
  await news(page).waitFor();
  expect((await time(page)) < '12:00').toBe(true);
});

it.each([
  [2, 'Marvik'],
  [5, 'Kestrup'],
])('%i, %s: tells that the chosen day has gone', async (tenant) => {
  const page = await openShop(open, tenant);
  await fillBasket(page, 'Ostefad');
  await next(page);
  for (const { title, answer } of stepsOf[tenant]!) {
    await heading(page, title).waitFor();
    await answer(page);
    // After the question of the pickup time nothing leads on, so the chosen day is still on the
    // page when it passes.
    if (title !== 'Hvornår henter du?') await next(page);
  }
  // Forty days in milliseconds, to get beyond the day that was chosen.
  await page.clock.fastForward(40 * 24 * 3_600_000);
  await page.getByText('Tidspunktet er ikke ledigt længere.').waitFor();
});

// Two phones times two sizes make four runs. The tuples are constant so that the name stays a
// string and the sizes stay numbers.
it.each(phones.flatMap((brand) => [[brand, 375, 553] as const, [brand, 320, 568] as const]))(
  '%s: leads to the terms on a phone of %i × %i pixels',
  async (brand, width, height) => {
    const page = await roads[brand]!({ width, height });
    const terms = page.getByLabel('Jeg accepterer');
    await pressGrey(button(page, 'Til betaling'), terms);
    const isInReach = () =>
      terms.evaluate((box) => {
        // Asks which element lies on top at the middle of the box: one 24 pixels wide at x = 16 is
        // probed at 28. A box scrolled out of view gives null and a covered one gives whatever
        // covers it, so both count as out of reach.
        const { x, y, width, height } = box.getBoundingClientRect();
        return document.elementFromPoint(x + width / 2, y + height / 2) === box;
      });
    await expect.poll(isInReach).toBe(true);
  },
);

it.each(brands)('%s: shows the times while nobody says whether the day is full', async (brand) => {
  const page = await roads[brand]!();
  await page.getByRole('combobox').waitFor();
  // The handler neither answers nor aborts, so the request hangs. A page that waited for it would
  // not show its times after the reload.
  await page.route('**/api/capacity-limit*', () => undefined);
  await page.reload();
  await page.getByRole('combobox').waitFor();
});

it.each(brands.slice(1))('%s: asks anew who has signed out in another tab', async (brand) => {
  const page = await roads[brand]!();
  await page.getByRole('combobox').waitFor();
  const other = await openTab(page, new URL('/profile', page.url()).href);
  const shop = await applicationOn(other);
  // Signs out through the other tab's store. The first tab is neither reloaded nor touched, and
  // must ask for the name by itself.
  await shop.evaluate(({ $store }) => $store.dispatch('REMOVE_USER_DATA', {}));
  await page.getByLabel('Navn').waitFor();
});
