/** Opens every address of every route table, each table inside one page, and finds the screen that the table names. */
import type { JSHandle, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { defaultSettings } from '../server/settings';
import { useApplication } from './application';

const application = useApplication();
const kiosk = { width: 1920, height: 1076 };
const desktop = { width: 1280, height: 900 };

interface Running {
  $router: {
    push(address: string): Promise<unknown>;
    getRoutes(): { path: string; redirect?: unknown; children: unknown[] }[];
  };
  $store: {
    getters: { productCatalog?: { categories: { extId: string }[] }; jwtToken: string };
    dispatch(type: string, payload: object): Promise<unknown>;
  };
}

/** The running application, as Vue leaves it on its element. */
async function applicationOn(page: Page): Promise<JSHandle<Running>> {
  await page.waitForSelector('[data-screen]', { state: 'attached' });
  return page.evaluateHandle<Running>(`document.querySelector('#app').__vue_app__.config.globalProperties`);
}

const samples = { action: 'accept', type: 'menu', pickupDate: '2027-01-05', address: 'nowhere' };

async function openEach(page: Page, area: 'shop' | 'admin', given: Record<string, string> = {}): Promise<void> {
  const running = await applicationOn(page);
  const paths = await running.evaluate(({ $router }) =>
    $router.getRoutes().flatMap(({ path, redirect, children }) => (redirect || children.length ? [] : path)),
  );
  const categoryId = await running.evaluate(({ $store }) => $store.getters.productCatalog?.categories[0]?.extId);
  const values: Record<string, string> = { ...samples, categoryId: String(categoryId), ...given };
  const addresses = paths
    .map((path) => path.replace(/:(\w+)(\(.*?\)\*?)?\??/g, (_all, name: string) => values[name] ?? '7'))
    .filter((address) => address !== '/nowhere' && address.startsWith('/admin') === (area === 'admin'));

  expect(addresses.length).toBeGreaterThan(10);
  for (const address of addresses) {
    await running.evaluate(({ $router }, to) => $router.push(to), address);
    const screen = page.waitForSelector('[data-screen]', { state: 'attached' });
    await screen.catch(() => Promise.reject(new Error(`${address} shows no screen`)));
  }
}

it.each([
  ['gt2 for Brixo', '/open/6/browser', undefined],
  ['gt2 for Vorlen', '/open/100/mobileBrowser', undefined],
  ['gt3 on a kiosk', '/open/100/kiosk', kiosk],
  ['gt3 on a desktop', '/open/100/desktopBrowser', desktop],
  ['gtDemo', '/open/1/browser', undefined],
  ['the default template', '/open/3/browser', desktop],
])('%s', async (_table, door, size) => openEach(await application.open(door, size), 'shop'));

it('the back office', async () => {
  const page = await application.open('/open/3/admin', desktop);
  const running = await applicationOn(page);
  const orderId = await running.evaluate(async ({ $store }, password) => {
    const read = async (path: string) => {
      const headers = { 'X-Tenant-Id': '3', Authorization: $store.getters.jwtToken };
      return (await (await fetch(`/api${path}`, { headers })).json()) as unknown;
    };
    const [shop] = (await read('/shops?tenantId=3&onlyActive=true')) as { shopNumber: string }[];
    await $store.dispatch('adminLogin', { shopId: shop!.shopNumber, tenantId: 3, password });
    const { data: orders } = (await read('/orders?$limit=1')) as { data: { extId: string }[] };
    return orders[0]!.extId;
  }, defaultSettings.demoPassword);
  await openEach(page, 'admin', { orderId });
  expect(page.url()).not.toContain('login');
});
