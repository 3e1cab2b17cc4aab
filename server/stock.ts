/** Fills the data file from the seed, and keeps what nobody has changed as fresh as the day. */
import { tenantIds } from '@/config/tenants/tenantIds';
import { listIn } from '@/domain/values/listIn';
import type { Context } from './context';
import type { Collections, StoredOrder } from './data';
import { momentOf } from './days';
import type { Orders } from './orders/orders';
import type { Doc } from './query';
import { takeRecipes } from './recipes';
import type { SeedData, SeedOrder } from './seed/collections';
import { hashPassword } from './tokens';

/**
 * Gets the current time, so that the days in the seed can follow it. A collection that it leaves
 * out is not touched in the file.
 */
export type Seed = (now: Date) => Partial<SeedData>;

/**
 * The order of the steps counts: passwords and orders look up shops, so the collections are stored
 * first. Everything runs as one piece of work, so a start that fails half-way leaves the file as
 * it was.
 */
export function fillStock({ storage, settings }: Context, orders: Orders, seed: Seed): void {
  const { orders: sent = [], products = [], ...others } = seed(new Date());
  const collections = { ...others, ...takeRecipes(products) };
  storage.together(() => {
    for (const [name, records] of Object.entries(collections) as [
      keyof Collections,
      (Doc & { tenantId: number })[],
    ][]) {
      for (const tenantId of tenantIds) {
        // Runs with an empty list too, which erases unchanged seed records that the seed no longer
        // has for this tenant.
        storage.records(name, tenantId).reseed(records.filter((record) => record.tenantId === tenantId));
      }
    }
    for (const tenantId of tenantIds) reserveNamed(storage, tenantId);
    // Hashed once and shared by all shops. A password record that somebody has changed is kept by
    // `reseed`.
    const hash = hashPassword(settings.demoPassword);
    for (const tenantId of tenantIds) {
      // Taken from the storage and not from the seed, so shops that users added get a password as
      // well.
      const shops = storage.records('shops', tenantId).all();
      storage.records('passwords', tenantId).reseed(shops.map(({ id }) => ({ id, hash })));
    }
    // Orders of the past stay as they were; those of days that the seed has not reached yet are added.
    for (const tenantId of tenantIds) {
      const seeded = storage.records('seeded', tenantId);
      // Days are "yyyy-MM-dd" and compare correctly as text; "" comes before all of them, so a new
      // file takes every order. With "2027-01-08" stored, an order for that day is skipped and one
      // for "2027-01-12" is added.
      const until = seeded.get('orders')?.lastOrderDay ?? '';
      const added = sent.filter((order) => order.tenantId === tenantId && order.pickupDate > until);
      for (const order of added) addOrder(storage, orders, order);
      const days = added.map(({ pickupDate }) => pickupDate).sort();
      if (days.length) seeded.put({ id: 'orders', lastOrderDay: days.at(-1)! });
    }
  });
}

/** Files of earlier versions may still name what was deleted, and don't say that its number is taken. */
function reserveNamed(storage: Context['storage'], tenantId: number): void {
  const allOf = <Name extends keyof Collections>(name: Name) => storage.records(name, tenantId).all();
  const rows = allOf('targetGroups').flatMap(({ options }) => listIn(options?.grid)) as { rows?: unknown[] }[];
  const named: Partial<Record<keyof Collections, unknown[]>> = {
    punchCardRules: allOf('punches').map(({ punchCardRuleId }) => punchCardRuleId),
    ingredients: allOf('productsIngredients').map(({ ingredientId }) => ingredientId),
    marketingCards: rows.flatMap((row) => listIn(row?.rows)),
  };
  // `reserve` passes over what is no whole number or not above the highest so far, so odd values
  // do no harm here. A punch that names rule 8 makes 9 the lowest number for a new rule.
  for (const [name, ids] of Object.entries(named) as [keyof Collections, unknown[]][]) {
    for (const id of ids) storage.records(name, tenantId).reserve(Number(id));
  }
}

function addOrder(storage: Context['storage'], orders: Orders, seed: SeedOrder): void {
  const { tenantId, messages = [], confirmedBy = [], createdAt, ...order } = seed;
  const shop = storage.records('shops', tenantId).get(order.shopId);
  const pickup = momentOf(order.pickupDate, order.pickupTime).getTime();
  const hour = 3_600_000;
  // At least three hours before pickup and ten minutes before now, whichever is earlier. At noon,
  // a pickup at 18:00 gives 11:50 and one at 13:00 gives 10:00, so a derived time never lies in
  // the future.
  const created = createdAt ?? new Date(Math.min(pickup - 3 * hour, Date.now() - hour / 6)).toISOString();
  const isPrepaid = order.isPrepaid ?? true;
  const content = { redeemedVouchers: null, orderTags: [], orderOptions: {}, ...order };
  // Later spreads win: the seed's own fields replace the starting values, and the computed prices
  // replace both. Without messages the flag is false, since it looks at the sender of the last one
  // only.
  const { id } = storage.records('orders', tenantId).put<StoredOrder>({
    ...orders.start(tenantId, created),
    pendingAt: created,
    confirmedAt: order.status === 'confirmed' ? created : null,
    paymentStatus: isPrepaid ? 'prepaid' : 'postpaid',
    aggregatePaymentStatus: isPrepaid ? 'paid' : 'notPaid',
    newOrderMessageFlag: messages.at(-1)?.sentBy === 'customer',
    orderCorrespondence: messages.map((message) => ({ createdAt: created, ...message })),
    ...content,
    ...orders.domain.price(tenantId, shop, content),
  });
  // An order counts as prepaid unless the seed says otherwise, and only prepaid ones get an
  // invoice.
  if (isPrepaid) storage.records('invoices', tenantId).create({ extId: crypto.randomUUID(), orderId: id }, 'number');
  for (const departmentId of confirmedBy) {
    storage.records('confirmations', tenantId).create({ orderId: id, departmentId, confirmedBy: 'admin' }, 'number');
  }
}
