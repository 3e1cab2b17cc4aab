/*
 * Drives the back office's sign-in through mounted pages against a fake server. Staff enter with a
 * password, come back from the directory with a code, or sign in anew over a page whose request
 * was refused with 401. `openBackOffice` hands out the page, router, store and the list of sent
 * requests, and the tests compare what was typed with what went out, in which order, and where the
 * router ended. Both browser storages are emptied before each test, as the verifier and the goal
 * of a directory sign-in are kept in one of them.
 */
import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import type { VueWrapper } from '@vue/test-utils';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { h } from 'vue';
import type { AdminDetails } from '@/domain/records/person';
import { refused } from '@/services/fakeServer';
import type { SentRequest } from '@/services/fakeServer';
import { orderService } from '@/services/orderService';
import { startupData } from '@/store/testStore';
import { openBackOffice } from '../testBackOffice';
import { openSignIn, useExpiredSignIn } from '../useExpiredSignIn';
import AdminADLogin from './AdminADLogin.vue';
import AdminLogin from './AdminLogin.vue';
import SignInAgain from './SignInAgain.vue';

// Hoisted above the imports, so that the number is there when the imported modules load. It comes
// back below as the prefix in `3_1303` and as `tenantId: 3`.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 3 }));
enableAutoUnmount(afterEach);
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

const details = { shopId: '1', shopNumber: '1303', shopName: 'Lundo Strandby' };
/**
 * A sign-in takes both answers: the token alone is not enough, since the shop's details are read
 * after it.
 */
const signedIn = {
  'POST /api/authentication': { accessToken: 'token' },
  'GET /api/shop-admin/logged': details,
};

/**
 * Fills the inputs in their order on the page, so a call gives one value for each input. Flushing
 * settles only what is already under way; tests that expect a new address still wait for it.
 */
async function submit(page: VueWrapper, ...values: string[]) {
  for (const [index, input] of page.findAll('input').entries()) await input.setValue(values[index]);
  await page.get('form').trigger('submit');
  await flushPromises();
}

describe('with shop number and password', () => {
  it('leads to the page that was asked for, once', async () => {
    const { page, router, sent, store } = await openBackOffice(AdminLogin, {
      address: '/admin/login',
      answers: signedIn,
    });
    // Set before the form is sent, because `enterBackOffice` reads the address after the sign-in
    // and then clears it. That is why `redirectUrl` is null below.
    store.commit('ADMIN_SET_REDIRECT_URL', '/admin/products?page=2');
    await submit(page, '1303', 'hemmelig');
    await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/admin/products?page=2'));
    expect(sent[0]!.body).toEqual({ shopNumber: '3_1303', password: 'hemmelig', strategy: 'local' });
    expect(store.getters).toMatchObject({ jwtToken: 'token', adminDetails: details, redirectUrl: null });
  });

  it('takes the number without the blanks that phones add', async () => {
    const { page, sent } = await openBackOffice(AdminLogin, { address: '/admin/login', answers: signedIn });
    await submit(page, ' 1303 ', ' hemmelig');
    // Only the number is trimmed. A blank in a password may belong to it, so it must reach the
    // server as typed.
    expect(sent[0]!.body).toMatchObject({ shopNumber: '3_1303', password: ' hemmelig' });
  });

  // In the second case the password is accepted and only reading the shop fails. Marking the
  // fields would send staff looking for a typing error in both cases.
  it.each([
    ['the server is in trouble', { 'POST /api/authentication': refused(502) }],
    ['the shop could not be read', { ...signedIn, 'GET /api/shop-admin/logged': refused(404) }],
  ])('blames nothing that was typed when %s', async (_, answers) => {
    const { page } = await openBackOffice(AdminLogin, { address: '/admin/login', answers });
    await submit(page, '1303', 'hemmelig');
    await vi.waitFor(() => expect(page.get('p[role=alert]').text()).toContain('ikke det, du har skrevet'));
    expect(page.findAll('.v-input--error')).toHaveLength(0);
  });

  it('keeps what was typed when it is refused', async () => {
    const { page, sent } = await openBackOffice(AdminLogin, {
      address: '/admin/login',
      answers: { 'POST /api/authentication': refused(401) },
    });
    await submit(page, '1303', '');
    // An empty password is stopped in the form, before any request.
    expect(sent).toEqual([]);
    await submit(page, '1303', 'forkert');
    // The refusal does not tell which of the two was wrong, so both fields are marked and both
    // keep their text.
    await vi.waitFor(() => expect(page.findAll('.v-input--error')).toHaveLength(2));
    expect(page.findAll('input').map(({ element }) => element.value)).toEqual(['1303', 'forkert']);
  });
});

