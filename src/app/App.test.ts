/*
 * Mounts the root component at a given address, with chosen window globals and store getters, and
 * checks which screen, error or navigation comes of it. The helper show does the set-up for the
 * tests: it fills window and the shared getters, imports the application afresh, starts the router
 * and waits until something is drawn. The store is reduced to getters and a mocked dispatch, so
 * tests read intentions from the dispatched calls, not from changed state.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { h, reactive } from 'vue';
import { createMemoryHistory, createRouter } from 'vue-router';
import { fakePhone } from '@/platform/phone/fakePhone';

const dispatch = vi.fn();
/**
 * One reactive object serves all tests, so it is emptied before each of them and filled again by
 * show.
 */
const getters: Record<string, unknown> = reactive({});
vi.mock('./templateRoot', () => ({ loadTemplateRoot: async () => ({ render: () => h('main', 'The shop') }) }));
vi.mock('./whileOpen', () => ({ followCustomer: () => () => undefined }));
vi.mock('./BackOffice.vue', () => ({ __esModule: true, default: { render: () => h('section', 'The back office') } }));

// Each test loads the application's modules anew.
vi.setConfig({ testTimeout: 30_000 });
enableAutoUnmount(afterEach);
// Clearing the mocks forgets their calls but keeps their implementations, so an answer given to
// dispatch in one test still holds in the next.
beforeEach(() => {
  vi.resetModules();
  vi.clearAllMocks();
  vi.spyOn(console, 'info').mockImplementation(() => {});
  for (const name of Object.keys(getters)) delete getters[name];
});

/**
 * The order matters. Globals and getters are set before the application is imported, so that
 * modules which read them while loading find the values of this test. The address is pushed before
 * mounting, so the first drawing is already of that route.
 */
async function show(address: string, globals: object, given: object = {}) {
  Object.assign(window, {
    TENANT_ID: 6,
    CHANNEL_ALIAS: null,
    LOADED_ENVIRONMENT: 'd-env',
    SHOP_NUMBER: '',
    ...globals,
  });
  Object.assign(getters, given);
  const { default: App } = await import('./App.vue');
  // Imported after the modules were reset, to get the same key that the fresh App.vue uses. A
  // static import at the top could hold the key of an older copy, and the store would not be found
  // under it.
  const { storeKey } = await import('@/store/core');
  const { startNavigation } = await import('@/platform/navigation');
  const component = { render: () => h('section') };
  const router = createRouter({
    history: createMemoryHistory(),
    routes: [
      { path: '/', name: 'Home', meta: { screenId: 'S0' }, component },
      { path: '/checkout', name: 'checkoutCart', component },
      { path: '/shop-pre-selection', name: 'ShopPreSelectionWrapper', component },
      { path: '/admin/login', name: 'adminLogin', component },
      { path: '/admin/orders', name: 'adminOrders', component },
    ],
  });
  startNavigation(router);
  await router.push(address);
  const page = mount(App, {
    attachTo: document.body,
    global: { plugins: [router], provide: { [storeKey as symbol]: { getters, dispatch } } },
  });
  // The parts of the page load on demand.
  await vi.waitFor(() => expect(page.find('main, section, .modal-mask').exists()).toBe(true), 20_000);
  await flushPromises();
  return { page, router };
}

const isOff = { tenantSettings: { isTenantUnavailable: true } };

