/*
 * Calls Vue's error handler by hand on an empty app and checks which errors are reported and which
 * the store mends. Only `reportFailure` is replaced, so the errors pass through the real code
 * before it. The mocked `dispatch` plays the store, and what it resolves to decides whether a lost
 * dish counts as mended.
 */
import { createApp } from 'vue';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppError } from '@/domain/errors/appError';
import type { Store } from '@/store/core';
import { reportFailure } from './failures';
import { handleViewErrors } from './viewErrors';

vi.mock('./failures', async (original) => ({ ...(await original<object>()), reportFailure: vi.fn() }));

const dispatch = vi.fn();
beforeEach(() => void vi.clearAllMocks());

describe('an error in a screen', () => {
  const fail = (error: unknown) => {
    const app = createApp({});
    handleViewErrors(app, { dispatch } as unknown as Store);
    // The handler's promise is dropped here. What it does before its first `await` is done when
    // this returns; the rest is not.
    app.config.errorHandler!(error, null, 'render function');
  };

  it('is reported with its origin', () => {
    fail(new Error('broken'));
    expect(reportFailure).toHaveBeenCalledWith(expect.objectContaining({ description: 'render function' }));
  });

  it.each([
    [true, 0],
    [false, 1],
  ])('about a dish that is gone is mended by taking it out of the basket (found: %s)', async (wasFound, reports) => {
    dispatch.mockResolvedValueOnce(wasFound);
    fail(new AppError('ProductIsUndefinedError'));
    // The handler waits for the store's answer before it decides about a report, so the test lets
    // a whole timer turn pass first.
    await new Promise((resolve) => setTimeout(resolve));
    expect(dispatch.mock.calls).toEqual([['REMOVE_LOST_PRODUCTS']]);
    expect(reportFailure).toHaveBeenCalledTimes(reports);
  });

  it('about a product that is gone leaves the basket alone in the back office', () => {
    history.replaceState(null, '', '/admin/orders');
    fail(new AppError('ProductIsUndefinedError'));
    // Put back before the expectations, so that a failing one does not leave the admin address to
    // later tests.
    history.replaceState(null, '', '/');
    expect(dispatch).not.toHaveBeenCalled();
    expect(reportFailure).toHaveBeenCalledOnce();
  });
});
