/*
 * Shows the gt3 landing page as a kiosk and checks when its start tiles are offered and enabled:
 * during checks for a new build, outside opening hours and without a printer. `open` sets up a
 * store whose server answers can be swapped between checks, then mounts the page. Two clocks
 * matter: `appClock` holds the shop's time of day, while faked timers drive the waiting and the
 * polling. The kiosk's host is replaced by a mock whose answers the tests give themselves.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { appClock } from '@/domain/time/appClock';
import { TimeBox } from '@/domain/time/timeBox';
import { refused } from '@/services/fakeServer';
import { openStore, shopRecord, startupData } from '@/store/testStore';
import { settled, showScreen } from '../../shared/pages/testScreen';
import LandingPage from './LandingPage-gt3.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk', SHOP_NUMBER: '12' }));
/**
 * Hoisted because the mock's factory below runs before the ordinary constants of this file exist.
 */
const host = vi.hoisted(() => ({
  askKioskHost: vi.fn<(type: string) => void>(),
  answer: undefined as ((answer: { status: unknown }) => void) | undefined,
}));
vi.mock('@/platform/kioskHost', () => ({
  askKioskHost: host.askKioskHost,
  // Keeps the handler that the page registers, so that a test can answer in the host's place
  // whenever it likes.
  onKioskHostAnswer: (_type: string, take: typeof host.answer) => void (host.answer = take),
}));

const reload = vi.fn();
beforeEach(() => {
  localStorage.clear();
  vi.clearAllMocks();
  // Date isn't faked; the shop's time is set through `appClock`. Advancing these timers therefore
  // doesn't move the opening hours.
  vi.useFakeTimers({ toFake: ['setTimeout', 'setInterval', 'clearTimeout', 'clearInterval'] });
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  setTime('12:00');
  // Vitest runs a function returned from `beforeEach` after the test, which gives timers and clock
  // back.
  return () => {
    vi.useRealTimers();
    appClock.resetDate();
  };
});

/** On a Monday, in the shop's zone. */
const setTime = (time: string) =>
  appClock.setDate(TimeBox.fromDateTimeString('2027-03-01', time, 'Europe/Copenhagen').unix().exec());

/**
 * The shop's number 12 is the same as `SHOP_NUMBER` above.
 */
const shopOf = (fields: object = {}) =>
  shopRecord('1', { deliveryMethods: ['TAKE_OUT', 'EAT_IN'], foreignShopId: { onlinePosShopId: '12' }, ...fields });
/**
 * The restart flag is null in all answers, and a null flag never asks for a restart, so any reload
 * comes from a changed build.
 */
const answer = (build: string) => ({
  version: { success: true, data: { GIT_COMMIT_SHOP: build, DEPLOY_TIME: '' } },
  kioskRemoteRestartFlag: { success: true, data: null },
});

/** A kiosk whose server answers as `server` says at that time. */
async function open(
  server: { version?: unknown; log?: unknown },
  chosen: ReturnType<typeof shopOf>,
  checksEveryMs: number | null = 60_000,
) {
  const data = startupData();
  data.serverData.tenantSettings.deployVersionIntervalTimer = checksEveryMs;
  const { store, sent } = await openStore(
    {
      'GET /api/version': () => server.version,
      'POST /api/clientlogging': {},
      'POST /api/logger': () => server.log ?? {},
    },
    data,
  );
  store.commit('SET_GLOBAL_SELECTED_SHOP', chosen);
  const { origin, href } = location;
  // The real `reload` can't be spied on in a simulated browser, so the whole object is replaced,
  // keeping the address parts.
  vi.stubGlobal('location', { origin, href, reload });
  const screen = await showScreen(LandingPage, store);
  // Length and values say different things: the length is how many tiles are offered, each value
  // whether that tile can be pressed.
  const tiles = () => screen.page.findAll<HTMLButtonElement>('.start-choice').map(({ element }) => !element.disabled);
  const nextCheck = async () => {
    // As long as the default polling period, so one call brings the next check.
    await vi.advanceTimersByTimeAsync(60_000);
    await settled();
  };
  return { ...screen, store, sent, tiles, nextCheck };
}

it('is ready for customers although the first check fails, and goes on checking', async () => {
  const server = { version: refused(500) as unknown };
  const { store, tiles, nextCheck } = await open(server, shopOf());
  // The failure is caught within the check, which marks the page as ready again and then starts
  // the timer for further checks.
  expect(tiles()).toEqual([true, true]);
  expect(store.getters.getUserData).toMatchObject({ name: 'kiosk', tel: '' });
  expect(host.askKioskHost.mock.calls).toEqual([['CHECK_IF_PRINTER_AVAILABLE']]);
  server.version = answer('a');
  await nextCheck();
  expect(store.getters.latestVersion?.commitHash).toBe('a');
});

it('waits for no log where it looks for no new builds', async () => {
  // With no period there is no check, only a log. This one never completes, so awaiting it would
  // keep the printer from being asked.
  const { store } = await open({ log: new Promise(() => undefined) }, shopOf(), null);
  expect(store.getters.getUserData).toMatchObject({ name: 'kiosk' });
  expect(host.askKioskHost).toHaveBeenCalledOnce();
});

it('waits ten seconds for a server that says nothing', async () => {
  const { tiles } = await open({ version: new Promise(() => undefined) }, shopOf());
  expect(tiles()).toEqual([false, false]);
  // The check is a race between the server and a delay of 10,000 ms; the delay wins and the tiles
  // are enabled.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(tiles()).toEqual([true, true]);
});

it('loads a new build only while nobody orders', async () => {
  const server = { version: answer('a') };
  const { page, nextCheck } = await open(server, shopOf());
  // The first check had no build to compare with, and the second finds 'a' again, so neither
  // reloads. Then 'b' differs from the 'a' that was stored.
  await nextCheck();
  expect(reload).not.toHaveBeenCalled();
  server.version = answer('b');
  await nextCheck();
  expect(reload).toHaveBeenCalledOnce();
  // Leaving the landing page means that somebody orders; 'c' is newer than 'b' and still must not
  // reload.
  page.unmount();
  server.version = answer('c');
  await nextCheck();
  expect(reload).toHaveBeenCalledOnce();
});

it('takes orders only while the shop can still make them', async () => {
  setTime('21:30');
  const { tiles } = await open(
    { version: answer('a') },
    shopOf({ openingHoursByWeekDay: [{ Monday: { opens: '10:00', closes: '22:00' } }] }),
  );
  expect(tiles()).toHaveLength(2);
  for (const [time, count] of [
    ['22:05', 0],
    ['09:30', 0],
    ['10:05', 2],
  ] as const) {
    // Moves the shop's clock alone. The 30 seconds of timers after it give the page the chance to
    // notice.
    setTime(time);
    await vi.advanceTimersByTimeAsync(30_000);
    expect(tiles(), time).toHaveLength(count);
  }
});

// Case doesn't matter: 'True' is lowered before it is compared. Text that can't be parsed changes
// nothing, so the printer keeps its initial state of working.
it.each([
  ['{"Response":"FALSE"}', false],
  ['{"Response":""}', false],
  ['{"Response":"True"}', true],
  ['no JSON', true],
])('takes %s for a printer that works: %s', async (status, works) => {
  const { tiles, page } = await open({ version: answer('a') }, shopOf());
  host.answer!({ status });
  await settled();
  expect(tiles()).toHaveLength(works ? 2 : 0);
  expect(page.findAll('.start-note button')).toHaveLength(works ? 0 : 1);
});
