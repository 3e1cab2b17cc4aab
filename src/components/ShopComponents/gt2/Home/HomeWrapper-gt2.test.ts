/*
 * Runs the home page against a fake server and follows a customer through signing in, returning
 * from a cancelled payment, redeeming a punch card and being asked about notifications. `open`
 * prepares the catalog, the store and, if wanted, the signed-in user before it shows the page,
 * because the page acts on them as it starts. `openCard` and `openInApp` build on it for their
 * groups of tests. Results are read from the page, the basket, the address and the list of
 * requests sent.
 */
import { flushPromises } from '@vue/test-utils';
import type { VueWrapper } from '@vue/test-utils';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { group } from '@/domain/catalog/testCatalog';
import type { ProductRecord } from '@/domain/records/catalog';
import { fakePhone } from '@/platform/phone/fakePhone';
import { choose, openStore, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import HomeWrapper from './HomeWrapper-gt2.vue';
// These load on demand; loaded ahead, a busy machine keeps no test waiting.
import '@/services/identity';
import './NotificationDialog-gt2.vue';
import './PunchCard-gt2.vue';
import './PunchCardGiftDialog-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser', dataLayer: [] }));

/**
 * Has the three parts of a JSON web token, with the user's id in the middle one.
 */
const token = `a.${btoa(JSON.stringify({ sub: 'anna' }))}.c`;
/**
 * The gift needs choices that nobody makes by hand. The first bread is sold out and the first dip
 * costs 6, so a correct automatic choice has to pass over both.
 */
const gift: Partial<ProductRecord> = {
  id: 'gift',
  name: 'Gratis burger',
  options: { isPrize: { fromPunchCard: true } },
  groups: [
    { ...group('bread', ['sold out', 'rye', 'brioche'], { description: 'Vælg brødtype' }), appearance: 'radiobuttons' },
    group('dips', ['mayo', 'chili'], { minQuantity: 1 }),
  ],
};
/**
 * One punch for each number given: `punches(1, 1, 2)` is two stars for rule 1 and one for rule 2.
 */
const punches = (...rules: number[]) => rules.map((punchCardRuleId) => ({ punchCardRuleId }));
/**
 * What the server says unless a test brings its own answer under the same key. Three punches of
 * rule 1 buy the gift.
 */
const answers = {
  'GET /api/punch-card-rules': [{ id: 1, numberOfPunchesRequiredForGift: 3, gifts: [{ giftId: 'gift' }], options: {} }],
  'GET /api/user-punch-cards': punches(1, 1, 2),
  'PATCH /api/user-punch-cards/1': {},
  'GET /api/temp-orders': {},
  'POST /api/temp-orders': {},
  'GET /api/target-groups': [],
  'GET /api/subscriptions/exists': {},
  'POST /api/logger': {},
  'GET /api/localization/da': {
    shopComponents: {
      gt2: { loginPage: { login: { tid6: 'Log ind' } }, loginLandingPage: { order: 'Bestil uden login' } },
    },
  },
};

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

async function open({
  at = '/',
  isSignedIn = true,
  given = {},
}: {
  at?: string;
  isSignedIn?: boolean;
  given?: object;
}) {
  const data = startupData();
  const [dish] = data.productCatalogData.products;
  // What each part costs as a choice within a group. Only mayo costs extra.
  const prices = { rye: 0, brioche: 0, mayo: 6, chili: 0 };
  const parts = Object.entries(prices).map(([id, priceInGroup]) => ({
    ...dish!,
    id,
    priceStructure: { priceInGroup },
  }));
  // The gift and the parts are copies of the first dish with a few fields replaced, so they count
  // as ordinary products otherwise.
  data.productCatalogData.products.push({ ...dish!, ...gift }, { ...dish!, id: 'sold out', isActive: false }, ...parts);
  data.serverData.idpService = { provider: 'QuorvelIdp', clientId: 'x', authUrl: '', authServer: 'https://idp.test/' };
  const { store, sent } = await openStore({ ...answers, ...given }, data);
  // Has to come before the page is shown, which looks for the customer at once.
  if (isSignedIn) store.commit('SET_USER_IDP_TOKEN', token);
  const screen = await showScreen(HomeWrapper, store, { at, routes: { '/': 'Home', '/checkout': 'checkoutCart' } });
  const requests = () => sent.map(({ line }) => line);
  const basket = () => store.getters.cartProducts.map(({ productId }) => productId);
  return { store, sent, requests, basket, ...screen };
}

/**
 * The card appears after its rules and punches have been fetched, so tests wait for it before they
 * press anything.
 */
const punchCardOf = (page: VueWrapper) => vi.waitFor(() => expect(page.find('.punches').exists()).toBe(true));

it('asks a visitor to log in, or lets them order without', async () => {
  const { page, press, address, requests } = await open({ isSignedIn: false });
  await press('Log ind');
  expect(document.activeElement).toBe(page.get('#formNameEmail').element);
  await press('Bestil uden login');
  expect(address()).toBe('/shop-selection');
  // A visitor who is not signed in causes no requests, not even for punch cards.
  expect(requests()).toEqual([]);
});

