/** Rules and marketing: what staff write as it is stored, and what the server makes of it for customers. */
import type { FastifyInstance } from 'fastify';
import { expandWildcardDates } from '@/domain/time/datePatterns';
import type { ProductSelectionData } from '@/domain/records/selection';
import { listIn } from '@/domain/values/listIn';
import { tenantOf } from '../caller';
import type { Context } from '../context';
import type { Collections } from '../data';
import { dayOf } from '../days';
import { isCapacityReached } from '../orders/capacity';
import { ordersBeingPaid } from '../orders/holds';
import type { Orders } from '../orders/orders';
import { checkVoucher } from '../orders/vouchers';
import { voucherTag } from '../orders/tags';
import { Refusal, found } from '../refusal';
import type { Doc } from '../query';
import type { StoredShop } from '../seed/collections';
import { serveCollection } from './collections';
import { ruleCollections } from './ruleCollections';

/**
 * Registers the routes in two groups. Collections that are read and written alike come from their
 * descriptions; the routes below them work out an answer from several collections, always within
 * the tenant of the request.
 */
export function serveRules(api: FastifyInstance, context: Context, { domain }: Orders): void {
  const { storage } = context;
  for (const description of ruleCollections) serveCollection(api, context, description);

  api.get('/departments', (request) => storage.records('departments', tenantOf(request)).all());
  api.get<{ Params: { id: string } }>('/departments/:id', (request) =>
    found(storage.records('departments', tenantOf(request)).get(request.params.id)),
  );

  // A query key that is given once arrives as text, and one that is repeated arrives as a list.
  // Both forms are flattened into a list before use.
  type CapacityQuestion = { dates?: string | string[]; productSelections?: string | string[]; perDate?: string };
  // Only the shops that limit their orders are in the answer.
  api.get<{ Querystring: CapacityQuestion }>('/capacity-limit', (request) => {
    const tenantId = tenantOf(request);
    const { dates = [], productSelections = [], perDate } = request.query;
    const days = daysAsked(dates);
    const selections = [productSelections].flat().map(readSelection);
    // Read once for the whole question, so that every shop and day is measured against the same
    // orders in payment.
    const beingPaid = ordersBeingPaid(storage, tenantId, { ...request.caller, selections });
    const isFull = (shop: StoredShop, day: string) =>
      isCapacityReached(storage, domain, shop, day, { selections, beingPaid });
    // One rule is enough to bring a shop into the answer, whichever days the rule is for. The set
    // also merges several rules of one shop.
    const limited = new Set(
      storage
        .records('capacityRules', tenantId)
        .all()
        .map(({ shopId }) => shopId),
    );
    return storage
      .records('shops', tenantId)
      .all()
      .filter(({ id }) => limited.has(id))
      .map((shop) => {
        // A shop is full only when all days asked are full: with one free day among three,
        // `isLimitReached` is false. `every` is true for an empty list, so the check of the length
        // keeps a question without days from calling a shop full. With `perDate=true` the pairs
        // also become an object from day to answer.
        const reached = days.map((day) => [day, isFull(shop, day)] as const);
        return {
          shopId: shop.id,
          isLimitReached: reached.length > 0 && reached.every(([, isReached]) => isReached),
          ...(perDate === 'true' && { dates: Object.fromEntries(reached) }),
        };
      });
  });

  api.get<{ Querystring: { voucherCode?: string; shopId?: string } }>('/vouchers-verify', (request) => {
    const tenantId = tenantOf(request);
    // Both the code asked for and the stored one are trimmed and put in lower case, so " bold "
    // finds "BOLD".
    const code = String(request.query.voucherCode ?? '')
      .trim()
      .toLowerCase();
    const all = storage.records('vouchers', tenantId).all();
    const voucher = all.find(({ voucherCode }) => voucherCode.trim().toLowerCase() === code);
    if (!voucher) throw new Refusal(404, 'VoucherRefused', 'voucher-model-missing');
    const beingPaid = ordersBeingPaid(storage, tenantId, request.caller);
    // The result isn't used: a voucher that may not be redeemed is refused by what this call
    // throws, before the answer below is built.
    checkVoucher(storage, tenantId, voucher.voucherId, { shopId: request.query.shopId, beingPaid });
    return { voucherId: voucher.voucherId, tags: [voucherTag(voucher)] };
  });

  api.get<{ Querystring: Doc }>('/target-groups', (request) => {
    const tenantId = tenantOf(request);
    // `keep` only chooses the form of the answer. Left in the query, it would go to `find` as if
    // it belonged to the groups.
    const { keep, ...query } = request.query;
    const groups = storage.records('targetGroups', tenantId).find(query).data as unknown as Partial<
      Collections['targetGroups']
    >[];
    // Ids for those who put the cards in their places, cards for those who look at them.
    if (keep === 'true') return groups;
    const cards = storage.records('marketingCards', tenantId);
    const today = dayOf(new Date());
    // Gives a list of one card or none, so that `flatMap` closes the gap where a card is deleted,
    // switched off or not meant for today. A card whose date filter is empty, or holds only empty
    // entries, is shown on all days.
    const shown = (id: unknown) => {
      const card = cards.get(id as string);
      const days = card?.dateFilter.filter(Boolean) ?? [];
      const isToday = !days.length || days.some((pattern) => expandWildcardDates(pattern).includes(today));
      return card?.isActive && isToday ? [{ id: card.id, name: card.name, ...card.options }] : [];
    };
    // Some ask for a few fields of them.
    return groups.map(({ options, ...group }) => {
      const grid = listIn(options?.grid) as { rows?: unknown[] }[];
      return {
        ...group,
        options: { ...options, grid: grid.map((row) => ({ rows: listIn(row?.rows).flatMap(shown) })) },
      };
    });
  });
}

/** Some moments, or all days of a date pattern. */
function daysAsked(dates: string | string[]): string[] {
  // A plain day such as "2027-01-20" can be parsed as a date too, so the "T" tells a moment from
  // it. Days and patterns both go to `expandWildcardDates`.
  const isMoment = (date: string) => !Number.isNaN(Date.parse(date)) && date.includes('T');
  const asked = [dates].flat();
  try {
    // Days are kept once, in the order asked: 00:00 and 23:59 of one day give a single entry.
    return [...new Set(asked.flatMap((date) => (isMoment(date) ? dayOf(new Date(date)) : expandWildcardDates(date))))];
  } catch {
    throw new Refusal(400, 'CapacityRulesInvalidInput', 'These are no dates');
  }
}

function readSelection(text: string): ProductSelectionData {
  try {
    // A selection travels as JSON text in the query. Text that can't be parsed becomes a 400 with
    // a code, like a bad date above, where the bare syntax error would look like a fault of the
    // server.
    return JSON.parse(text) as ProductSelectionData;
  } catch {
    throw new Refusal(400, 'CapacityRulesInvalidInput', 'This is no selection of a product');
  }
}
