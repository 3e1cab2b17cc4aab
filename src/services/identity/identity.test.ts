/*
 * Takes customers through sign-in, return, renewal and sign-out with the real store modules, while
 * the server, the router and the page's address are fakes. A sign-in has two halves: leave()
 * starts it and hands back the address that the provider would see, and returnFrom() makes of its
 * state the address that visit() gives to the callback. What the first half leaves pending on the
 * device decides whether the second is believed, so their order within a test matters.
 */
import { createHash } from 'node:crypto';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { IdpService } from '@/domain/records/serverData';
import type { PhoneBridge } from '@/platform/phone';
import { fakePhone } from '@/platform/phone/fakePhone';
import { Store } from '@/store/core';
import { applicationUser } from '@/store/modules/applicationUser';
import { cart } from '@/store/modules/cart';
import { person } from '@/store/modules/person';
import { userData } from '@/store/modules/userData';
import { fakeServer, refused } from '../fakeServer';
import { session } from '../session';
import { handleIdpCallback, loginWithIdp, logoutFromIdp } from '.';

/**
 * The QuorvelIdp entry needs an algorithm and a key, as its state is signed before the customer
 * leaves. The first part of its path, brixo, is expected back as tenant_alias.
 */
const providers: Record<string, IdpService> = {
  QuorvelIdp: {
    provider: 'QuorvelIdp',
    clientId: 'shop 6',
    authUrl: 'https://idp.test/brixo/authorize?',
    authServer: 'https://idp.test/token',
    managementApi: { hookUrl: 'hooks/person', signAlg: 'HS256', signSecret: 'known to all' },
  },
  Auth0: {
    provider: 'Auth0',
    clientId: 'shop',
    authUrl: 'https://idp.test/authorize?',
    authServer: 'https://idp.test/token',
    managementApi: { domain: 'idp.test' },
  },
  Gigya: { provider: 'Gigya', clientId: 'shop', authUrl: 'https://idp.test/apps?', authServer: '' },
};
const { QuorvelIdp, Auth0, Gigya } = providers as Record<'QuorvelIdp' | 'Auth0' | 'Gigya', IdpService>;

/**
 * A prize by its catalog entry, not by its cart line: the sign-out has to look the product up to
 * know that it must go.
 */
const gift = { options: { isPrize: { fromPunchCard: true } } };
const catalog = { mapperWithDisabled: { productMap: { burger: {}, gift, fries: {} } } };
const home = 'https://shop.test';
const gatherUserData = vi.fn();
const showError = vi.fn();
const router = { push: vi.fn(), replace: vi.fn() };
const assign = vi.fn();
let store: Store;

beforeEach(() => {
  // Leaving for the provider ends in this assign, where leave() reads the address.
  vi.stubGlobal('location', { origin: home, href: `${home}/`, assign });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Only GATHER_USER_DATA is replaced among the actions of applicationUser: the renewal runs
  // through the real ones.
  store = new Store({
    modules: {
      applicationUser: {
        ...applicationUser,
        actions: { ...applicationUser.actions, GATHER_USER_DATA: gatherUserData },
      },
      cart: { ...cart, actions: {} },
      person,
      userData,
      main: {
        state: {},
        getters: { serverData: () => ({ idpService: QuorvelIdp }), productCatalog: () => catalog as never },
        actions: { ADD_GLOBAL_ERROR: showError },
      },
    },
  });
  session.start(store);
});
afterEach(() => {
  vi.clearAllMocks();
  localStorage.clear();
});

/**
 * Counted in seconds, like the exp claim: 14 * minutes is 840.
 */
const minutes = 60;
/**
 * Header, claims and an empty signature: readIdToken looks at the middle part only. The token
 * lasts an hour unless the claims, spread last, bring their own exp.
 */
const idToken = (claims: object = {}): string =>
  ['{}', JSON.stringify({ sub: 'p1', exp: Date.now() / 1000 + 60 * minutes, ...claims }), '']
    .map((part) => Buffer.from(part).toString('base64url'))
    .join('.');
const endsIn = (seconds: number): string => idToken({ exp: Date.now() / 1000 + seconds });

function routeOf(address: string) {
  const { pathname: path, search, searchParams } = new URL(address, home);
  return { fullPath: path + search, path, query: Object.fromEntries(searchParams) };
}
const visit = (address: string, idpService = QuorvelIdp, onCompleted = vi.fn()) =>
  handleIdpCallback(routeOf(address), store, idpService, { email: 'a@b.dk' }, router as never, vi.fn(), onCompleted);

