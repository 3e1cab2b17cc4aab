/*
 * Builds the application's router for one tenant and channel at a time, opens addresses in it and
 * checks where the guards leave the visitor. Guards and route tables are the real ones, while the
 * store, the feature toggles and the screens are mocked. A test describes its visitor through the
 * getters of the shared store, which routerFor fills before it imports the router; open then
 * pushes an address and returns the one that remains after the redirects.
 */
import { flushPromises, mount } from '@vue/test-utils';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { h } from 'vue';
import { createMemoryHistory, RouterView } from 'vue-router';
import type { Router, RouteRecordNormalized } from 'vue-router';
import type { StoreGetters } from '@/store/core';

/**
 * Hoisted, because the mock factories are moved above the file's ordinary constants. The object
 * outlives vi.resetModules, so freshly loaded guards and the test still look at the same getters
 * and calls.
 */
const store = vi.hoisted(() => ({ getters: {} as Partial<StoreGetters>, commit: vi.fn(), dispatch: vi.fn() }));
vi.mock('@/store', () => ({ getStore: async () => store, openBackOffice: async () => {} }));
const toggles = vi.hoisted(() => ({ load: vi.fn(async () => ({})) }));
vi.mock('@/services/featureToggleService', () => ({
  featureToggleService: { getFeatureTogglesAsPromise: toggles.load },
}));
const load404Page = vi.hoisted(() => vi.fn());
vi.mock('@/services/utils/pages', async (original) => ({ ...(await original<object>()), load404Page }));
vi.mock('@/services/localization', () => ({ localizationHelpers: { restoreLastLocale: vi.fn() } }));
vi.mock('@/services/identity', () => ({ handleIdpCallback: vi.fn() }));

// Each test loads the application's modules anew.
vi.setConfig({ testTimeout: 30_000 });

// The screens have tests of their own; here one stands for all.
vi.mock('./screens', async (original) => ({
  ...(await original<object>()),
  // Registered where buildRouter calls markScreens: after the guards that redirect, before the
  // beforeEnter of the route. When waitForScreens then looks, the component is an object and no
  // longer a function, so the real screen's script isn't fetched.
  markScreens: (router: Router) =>
    router.beforeEach(({ matched }) => {
      for (const { components } of matched)
        if (typeof components?.['default'] === 'function') components['default'] = screen;
    }),
}));
/**
 * The nested RouterView lets a child route draw inside its parent. The mock above reads this
 * constant only during a navigation, when it has been set.
 */
const screen = { render: () => h('main', [h('h1', 'A screen'), h(RouterView)]) };

beforeEach(() => {
  vi.resetModules();
  vi.clearAllMocks();
  vi.spyOn(console, 'info').mockImplementation(() => {});
  // The router's scrollBehavior ends in window.scrollTo after a navigation; here it only has to
  // exist.
  vi.stubGlobal('scrollTo', vi.fn());
  sessionStorage.clear();
  // A new object for each test, since routerFor writes its extra getters into it. As it stands it
  // describes a stranger who has chosen no shop.
  store.getters = { envPrefix: 'a', jwtToken: null, globalSelectedShop: null, serverData: {} };
});

/** The router as the hosting page's answers choose it. */
async function routerFor(tenantId: number, channel = '', getters: object = {}): Promise<Router> {
  // Must come before the import below: the template follows from these globals, and the router's
  // module reads it while loading.
  Object.assign(window, { TENANT_ID: tenantId, CHANNEL_ALIAS: channel, LOADED_ENVIRONMENT: 'a-env' });
  Object.assign(store.getters, getters);
  const { buildRouter } = await import('.');
  return buildRouter(createMemoryHistory());
}

async function open(router: Router, address: string): Promise<string> {
  await router.push(address);
  // The push resolves once redirects have been followed, and also when a guard sends the visitor
  // back to the page they are already on.
  return router.currentRoute.value.fullPath;
}

