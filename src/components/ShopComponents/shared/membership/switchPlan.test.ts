/*
 * Switches a plan while the server refuses to answer the switch itself, and checks what the
 * customer is told. What counts is the look at the membership afterwards, with the three ends that
 * changeMembership tells apart: changed after all, not changed, or unknown because the look failed
 * too.
 */
import { expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import { openStore, startupData } from '@/store/testStore';
import { showScreen } from '../pages/testScreen';
import SubscriptionPlansChild from './SubscriptionPlansChild.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));

const texts = {
  shopComponents: {
    gt2: {
      subscriptionPlansWrapper: { upgradeBtn: 'Opgrader', switchingPlansFailed: 'Du har stadig det samme' },
      subscriptions: { common: { unknown: 'Vi fik ikke svar' } },
    },
  },
  utilityComponents: { modalComponent: { switchCase: { confirmPlanUpgrade: 'Ja, skift' } } },
};
/**
 * Takes the last word of the name: "Basic" becomes "VorlenPLUS Basic", a key of the plan table.
 */
const memberOf = (plan: string) => ({
  subscriptionDetails: { status: 1, statusText: 'active', subscriptionPlanName: `VorlenPLUS ${plan}` },
});
const member = { userIsSubscriptionCustomer: true };

// The columns are the answer to whether the customer is a member, the plan found after the switch,
// and the message expected. When the plan turns out to be the new one, the lost answer is not
// mentioned.
it.each([
  ['the plan is the new one', member, 'Premium', undefined],
  ['the plan is the old one', member, 'Basic', 'Du har stadig det samme'],
  ['nobody can tell which it is', refused(502), 'Basic', 'Vi fik ikke svar'],
])('tells, when the answer to a change of the plan is lost, that %s', async (_case, isMember, plan, told) => {
  const data = startupData();
  Object.assign(data.featureToggles, { subscriptionUpgradeDowngrade: true });
  // Before the switch each row sees a member with Basic; after it, the row's own answers.
  let isSent = false;
  const { store } = await openStore(
    {
      'GET /api/localization/da': texts,
      'GET /api/subscriptions/plans': [{ id: 'p', fullName: 'VorlenPLUS Premium' }],
      'POST /api/subscriptions/switch-plan': () => {
        // Noted before the refusal, so that the look that follows already gets the later answers.
        isSent = true;
        return refused(502);
      },
      'GET /api/subscriptions/exists': () => (isSent ? isMember : member),
      'GET /api/subscriptions/details': () => memberOf(isSent ? plan : 'Basic'),
      'GET /api/target-groups': [],
      'POST /api/clientlogging': {},
    },
    data,
  );
  store.commit('SET_USER_IDP_TOKEN', 'T');
  const { page, press } = await showScreen(SubscriptionPlansChild, store);
  // Keeps errors that the component passes on from failing the test, since a failure is what is
  // being tried.
  page.vm.$.appContext.config.errorHandler = () => undefined;
  await press('Opgrader');
  await press('Ja, skift');
  // Both messages are looked for in each row, so the wrong one showing up fails as well as the
  // right one missing.
  for (const text of ['Du har stadig det samme', 'Vi fik ikke svar'])
    expect(page.text().includes(text)).toBe(text === told);
  // The plan on the page must agree with the message; where nothing could be read, the old one
  // stays.
  expect(page.text()).toContain(`VorlenPLUS ${plan}`);
});