/** Starts a sign-in and answers what the provider gets to see. */
async function leave(idpService: IdpService, redirectUrl = `${home}/`, typed = 'anna+1@b.dk'): Promise<URL> {
  await loginWithIdp(null, idpService, false, home, router, { value: typed }, true, redirectUrl);
  return new URL(assign.mock.lastCall![0] as string);
}
/**
 * The state needs no escaping, being base64url and dots. The flow parameter is there to outlive
 * the cleaning of the address.
 */
const returnFrom = ({ searchParams }: URL, path = '/'): string =>
  `${path}?code=c1&state=${searchParams.get('state')}&flow=unified`;

/**
 * A test spreads these answers and adds or replaces its own. Without success: true from app-users,
 * registerAppUser would not keep the token.
 */
const server = {
  'POST /api/app-users': { success: true },
  'POST /api/logger': {},
  'POST /api/clientlogging': {},
  'GET /api/person/p1': { person: { success: true, data: { data: {} } } },
  'POST /api/person': {},
};
const storage = (): string[] => Object.keys(localStorage);

// For QuorvelIdp the callback builds the address anew: no path for "/", then the flow of the
// return. Auth0 gets the very string that was sent, end slash included, from what is pending.
it.each([
  { provider: 'QuorvelIdp', id: 'p1', sent: home, again: `${home}?flow=unified` },
  { provider: 'Auth0', id: 'auth0|p1', sent: `${home}/`, again: `${home}/` },
])('signs a customer in with $provider', async ({ provider, id, sent, again }) => {
  const left = await leave(providers[provider]!);
  expect(left.searchParams.get('redirect_uri')).toBe(sent);
  const token = idToken({ sub: id });
  const requests = fakeServer({ ...server, 'POST https://idp.test/token': { id_token: token, refresh_token: 'r1' } });
  const onCompleted = vi.fn();
  await visit(returnFrom(left), providers[provider], onCompleted);

  const exchange = requests[0]!.body as Record<string, string>;
  expect(exchange).toMatchObject({ grant_type: 'authorization_code', code: 'c1', redirect_uri: again });
  // The provider saw only the challenge at the start. It must be the SHA-256 digest of the
  // verifier that the exchange reveals, computed here by Node and not by the code under test.
  expect(createHash('sha256').update(exchange['code_verifier']!).digest('base64url')).toBe(
    left.searchParams.get('code_challenge'),
  );
  expect(store.state.applicationUser.persistedData).toMatchObject({ userIdpToken: token, userRefreshToken: 'r1' });
  expect(requests.find(({ line }) => line === 'POST /api/person')).toMatchObject({
    headers: { Authorization2: token },
    body: { id: 'p1', email: 'a@b.dk' },
  });
  expect(router.push).toHaveBeenCalledWith({ path: '/', query: { flow: 'unified' } });
  expect(onCompleted).toHaveBeenCalledOnce();
  // State, verifier and redirect address are all used up by a completed sign-in.
  expect(storage()).toEqual([]);
});

it('tells the provider what the customer typed, in a state that nobody can guess', async () => {
  const [first, second] = [await leave(QuorvelIdp), await leave(QuorvelIdp)];
  expect(Object.fromEntries(first.searchParams)).toMatchObject({
    client_id: 'shop 6',
    prompt: 'login consent',
    tenant_alias: 'brixo',
    hook_uri: `${home}/hooks/person`,
  });
  const state = first.searchParams.get('state')!;
  expect(JSON.parse(Buffer.from(state.split('.')[1]!, 'base64url').toString())).toMatchObject({ email: 'anna+1@b.dk' });
  // The same e-mail and key were signed twice; the random jti alone makes the states differ.
  expect(state).not.toBe(second.searchParams.get('state'));
  expect((await leave(Auth0)).searchParams.get('login_hint')).toBe('anna+1@b.dk');
  // signJws knows only its three keyed algorithms, so it throws for "none" before an address
  // exists to open.
  const unsigned = { ...QuorvelIdp, managementApi: { signAlg: 'none' } };
  await expect(loginWithIdp(null, unsigned, false, home, router, null)).rejects.toThrow("can't be signed");
});