describe('each table', () => {
  const samples: Record<string, string> = { action: 'accept', type: 'menu' };
  // Fills in each parameter together with its pattern and question mark:
  // "/a/:type(menu|other)?/:id" becomes "/a/menu/7".
  const addressOf = ({ path }: RouteRecordNormalized): string =>
    path.replace(/:(\w+)(\(.*?\))?\??/g, (_all, name: string) => samples[name] ?? '7');

  const isCommon = (name: unknown) => ['pageNotFound', 'controls'].includes(String(name));

  it.each([
    ['gt2', 6, ''],
    ['gt3 on a kiosk', 100, 'kiosk'],
    ['gt3 on a desktop', 100, 'desktopBrowser'],
    ['gtDemo', 1, ''],
    ['the default template', 2, ''],
  ])('of %s opens a screen at every address', async (_template, tenantId, channel) => {
    const router = await routerFor(tenantId, channel);
    const page = mount(RouterView, { global: { plugins: [router] } });
    // Leaves out parents, which are opened through their children, and the placeholder for the
    // back office, whose path begins with /admin.
    const shop = router
      .getRoutes()
      .filter(({ path, name, children }) => !path.startsWith('/admin') && !children.length && !isCommon(name));
    // Without this, an empty list would pass the loop below unnoticed.
    expect(shop).not.toEqual([]);
    for (const route of shop) {
      // The pending order page turns away customers without such an order, and other pages turn
      // away those with one, so the getter has to follow the route.
      store.getters.hasPendingOrder = route.path === '/pending-order';
      const address = await open(router, addressOf(route));
      // A soft expectation lets the loop go on, so one run names every address that fails.
      expect.soft(address, String(route.name)).toBe(addressOf(route));
      await flushPromises();
      expect.soft(page.find('h1').exists(), route.path).toBe(true);
    }
  });
});

describe('the back office', () => {
  // Call it only after an address under /admin has been opened, for that is what brings the table.
  // The pattern ignores case in order to drop adLogin as well as login.
  const privatePages = (router: Router) => {
    const pages = router.getRoutes().filter(({ path }) => path.startsWith('/admin/') && !/login$/i.test(path));
    expect(pages).not.toEqual([]);
    return pages;
  };

  it('opens each of its pages for a signed-in admin', async () => {
    const router = await routerFor(6, '', { jwtToken: 'token' });
    const page = mount(RouterView, { global: { plugins: [router] } });
    await open(router, '/admin');
    expect(router.currentRoute.value.name).toBe('adminOrders');
    for (const { path } of privatePages(router)) {
      await open(router, path.replace(/:\w+/g, '7'));
      await flushPromises();
      // Compares the matched route and not the address: "/admin/products/create" must not end up
      // at ":productId".
      expect.soft(router.currentRoute.value.matched.at(-1)!.path, path).toBe(path);
      expect.soft(page.find('h1').exists(), path).toBe(true);
    }
    expect(store.dispatch).toHaveBeenCalledWith('cacheAdminDetails');
  });

  it('asks a stranger to sign in on each of them, whatever its name', async () => {
    const router = await routerFor(6);
    await open(router, '/admin');
    // A route with neither name nor meta, so that only its address can make it private.
    router.addRoute({ path: '/admin/tips', component: screen });
    for (const { path } of privatePages(router)) {
      expect.soft(await open(router, path.replace(/:\w+/g, '7')), path).toBe('/admin/login');
    }
  });

  // The last two rows differ only in envPrefix, so it alone decides whether the page opens.
  it.each([
    ['a stranger', '/admin/orders?dateFilter=week', {}, '/admin/login'],
    ['a signed-in admin', '/admin/login', { jwtToken: 'token' }, '/admin'],
    ['anybody in production', '/admin/devsupport', { jwtToken: 'token', envPrefix: 'p' }, '/admin'],
    ['a tester', '/admin/devsupport', { jwtToken: 'token', envPrefix: 'd' }, '/admin/devsupport'],
  ])('sends %s from %s where they belong', async (_who, address, getters, target) => {
    expect(await open(await routerFor(5, '', getters), address)).toBe(target);
    expect(sessionStorage['routesFlow']).toBe('admin');
  });

  it('remembers the page that a stranger asked for', async () => {
    await open(await routerFor(6), '/admin/orders?dateFilter=week');
    expect(store.commit).toHaveBeenCalledWith('ADMIN_SET_REDIRECT_URL', '/admin/orders?dateFilter=week');
  });

  it('gives the print pages what stands in no address', async () => {
    const router = await routerFor(6, '', { jwtToken: 'token' });
    await open(router, '/admin');
    // Imported after the router was built, so that goTo comes from the same fresh module that
    // startNavigation was given the router in.
    const { goTo } = await import('@/platform/navigation');
    await goTo('printOrderPreparationDay', { pickupDate: '2027-01-05' }, { departmentFilter: 3 });
    const route = router.currentRoute.value;
    const inputs = route.matched[0]!.props['default'] as (to: typeof route) => object;
    expect(inputs(route)).toEqual({ pickupDate: '2027-01-05', autoPrintDialog: undefined, departmentFilter: 3 });
  });
});

