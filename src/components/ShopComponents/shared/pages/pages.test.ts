/*
 * Tries out several page helpers through mounted screens: the visit report, the update page of an
 * old app and the developer page for the free meal. Each test opens its own store with canned
 * server answers, and `sent` records the requests that the screen made. The window object is
 * shared by the whole file, so its tag list and one-time code carry over from test to test.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { defineComponent } from 'vue';
import { fakePhone } from '@/platform/phone/fakePhone';
import type { TenantSettings } from '@/domain/records/serverData';
import { openStore, startupData } from '@/store/testStore';
import DevSupport from '../../gt2/DevSupport/DevSupport-gt2.vue';
import VersionUpdatePage from '../../gt2/VersionUpdate/VersionUpdatePage-gt2.vue';
import { showScreen } from './testScreen';
import { useScreenVisit } from './useScreenVisit';
import type { ScreenVisit } from './useScreenVisit';

/**
 * Hoisted above the imports, so that modules which read the tenant or channel while loading find
 * them. `page` is the window itself, so a later assignment to it is seen by the application.
 */
const page = vi.hoisted(() =>
  Object.assign(window as unknown as { dataLayer: unknown[]; DEVAZUZEZU_OTP?: string }, {
    TENANT_ID: 6,
    CHANNEL_ALIAS: 'browser',
    dataLayer: [],
  }),
);
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const screen = (visit: ScreenVisit) => defineComponent({ setup: () => (useScreenVisit(visit), () => null) });

it('reports a visit once: to the tag manager, and to the log where the tenant wants it', async () => {
  localStorage.setItem('deviceId', 'd1');
  const data = startupData({ featureToggles: { clientScreenChangeLogging: true } });
  const { store, sent } = await openStore({ 'POST /api/logger': {} }, data);
  const visit = { title: 'Kurv', tag: { event: 'Checkout', url: 'Init' }, log: true };
  await showScreen(screen(visit), store, { at: '/checkout', routes: { '/checkout': 'checkoutCart' } });
  expect(document.title).toBe('Kurv brixo Selvora');
  // An exact match works because no earlier test has reported a visit: `beforeEach` does not empty
  // this list.
  expect(page.dataLayer).toEqual([{ event: 'Checkout', path_name: 'visit', url: 'Init', page_type: undefined }]);
  expect(sent).toEqual([
    expect.objectContaining({
      query: {
        message: 'BX checkoutCart screen has been loaded',
        eventName: 'checkoutCart',
        eventCategory: 'PageLoaded',
        eventDomain: 'UserTracking',
      },
      body: { userTracking: { deviceId: 'd1' } },
    }),
  ]);
});

// The screen asks for a log entry here too, but the feature toggle is left out of the startup
// data, and that alone must keep the request back.
it('keeps quiet where the tenant logs no visits', async () => {
  const { store, sent } = await openStore();
  await showScreen(screen({ log: true }), store);
  expect(sent).toEqual([]);
});

/**
 * There are no Android texts on purpose, so the second row below must show the built-in ones.
 */
const settings: Partial<TenantSettings> = {
  iOsUpdateHeaderText: 'Ny app',
  iOsUpdateBodyText: 'Hent den i App Store',
  appUpdateUrls: { appStoreUrl: 'https://apps.example/ios', playStoreUrl: 'https://apps.example/android' },
};
it.each([
  ['ios', 'Ny app', 'Hent den i App Store', 'https://apps.example/ios'],
  ['android', 'Opdater', 'Venligst gå til Google Play', 'https://apps.example/android'],
])('sends an old app on %s to its store', async (platformId, title, text, address) => {
  const phone = fakePhone({ platformId });
  const data = startupData();
  data.serverData.tenantSettings = settings;
  const { page, press } = await showScreen(VersionUpdatePage, (await openStore({}, data)).store);
  expect(page.text()).toContain(title);
  expect(page.text()).toContain(text);
  await press('OK');
  expect(phone.openExternal).toHaveBeenCalledWith(address);
});

it('reads and switches the free meal of the one-time code, and asks nothing without one', async () => {
  // A `free_meal` of 0 means that the meal is still available, hence the "true" expected below.
  const answer = { customerRelationId: 'r1', personalDetails: { free_meal: 0 } };
  const path = '/api/devazuzezu/free_meal/';
  const { store, sent } = await openStore({ [`GET ${path}`]: answer, [`POST ${path}`]: {} });
  const { press } = await showScreen(DevSupport, store);
  await press('Free meal on');
  // Without a code the reading stops early and no relation id is known, so the switch has nothing
  // to send.
  expect(sent).toEqual([]);
  page.DEVAZUZEZU_OTP = 'code-1';
  const shown = await showScreen(DevSupport, store);
  expect(shown.page.text()).toContain('Free meal status: true');
  // The first screen stays mounted until the test ends, and `press` searches the whole document,
  // so it would find that one's button first.
  shown.page.findAll('button')[1]!.element.click();
  // A bare click does not wait for the requests. Switching reads first and posts afterwards, so
  // the last request is the one to check.
  await vi.waitFor(() => expect(sent.at(-1)?.body).toEqual({ customerRelationId: 'r1', status: true }));
});