it('makes no exchange for a return that did not begin here', async () => {
  fakeServer({});
  const first = await leave(QuorvelIdp);
  // Overwrites the pending state, so the return of the first sign-in no longer matches.
  await leave(QuorvelIdp);
  const onCompleted = vi.fn();
  await visit(returnFrom(first), QuorvelIdp, onCompleted);
  // The mismatch before has already taken the pending state. An empty state in the address must
  // not pass as equal to a missing one, which is why acceptCode asks for a state first.
  await visit('/?code=c1&state=', QuorvelIdp, onCompleted);
  expect(onCompleted).toHaveBeenCalledTimes(2);
  expect(router.replace).toHaveBeenCalledWith({ path: '/', query: { flow: 'unified' } });
});

it('signs a customer in again whose token has expired, and nobody who is signed in', async () => {
  // Five seconds past its end the token is still in the store, but isSignedIn no longer counts it,
  // so the code is exchanged.
  store.commit('SET_USER_IDP_TOKEN', endsIn(-5));
  const token = idToken();
  const requests = fakeServer({ ...server, 'POST https://idp.test/token': { id_token: token } });
  await visit(returnFrom(await leave(QuorvelIdp)));
  expect(store.getters.applicationUserIdpToken).toBe(token);
  const count = requests.length;
  // The new token has an hour left: the callback neither exchanges the code nor renews, and just
  // goes to the start page.
  await visit(returnFrom(await leave(QuorvelIdp)));
  expect(requests).toHaveLength(count);
  expect(router.replace).toHaveBeenCalledWith('/');
});

it('ends an expired sign-in when the new one is refused', async () => {
  store.commit('SET_USER_IDP_TOKEN', endsIn(-5));
  fakeServer({ 'POST https://idp.test/token': refused(400, { error: 'invalid_grant' }) });
  await visit(returnFrom(await leave(QuorvelIdp)));
  // The expired token was kept during the exchange. It is removed at the end because the store
  // still holds the same one, so a newly accepted token would have stayed.
  expect(store.getters.applicationUserLoggedIn).toBe(false);
  expect(showError).toHaveBeenCalledOnce();
  expect(router.push).toHaveBeenCalledWith({ path: '/', query: { flow: 'unified' } });
});

// access_denied is the customer's own decision and shows no error; another refusal shows one. Both
// clear what was pending.
it.each([
  { answer: 'access_denied', told: 0 },
  { answer: 'server_error', told: 1 },
])('cleans the address when the provider answers $answer', async ({ answer, told }) => {
  fakeServer({});
  const state = (await leave(QuorvelIdp)).searchParams.get('state');
  await visit(`/?error=${answer}&error_description=x&state=${state}&from=mail`);
  expect(router.replace).toHaveBeenCalledWith({ path: '/', query: { from: 'mail' } });
  expect([showError.mock.calls.length, storage()]).toEqual([told, []]);
});

it('renews a token in its last 15 minutes, once for all who ask at that time', async () => {
  const token = idToken();
  const requests = fakeServer({ 'POST https://idp.test/token': { id_token: token } });
  store.commit('SET_USER_REFRESH_TOKEN', 'r1');
  // One minute above the limit of renewBefore, so nothing is sent.
  store.commit('SET_USER_IDP_TOKEN', endsIn(16 * minutes));
  await visit('/');
  expect(requests).toEqual([]);
  store.commit('SET_USER_IDP_TOKEN', endsIn(14 * minutes));
  // Both visits find 14 minutes left and ask for a renewal, yet a single request may go out.
  await Promise.all([visit('/'), visit('/category/100')]);
  expect(requests.map(({ body }) => body)).toEqual([
    { grant_type: 'refresh_token', client_id: 'shop 6', refresh_token: 'r1' },
  ]);
  // The provider gave no refresh token: the old one still holds.
  expect(store.state.applicationUser.persistedData).toMatchObject({ userIdpToken: token, userRefreshToken: 'r1' });
});

it('keeps the old tokens when a renewal brings none', async () => {
  const old = endsIn(14 * minutes);
  store.commit('SET_USER_IDP_TOKEN', old);
  store.commit('SET_USER_REFRESH_TOKEN', 'r1');
  fakeServer({ ...server, 'POST https://idp.test/token': {} });
  const onCompleted = vi.fn();
  await visit('/', QuorvelIdp, onCompleted);
  expect(store.state.applicationUser.persistedData).toMatchObject({ userIdpToken: old, userRefreshToken: 'r1' });
  // checkFreshness logs a failed renewal and doesn't pass it on, so the page that waits for the
  // callback still goes ahead.
  expect(onCompleted).toHaveBeenCalledOnce();
});

