/** Walks through a route table inside one page, as the running application knows it. */
import type { JSHandle, Page } from 'playwright-core';
import { defaultSettings } from '../server/settings';

interface RouteRecord {
  path: string;
  /** Until a route is opened, the function that loads its screen and has its name. */
  components?: { default?: object };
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

export interface Route {
  path: string;
  address: string;
  /** Which screen the table names; unknown where the page began. */
  screen: string | undefined;
}

const samples = { action: 'accept', type: 'menu', pickupDate: '2027-01-05', membership: 'VorlenPLUS%20Basic' };

/** Every route of the shop's table, or of the back office's, with values for the parameters in its address. */
export async function routesOf(
  running: JSHandle<Running>,
  area: 'shop' | 'admin',
  given: Record<string, string> = {},
): Promise<Route[]> {
  const routes = await running.evaluate(({ $router }) =>
    $router.getRoutes().map(({ path, components }) => {
      const screen = components?.default;
      return { path, screen: typeof screen === 'function' ? screen.name : undefined };
    }),
  );
  const categoryId = await running.evaluate(({ $store }) => $store.getters.productCatalog?.categories[0]?.extId);
  const dish = await running.evaluate(({ $store }) => $store.getters.productCatalog?.products[0]?.seoOptimizedName);
  const values: Record<string, string> = { ...samples, categoryId: categoryId ?? '1', ...given };
  return (
    routes
      .filter(({ path }) => !path.includes('(.*)') && path.startsWith('/admin') === (area === 'admin'))
      // A customer's order and invoice: whoever has ordered in a test opens them there.
      .filter(({ path }) => area === 'admin' || !/:(orderId|invoiceId)$/.test(path))
      .map((route) => ({
        ...route,
        address: route.path
          .replace('/product/:productId', `/product/${dish}`)
          .replace(/:(\w+)\??/g, (_all, name: string) => values[name] ?? '7'),
      }))
  );
}

/** Goes there, and answers which route shows and which screens, the innermost last: it may come after its frame. */
export const show = (
  running: JSHandle<Running>,
  to: Partial<Route> & { address: string },
): Promise<{ path?: string; screens: string[] }> =>
  running.evaluate(async ({ $router }, { address, path, screen }) => {
    await $router.push(address);
    const shown = (): string | undefined => $router.currentRoute.value.matched.at(-1)?.path;
    let screens: string[] = [];
    const isWhole = (): boolean => screens.length > 0 && (!screen || shown() !== path || screens.includes(screen));
    for (const start = Date.now(); !isWhole() && Date.now() < start + 20_000;) {
      await new Promise(requestAnimationFrame);
      screens = [...document.querySelectorAll<HTMLElement>('[data-screen]')].map(({ dataset }) => dataset['screen']!);
    }
    return { path: shown(), screens };
  }, to);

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
