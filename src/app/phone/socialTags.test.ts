/*
 * Checks when loadSocialTags calls the page's script loader, here a mock on window, and how often
 * it asks the user. Platform and tracking plugin come from a fake phone.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { fakePhone } from '@/platform/phone/fakePhone';
import { loadSocialTags } from './socialTags';

describe('the social tags in the phone app', () => {
  const load = vi.fn();
  beforeEach(() => {
    // The mark that the user was asked lives here, and would keep the next test from asking.
    localStorage.clear();
    vi.spyOn(console, 'log').mockImplementation(() => undefined);
    load.mockClear();
    window.loadThirdPartyScript = load;
  });
  afterEach(() => {
    delete window.loadThirdPartyScript;
  });
  // The answer to the question and the device's own state are set apart, because loading on iOS
  // needs both to agree.
  const tracking = (answer: 'authorized' | 'denied', { trackingLimited }: { trackingLimited: boolean }) => ({
    request: vi.fn(async () => answer),
    state: vi.fn(async () => ({ trackingLimited })),
  });

  // Two calls mean both tags, the SDK and the pixel; there is no case with just one.
  it.each([
    ['load on Android', 'android', undefined, 2],
    ['load for a user who allows it', 'ios', tracking('authorized', { trackingLimited: false }), 2],
    ['stay away from a user who declines', 'ios', tracking('denied', { trackingLimited: false }), 0],
    ['stay away while the device limits tracking', 'ios', tracking('authorized', { trackingLimited: true }), 0],
  ])('%s', async (_what, platformId, plugin, count) => {
    fakePhone({ platformId, tracking: plugin });
    await loadSocialTags();
    expect(load).toHaveBeenCalledTimes(count);
  });

  it('ask once', async () => {
    const plugin = tracking('authorized', { trackingLimited: false });
    fakePhone({ tracking: plugin });
    await loadSocialTags();
    await loadSocialTags();
    // The second run finds the mark and reads the device's state alone.
    expect(plugin.request).toHaveBeenCalledTimes(1);
  });
});