it('leaves nothing of the customer on the device, also when the server refuses the sign-out', async () => {
  store.commit('SET_USER_IDP_TOKEN', idToken());
  store.commit('PERSON_DATA_SET', { email: 'a@b.dk' });
  store.commit('USER_DATA_SET', { email: 'a@b.dk' });
  const line = (productId: string, fields = {}) => ({
    productSelectionId: productId,
    productId,
    quantity: 1,
    ...fields,
  });
  // One line is bought, one is a prize by the catalog, one carries the mark of a game. Only the
  // burger may be left, in the cart and among the sold-out lines alike.
  const productSelection = [line('burger'), line('gift'), line('fries', { addedByGame: true })];
  store.commit('ADD_TO_CART', { productSelection });
  store.commit('SET_SOLD_OUT', productSelection);
  store.commit('SET_CART_ORDER_ID', 'order of a');
  store.commit('SET_CART_ORDER_TAGS', ['(Membership, Basic)', '(Voucher, SOMMER)']);
  store.commit('SET_DISCOUNT_CODE', { promoCode: '2931000000000' });
  // A sign-in begun and not finished leaves pending values, which the sign-out has to remove as
  // well.
  await leave(QuorvelIdp);
  fakeServer({ ...server, 'GET /api/app-users/logOut': refused(500) });
  // The caller hears of the refusal, but the checks below expect the device to be cleared all the
  // same.
  await expect(logoutFromIdp(null, QuorvelIdp, router, store)).rejects.toThrow();
  const { applicationUserLoggedIn, personData, getUserData } = store.getters;
  expect([applicationUserLoggedIn, personData, getUserData, storage()]).toEqual([false, undefined, {}, []]);
  const { cartOrderId, cartOrderTags, discount, selections, soldOut } = store.getters;
  expect([cartOrderId, cartOrderTags, discount.promoCode]).toEqual([null, ['(Voucher, SOMMER)'], '']);
  expect([selections, soldOut].map((lines) => lines.map(({ productId }) => productId))).toEqual([
    ['burger'],
    ['burger'],
  ]);
});

it('clears the device in the phone app too, and closes the provider’s window at our own address only', async () => {
  const opened = { onLoadStart: vi.fn(), onCustomScheme: vi.fn(), onExit: vi.fn(), close: vi.fn() };
  const openInApp = vi.fn<PhoneBridge['openInApp']>(() => opened);
  fakePhone({ openInApp });
  store.commit('SET_USER_IDP_TOKEN', idToken());
  fakeServer(server);
  await logoutFromIdp(null, Auth0, router, store);
  expect(store.getters.applicationUserLoggedIn).toBe(false);

  const logout = new URL(openInApp.mock.lastCall![0]);
  const own = logout.searchParams.get('returnTo')!;
  const load = opened.onLoadStart.mock.lastCall![0] as (address: string) => void;
  // As plain text this begins with our own address, but it names another host: a comparison of
  // beginnings would close the window here.
  load(`${own}.evil.test/?code=1`);
  expect(opened.close).not.toHaveBeenCalled();
  load(`${own}/?code=1`);
  expect(router.push).toHaveBeenCalledWith('/?code=1');
  expect(opened.close).toHaveBeenCalledOnce();
});

it('believes a token in a link only after a sign-in that began here, and once', async () => {
  const foreign = `/?id_token=${idToken()}&from=mail`;
  const requests = fakeServer(server);
  await visit(foreign, Gigya);
  // This pending state lacks the mark of a nonce, so a sign-in with another provider doesn't open
  // the way for a token in a link.
  await leave(QuorvelIdp);
  await visit(foreign, Gigya);
  expect(requests).toEqual([]);
  expect(router.replace).toHaveBeenLastCalledWith({ path: '/', query: { from: 'mail' } });

  const nonce = (await leave(Gigya)).searchParams.get('nonce');
  // The wrong nonce is refused and also uses up the pending one, so the next attempt needs a new
  // leave().
  await visit(`/?id_token=${idToken({ nonce: 'of another' })}`, Gigya);
  expect(store.getters.applicationUserLoggedIn).toBe(false);

  const token = idToken({ nonce: (await leave(Gigya)).searchParams.get('nonce') });
  expect(nonce).not.toBe('none');
  await visit(`/?id_token=${token}`, Gigya);
  expect(store.getters.applicationUserIdpToken).toBe(token);
  expect(gatherUserData).toHaveBeenCalledOnce();
  // Signed out first, so that a second acceptance of the same token would show. Its nonce was
  // taken by the first visit.
  store.commit('REMOVE_USER_IDP_TOKEN');
  await visit(`/?id_token=${token}`, Gigya);
  expect(store.getters.applicationUserLoggedIn).toBe(false);
});