describe('on the way back from the directory', () => {
  const data = startupData({ featureToggles: { activeDirectoryIntegrationFeature: true } });
  data.serverData.azureADLoginConfig = { clientID: 'app', tenantID: 'staff' };
  // `redeemCode` builds this path from the `tenantID` set above, and the fake server answers for
  // the directory.
  const token = 'POST /staff/oauth2/v2.0/token';

  // Plays the return from the directory without the visit. The store must make its state before
  // the address is built, because the page compares the two, and `codeVerifier` is what
  // `startSignIn` would have left in this tab. With `isOurs` false the address carries a state
  // that the store never made.
  const open = async (answers: object, { isOurs } = { isOurs: true }) => {
    const opened = await openBackOffice(AdminADLogin, { address: '/admin/adLogin', answers: { ...answers }, data });
    opened.store.commit('ADMIN_REFRESH_AD_LOGIN_STATE');
    sessionStorage.setItem('codeVerifier', 'proof');
    const state = isOurs ? opened.store.getters.azureADLoginState : 'other';
    await opened.router.push(`/admin/adLogin?code=4711&state=${state}`);
    return opened;
  };

  it('signs in with the code and the proof of this tab', async () => {
    const { page, router, sent } = await open({ ...signedIn, [token]: { access_token: 'directory' } });
    await submit(page, '1303');
    // No goal was stored, so `signInGoal` falls back to `/admin`.
    await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/admin'));
    expect(sent[0]!.body).toMatchObject({ client_id: 'app', code: '4711', code_verifier: 'proof' });
    // The first request trades the code for the directory's token; the second shows that token to
    // the shop's own server, together with the shop number that was typed.
    expect(sent[1]).toMatchObject({
      headers: { Authorization: 'Bearer directory' },
      body: { strategy: 'passportOAuthAzure', tenantId: 3, shopNumber: '1303' },
    });
  });

  it('takes another shop number without a second visit there', async () => {
    // Answers by the number in the body: 1033 is refused and 1303 let in, so one page goes through
    // both outcomes.
    const enter = ({ body }: SentRequest) =>
      (body as { shopNumber: string }).shopNumber === '1303' ? { accessToken: 'token' } : refused(401);
    const answers = { ...signedIn, [token]: { access_token: 'directory' }, 'POST /api/authentication': enter };
    const { page, router, sent } = await open(answers);
    sessionStorage.setItem('signInGoal', '/admin/products?page=2');
    await submit(page, '1033');
    await vi.waitFor(() => expect(page.text()).toMatch(/Start forfra/));
    await submit(page, '1303');
    await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/admin/products?page=2'));
    // `takeVerifier` removes the proof when it is read, so the code cannot be redeemed twice. The
    // second number has to go out with the directory token from the first try.
    expect(sent.filter(({ line }) => line === token)).toHaveLength(1);
  });

  it('sends nothing for a state that is not its own', async () => {
    // The proof lies ready in this tab, so the foreign state alone must keep the code from being
    // sent.
    const { page, sent } = await open({}, { isOurs: false });
    await submit(page, '1303');
    expect(page.find('p.text-error').exists()).toBe(true);
    expect(sent).toEqual([]);
  });

  it('tells why the directory refused, and does not try the same proof again', async () => {
    const { page, sent } = await open({ [token]: refused(400, { message: 'Koden er brugt.' }) });
    await submit(page, '1303');
    await vi.waitFor(() => expect(page.get('p.text-error').text()).toContain('Koden er brugt.'));
    await submit(page, '1303');
    // The first try used up the proof, so the second submit finds none and stops before the
    // request.
    expect(sent).toHaveLength(1);
  });
});

