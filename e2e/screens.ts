/** Walks through a route table inside one page, as the running application knows it. */
import type { JSHandle, Page } from 'playwright-core';
import { defaultSettings } from '../server/settings';

interface RouteRecord {
  path: string;
  /** Until a route is opened, the function that loads its screen. */
  components?: { default?: { __name?: string } };
}
interface Running {
  $router: {
    push(address: string): Promise<unknown>;
    getRoutes(): RouteRecord[];
    currentRoute: { value: { matched: RouteRecord[] } };
  };
  $store: {
    getters: {
      productCatalog?: { categories: { extId: string }[]; products: { seoOptimizedName: string }[] };
      jwtToken: string;
    };
    dispatch(type: string, payload: object): Promise<unknown>;
  };
}

/** What Vue leaves on the application's element. */
export async function applicationOn(page: Page): Promise<JSHandle<Running>> {
  await page.waitForSelector('[data-screen]', { state: 'attached' });
  return page.evaluateHandle<Running>(`document.querySelector('#app').__vue_app__.config.globalProperties`);
}

const samples = { action: 'accept', type: 'menu', pickupDate: '2027-01-05', membership: 'VorlenPLUS%20Basic' };

/** An address for every route of the shop's table, or of the back office's, with values for its parameters. */
export async function addressesOf(
  running: JSHandle<Running>,
  area: 'shop' | 'admin',
  given: Record<string, string> = {},
): Promise<string[]> {
  const paths = await running.evaluate(({ $router }) => $router.getRoutes().map(({ path }) => path));
  const categoryId = await running.evaluate(({ $store }) => $store.getters.productCatalog?.categories[0]?.extId);
  const dish = await running.evaluate(({ $store }) => $store.getters.productCatalog?.products[0]?.seoOptimizedName);
  const values: Record<string, string> = { ...samples, categoryId: categoryId ?? '1', ...given };
  return (
    paths
      .filter((path) => !path.includes('(.*)') && path.startsWith('/admin') === (area === 'admin'))
      // A customer's order and invoice: whoever has ordered in a test opens them there.
      .filter((path) => area === 'admin' || !/:(orderId|invoiceId)$/.test(path))
      .map((path) =>
        path
          .replace('/product/:productId', `/product/${dish}`)
          .replace(/:(\w+)\??/g, (_all, name: string) => values[name] ?? '7'),
      )
  );
}

/** Goes there, and answers which screen the route has and which the page names, the innermost last: it may come late. */
export const show = (
  running: JSHandle<Running>,
  address: string,
): Promise<{ screen: string | undefined; screens: string[] }> =>
  running.evaluate(async ({ $router }, address) => {
    await $router.push(address);
    const screen = (): string | undefined => $router.currentRoute.value.matched.at(-1)?.components?.default?.__name;
    let screens: string[] = [];
    const isWhole = (): boolean => screens.includes(screen() ?? '');
    for (const start = Date.now(); !isWhole() && Date.now() < start + 20_000;) {
      await new Promise(requestAnimationFrame);
      screens = [...document.querySelectorAll<HTMLElement>('[data-screen]')].map(({ dataset }) => dataset['screen']!);
    }
    return { screen: screen(), screens };
  }, address);

/** Signs the tenant's first shop in, and answers what pages of single records need in their addresses. */
export const signInAtOffice = (
  running: JSHandle<Running>,
  tenantId = 3,
): Promise<{ orderId: string; ruleId: string }> =>
  running.evaluate(
    async ({ $store }, { tenantId, password }) => {
      const read = async <T>(path: string): Promise<T> => {
        const headers = { 'X-Tenant-Id': `${tenantId}`, Authorization: $store.getters.jwtToken };
        return (await fetch(`/api${path}`, { headers })).json();
      };
      const [shop] = await read<{ shopNumber: string }[]>(`/shops?tenantId=${tenantId}&onlyActive=true`);
      await $store.dispatch('adminLogin', { shopId: shop!.shopNumber, tenantId, password });
      const { data: orders } = await read<{ data: { extId: string }[] }>('/orders?$limit=1');
      const { data: rules } = await read<{ data: { id: string }[] }>('/pickup-date-time-rules');
      return { orderId: orders[0]!.extId, ruleId: rules[0]?.id ?? 'none' };
    },
    { tenantId, password: defaultSettings.demoPassword },
  );
