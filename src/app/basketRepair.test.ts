/*
 * Runs the removal of expired selections against a bare object of getters and a mocked dispatch.
 */
import { expect, it, vi } from 'vitest';
import type { Store } from '@/store/core';
import { removeExpiredSelections } from './basketRepair';

it('takes expired gifts out of the basket, with one message', async () => {
  const minute = 60_000;
  const dispatch = vi.fn();
  const getters = {
    selections: [
      { productSelectionId: 'gift', expiration: { expirationTime: Date.now() - minute } },
      { productSelectionId: 'prize', expiration: { expirationTime: Date.now() - minute } },
      { productSelectionId: 'fresh', expiration: { expirationTime: Date.now() + minute } },
      { productSelectionId: 'burger' },
    ],
  };
  await removeExpiredSelections({ getters, dispatch } as unknown as Store);
  // The whole list of calls is compared, order included: the message comes once and first, then
  // one removal for each expired gift. The selection with a minute left and the one without an
  // expiration stay.
  expect(dispatch.mock.calls).toEqual([
    ['ADD_SELECTION_EXPIRED_MESSAGE'],
    ['REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET', 'gift'],
    ['REMOVE_FROM_CART_WITHOUT_CHECKOUT_RESET', 'prize'],
  ]);
});
