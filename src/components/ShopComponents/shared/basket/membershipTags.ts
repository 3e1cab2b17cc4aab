import { watch } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { OrderTag } from '@/domain/records/order';
import type { SubscriptionCustomerDetails } from '@/domain/records/person';
import type { Store } from '@/store/core';
import { renewSignIn } from '../account/renewSignIn';

type Membership = NonNullable<SubscriptionCustomerDetails['subscriptionDetails']>;

const planPrefix = 'VorlenPLUS ';
const productNumbers: Record<string, number> = {
  Employee: 6843954,
  Basic: 6807487,
  Premium: 6807489,
  Exclusive: 6807490,
};

/** What tells the price rules and the till of a membership; nothing while it is paused or after its end. */
export function getSubscriptionOrderTags(membership?: Membership): OrderTag[] {
  if (!membership || ['cancelled', 'paused'].includes(membership.statusText)) return [];
  const level = membership.subscriptionPlanName?.split(planPrefix)[1] ?? '';
  return [
    `(Membership, ${level})`,
    `(ProductId, ${productNumbers[level] ?? ''})`,
    '(CustomerId, 1)',
    `(FirstMeal, ${Boolean(membership.reference?.freeMeal)})`,
  ];
}

const isMembershipTag = (tag: OrderTag): boolean => /^\((Membership|ProductId|CustomerId|FirstMeal),/.test(tag);

/**
 * Puts the signed-in customer's membership before the basket's own tags, in place of what an earlier visit has put
 * there. A partner's benefit brings such tags, too: they stay.
 */
export async function addMembershipTags(store: Store): Promise<void> {
  const { dispatch, getters } = store;
  if (!getters.applicationUserLoggedIn || !getters.featureToggles['enableSubscription']) return;
  await renewSignIn(store);
  await dispatch('GATHER_USER_DATA');
  await putTags(store);
}

/** The customer may pause or change the membership in another tab, while the basket shows its price here. */
export const followMembership = (store: Store): void =>
  void watch(
    () => getSubscriptionOrderTags(store.getters.subscriptionDetails).join(),
    () => putTags(store),
  );

async function putTags({ dispatch, getters }: Store): Promise<void> {
  const hasBenefit = Boolean(appconfig.getDevazuZezuOtp());
  const others = (getters.cartOrderTags ?? []).filter((tag) => hasBenefit || !isMembershipTag(tag));
  await dispatch('SET_CART_ORDER_TAGS', {
    orderTags: [...getSubscriptionOrderTags(getters.subscriptionDetails), ...others],
  });
}
