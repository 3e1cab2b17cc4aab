/*
 * Checks what happens when the server refuses a code because its voucher is being used already:
 * the question to staff decides whether the voucher is redeemed or an error is shown. A fake
 * server gives the refusal, and the test answers the question as staff would.
 */
import { expect, it, vi } from 'vitest';
import { refused } from '@/services/fakeServer';
import type { Store } from '@/store/core';
import { openStore } from '@/store/testStore';
import { openQuestion } from '../kit/messages/useConfirm';
import { useOrderCode } from './useOrderCode';

// Runs before the imports, so modules that read these globals while loading find them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 2, CHANNEL_ALIAS: 'browser' }));
let store: Store;
// Only `useStore` is replaced. It reads `store` when called, so each case can open its own store
// first.
vi.mock('@/store/core', async (original) => ({ ...(await original<object>()), useStore: () => store }));

it.each([
  ['takes the code of a customer who could not pay online', true, 'v1', ''],
  ['leaves a code to whoever is paying with it', false, undefined, 'Koden er ved at blive brugt i en anden ordre.'],
])('%s', async (_, isOwn, redeemed, told) => {
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  const refusal = { errorCode: 'VoucherRefused', message: 'voucher-being-used', data: { voucherId: 'v1' } };
  ({ store } = await openStore({ 'GET /api/vouchers-verify': refused(400, refusal) }));
  const voucher = vi.fn();
  const { apply, errorMessage, promoCode } = useOrderCode({ employeeNumber: vi.fn(), voucher });
  promoCode.value = 'HEJ15';
  // Not awaited yet: it can't finish until the question below has been answered.
  const isChecked = apply();
  // While no question is open the access throws, and `waitFor` tries again.
  await vi.waitFor(() => openQuestion.value!.answer(isOwn));
  await isChecked;
  expect(voucher.mock.calls).toEqual(redeemed ? [[redeemed]] : []);
  expect(errorMessage.value.startsWith(told)).toBe(true);
});
