import { expect, it } from 'vitest';
import type { Store } from '@/store/core';
import { addMembershipTags } from './membershipTags';

/** A signed-in customer comes to the basket again and again. */
async function visit(times: number, statusText: string): Promise<string[]> {
  const getters = {
    applicationUserLoggedIn: true,
    featureToggles: { enableSubscription: true },
    cartOrderTags: ['(Voucher, summer)'],
    subscriptionDetails: { statusText: 'active', subscriptionPlanName: 'VorlenPLUS Basic' },
  };
  const dispatch = async (type: string, payload?: { orderTags: string[] }) => {
    if (type === 'SET_CART_ORDER_TAGS') getters.cartOrderTags = payload!.orderTags;
  };
  for (let count = 0; count < times; count += 1) {
    if (count === times - 1) getters.subscriptionDetails.statusText = statusText;
    await addMembershipTags({ dispatch, getters } as unknown as Store);
  }
  return getters.cartOrderTags.map((tag) => tag.slice(1).split(',')[0]!);
}

it('takes a membership away again once it is paused, and keeps the voucher', async () => {
  const once = ['Membership', 'ProductId', 'CustomerId', 'FirstMeal', 'Voucher'];
  expect(await visit(3, 'active')).toEqual(once);
  expect(await visit(3, 'paused')).toEqual(['Voucher']);
});