describe('the root', () => {
  it('tells the styles the tenant, the kind of screen and the channel', async () => {
    const globals = { TENANT_ID: 100, CHANNEL_ALIAS: 'desktopBrowser' };
    const { page } = await show('/', globals);
    // The outer element must have exactly this class. The inner one may have more than those
    // listed; S0 is the screenId of the Home route above.
    expect(page.find('#APPROOT').classes()).toEqual(['tid100-style-gt3']);
    expect(page.find('#APPROOT > div').classes()).toEqual(
      expect.arrayContaining(['background-vorlen', 'shop-app', 'S0', 'home', 'channel-desktop']),
    );
  });

  it('shows why there is no shop', async () => {
    expect((await show('/', {}, isOff)).page.text()).toContain('Appen er midlertidigt ikke tilgængelig');
  });

  // The getters are those of the test before; only the address under /admin makes the difference.
  it('keeps the back office open while the shop is switched off', async () => {
    const { page } = await show('/admin/orders', {}, isOff);
    expect(page.find('.admin').text()).toBe('The back office');
  });

  // On Android neither the switch for iOS nor the general one hides the shop, even with both on.
  it('switches each phone platform off by itself', async () => {
    fakePhone({ platformId: 'android' });
    const { page } = await show(
      '/',
      {},
      { tenantSettings: { isTenantUnavailableIos: true, isTenantUnavailable: true } },
    );
    expect(page.text()).toContain('The shop');
  });

  it('sends an admin whose sign-in has run out to the sign-in page', async () => {
    const { router } = await show('/admin/orders', {}, { redirectToLogin: true });
    await vi.waitFor(() => expect(router.currentRoute.value.path).toBe('/admin/login'));
    expect(dispatch).toHaveBeenCalledWith('CLEAR_REDIRECT_TO_LOGIN');
  });
});

describe('an error that the user should know of', () => {
  const error = { globalError: {}, globalErrorMessage: 'Udsolgt' };

  it.each([
    ['d-env', '.modal-mask'],
    ['q-env', '.error-bar'],
  ])('shows on %s as %s', async (environment, selector) => {
    const { page } = await show('/', { LOADED_ENVIRONMENT: environment }, error);
    await vi.waitFor(() => expect(page.find(selector).text()).toContain('Udsolgt'));
  });

  // Dispatch is mocked and leaves the getters as they are, so the bar stays up and one page can
  // count several closings: none for touching the bar's text or the shield, the first for a tap on
  // the shop, the second for the button.
  it('gives way to its button and to a tap beside it, and to nothing else', async () => {
    const { page } = await show('/', { LOADED_ENVIRONMENT: 'q-env' }, error);
    await vi.waitFor(() => expect(page.find('.error-bar').exists()).toBe(true));
    const closings = () => dispatch.mock.calls.filter(([type]) => type === 'CLEAR_GLOBAL_ERRORS').length;
    await page.find('.error-bar span').trigger('pointerdown');
    await page.find('.error-bar span').trigger('click');
    // The second tap of a double tap is meant for what stood there before: the shield takes it.
    document.body.lastElementChild!.dispatchEvent(new Event('pointerdown', { bubbles: true }));
    expect(closings()).toBe(0);
    await page.find('main').trigger('pointerdown');
    expect(closings()).toBe(1);
    await page.find('.error-bar button').trigger('click');
    expect(closings()).toBe(2);
  });

  it('stays hidden when it says so', async () => {
    const { page } = await show('/', {}, { ...error, globalError: { suppressUserWarning: true } });
    expect(page.text()).not.toContain('Udsolgt');
  });
});

describe('a kiosk', () => {
  const kiosk = { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk' };
  // The two numbers differ by one on purpose, so that 11397 is the shopNumber of the first shop
  // and the onlinePosShopId of the second. Tenant 100 goes by the latter and selects index 1,
  // tenant 3 goes by shopNumber and selects index 0.
  const shop = (number: number) => ({ shopNumber: number + 1, foreignShopId: { onlinePosShopId: number } });

  it.each([
    ['gt3', 100, 1],
    ['the default template', 3, 0],
  ])('of %s selects the shop that its start address names', async (_template, tenantId, named) => {
    const shops = [shop(11396), shop(11397)];
    dispatch.mockImplementation(async (type: string) => (type === 'FETCH_AND_CACHE_SHOPS' ? shops : undefined));
    await show('/', { ...kiosk, TENANT_ID: tenantId, SHOP_NUMBER: '11397' });
    await vi.waitFor(() => expect(dispatch).toHaveBeenCalledWith('setGlobalSelectedShop', shops[named]));
  });

  // SHOP_NUMBER keeps the empty default from show, so no shop is named.
  it('without a shop goes to the set-up list', async () => {
    const { router } = await show('/', kiosk);
    await vi.waitFor(() => expect(router.currentRoute.value.path).toBe('/shop-pre-selection'));
  });
});
