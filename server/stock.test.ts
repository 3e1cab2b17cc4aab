/*
 * Checks what starting the server does to a data file that already exists. Each visit sets the
 * clock, starts a server on the same file, asks one question and stops it; afterwards the tests
 * open the file themselves to see what was kept. The file is locked while it is open, so every
 * user has to close it before the next one starts.
 */
import { rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createServer } from './app';
import { dayOf } from './days';
import { openStorage } from './storage';
import type { SeedData } from './seed/collections';
import { seed } from './seed/minimal';

const file = `${tmpdir()}/stock-${process.pid}.sqlite`;
// Only the clock is faked. Timers stay real, so whatever the server waits for still happens.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }));
afterEach(() => {
  vi.useRealTimers();
  rmSync(file, { force: true });
});

/** One brand has orders for the coming week, which must not keep those of a later day from the others. */
function seedWithWeekAhead(now: Date): SeedData {
  // On 2027-01-08 the copy for tenant 100 is due on 2027-01-15. Were the last seeded day shared by
  // all tenants, tenant 6 would get no order on 2027-01-12.
  const data = seed(now);
  const order = data.orders?.find(({ tenantId }) => tenantId === 6);
  const ahead = { ...order!, tenantId: 100 as const, pickupDate: dayOf(new Date(now.getTime() + 7 * 86_400_000)) };
  return { ...data, orders: [order!, ahead] };
}

/** Starts the server at noon of a day, asks it something, and stops it. */
async function visit(day: string, url: string): Promise<unknown> {
  vi.setSystemTime(`${day}T12:00:00+01:00`);
  const app = await createServer({ file, seed: seedWithWeekAhead });
  const answer = await app.inject({ url, headers: { 'x-tenant-id': '6' } });
  await app.close();
  return answer.json();
}

// The second visit adds an order for its new day. The third falls on the same day and must add
// nothing, hence two orders and not three.
it('sells from a data file that is days old, and keeps the orders of the past', async () => {
  const verify = '/api/vouchers-verify?voucherCode=HEJ15';
  expect(await visit('2027-01-08', verify)).toMatchObject({ voucherId: 'v1' });
  expect(await visit('2027-01-12', verify)).toMatchObject({ voucherId: 'v1' });
  await visit('2027-01-12', verify);

  const storage = openStorage(file);
  const orders = storage.records('orders', 6).all();
  storage.close();
  expect(orders.map(({ pickupDate }) => pickupDate)).toEqual(['2027-01-08', '2027-01-12']);
  expect(orders.map(({ createdAt }) => dayOf(new Date(createdAt)))).toEqual(['2027-01-08', '2027-01-12']);
});

// The punch names rule 8 and the last grid names cards 3 and 9, though no such records were
// stored. After the start, the next numbers must therefore be 9 and 10.
it('gives no new record the number of one that an older data file had lost and still names', async () => {
  const before = openStorage(file);
  before.records('punches', 6).create({ customer: 'bo', punchCardRuleId: 8 });
  // Whatever staff could store must not keep the server from starting, nor customers from their cards.
  for (const options of [null, { grid: 5 }, { grid: [null, { rows: 7 }] }, { grid: [{ rows: [3, 9] }] }]) {
    // The cast lets through shapes that the type forbids. These four records are users' own, so
    // reseeding leaves them and all four come back.
    before.records('targetGroups', 6).create({ options: options as { grid: unknown[] } }, 'number');
  }
  before.close();
  expect(await visit('2027-01-13', '/api/target-groups')).toHaveLength(4);

  const storage = openStorage(file);
  const next = (name: 'punchCardRules' | 'marketingCards') => storage.records(name, 6).create({}, 'number').id;
  expect([next('punchCardRules'), next('marketingCards')]).toEqual([9, 10]);
  storage.close();
});
