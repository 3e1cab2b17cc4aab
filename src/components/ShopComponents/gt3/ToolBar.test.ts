/*
 * Mounts the toolbar over a test store with canned server answers and checks where each press,
 * address or commit leads. `open` prepares the store and hands back `show`, so a test can commit
 * state before the toolbar is mounted; what is committed after `show` reaches it through its
 * watchers. The results are read from the store's getters, the address and the list of sent
 * requests.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { openStore, sentOrder, startupData } from '@/store/testStore';
import { showScreen } from '../shared/pages/testScreen';
import ToolBar from './ToolBar.vue';

// Hoisted above the imports, so that modules which read these globals while they load already find
// them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'desktopBrowser' }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * The names on the right matter: `useSideMenu` compares the current route with "Home" and
 * "PendingOrder" to recognise the return with a new card.
 */
const routes = { '/': 'Home', '/feedback': 'feedback', '/checkout': 'checkout', '/pending-order': 'PendingOrder' };
async function open(at: string) {
  const texts = { shopComponents: { gt3: { loginPage: { loginBtn: 'Log ind' } } }, common: { yes: 'Ja' } };
  const featureToggles = { enableAuthentication: true };
  const answers = {
    'GET /api/localization/da': texts,
    'POST /api/subscriptions/update-plan': {},
    'GET /api/target-groups': [],
  };
  const { store, sent } = await openStore(answers, startupData({ featureToggles }));
  return { store, sent, show: () => showScreen(ToolBar, store, { at, routes }) };
}

it.each([
  ['p', 'Ja'],
  ['d', 'Afslut ordren'],
])('closes a pending order by the logo, in environment "%s" with "%s"', async (environment, answer) => {
  Object.assign(window, { LOADED_ENVIRONMENT: `${environment}-env` });
  const { store, show } = await open('/pending-order');
  store.commit('SET_PENDING_ORDER', sentOrder());
  const { press, address } = await show();
  await press('Luk ordren');
  // The first press only asks for confirmation, so the order has to be pending still.
  expect(store.getters.hasPendingOrder).toBe(true);
  await press(answer);
  expect([store.getters.hasPendingOrder, address()]).toEqual([false, '/']);
});

it('forgets a membership that was begun before when somebody signs in to order', async () => {
  const { store, show } = await open('/checkout');
  store.commit('SET_SUBSCRIPTION_FLOW', true);
  store.commit('SET_SUBSCRIPTION_DATA', { id: 4, type: 'VorlenPLUS Basic' });
  const { press, address, page } = await show();
  expect(page.find('[aria-label=Tilbage]').exists()).toBe(false);
  await press('Log ind');
  const { isSubscribeFlow, subscription } = store.getters;
  // `goToSignIn` overwrites both the flag and the data; id 4 must not outlive the way to the
  // sign-in page.
  expect([address(), isSubscribeFlow, subscription]).toEqual(['/check-email', false, { id: null, type: null }]);
});

it('leads home from a page that has no way back of its own', async () => {
  const { press, address } = await (await open('/feedback')).show();
  await press('Tilbage');
  expect(address()).toBe('/');
});

it.each(['/', '/pending-order'])('opens the membership for who comes back to %s with a new card', async (at) => {
  // On mount, `useSideMenu` wants both query values and one of these two routes. For
  // "/pending-order" the address becomes "/pending-order?authorization=A&paymentid=P".
  const { store, sent, show } = await open(`${at}?authorization=A&paymentid=P`);
  const { address } = await show();
  expect([store.getters.isSubscribeSubFlow, address()]).toEqual([true, at]);
  expect(sent.map(({ line }) => line)).toContain('POST /api/subscriptions/update-plan');
});

it('opens the form for an opinion as often as it is asked for, also when it was closed before it had come', async () => {
  const { store, show } = await open('/pending-order');
  await show();
  // The second round commits the same initiator again. That only triggers the watcher because
  // `useSideMenu` sets it back to null on each request.
  for (const time of ['first', 'second']) {
    store.commit('SET_FEEDBACK_INITIATOR', 'pendingOrder');
    // The menu component is imported on first use and the sub flow is committed a tick later,
    // hence the waiting.
    await vi.waitFor(() => expect(store.getters.isFeedbackSubFlow, time).toBe(true));
    for (const step of ['keydown', 'keyup']) {
      document.body.dispatchEvent(new KeyboardEvent(step, { key: 'Escape', bubbles: true }));
    }
    await vi.waitFor(() => expect(store.getters.isFeedbackSubFlow, time).toBe(false));
  }
});
