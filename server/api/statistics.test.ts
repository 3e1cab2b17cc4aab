/*
 * Checks through real requests that the two sales reports agree with each other and with the
 * orders behind them. One server with seeded data and a clock stopped at a fixed noon serves both
 * tests. The first compares whole reports of tenant 3; the second signs in at tenant 100, places
 * the same order with and without a benefit, and reads its rows back. Amounts are turned into
 * whole øre before they are added, so no rounding error of decimals can blur a comparison.
 */
import type { FastifyInstance, InjectOptions } from 'fastify';
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { sumOf, toOere } from '@/domain/money/amounts';
import { createServer } from '../app';
import { dayOf, momentOf } from '../days';
import { seed } from '../seed';
import { defaultSettings } from '../settings';

let app: FastifyInstance;
beforeAll(async () => {
  // Only Date is faked: timers run on, so nothing that waits for one hangs. Noon leaves the pickup
  // at 18:30 still ahead on the same day.
  vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2027-01-13', '12:00') });
  app = await createServer({
    seed: (now) => ({
      ...seed(now),
      benefits: [{ id: 'otp-1', tenantId: 100, customerRelationId: 'r1', level: 'Employee', freeMeal: false }],
    }),
  });
});
afterAll(async () => {
  await app.close();
  vi.useRealTimers();
});

interface SoldLine {
  orderNumber: string;
  productId: string;
  name: string;
  totalPrice: number;
}
interface SoldOrder {
  totalPrice: number;
  turnover: number;
  status: string;
  orderOptions?: { mustBeHeated?: boolean };
}
type SignedIn = { accessToken: string };
/**
 * Shared by all calls of ask and changed by the second test, which adds its token here. The first
 * test passes its own headers for tenant 3 instead.
 */
const headers: Record<string, string> = { 'x-tenant-id': '100' };
const ask = async <T>(url: string, sent?: object): Promise<T> => {
  // Without a body nothing is spread and inject falls back to GET; with one it becomes a POST.
  const request: InjectOptions = { url: `/api${url}`, headers, ...(sent && { method: 'POST', payload: sent }) };
  return (await app.inject(request)).json<T>();
};

it('tells one turnover, by order and by dish, without what was rejected and without deposits', async () => {
  const credentials = { strategy: 'local', shopNumber: '3_1303', password: defaultSettings.demoPassword };
  const lundo = {
    'x-tenant-id': '3',
    authorization: (await ask<SignedIn>('/authentication', credentials)).accessToken,
  };
  const read = async (url: string) => (await app.inject({ url: `/api${url}`, headers: lundo })).json<SoldOrder[]>();
  const [orders, dishes] = [await read('/order-statistics'), await read('/product-statistics')];
  const turnover = sumOf(dishes, ({ totalPrice }) => toOere(totalPrice));
  expect(sumOf(orders, ({ turnover }) => toOere(turnover))).toBe(turnover);
  // Each row has what its receipt says.
  const sold = orders.filter(({ status }) => status !== 'rejected');
  // A set of the differences shows at once that all rows agree. It also fails when no such order
  // was seeded, since an empty set equals neither expectation.
  const lessOf = (rows: SoldOrder[]) => new Set(rows.map(({ totalPrice, turnover }) => totalPrice - turnover));
  expect(lessOf(sold.filter(({ orderOptions }) => orderOptions?.mustBeHeated))).toEqual(new Set([200]));
  expect(lessOf(sold.filter(({ orderOptions }) => !orderOptions?.mustBeHeated))).toEqual(new Set([0]));
  const { totalPrice: asked, turnover: kept } = orders.find(({ status }) => status === 'rejected')!;
  expect([asked > 0, kept]).toEqual([true, 0]);
});

it('counts the dishes of a member at what they were sold for', async () => {
  const credentials = { strategy: 'local', shopNumber: '100_11415', password: defaultSettings.demoPassword };
  headers['authorization'] = (await ask<SignedIn>('/authentication', credentials)).accessToken;
  const { shopId } = await ask<{ shopId: string }>('/shop-admin/logged');
  const known = await ask<SoldLine[]>('/product-statistics');
  // Ids come from dishes already sold, so each of the three names must occur in the seeded orders.
  const idOf = (dish: string) => known.find(({ name }) => name === dish)!.productId;
  const order = {
    shopId,
    pickupDate: dayOf(new Date()),
    pickupTime: '18:30',
    customerDetails: { name: 'Bo', email: 'bo@example.com', telephone: '40404040' },
    productSelections: ['Hyldeblomst', 'Kartoffelstave', 'Hindbærshake'].map((dish) => ({
      productSelectionId: dish,
      productId: idOf(dish),
      quantity: 1,
    })),
    isPrepaid: false,
  };
  const pricesFor = async (benefit: object) => {
    const { orderNumber, totalAmountCents } = await ask<{ orderNumber: string; totalAmountCents: number }>('/orders', {
      ...order,
      ...benefit,
    });
    const sold = await ask<SoldLine[]>('/product-statistics');
    const prices = sold.filter((row) => row.orderNumber === orderNumber).map(({ totalPrice }) => toOere(totalPrice));
    // This order has no deposit, so its dishes must add up to exactly what the customer was asked
    // for.
    expect(sumOf(prices, Number)).toBe(totalAmountCents);
    return prices;
  };
  const full = await pricesFor({});
  const reduced = await pricesFor({ devazuzezuOtp: 'otp-1' });
  // Without this, two empty lists would pass the comparison below.
  expect(full.length).toBeGreaterThan(2);
  // Both orders choose the same dishes in the same sequence, so rows can be compared by index.
  // Each one has to be cheaper, not just the sum.
  expect(reduced.map((price, index) => price < full[index]!)).toEqual(full.map(() => true));
});