describe('a request that the server refuses to whoever is not signed in', () => {
  // Stands in for the layout around a page: it draws the sign-in only while `openSignIn` holds a
  // question, so the absence of a form means that nobody is being asked.
  const frame = {
    setup() {
      useExpiredSignIn();
      return () => openSignIn.value && h(SignInAgain, { question: openSignIn.value });
    },
  };
  // `isExpired` decides whether the old token still reads the shop's details, and `isKnown`
  // whether the store already has them, as it would on a page in use.
  const open = async ({ isExpired = true, isKnown = true }) => {
    // Makes an answer that depends on the token in the request. By default `old` passes only while
    // the sign-in has not expired. The pending orders insist on `new`, so they are refused even
    // when the sign-in itself is still good.
    const answer = (value: object, isGood = (token?: string) => !isExpired || token === 'new') => {
      return ({ headers }: SentRequest) => (isGood(headers['Authorization']) ? value : refused(401, { code: 401 }));
    };
    const opened = await openBackOffice(frame, {
      address: '/admin/orders?dateFilter=day',
      answers: {
        'GET /api/shop-admin/logged': answer(details),
        'GET /api/pending-orders': answer([], (token) => token === 'new'),
        'POST /api/authentication': { accessToken: 'new' },
      },
    });
    opened.store.commit('ADMIN_SET_JWT_TOKEN', 'old');
    if (isKnown) opened.store.commit('ADMIN_SET_ADMIN_DETAILS', details as AdminDetails);
    return opened;
  };

  it('is sent again, with all others, after one new sign-in over the page', async () => {
    const { page, router } = await open({});
    // Both are refused while no question is open yet, and both have to wait for the same one.
    const requests = [1, 2].map(() => orderService.findAllPendingDays());
    await vi.waitFor(() => expect(page.find('input[type=password]').exists()).toBe(true));
    expect(page.get('input').element.value).toBe('1303');
    await page.get('input[type=password]').setValue('hemmelig');
    await page.get('form').trigger('submit');
    // The promises of the first calls resolve with the answers to the repeated requests, so
    // callers notice nothing of the sign-in.
    expect((await Promise.all(requests)).map(({ data }) => data)).toEqual([[], []]);
    await flushPromises();
    expect(page.find('form').exists()).toBe(false);
    expect(router.currentRoute.value.fullPath).toBe('/admin/orders?dateFilter=day');
  });

  it('fails when staff close the question, and leaves them their page', async () => {
    const { page, router } = await open({});
    // Caught at once, since the promise rejects while the test is still busy with the dialog.
    const failure = orderService.findAllPendingDays().catch((reason: unknown) => reason);
    await vi.waitFor(() => expect(page.find('.close-button').exists()).toBe(true));
    await page.get('.close-button').trigger('click');
    // The caller gets the server's own 401, not an error about the closed dialog.
    expect(await failure).toMatchObject({ response: { status: 401 } });
    await flushPromises();
    expect(router.currentRoute.value.path).toBe('/admin/orders');
  });

  it('asks nobody whose sign-in is good', async () => {
    const { page } = await open({ isExpired: false });
    // The old token still reads the shop's details, so a new sign-in would not help, and the
    // refusal goes straight to the caller.
    await expect(orderService.findAllPendingDays()).rejects.toMatchObject({ response: { status: 401 } });
    expect(page.find('form').exists()).toBe(false);
  });

  it('leads to the sign-in page who only arrives, and remembers the way back', async () => {
    const { router, store } = await open({ isKnown: false });
    // The failure itself does not matter here, only where it leads.
    await orderService.findAllPendingDays().catch(() => undefined);
    await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/admin/login'));
    // The old token is dropped, and the way back includes the query, so the chosen filter survives
    // the sign-in.
    expect(store.getters).toMatchObject({ jwtToken: null, redirectUrl: '/admin/orders?dateFilter=day' });
  });
});
