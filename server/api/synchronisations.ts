/** Reads what the tills take for each dish, and changes the shop's price once staff approve. */
import type { FastifyInstance } from 'fastify';
import type { ProductRecord } from '@/domain/records/catalog';
import type { ReviewedItem, Synchronisation } from '@/domain/records/synchronisation';
import { tenantIds } from '@/config/tenants/tenantIds';
import { staffOf } from '../caller';
import type { Context } from '../context';
import { Refusal, found } from '../refusal';
import { diceFor } from '../seed/orders';

/**
 * Besides the check of what staff send, these words are the statuses of a whole run, worked out at
 * the end of the PUT.
 */
const statuses = ['pending', 'approved', 'dismissed'];

/** The stand-in's tills have raised the price of some dishes. */
function readTills(products: ProductRecord[], word: string): Synchronisation['parsedData'] {
  const dice = diceFor(word);
  // A price of 0 or none drops the dish here, so the default of 0 further down never shows up in
  // an item.
  const sold = products.filter(({ isActive, price, canBeInRootOfProductSelection }) => {
    return isActive && price && canBeInRootOfProductSelection;
  });
  return {
    items: sold.map(({ id, name, price = 0 }) => {
      // Any throw but 0 leaves the price alone. With throws of 0 and then 2, a dish at 89 gets
      // priceDiff 3 and price 92, while price_1 keeps the 89.
      const priceDiff = dice(4) ? 0 : 1 + dice(5);
      // Only the last six digits count: "p-123456789" gives 456789 and so the ID 896789, and an id
      // without digits gives 440000. Two dishes may share an ID, so reviews are matched by
      // productId.
      const till = Number(id.replace(/\D/g, '').slice(-6));
      return {
        productId: id,
        ID: 440_000 + till,
        name,
        status: 'pending',
        price_1: price,
        priceDiff,
        price: price + priceDiff,
      };
    }),
  };
}

const day = 24 * 3_600_000;

export function serveSynchronisations(api: FastifyInstance, { storage }: Context): void {
  const runsOf = (tenantId: number) => storage.records('synchronisations', tenantId);
  const runOf = (tenantId: number, onlinePosShopId: number, createdAt: string) => ({
    tenantId,
    type: 'product' as const,
    status: 'pending' as const,
    createdAt,
    meta: { onlinePosShopId },
    parsedData: readTills(storage.records('products', tenantId).all(), `${tenantId}/${createdAt}`),
  });

  // The oldest run is what later ones are compared with.
  for (const tenantId of tenantIds) {
    // A tenant with even one run is skipped, so a restart on a kept file adds nothing.
    if (runsOf(tenantId).all().length) continue;
    for (const daysAgo of [14, 7, 1]) {
      runsOf(tenantId).create(runOf(tenantId, 170, new Date(Date.now() - daysAgo * day).toISOString()), 'number');
    }
  }

  api.get('/synchronisation', (request) => runsOf(staffOf(request).tenantId).all());
  api.get<{ Params: { id: string } }>('/synchronisation/:id', (request) =>
    found(runsOf(staffOf(request).tenantId).get(request.params.id)),
  );
  api.post<{ Body: { meta?: { onlinePosShopId?: number } } }>('/synchronisation', (request) => {
    const { tenantId } = staffOf(request);
    // A missing shop becomes NaN and fails the check below just as 0 does.
    const shop = Number(request.body.meta?.onlinePosShopId);
    if (!shop) throw new Refusal(400, 'InvalidDataError', 'No shop is named');
    return runsOf(tenantId).create(runOf(tenantId, shop, new Date().toISOString()), 'number');
  });

  api.put<{ Params: { id: string }; Body: { updatedData?: ReviewedItem[] } }>('/synchronisation/:id', (request) => {
    const { tenantId } = staffOf(request);
    const run = found(runsOf(tenantId).get(request.params.id));
    // A product named twice counts with its last status; without updatedData no item changes.
    const reviewed = new Map((request.body.updatedData ?? []).map(({ productId, status }) => [productId, status]));
    if ([...reviewed.values()].some((status) => !statuses.includes(status))) {
      throw new Refusal(400, 'InvalidDataError', 'No such status');
    }
    const products = storage.records('products', tenantId);
    return storage.together(() => {
      const items = run.parsedData.items.map((item) => {
        const status = reviewed.get(item.productId) ?? item.status;
        // Approving an approved item again stops here, so it cannot overwrite a price that staff
        // have set in between.
        if (status === item.status) return item;
        // A price that the till has left alone says nothing about one that staff have set since.
        const product = item.priceDiff ? products.get(item.productId) : undefined;
        // Whoever takes an approval back gets the old price back, unless staff have set another one since.
        const isTaken = item.status === 'approved' && product?.price === item.price;
        // With price_1 89 and price 92, approval writes 92 over whatever stands there. Leaving
        // approval writes 89 if the product still costs 92, but nothing if it costs 95 by now.
        // Going from pending to dismissed writes nothing.
        const price = status === 'approved' ? item.price : isTaken ? item.price_1 : undefined;
        if (product && price !== undefined) {
          products.patch(product.id, { price, priceStructure: { ...product.priceStructure, defaultPrice: price } });
        }
        return { ...item, status };
      });
      const left = new Set(items.map(({ status }) => status));
      // One pending item keeps the run pending; after that a single approval outweighs all
      // dismissals. A run without items ends as dismissed.
      const status = left.has('pending') ? 'pending' : left.has('approved') ? 'approved' : 'dismissed';
      return found(runsOf(tenantId).patch(run.id, { status, parsedData: { items } }));
    });
  });
}
