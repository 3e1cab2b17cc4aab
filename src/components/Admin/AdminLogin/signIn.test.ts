import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import type { VueWrapper } from '@vue/test-utils';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import { startupData } from '@/store/testStore';
import { openBackOffice } from '../testBackOffice';
import { useExpiredSignIn } from '../useExpiredSignIn';
import AdminADLogin from './AdminADLogin.vue';
import AdminLogin from './AdminLogin.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 3 }));
enableAutoUnmount(afterEach);
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

const details = { shopId: '1', shopName: 'Lundo Strandby' };
const signedIn = {
  'POST /api/authentication': { accessToken: 'token' },
  'GET /api/shop-admin/logged': details,
};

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
    store.commit('ADMIN_SET_REDIRECT_URL', '/admin/products?page=2');
    await submit(page, '1303', 'hemmelig');
    await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/admin/products?page=2'));
    expect(sent[0]!.body).toEqual({ shopNumber: '3_1303', password: 'hemmelig', strategy: 'local' });
    expect(store.getters).toMatchObject({ jwtToken: 'token', adminDetails: details, redirectUrl: null });
  });

  it('keeps what was typed when it is refused', async () => {
    const { page, sent } = await openBackOffice(AdminLogin, {
      address: '/admin/login',
      answers: { 'POST /api/authentication': refused(401) },
    });
    await submit(page, '1303', '');
    expect(sent).toEqual([]);
    await submit(page, '1303', 'forkert');
    await vi.waitFor(() => expect(page.findAll('.v-input--error')).toHaveLength(2));
    expect(page.findAll('input').map(({ element }) => element.value)).toEqual(['1303', 'forkert']);
  });
});

describe('on the way back from the directory', () => {
  const data = startupData({ featureToggles: { activeDirectoryIntegrationFeature: true } });
  data.serverData.azureADLoginConfig = { clientID: 'app', tenantID: 'staff' };
  const token = 'POST /staff/oauth2/v2.0/token';

  const open = async (answers: object, isOurs = true) => {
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
    await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/admin'));
    expect(sent[0]!.body).toMatchObject({ client_id: 'app', code: '4711', code_verifier: 'proof' });
    expect(sent[1]).toMatchObject({
      headers: { Authorization: 'Bearer directory' },
      body: { strategy: 'passportOAuthAzure', tenantId: 3, shopNumber: '1303' },
    });
  });

  it('sends nothing for a state that is not its own', async () => {
    const { page, sent } = await open({}, false);
    await submit(page, '1303');
    expect(page.find('p.text-error').exists()).toBe(true);
    expect(sent).toEqual([]);
  });

  it('tells why the directory refused, and does not try the same proof again', async () => {
    const { page, sent } = await open({ [token]: refused(400, { message: 'Koden er brugt.' }) });
    await submit(page, '1303');
    await vi.waitFor(() => expect(page.get('p.text-error').text()).toContain('Koden er brugt.'));
    await submit(page, '1303');
    expect(sent).toHaveLength(1);
  });
});

describe('a refused request', () => {
  const open = async (address: string, isExpired: boolean) => {
    const answer = isExpired ? refused(401, { code: 401 }) : details;
    const opened = await openBackOffice(
      { setup: () => (useExpiredSignIn(), () => null) },
      { address, answers: { 'GET /api/shop-admin/logged': answer } },
    );
    opened.store.commit('ADMIN_SET_JWT_TOKEN', 'old');
    opened.store.commit('ADD_GLOBAL_ERROR', { code: 401 });
    await vi.waitFor(() => expect(opened.sent.length).toBeGreaterThan(0));
    await flushPromises();
    return opened;
  };

  it('leads to the sign-in page when the sign-in has run out, and remembers the way back', async () => {
    const { router, store } = await open('/admin/orders?dateFilter=day', true);
    await vi.waitFor(() => expect(router.currentRoute.value.fullPath).toBe('/admin/login'));
    expect(store.getters).toMatchObject({ jwtToken: null, redirectUrl: '/admin/orders?dateFilter=day' });
  });

  it('leaves everybody else where they are', async () => {
    const { router, store } = await open('/admin/orders', false);
    expect(router.currentRoute.value.fullPath).toBe('/admin/orders');
    expect(store.getters.jwtToken).toBe('old');
  });
});
