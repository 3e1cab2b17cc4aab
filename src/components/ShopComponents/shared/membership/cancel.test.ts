/*
 * Runs the cancelling of a membership through the real store against a fake server, starting with
 * an ID token that has already run out. The store must fetch a new token with the refresh token
 * before the cancellation goes out, and then take over the state that the server answers.
 */
import { expect, it, vi } from 'vitest';
import { openStore, startupData } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import SubscriptionCancelChild from './SubscriptionCancelChild.vue';

// Hoisted, so that these are set before the imported modules are evaluated.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));

/**
 * Header, payload and an empty signature in base64url, joined by dots. The expiry is in seconds,
 * so -60 gives a token that ran out an hour ago.
 */
const idToken = (minutes: number): string =>
  ['{}', JSON.stringify({ exp: Date.now() / 1000 + 60 * minutes }), '']
    .map((part) => Buffer.from(part).toString('base64url'))
    .join('.');
const texts = {
  shopComponents: { gt2: { subscriptionPlanCancel: { cancelBtn: { label: 'Opsig medlemskabet' } } } },
  utilityComponents: { modalComponent: { switchCase: { confirmSubscriptionCancel: 'Ja, opsig' } } },
};
const membership = (statusText: string) => ({ subscriptionDetails: { status: 1, statusText } });

it('ends a membership from a page that was left open until the sign-in ran out', async () => {
  const data = startupData();
  Object.assign(data.serverData, {
    idpService: { provider: 'QuorvelIdp', clientId: 'c', authUrl: '', authServer: 'https://idp.test/token' },
  });
  const renewed = idToken(60);
  const { store, sent } = await openStore(
    {
      'GET /api/localization/da': texts,
      'POST https://idp.test/token': { id_token: renewed, refresh_token: 'r2' },
      'POST /api/subscriptions/cancel': membership('pendingEnding'),
    },
    data,
  );
  // Expired token and refresh token together make up the state of a page left open.
  store.commit('SET_USER_IDP_TOKEN', idToken(-60));
  store.commit('SET_USER_REFRESH_TOKEN', 'r1');
  store.commit('GATHER_USER_DATA', membership('active'));
  const { press } = await showScreen(SubscriptionCancelChild, store);
  await press('Opsig medlemskabet');
  await press('Ja, opsig');
  // The cancellation must be the last request and carry the renewed token, not the one the page
  // started with.
  expect(sent.at(-1)).toMatchObject({
    line: 'POST /api/subscriptions/cancel',
    headers: { Authorization2: renewed },
  });
  expect(store.getters.subscriptionDetails?.statusText).toBe('pendingEnding');
});
