/** Restaurants that close while a customer is at it. */
import type { Page } from 'playwright-core';
import { afterEach, expect, it, vi } from 'vitest';
import { uid } from '../server/seed/dish';
import { defaultSettings } from '../server/settings';
import { seriousFindings, useApplication } from './application';
import {
  accept,
  button,
  chooseShop,
  giveEmail,
  goToBasket,
  kiosk,
  openMenu,
  pay,
  sendOrder,
  startOrder,
  takeAway,
} from './roads';

const { open, mayFail } = useApplication();
// Later tests would otherwise begin near closing time, where setTime leaves the server's clock.
// The date comes from the clock as it stands, so just the time of day goes back to noon.
afterEach(() => void vi.setSystemTime(new Date().setHours(12, 0, 0, 0)));

/** On the server's clock and the page's, which then looks at it. */
async function setTime(page: Page, hour: number, minute: number, second = 0): Promise<void> {
  // One timestamp serves both clocks, so server and page agree on the minute.
  const time = new Date().setHours(hour, minute, second, 0);
  vi.setSystemTime(time);
  await page.clock.setSystemTime(time);
  // Setting the page's clock fires no timers, so the page would not notice the new hour. Running
  // it for half a minute fires those that fall due, and leaves the page 30 seconds further on:
  // 21:57 becomes 21:57:30.
  await page.clock.runFor(30_000);
}

/** As its staff do it, by a rule that leaves no hours. */
async function closeToday(page: Page, shop: number): Promise<void> {
  const api = new URL('/api', page.url()).href;
  const headers = { 'x-tenant-id': '6' };
  // Shop 2 signs in as 6_1002 and shop 8 as 6_1008; the 6 is the tenant of the header and of the
  // address the page was opened with.
  const credentials = { strategy: 'local', shopNumber: `6_${1000 + shop}`, password: defaultSettings.demoPassword };
  const signIn = await page.request.post(`${api}/authentication`, { headers, data: credentials });
  const { accessToken } = (await signIn.json()) as { accessToken: string };
  // Names a single shop, so its neighbours go on selling: the first test closes Trøjborg this way
  // and then orders from Viby.
  const filters = { weekDayFilter: null, departmentFilter: null, productFilter: null, shopFilter: [uid(shop)] };
  const closing = { name: 'Lukket', dateFilter: '*-*-*', ...filters, pickupRangeFrom: null, pickupRangeTo: null };
  const stored = await page.request.post(`${api}/pickup-date-time-rules`, {
    headers: { ...headers, authorization: accessToken },
    data: closing,
  });
  // An error status does not throw here. Without this check, a rule that was refused would show
  // much later, as a text that does not come.
  expect(stored.status()).toBeLessThan(300);
}

it('sends nobody to pay for food that is not made, and leads to another restaurant', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice', 'Trøjborg');
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page, 'late@example.com');
  await takeAway(page);
  await accept(page);
  // The restaurant closes once the questions are answered, so it is sending the order that runs
  // into the closed shop.
  await closeToday(page, 2);
  await sendOrder(page);
  await page.getByText('Du har valgt en ugyldig udleveringsdato').waitFor();
  await button(page.getByRole('dialog'), 'Luk').click();
  await page.getByText('Restauranten har lukket for bestillinger i dag.').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  mayFail();

  // The basket outlives the change of restaurant: no dish is added again, while the e-mail address
  // and the terms are asked for anew.
  await button(page, 'Skift restaurant').click();
  await page.locator('.shop:disabled', { hasText: 'Trøjborg' }).waitFor();
  await chooseShop(page, 'Viby');
  await button(page, 'Næste').click();
  await giveEmail(page, 'late@example.com');
  await accept(page);
  await sendOrder(page);
  await pay(page, 'Betal');
});

it('says above the menu that a restaurant has closed', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Softice', 'Vesterbro');
  await closeToday(page, 8);
  await page.reload();
  await page.getByText('Restauranten har lukket i dag.').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
});

interface Road {
  where: string;
  address: string;
  shop: string;
  /** The hour. */
  closes: number;
  viewport?: { width: number; height: number };
  enter: (page: Page) => Promise<void>;
  /**
   * Left out where the Danish text applies; the test fills it in.
   */
  over?: string;
}
it.each<Road>([
  {
    ...{ where: 'Demo', address: '/open/1/browser', shop: 'Harbour', closes: 21, over: 'takes no more orders today' },
    async enter(page) {
      await chooseShop(page, 'Harbour');
      await button(page, 'Eat here').click();
    },
  },
  {
    ...{ where: 'Vorlen’s phones', address: '/open/100/mobileBrowser', shop: 'Vesterbro', closes: 22 },
    enter: (page) => openMenu(page, 'Vesterbro', 'Afhent i restaurant'),
  },
  {
    ...{ where: 'Vorlen’s desktop', address: '/open/100/desktopBrowser', shop: 'Vesterbro', closes: 22 },
    viewport: { width: 1280, height: 900 },
    async enter(page) {
      await page.getByRole('link', { name: 'Bestil' }).click();
      await chooseShop(page, 'Vesterbro');
      await button(page, 'Afhent i restaurant').click();
    },
  },
])(
  '$where: sends nobody to a restaurant that closes in seven minutes, while those who are there can order',
  async (at) => {
    const { address, closes, enter, over = 'tager ikke imod flere bestillinger i dag', shop, viewport } = at;
    const page = await open(address, viewport);
    await enter(page);
    await page.waitForURL('**/category/**');
    const menu = page.url();
    // Three minutes before closing the menu says that it is over: with closes at 22 this is 21:57.
    await setTime(page, closes - 1, 57);
    await page.getByText(over).first().waitFor();
    // The clocks go back to seven minutes before closing, 21:53 for a shop that closes at 22. The
    // notice must go from the menu, while the list of restaurants below already refuses newcomers.
    await setTime(page, closes - 1, 53);
    await page.getByText(over).first().waitFor({ state: 'detached' });
    await page.goto(new URL('/shop-selection?selectedShopId=1', menu).href);
    await page.locator('.shop:disabled', { hasText: shop }).waitFor();
  },
);

it('lets a guest at a kiosk finish who has begun in time, and nobody begin', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  const start = button(page, 'Tag med');
  await start.waitFor();
  // Twelve minutes before ten the kiosk still lets a guest begin.
  await setTime(page, 21, 48);
  await start.click();
  await page.getByRole('link', { name: 'Dip' }).click();
  await button(page, 'Chilidip').click();
  await setTime(page, 22, 0, 20);
  // The count is read at once and waits for nothing, so it relies on setTime having run the page's
  // timers past ten o'clock.
  expect(await page.getByText('tager ikke imod').count()).toBe(0);
  // Listens before the click, since an answer that came quickly would otherwise be missed. This is
  // a promise, awaited after the press.
  const isSent = page.waitForResponse((answer) => answer.url().endsWith('/api/orders'));
  await button(page, 'Til betaling').click();
  expect((await isSent).status()).toBe(201);
  await page.goto(new URL('/', page.url()).href);
  await page.getByText('Vi holder lukket').waitFor();
});