describe('a customer', () => {
  it.each([
    ['gt2', 6, '', '/category/5', '/pending-order'],
    ['gt2', 6, '', '/user-profile', '/user-profile'],
    ['gt3 on a kiosk', 100, 'kiosk', '/', '/pending-order'],
    ['gt3 on a kiosk', 100, 'kiosk', '/checkout', '/checkout'],
    ['gtDemo', 1, '', '/shop-selection', '/pending-order'],
  ])(
    'with a pending order in %s (%s %s) comes from %s to %s',
    async (_template, tenantId, channel, address, target) => {
      // Arriving also shows that the pending order page lets this customer in, rather than sending
      // them round in circles.
      expect(await open(await routerFor(tenantId, channel, { hasPendingOrder: true }), address)).toBe(target);
    },
  );

  it('has nothing to follow without a pending order', async () => {
    expect(await open(await routerFor(6), '/pending-order')).toBe('/');
  });

  it('of tenant 5 chooses a shop first', async () => {
    const router = await routerFor(5);
    expect(await open(router, '/checkout?from=mail')).toBe('/shop-selection');
    expect(store.commit).toHaveBeenCalledWith('SET_REDIRECT_URL', '/checkout?from=mail');
    // Staff who change an order stay with its shop.
    expect(await open(await routerFor(5, '', { orderEditMode: true }), '/checkout')).toBe('/checkout');
  });

  it('sees no developer page in production', async () => {
    // Takes several steps: enterShop sends the closed page to /admin, that address loads the back
    // office's table, and enterBackOffice sends the stranger on to sign in.
    expect(await open(await routerFor(6, '', { envPrefix: 'p' }), '/devSupport')).toBe('/admin/login');
  });

  it('sees home and catalog before the server has answered, and other pages even when it fails', async () => {
    const router = await routerFor(6);
    // A promise that doesn't settle: if the guard waited for it, the test would time out.
    toggles.load.mockReturnValue(new Promise(() => {}));
    expect(await open(router, '/category/12')).toBe('/category/12');
    toggles.load.mockRejectedValue(new Error('down'));
    expect(await open(router, '/checkout')).toBe('/checkout');
  });
});

describe('a category’s own address', () => {
  const categories = [
    { extId: 3, aliasPath: '' },
    { extId: 17, aliasPath: 'pizza' },
    { extId: 18, aliasPath: 'smørrebrød' },
    { extId: 19, aliasPath: 'fest/små retter' },
    { extId: 20, aliasPath: 'jul & nytår?' },
    { extId: 21, aliasPath: 'pizzasnegle' },
    { extId: 99 },
  ];
  const shopWithAliases = () => routerFor(2, '', { productCatalog: { categories } });

  // An address by number changes to the alias with a slash at its end and keeps its query. An
  // alias stays as it was typed, with or without the slash and however it is encoded. Without an
  // alias, or with an empty one, the number stays.
  it.each([
    ['/category/17', '/pizza/', '17'],
    ['/category/17?section=Calzone', '/pizza/?section=Calzone', '17'],
    ['/pizza', '/pizza', '17'],
    ['/sm%C3%B8rrebr%C3%B8d/', '/sm%C3%B8rrebr%C3%B8d/', '18'],
    ['/fest/sm%C3%A5%20retter/', '/fest/sm%C3%A5%20retter/', '19'],
    ['/fest%2Fsm%C3%A5%20retter', '/fest%2Fsm%C3%A5%20retter', '19'],
    ['/category/20', '/jul%20%26%20nyt%C3%A5r%3F/', '20'],
    ['/jul%20&%20nyt%C3%A5r%3F/', '/jul%20&%20nyt%C3%A5r%3F/', '20'],
    ['/category/21', '/pizzasnegle/', '21'],
    ['/category/99', '/category/99', '99'],
    ['/category/3', '/category/3', '3'],
  ])('%s shows under %s category %s', async (address, shown, id) => {
    const router = await shopWithAliases();
    expect(await open(router, address)).toBe(shown);
    expect(router.currentRoute.value.params['categoryId']).toBe(id);
    expect(load404Page).not.toHaveBeenCalled();
  });

  // One router for the whole walk, because vue-router doesn't repeat beforeEnter when only the
  // parameters of a route change.
  it('leads from one category to the next', async () => {
    const router = await shopWithAliases();
    const steps = { '/pizza/': '17', '/smørrebrød/': '18', '/category/99': '99', '/category/17': '17' };
    for (const [address, id] of Object.entries(steps)) {
      await open(router, address);
      expect(router.currentRoute.value.params['categoryId'], address).toBe(id);
    }
    expect(router.currentRoute.value.path).toBe('/pizza/');
  });

  it('is no other’s: a mistyped address finds no page', async () => {
    await open(await shopWithAliases(), '/pitza');
    expect(load404Page).toHaveBeenCalled();
  });
});
