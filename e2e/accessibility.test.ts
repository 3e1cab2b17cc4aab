/**
 * An accessibility scan of every built screen that an address opens, as customers with a basket and staff find it.
 * Known, and less than serious: no page can be zoomed ("meta-viewport"), since those in the phone app must not.
 */
import type { Page } from 'playwright-core';
import { expect, it, vi } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { addDish, button, chooseShop } from './roads';
import { applicationOn, routesOf, show, signInAtOffice } from './screens';

// Some scans take a second on a busy machine.
vi.setConfig({ testTimeout: 90_000 });
const application = useApplication();
const desktop = { width: 1280, height: 900 };

async function scan(page: Page, addresses: string[]): Promise<void> {
  const running = await applicationOn(page);
  const scanned = new Set<string>();
  for (const address of addresses) {
    const key = [(await show(running, address)).screens.at(-1), address.split('?')[1]].join();
    if (scanned.has(key) || (await page.getByText('Siden er ikke bygget endnu').count())) continue;
    scanned.add(key);
    await page.waitForFunction(
      () => !document.querySelector('.skeleton, .spinner, [role=progressbar]:not([aria-hidden])'),
    );
    expect.soft(await seriousFindings(page), address).toEqual([]);
  }
  expect(scanned.size).toBeGreaterThan(1);
}

const addressesOf = async (page: Page, area: 'shop' | 'admin', given = {}): Promise<string[]> =>
  (await routesOf(await applicationOn(page), area, given)).map(({ address }) => address);

it('of Brixo’s phone shop', async () => {
  const page = await application.open('/open/6/browser');
  await button(page, 'Bestil uden login').click();
  await chooseShop(page, 'Aarhus C');
  await addDish(page, 'Softice');
  await scan(page, await addressesOf(page, 'shop'));
});

it('of Vorlen’s phone shop', async () => {
  const page = await application.open('/open/100/mobileBrowser');
  await button(page, 'Bestil').click();
  await chooseShop(page, 'Nørreport');
  await button(page, 'Næste').click();
  await addDish(page, 'Filterkaffe');
  await scan(page, await addressesOf(page, 'shop'));
});

it('of the back office', async () => {
  const page = await application.open('/open/3/admin', desktop);
  await scan(page, ['/admin/login', '/admin/adLogin']);
  const orderId = await signInAtOffice(await applicationOn(page));
  const overviews = ['pending', 'week'].map((filter) => `/admin/orders?dateFilter=${filter}`);
  await scan(page, [...(await addressesOf(page, 'admin', { orderId })), ...overviews]);
});
