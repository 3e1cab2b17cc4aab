import { i18n } from '@/services/i18n';
import type { TextKey } from '@/services/i18n';
import type { Store } from '@/store/core';
import { hasNoAnswer } from '../payment/useSendingOrder';

/** Nobody can tell whether the membership was changed: neither the change nor the look at it was answered. */
export class UnknownOutcome extends Error {}

/** The answer to a change may be lost on its way. Fails only after a look at the membership: it may have been changed. */
export async function changeMembership(
  { dispatch }: Store,
  { change, isChanged }: { change: () => Promise<unknown>; isChanged: () => boolean },
): Promise<void> {
  try {
    await change();
  } catch (failure) {
    await dispatch('GATHER_USER_DATA').catch(() => {
      throw hasNoAnswer(failure) ? new UnknownOutcome('The membership may have been changed.') : failure;
    });
    if (!isChanged()) throw failure;
  }
}

/** What the customer reads of a change that has failed in a way of its own. */
export const failureText = (failure: unknown, key: TextKey): string =>
  i18n.t(failure instanceof UnknownOutcome ? 'shopComponents.gt2.subscriptions.common.unknown' : key);
