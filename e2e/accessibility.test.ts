/**
 * An accessibility scan of every built screen that an address opens, as customers with a basket and staff find it.
 * Known, and less than serious: no page can be zoomed ("meta-viewport"), since those in the phone app must not.
 */
import type { Page } from 'playwright-core';
import { beforeAll, describe, expect, it, vi } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { addDish, button, chooseShop, kiosk } from './roads';
import { addressesOf, applicationOn, show, signInAtOffice } from './screens';

vi.setConfig({ hookTimeout: 120_000 });
/**
 * No test here calls mayFail, so an error or warning in the console fails it as well, even if the
 * scan finds nothing.
 */
const application = useApplication();
const desktop = { width: 1280, height: 900 };

/**
 * Keeps using the page it is given, with the basket or sign-in made beforehand. Soft expectations
 * let the scan go on after a finding and name every address that has one.
 */
async function scan(page: Page, addresses: string[]): Promise<void> {
  const running = await applicationOn(page);
  const scanned = new Set<string>();
  for (const address of addresses) {
    const { screens } = await show(running, address);
    expect.soft(screens, address).not.toEqual([]);
    // Some pages send the visitor on, to one that has had its turn.
    const key = [screens.at(-1), address.split('?')[1]].join();
    // The key joins the last screen and the query, so the same screen with dateFilter=pending and
    // dateFilter=week is scanned twice, while a second address that ends on the same screen
    // without a query is skipped. That it opens something is checked before this.
    if (scanned.has(key)) continue;
    scanned.add(key);
    // A page that is still loading would be scanned without its content. Progress bars marked
    // aria-hidden are left out, as waiting for one that stays would never succeed.
    await page.waitForFunction(
      () => !document.querySelector('.skeleton, .spinner, [role=progressbar]:not([aria-hidden])'),
    );
    expect.soft(await seriousFindings(page), address).toEqual([]);
  }
}

const addressesIn = async (page: Page, area: 'shop' | 'admin', given = {}): Promise<string[]> =>
  addressesOf(await applicationOn(page), area, given);

it('of Brixo’s phone shop', async () => {
  const page = await application.open('/open/6/browser');
  await button(page, 'Bestil uden login').click();
  await chooseShop(page, 'Aarhus C');
  await addDish(page, 'Softice');
  await scan(page, await addressesIn(page, 'shop'));
});

it('of Vorlen’s phone shop', async () => {
  const page = await application.open('/open/100/mobileBrowser');
  await button(page, 'Bestil').click();
  await chooseShop(page, 'Nørreport');
  await button(page, 'Næste').click();
  await addDish(page, 'Filterkaffe');
  await scan(page, await addressesIn(page, 'shop'));
});

it('of Vorlen’s kiosks', async () => {
  const page = await application.open('/open/100/kiosk', kiosk);
  await button(page, 'Spis her').click();
  await page.getByRole('link', { name: 'Drikkevarer' }).click();
  await addDish(page, 'Filterkaffe');
  await scan(page, await addressesIn(page, 'shop'));
});

it('of Vorlen’s desktop shop', async () => {
  const page = await application.open('/open/100/desktopBrowser', desktop);
  await page.getByRole('link', { name: 'Bestil' }).click();
  await chooseShop(page, 'Vesterbro');
  await button(page, 'Afhent i restaurant').click();
  await page.getByRole('link', { name: 'Drikkevarer' }).click();
  await addDish(page, 'Filterkaffe');
  // The first pages of the menu are the kiosks'.
  await scan(page, await addressesIn(page, 'shop', { categoryId: '200' }));
});

// Tenant 5 asks for a shop before it shows dishes. No dish is added here, so these shops are
// scanned with an empty basket.
it.each([
  ['Marvik', 2],
  ['Lundo', 3],
  ['Kestrup', 5],
])('of %s’s shop', async (_brand, tenantId) => {
  const page = await application.open(`/open/${tenantId}/browser`);
  if (tenantId === 5) await button(page, 'Kestrup Havnegade').click();
  await page.locator('.product-tile').first().waitFor();
  await scan(page, await addressesIn(page, 'shop'));
});

it.each([
  ['browser', desktop],
  ['kiosk', { width: 1080, height: 1920 }],
])('of the demonstration shop in a %s', async (channel, viewport) => {
  const page = await application.open(`/open/1/${channel}`, viewport);
  await chooseShop(page, 'Harbour');
  await button(page, 'Take away').click();
  // Anchored, so a button with more in its name does not match as well.
  await button(page, /^Margherita$/).click();
  await scan(page, await addressesIn(page, 'shop'));
});

it('of the back office’s doors', async () => {
  await scan(await application.open('/open/3/admin', desktop), ['/admin/login', '/admin/adLogin']);
});

describe('of the back office', () => {
  const parts = 8;
  let page: Page;
  let addresses: string[];
  // The page is opened before the first test, and the beforeEach of useApplication then takes it
  // off the list of pages to close, so it lives on through the parts with its sign-in.
  beforeAll(async () => {
    page = await application.open('/open/3/admin', desktop);
    const given = await signInAtOffice(await applicationOn(page));
    const overviews = ['pending', 'week'].map((filter) => `/admin/orders?dateFilter=${filter}`);
    addresses = [...(await addressesIn(page, 'admin', given)), ...overviews];
  });

  it.each(Array.from({ length: parts }, (_, index) => index + 1))(`part %i of ${parts}`, async (part) => {
    // Part 3 of 8 gets addresses 2, 10, 18 and so on. Eight parts of ten hold 80 addresses; the
    // 81st would be the eleventh of part 1 and fail it.
    const some = addresses.filter((_, index) => index % parts === part - 1);
    expect(some.length, 'addresses in one test: make more parts').toBeLessThanOrEqual(10);
    await scan(page, some);
  });
});
