/*
 * Tests three things around the start of the app: expired selections leaving the basket, the
 * handler for errors in screens, and the social tags on a phone. The store is a stub whose
 * `dispatch` is a shared mock, so the tests read what was asked of the store from its calls and
 * their order. Reports of failures are mocked and counted in the same way.
 */
import { createApp } from 'vue';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { AppError } from '@/domain/errors/appError';
import { fakePhone } from '@/platform/phone/fakePhone';
import type { Store } from '@/store/core';
import { reportFailure } from './failures';
import { loadSocialTags } from './phone/socialTags';
import { handleViewErrors, removeExpiredSelections } from './start';

// Importing the start code would otherwise bring in the real store.
vi.mock('@/store', () => ({ getStore: vi.fn() }));
// The rest of the module stays real; just the reporting is replaced.
vi.mock('./failures', async (original) => ({ ...(await original<object>()), reportFailure: vi.fn() }));

const dispatch = vi.fn();
/**
 * Holds no more than these tests read: the basket's selections and dispatch.
 */
const storeWith = (selections: object[] = []) => ({ getters: { selections }, dispatch }) as unknown as Store;
beforeEach(() => {
  vi.clearAllMocks();
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

// Two of the four are a minute past their time. The message comes once and before the removals,
// while the gift with a minute left and the burger without an expiration stay.
it('takes expired gifts out of the basket, with one message', async () => {
  const minute = 60_000;
  await removeExpiredSelections(
    storeWith([
      { productSelectionId: 'gift', expiration: { expirationTime: Date.now() - minute } },
      { productSelectionId: 'prize', expiration: { expirationTime: Date.now() - minute } },
      { productSelectionId: 'fresh', expiration: { expirationTime: Date.now() + minute } },
      { productSelectionId: 'burger' },
    ]),
  );
  expect(dispatch.mock.calls).toEqual([
    ['ADD_SELECTION_EXPIRED_MESSAGE'],
    ['REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET', 'gift'],
    ['REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET', 'prize'],
  ]);
});

describe('an error in a screen', () => {
  // Calls the installed handler directly, as Vue would, so no component has to be mounted and
  // break.
  const fail = (error: unknown, store = storeWith()) => {
    const app = createApp({});
    handleViewErrors(app, store);
    app.config.errorHandler!(error, null, 'render function');
  };

  it('is reported with its origin', () => {
    fail(new Error('broken'));
    // Vue's third argument, the place where the error arose, must arrive as the description.
    expect(reportFailure).toHaveBeenCalledWith(expect.objectContaining({ description: 'render function' }));
  });

  // When the store finds and removes a lost dish, the error is mended and not reported. When it
  // finds none, the cause lies elsewhere and one report follows.
  it.each([
    [true, 0],
    [false, 1],
  ])('about a dish that is gone is mended by taking it out of the basket (found: %s)', async (wasFound, reports) => {
    dispatch.mockResolvedValueOnce(wasFound);
    fail(new AppError('ProductIsUndefinedError'));
    // The handler doesn't wait for dispatch, so a timer lets its promises settle before the
    // reports are counted.
    await new Promise((resolve) => setTimeout(resolve));
    expect(dispatch.mock.calls).toEqual([['REMOVE_LOST_PRODUCTS']]);
    expect(reportFailure).toHaveBeenCalledTimes(reports);
  });

  it('about a product that is gone leaves the basket alone in the back office', () => {
    // The same error as above, told apart by the address alone.
    history.replaceState(null, '', '/admin/orders');
    fail(new AppError('ProductIsUndefinedError'));
    // Put back before the checks, so that a failing one doesn't leave later tests in the back
    // office.
    history.replaceState(null, '', '/');
    expect(dispatch).not.toHaveBeenCalled();
    expect(reportFailure).toHaveBeenCalledOnce();
  });
});

describe('the social tags in the phone app', () => {
  const load = vi.fn();
  beforeEach(() => {
    // Forgets an earlier question, so that `request` is asked anew in the next test.
    localStorage.clear();
    window.loadThirdPartyScript = load;
  });
  afterEach(() => {
    delete window.loadThirdPartyScript;
  });
  const tracking = (answer: 'authorized' | 'denied', trackingLimited: boolean) => ({
    request: vi.fn(async () => answer),
    state: vi.fn(async () => ({ trackingLimited })),
  });

  // The last case allows tracking when asked but is limited by the device, which decides.
  it.each([
    ['load on Android', 'android', undefined, 2],
    ['load for a user who allows it', 'ios', tracking('authorized', false), 2],
    ['stay away from a user who declines', 'ios', tracking('denied', false), 0],
    ['stay away while the device limits tracking', 'ios', tracking('authorized', true), 0],
  ])('%s', async (_what, platformId, plugin, count) => {
    fakePhone({ platformId, tracking: plugin });
    await loadSocialTags();
    expect(load).toHaveBeenCalledTimes(count);
  });

  it('ask once', async () => {
    const plugin = tracking('authorized', false);
    fakePhone({ tracking: plugin });
    await loadSocialTags();
    await loadSocialTags();
    // Both runs share one localStorage, and the first has marked the question as asked.
    expect(plugin.request).toHaveBeenCalledTimes(1);
  });
});
