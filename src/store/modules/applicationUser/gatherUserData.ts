import type { ActionContext } from '../../core';
import { orderInHand } from '../../orderInHand';

/** Reads the customer's membership, then chooses the marketing cards anew. */
export async function gatherUserData(context: ActionContext): Promise<void> {
  const idToken = context.getters.applicationUserIdpToken;
  if (idToken) await readMembership(context, idToken);
  void context.dispatch('GATHER_EVALUATION_TAG_DATA');
}

async function readMembership({ commit, getters }: ActionContext, idToken: string): Promise<void> {
  const [{ subscriptionService }, { subscriptionDetailsService }] = await Promise.all([
    import('@/services/subscriptionService'),
    import('@/services/subscriptionDetailsService'),
  ]);
  const isMember = (await subscriptionService.subscriptionExists(idToken))?.userIsSubscriptionCustomer;
  const details = isMember ? await subscriptionDetailsService.getDetails(idToken) : undefined;
  if (!details || details.status === 404) {
    // What was known of a membership that has ended would still lower the basket's price.
    commit('GATHER_USER_DATA', null);
    return commit('CUSTOMER_INITIALIZATION_REQUIRED', false);
  }
  commit('GATHER_USER_DATA', details);
  // Who has said for whom the order is knows better.
  if (!getters.cartUserDataSubmitted && getters.getUserData.typedFor !== orderInHand(getters)) {
    commit('USER_DATA_SET', { email: details.email, name: details.fullName, tel: details.phone });
  }
  if (details.subscriptionDetails) commit('CUSTOMER_INITIALIZATION_REQUIRED', true);
}
