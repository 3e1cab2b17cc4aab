/*
 * Checks what the customer is told about a campaign code. `redeem` opens a store with a faked
 * server answer, puts one dish into the basket and applies a voucher code. The cases then read the
 * outcome, which depends on both.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { effectScope, nextTick } from 'vue';
import { refused } from '@/services/fakeServer';
import { choose, openStore, startupData } from '@/store/testStore';
import type { Store } from '@/store/core';
import { useCampaignCode } from './useCampaignCode';

// Hoisted above the imports, so that modules that read these globals while they load find them
// set.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));
let store: Store;
vi.mock('@/store/core', async (original) => ({ ...(await original<object>()), useStore: () => store }));
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

async function redeem(dish: string, answer: unknown) {
  const data = startupData();
  // 15 off a burger, and only with v1. A basket of cola costs the same with and without the
  // voucher, hence `withoutEffect`.
  data.priceRules = [
    {
      id: 1,
      orderingDatePattern: ['*-*-*'],
      productPattern: ['burger'],
      discountType: 'simpleDiscountFixedAmount',
      discountValue: 15,
      voucherPattern: ['v1'],
      options: {},
    } as never,
  ];
  ({ store } = await openStore({ 'GET /api/vouchers-verify': answer }, data));
  store.commit('ADD_TO_CART', { productSelection: choose(dish) });
  const campaign = effectScope().run(useCampaignCode)!;
  campaign.code.value = 'HEJ15';
  await campaign.apply();
  return campaign;
}

it.each([
  ['accepted', 'burger', { voucherId: 'v1' }],
  ['withoutEffect', 'cola', { voucherId: 'v1' }],
  ['refused', 'burger', refused(400, { message: 'expired-voucher' })],
  ['beingUsed', 'burger', refused(400, { message: 'voucher-being-used' })],
])('tells that a code is %s', async (outcome, dish, answer) => {
  expect((await redeem(dish, answer)).outcome.value).toBe(outcome);
});

// The outcome is computed from the basket's price, so the burger changes it at once. A watcher
// empties the field, which takes a tick.
it('follows the basket, and asks for another code once this one has left the order', async () => {
  const { code, outcome } = await redeem('cola', { voucherId: 'v1' });
  store.commit('ADD_TO_CART', { productSelection: choose('burger') });
  expect(outcome.value).toBe('accepted');
  store.commit('CLEAR_VOUCHERS_FROM_ORDER');
  await nextTick();
  expect([code.value, outcome.value]).toEqual(['', undefined]);
});
