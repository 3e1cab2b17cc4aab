/*
 * Checks how an installed version is weighed against the server's minimum, and where the route
 * guards send an outdated app. Server data and store are mocks, and `fakePhone` supplies the
 * installed version; without it the page counts as running in a browser.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { NavigationGuard } from 'vue-router';
import { fakePhone } from '@/platform/phone/fakePhone';
import { checkObsoleteVersion, compareVersions, promptAppUpdate } from './appVersion';
import { pendingOrderPageGuard, updatePromptGuard, versionAndPendingGuard, versionGuard } from './guards';

/**
 * Vitest lifts `vi.mock` above the imports, so what its factories use must be hoisted too.
 */
const getServerData = vi.hoisted(() => vi.fn());
vi.mock('@/services/serverDataService', () => ({ serverDataService: { getServerData } }));
const { commit, getters } = vi.hoisted(() => ({ commit: vi.fn(), getters: { hasPendingOrder: false } }));
vi.mock('@/store', () => ({ getStore: async () => ({ commit, getters }) }));

const allow = (ios: string | undefined) =>
  getServerData.mockResolvedValue({ tenantSettings: { minimumMobileVersion: { ios } } });
beforeEach(() => {
  getServerData.mockReset();
  // Above the 2.3.0 of the outdated app below; `fakePhone` reports iOS unless told otherwise.
  allow('2.10.0');
  getters.hasPendingOrder = false;
});

// Parts compare as numbers: 10 is above 3, though as text "2.10.0" would sort before "2.3.0". A
// missing last part equals 0.
it.each([
  ['2.10.0', '2.3.0', 1],
  ['2.3', '2.3.0', 0],
  ['2.3.0', '3', -1],
])('compares %s with %s', (one, other, sign) => expect(Math.sign(compareVersions(one, other))).toBe(sign));

it('asks nothing in a browser', async () => {
  expect(await checkObsoleteVersion()).toBe(false);
  await promptAppUpdate();
  expect(getServerData).not.toHaveBeenCalled();
});

describe('an outdated phone app', () => {
  const run = (guard: unknown) => (guard as () => ReturnType<NavigationGuard>)();
  beforeEach(() => void fakePhone({ version: '2.3.0' }));

  // The last two rows share the pending order; the guard alone decides between that order and the
  // update page.
  it.each([
    ['opens no page', versionGuard, false, '/obsolete-version'],
    ['still shows a pending order', versionAndPendingGuard, true, '/pending-order'],
    ['does not show its page', pendingOrderPageGuard, true, '/obsolete-version'],
  ])('%s', async (_what, guard, hasPendingOrder, target) => {
    getters.hasPendingOrder = hasPendingOrder;
    expect(await run(guard)).toBe(target);
  });

  it('reads what staff have written with the new minimum', async () => {
    const serverData = { tenantSettings: { minimumMobileVersion: { ios: '2.4.0' }, iOsUpdateBodyText: 'App Store' } };
    getServerData.mockResolvedValue(serverData);
    await run(versionGuard);
    expect(commit).toHaveBeenCalledWith('SET_SERVER_DATA', serverData);
  });

  it('goes on when the server names no minimum or does not answer', async () => {
    allow(undefined);
    expect(await run(versionGuard)).toBe(true);
    // A rejection must not reach the router, or a server that is down would block every page
    // behind these guards.
    getServerData.mockRejectedValue(new Error('down'));
    expect(await run(versionGuard)).toBe(true);
    expect(await run(updatePromptGuard)).toBe(true);
  });
});
