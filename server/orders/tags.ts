/** The order tags that the server gives: they name a redeemed voucher, a membership or an employee's benefit. */
import type { OrderPayload, OrderTag } from '@/domain/records/order';
import type { Customer } from '../caller';
import type { StoredOrder } from '../data';
import { createMemberships } from '../memberships';
import type { Storage } from '../storage';

/**
 * The keys must match the level of a benefit and the level cut from a membership's plan name,
 * capitals included.
 */
const planNumbers: Record<string, number> = { Employee: 6843954, Basic: 6807487, Premium: 6807489, Exclusive: 6807490 };

/**
 * Joins name and values with a comma and a space: tag('FirstMeal', true) gives (FirstMeal, true).
 */
const tag = (name: string, ...values: unknown[]): OrderTag => `(${[name, ...values].join(', ')})`;

const membershipTags = (level: string, freeMeal: boolean): OrderTag[] => [
  tag('Membership', level),
  tag('ProductId', planNumbers[level] ?? ''),
  tag('CustomerId', 1),
  tag('FirstMeal', freeMeal),
];

/**
 * Compares the whole text of the tag, so a change to how tag writes it would no longer find the
 * free meal in orders that are already stored.
 */
export const bringsFreeMeal = ({ orderTags }: Pick<StoredOrder, 'orderTags'>): boolean =>
  orderTags.includes(tag('FirstMeal', true));

export const voucherTag = (voucher: { voucherCode: string; voucherId: string; name: string }): OrderTag =>
  tag('Voucher', voucher.voucherCode, voucher.voucherId, voucher.name);

/**
 * A benefit goes before a membership and the two are never combined; the vouchers' tags follow in
 * either case.
 */
export function orderTagsOf(
  storage: Storage,
  tenantId: number,
  payload: Pick<OrderPayload, 'redeemedVouchers' | 'subscriptionEnabled' | 'devazuzezuOtp'>,
  { customer, beingPaid }: { customer?: Customer | undefined; beingPaid: readonly StoredOrder[] },
): OrderTag[] {
  // An id that no stored voucher has is passed over without an error.
  const vouchers = (payload.redeemedVouchers ?? []).flatMap((id) => {
    const voucher = storage.records('vouchers', tenantId).get(id);
    return voucher ? [voucherTag(voucher)] : [];
  });
  const benefitCode = payload.devazuzezuOtp;
  const benefit = benefitCode && storage.records('benefits', tenantId).get(benefitCode);
  const freeMeal = hasFreeMeal(storage, { tenantId, benefitCode, customer }, beingPaid);
  if (benefit) return [...membershipTags(benefit.level, freeMeal), ...vouchers];

  // The order must ask for the membership, the customer must be known and a membership must be
  // found. If one of these fails, only the voucher tags are given.
  const { subscriptionDetails: membership } =
    (payload.subscriptionEnabled && customer && createMemberships(storage).find(tenantId, customer)) || {};
  if (!membership || ['cancelled', 'paused'].includes(membership.statusText)) return vouchers;
  // Takes what follows the brand in the plan's name, so that a plan ending in Premium gives the
  // level Premium.
  const level = membership.subscriptionPlanName?.split('VorlenPLUS ')[1] ?? '';
  return [...membershipTags(level, freeMeal), ...vouchers];
}

/**
 * What tells whose free meal it is, both for a stored order and for one that is still being put
 * together.
 */
type Eater = Pick<StoredOrder, 'tenantId' | 'benefitCode' | 'customer'>;

/** Whether the free meal of a benefit or a membership is left. An order that is being paid may be about to bring it. */
export function hasFreeMeal(
  storage: Storage,
  { tenantId, benefitCode = '', customer }: Eater,
  beingPaid: readonly StoredOrder[],
): boolean {
  const benefit = storage.records('benefits', tenantId).get(benefitCode);
  const membership = storage.records('memberships', tenantId).get(customer?.email ?? '');
  // A benefit that is found decides alone: once its meal is eaten, that of a membership does not
  // step in.
  const isLeft = benefit ? benefit.freeMeal : membership?.subscriptionDetails?.reference?.freeMeal;
  const isSame = (other: Eater) =>
    benefit ? other.benefitCode === benefitCode : other.customer?.email === customer?.email;
  // An unpaid order tagged with the free meal already holds it. If the same benefit code or email
  // sends a second order meanwhile, that one gets none, so the meal is not given twice.
  return Boolean(isLeft) && !beingPaid.some((order) => bringsFreeMeal(order) && isSame(order));
}

/** The free meal of a benefit or a membership is eaten once. */
export function setFreeMeal(
  storage: Storage,
  { tenantId, benefitCode = '', customer }: StoredOrder,
  { freeMeal }: { freeMeal: boolean },
): void {
  const benefits = storage.records('benefits', tenantId);
  // If the code belongs to a stored benefit, the work ends here and the membership keeps its own
  // meal.
  if (benefits.patch(benefitCode, { freeMeal })) return;
  const memberships = storage.records('memberships', tenantId);
  const { subscriptionDetails: details } = memberships.get(customer?.email ?? '') ?? {};
  if (!customer || !details) return;
  // Only freeMeal changes. The other details are copied along because the patch hands over
  // subscriptionDetails as a whole.
  const reference = { ...details.reference, freeMeal };
  memberships.patch(customer.email, { subscriptionDetails: { ...details, reference } });
}