it('signs in whoever returns from the provider, and leaves no trace in the address', async () => {
  // The same value as `state` in the address below, which ties the provider's answer to a log-in
  // begun in this browser.
  localStorage['appUserAuthState'] = 'st';
  const { page, address } = await open({
    at: '/?code=abc&state=st&utm=mail',
    isSignedIn: false,
    given: {
      'POST https://idp.test/': { id_token: token, refresh_token: 'r' },
      'POST /api/app-users': { success: true },
      'GET /api/person/anna': { person: { data: { data: { id: 'anna', firstName: 'Anna' } } } },
    },
  });
  await punchCardOf(page);
  // Code and state are gone from the address, while the unrelated parameter stays.
  expect(address()).toBe('/?utm=mail');
});

it('goes back to the basket after a cancelled payment, with the prizes that are still good', async () => {
  const prize = (productId: string, minutes?: number) => ({
    ...choose(productId),
    ...(minutes && { expiration: { expirationTime: Date.now() + minutes * 60_000, expirationReason: '' } }),
  });
  // Just the gift passes: the first is inactive, the burger expired five minutes ago, the cola has
  // no expiry and so is no prize, and the last is not in the catalog.
  const kept = [prize('sold out', 5), prize('gift', 5), prize('burger', -5), prize('cola'), prize('gone', 5)];
  const { address, basket } = await open({
    at: '/?status=cancel',
    given: { 'GET /api/temp-orders': { auxiliaryProductSelection: kept } },
  });
  await vi.waitFor(() => expect(basket()).toEqual(['gift']));
  expect(address()).toBe('/checkout');
});

describe('the punch card', () => {
  const openCard = async (stars: number[], given: object = {}) => {
    // `given` comes last, so a test can replace the punches with an answer that changes over time.
    const opened = await open({ given: { 'GET /api/user-punch-cards': punches(...stars), ...given } });
    await punchCardOf(opened.page);
    await flushPromises();
    return opened;
  };

  it('counts the stars of the first rule', async () => {
    const { page } = await openCard([1, 2, 1]);
    // Rule 2's star in the middle is not counted, which leaves two of the three needed.
    expect(page.get('.punches').attributes('aria-label')).toBe('2 af 3 stjerner');
  });

  it('gives a full card for the gift, once, with all that it needs for nothing', async () => {
    // Four stars, one more than the gift costs. The server's answers read this variable when
    // asked, and the PATCH leaves one star, so a page that fetches again sees the card after
    // redemption.
    let stars = [1, 1, 1, 1];
    const { page, press, basket, sent, store } = await openCard([], {
      'GET /api/user-punch-cards': () => punches(...stars),
      'PATCH /api/user-punch-cards/1': () => ((stars = [1]), {}),
    });
    await press('Indløs burger');
    await vi.waitFor(() => expect(document.body.textContent).toContain('gratis Svenden. Velbekomme.'));
    expect(basket()).toEqual(['gift']);
    await press('Tilføj mere til ordre');
    expect(page.get('.punches').text()).toBe('Burger indløst - gå til kurv');
    // Looks up the first basket sent to the server. It may be sent a little after the dialog has
    // closed, hence the wait.
    const kept = () => sent.find(({ line }) => line === 'POST /api/temp-orders')?.body;
    await vi.waitFor(() =>
      expect(kept()).toMatchObject({ auxiliaryProductSelection: [{ productId: 'gift', quantity: 1 }] }),
    );
    // Rye is the first bread still sold, and chili the first dip without a surcharge.
    expect(store.getters.selections[0]!.groups).toMatchObject([
      { groupId: 'bread', selectedProducts: ['rye'] },
      { groupId: 'dips', selectedProducts: ['chili'] },
    ]);
    // The gift has to outlast the check that clears lost products from the basket.
    expect(await store.dispatch('REMOVE_LOST_PRODUCTS')).toBe(false);
  });

  it('stays where it is when the customer taps twice', async () => {
    const { press, basket, address } = await openCard([1, 1, 1], {
      'PATCH /api/user-punch-cards/1': () => new Promise(() => undefined),
    });
    await press('Indløs burger');
    await press('Indløs burger');
    expect([basket(), address()]).toEqual([['gift'], '/']);
  });
});

describe('in the phone app', () => {
  const openInApp = async ({ isAllowed }: { isAllowed: boolean }) => {
    const push = {
      hasPermission: async () => isAllowed,
      requestPermission: vi.fn(async () => true),
      subscribe: vi.fn(),
      unsubscribe: vi.fn(),
      onMessage: vi.fn(),
    };
    // The phone has to be in place before the store and the page start, since they look for it
    // then.
    fakePhone({ push });
    return { push, ...(await open({ isSignedIn: false })) };
  };
  const isAsked = () => document.body.textContent.includes('Hold dig opdateret');

  it("asks for notifications at the first showing, until the customer has seen the system's question", async () => {
    const { push, store, press } = await openInApp({ isAllowed: false });
    // The permission is asked for asynchronously, so the question is not there at the first
    // rendering.
    await vi.waitFor(() => expect(isAsked()).toBe(true));
    await press('Tillad notifikationer');
    // One press closes the shop's own question and puts the system's question once.
    expect([isAsked(), push.requestPermission.mock.calls.length]).toEqual([false, 1]);
    expect(store.getters).toMatchObject({ appOpenedCounter: 1, nativePermissionsDialogShown: true });
  });

  it('does not ask when notifications are allowed', async () => {
    const { store } = await openInApp({ isAllowed: true });
    // Gives a question the chance to appear, without which its absence would prove nothing.
    await flushPromises();
    expect(isAsked()).toBe(false);
    // The opening of the app is counted even though nothing was asked.
    expect(store.getters).toMatchObject({ appOpenedCounter: 1, notificationsDialogShownCount: 0 });
  });
});
