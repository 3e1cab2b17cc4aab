import type { PersonData } from '@/domain/records/person';
import type { SubscriptionPaymentPage } from '@/services/subscriptionService';
import type { StoreGetters } from '@/store/core';
import { phone } from '@/platform/phone';
import { leavePage } from '../pages/leavePage';
import { payInAppWindow } from '../payment/payInAppWindow';
import { secureAddress } from '../payment/returnAddress';

/** What the server calls the states of a membership. */
export const SubscriptionStatus = Object.freeze({
  active: 'active',
  renewing: 'renewing',
  grace: 'grace',
  expired: 'expired',
  cancelled: 'cancelled',
  draft: 'draft',
  pendingEnding: 'pendingEnding',
  ended: 'ended',
  paused: 'paused',
});

/** From midnight of the birthday on. Who was born on 29 February may have to wait for 1 March. */
export function isAtLeast18(day: number | string, month: number | string, year: number | string): boolean {
  const [y, m, d] = [year, month, day].map((part) => parseInt(String(part), 10)) as [number, number, number];
  return new Date(2000, 0).setFullYear(y + 18, m - 1, d) <= Date.now();
}

/** Memberships are for grown-ups. Of whom we know nothing, we assume the best; a missing birth date is no proof. */
export function isOldEnough(person?: PersonData): boolean {
  if (!person) return true;
  // The stored time is midnight in Greenwich: read as a moment, it is the day before west of there.
  const [year = '', month = '', day = ''] = (person.dateOfBirth ?? '').split('T')[0]!.split('-');
  return isAtLeast18(day, month, year);
}

export const isMember = ({ applicationUserLoggedIn, customerExists, subscriptionDetails }: StoreGetters): boolean =>
  Boolean(applicationUserLoggedIn && customerExists && subscriptionDetails);

interface CardPageVisit {
  /** Paths of our own pages, to which the provider sends the customer back. */
  returnsTo: readonly string[];
  /** Of the window in the phone app. */
  hasToolbar?: boolean;
}

/**
 * Leads to the page where the customer registers a card. Completes when they are back, or may press again; fails when
 * there is no such page.
 */
export async function openHostedPaymentPage(
  { paymentDetails }: Partial<SubscriptionPaymentPage>,
  { returnsTo, hasToolbar = true }: CardPageVisit,
): Promise<void> {
  if (!paymentDetails?.hostedPaymentPageUrl) throw new Error('The server names no page for the card.');
  const address = secureAddress(paymentDetails.hostedPaymentPageUrl);
  await (phone.present ? payInAppWindow(address, { returnsTo, hasToolbar }) : leavePage(address));
}
