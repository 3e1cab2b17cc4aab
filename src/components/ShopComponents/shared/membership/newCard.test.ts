/*
 * Follows the change of a card in the phone app: the page asks the server for a payment page,
 * opens it in a window of the app and watches the addresses that load there. The return to our own
 * page closes the window and hands its authorization and payment id to the server. The test plays
 * the provider by calling the listener that the window was given.
 */
import { expect, it, vi } from 'vitest';
import { ownAddress } from '@/services/utils/address';
import { fakePhone } from '@/platform/phone/fakePhone';
import { openStore, startupData } from '@/store/testStore';
import { showScreen, settled } from '../pages/testScreen';
import SubscriptionPlansChild from './SubscriptionPlansChild.vue';
import '../payment/payInAppWindow';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileApp' }));

it('takes a card into use that was registered in a window of the phone app', async () => {
  let load: (address: string) => unknown = () => undefined;
  const close = vi.fn();
  // Keeps the listener for loading pages in "load"; the other listeners are accepted and never
  // called.
  const openInApp = vi.fn(() => ({
    onLoadStart: (listener: typeof load) => void (load = listener),
    onCustomScheme: vi.fn(),
    onExit: vi.fn(),
    close,
  }));
  fakePhone({ openInApp });
  const customerDetails = {
    subscriptionDetails: { status: 1, statusText: 'active', subscriptionPlanName: 'VorlenPLUS Basic' },
  };
  const { store, sent } = await openStore(
    {
      'GET /api/subscriptions/exists': { userIsSubscriptionCustomer: true },
      'GET /api/subscriptions/details': customerDetails,
      'PUT /api/subscriptions/initialize/update': {
        paymentDetails: { hostedPaymentPageUrl: 'https://card.example/1' },
      },
      'POST /api/subscriptions/update-plan': {},
      'GET /api/target-groups': [],
    },
    startupData({ featureToggles: { subscriptionPaymentUpdate: { value: true } } }),
  );
  store.commit('SET_USER_IDP_TOKEN', 'T');
  const { address, page } = await showScreen(SubscriptionPlansChild, store, { at: '/subscription-plans' });
  await page.get('.side-list button').trigger('click');
  await settled();
  expect(openInApp).toHaveBeenCalledWith('https://card.example/1', 'location=no,toolbar=yes,zoom=no');

  // Another page of the provider leaves the window open, and so does an address with the right
  // path and query on a foreign host.
  load('https://card.example/2');
  load('https://elsewhere.example/subscription-plans?authorization=A&paymentid=P');
  expect(close).not.toHaveBeenCalled();
  // Host and path are now both ours, which ends the visit.
  load(`${ownAddress()}/subscription-plans?authorization=A&paymentid=P`);
  await settled();
  expect(close).toHaveBeenCalled();
  // The whole list is compared, so the card must be sent exactly once. The query's "paymentid"
  // becomes paymentId in the body.
  expect(sent.filter(({ line }) => line.endsWith('update-plan')).map(({ body }) => body)).toEqual([
    { tenantId: 100, authorization: 'A', paymentId: 'P' },
  ]);
  // The authorization and the payment id must not stay behind in the page's own address.
  expect(address()).toBe('/subscription-plans');
});
