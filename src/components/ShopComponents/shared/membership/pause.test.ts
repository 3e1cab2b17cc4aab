/*
 * Presses through the pausing of a membership and checks the title and the failure text. The
 * customer's data can't be read again in either case, so the two rows separate a pause that failed
 * from one that succeeded with only the reload failing.
 */
import { expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import { openStore } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import SubscriptionPauseChild from './SubscriptionPauseChild.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));

const texts = {
  shopComponents: {
    gt2: {
      subscriptionPlanPause: {
        default: { title: 'Vil du holde pause?', btnLabel: 'Hold pause' },
        result: { title: 'Du holder pause' },
        failed: 'Det lykkedes ikke',
      },
    },
  },
  utilityComponents: { modalComponent: { switchCase: { confirmSubscriptionPause: 'Ja tak' } } },
};

// The answer to the state request decides alone: a refusal keeps the question and adds the failure
// text, an empty answer shows the result without it.
it.each([
  ['the pause was refused', refused(500), 'Vil du holde pause?', true],
  ['only the news of it could not be read', {}, 'Du holder pause', false],
])('tells how it stands when %s', async (_case, answer, title, hasProblem) => {
  const { store } = await openStore({
    'GET /api/localization/da': texts,
    'POST /api/subscriptions/state': answer,
    'GET /api/subscriptions/exists': () => refused(500),
  });
  store.commit('SET_USER_IDP_TOKEN', 'T');
  const { page, press } = await showScreen(SubscriptionPauseChild, store);
  // Errors that the component passes on end here; otherwise they could fail the test before the
  // page is looked at.
  page.vm.$.appContext.config.errorHandler = () => undefined;
  await press('Hold pause');
  await press('Ja tak');
  expect(page.get('h1').text()).toBe(title);
  expect(page.text().includes('Det lykkedes ikke')).toBe(hasProblem);
});
