/*
 * Covers what tenant 100 does differently around the home page: log-in that starts from an e-mail
 * address, and a full-page question about notifications in the phone app. The identity service is
 * replaced by a mock, so the first group can see who would be sent to the provider, and with what,
 * without leaving the page. `submit` fills in and sends the form against a chosen answer of the
 * person service. `openInApp` starts the home page on a fake phone and moves past its opening
 * delay.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { nextTick } from 'vue';
import { fakePhone } from '@/platform/phone/fakePhone';
import { refused } from '@/services/fakeServer';
import { openStore, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import CheckEmail from './CheckEmail-gt2.vue';
import HomeWrapper from './HomeWrapper-gt2.vue';
// These load on demand; loaded ahead, a busy machine keeps no test waiting.
import '../../shared/account/DevazuzezuDialog.vue';
import './AskForPermissionsDialog-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'mobileBrowser' }));
/**
 * `vi.mock` is moved above the imports, so the function that its factory returns must be created
 * just as early.
 */
const loginWithIdp = vi.hoisted(() => vi.fn());
vi.mock('@/services/identity', () => ({ loginWithIdp }));

const gt2 = {
  loginPage: { next: { tid100: 'Næste' } },
  notificationsPreScreen: { title: 'Nyt fra køkkenet', remindMeLater: 'Senere', order: 'Tillad' },
};
const answers = { 'GET /api/localization/da': { shopComponents: { gt2 } }, 'GET /api/target-groups': [] };

beforeEach(() => {
  localStorage.clear();
  // The mocked log-in is shared by the tests, and calls left over from one would spoil
  // `mock.calls` in the next.
  vi.clearAllMocks();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

describe('log-in by e-mail', () => {
  // `person` is the service's answer, or a function that makes the request fail.
  async function submit(email: string, person: unknown) {
    const data = startupData();
    data.serverData.idpService = { provider: 'QuorvelIdp', clientId: 'x', authUrl: '', authServer: '' };
    const { store, sent } = await openStore({ ...answers, 'GET /api/person': person }, data);
    const screen = await showScreen(CheckEmail, store);
    await screen.page.get('input').setValue(email);
    await screen.page.get('form').trigger('submit');
    await flushPromises();
    return { store, sent, ...screen };
  }
  // `personExists` says whether the shop knows the address, `partner` whether the partner does.
  const found = (personExists: boolean, partner = { devazuZezuEmailExists: false }) => ({
    person: { success: true, data: { data: { personExists }, devazuZezuData: partner } },
  });

  it('sends known customers to the provider', async () => {
    await submit('anna@example.com', found(true));
    // The identity service is loaded on demand, so the call may come after the form has been
    // handled.
    await vi.waitFor(() => expect(loginWithIdp).toHaveBeenCalled());
    // The first five arguments do not matter here. The typed address arrives as an object with a
    // `value`, not as a string.
    const [, , , , , typed, isKnown, returnTo] = loginWithIdp.mock.calls[0]!;
    expect([typed.value, isKnown, returnTo]).toEqual(['anna@example.com', true, `${location.origin}/`]);
  });

  it.each([
    ['new customers', found(false)],
    ['everybody while the person service is down', { person: { success: false } }],
  ])('sends %s to the sign-up, with an address that is nobody’s yet', async (_who, answer) => {
    const { store, address } = await submit('Ny@example.com', answer);
    const { personData, signUpData } = store.getters;
    // The address is stored in lower case. It goes into the sign-up data alone: `personData` stays
    // empty, because nobody has been identified by it.
    expect([address(), signUpData?.email, personData]).toEqual(['/sign-up', 'ny@example.com', undefined]);
  });

  it('tells members of the partner to order right away', async () => {
    const { page, address } = await submit('anna@example.com', found(true, { devazuZezuEmailExists: true }));
    await vi.waitFor(() => expect(document.querySelector('.confirmation-dialog2')).toBeTruthy());
    // The partner's answer outweighs the shop's own, which also knows this address. The customer
    // stays on the page, with no log-in begun and the form no longer busy.
    expect([address(), page.find('[aria-busy]').exists(), loginWithIdp.mock.calls]).toEqual(['/', false, []]);
  });

  it('asks nothing for a broken address', async () => {
    // Without a dot after the @ the address fails the form's own check, and no request leaves the
    // page.
    expect((await submit('anna@example', found(true))).sent).toEqual([]);
  });

  it('can be tried again after a failure', async () => {
    // The broken address makes this first submission harmless: it mounts the page without reaching
    // the failing server.
    const { page } = await submit('anna@example', () => refused(500));
    await page.get('input').setValue('anna@example.com');
    // Called directly, so that the test receives the rejection itself. A submit event would hand
    // it to Vue instead.
    const { submitEmail } = page.vm as unknown as { submitEmail: () => Promise<void> };
    await expect(submitEmail()).rejects.toThrow();
    await nextTick();
    expect(page.text()).toContain('Vi kan ikke logge dig ind lige nu. Prøv igen.');
    // A button still marked busy would keep the customer from trying again.
    expect(page.get('button').attributes()).not.toHaveProperty('aria-busy');
  });
});

describe('the question about notifications', () => {
  async function openInApp(platformId: string) {
    const push = {
      hasPermission: async () => false,
      requestPermission: vi.fn(async () => true),
      subscribe: vi.fn(),
      unsubscribe: vi.fn(),
      onMessage: vi.fn(),
    };
    fakePhone({ platformId, push });
    const { store } = await openStore(answers);
    // Faked after the store has opened, which therefore runs on real time. Only the page's own
    // delays are skipped, and real timers return before a test starts to wait.
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    const screen = await showScreen(HomeWrapper, store, { routes: { '/': 'Home' } });
    vi.advanceTimersByTime(2500);
    vi.useRealTimers();
    const isAsked = () => document.body.textContent.includes('Nyt fra køkkenet');
    return { push, store, isAsked, ...screen };
  }

  it('stands alone, and comes back another week when it is put off', async () => {
    const { isAsked, page, press, store } = await openInApp('ios');
    await vi.waitFor(() => expect(isAsked()).toBe(true));
    // While the question is up, the home page is not rendered at all behind it.
    expect([page.find('.home-page').exists(), store.getters.showNotificationsPreScreen]).toEqual([false, true]);
    await press('Senere');
    expect([page.find('.home-page').exists(), store.getters.showNotificationsPreScreen]).toEqual([true, false]);
    // Still 'true' after putting it off, which is what lets the question return later.
    expect(localStorage['notifications-permissionEnabled']).toBe('true');
  });

  it("is never put again once the customer has seen the system's question", async () => {
    const { push, isAsked, press } = await openInApp('ios');
    await vi.waitFor(() => expect(isAsked()).toBe(true));
    await press('Tillad');
    // Once the system has asked, the stored flag turns to 'false' and the question stays away.
    expect([push.requestPermission.mock.calls.length, localStorage['notifications-permissionEnabled']]).toEqual([
      1,
      'false',
    ]);
  });

  it('is not put on Android', async () => {
    const { isAsked } = await openInApp('android');
    await flushPromises();
    // Undefined rather than 'false': on this platform the flag is not even written.
    expect([isAsked(), localStorage['notifications-permissionEnabled']]).toEqual([false, undefined]);
  });
});
