/** Rules and lists that pages read as they are stored. */
import type { FastifyInstance } from 'fastify';
import { expandWildcardDates } from '@/domain/time/datePatterns';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import type { Collections } from '../data';
import { dayOf } from '../days';
import { checkVoucher } from '../orders/vouchers';
import { voucherTag } from '../orders/tags';
import { Refusal } from '../refusal';
import type { Doc } from '../query';

interface List {
  path: string;
  collection: keyof Collections;
  /** As one page with its total. */
  paged?: true;
  forStaff?: true;
  /** Customers get what is in force. */
  inForce?: true;
}

const lists: List[] = [
  { path: '/price-rules', collection: 'priceRules', paged: true },
  { path: '/pickup-date-time-rules', collection: 'pickupRules', paged: true },
  { path: '/departments', collection: 'departments' },
  { path: '/punch-card-rules', collection: 'punchCardRules', inForce: true },
  { path: '/vouchers', collection: 'vouchers', forStaff: true },
];

export function serveRules(api: FastifyInstance, { storage }: Context): void {
  for (const { path, collection, paged, forStaff, inForce } of lists) {
    api.get<{ Querystring: Doc }>(path, (request) => {
      if (forStaff) staffOf(request);
      const query = inForce && !request.caller.shop ? { ...request.query, isActive: 'true' } : request.query;
      const page = storage.records(collection, tenantOf(request)).find(query);
      return paged ? page : page.data;
    });
  }

  api.get<{ Querystring: { voucherCode?: string; shopId?: string } }>('/vouchers-verify', (request) => {
    const tenantId = tenantOf(request);
    const code = String(request.query.voucherCode ?? '')
      .trim()
      .toLowerCase();
    const all = storage.records('vouchers', tenantId).all();
    const voucher = all.find(({ voucherCode }) => voucherCode.toLowerCase() === code);
    if (!voucher) throw new Refusal(404, 'VoucherRefused', 'voucher-model-missing');
    checkVoucher(storage, tenantId, voucher.voucherId, request.query.shopId);
    return { voucherId: voucher.voucherId, tags: [voucherTag(voucher)] };
  });

  api.get<{ Querystring: Doc }>('/target-groups', (request) => {
    const tenantId = tenantOf(request);
    const { keep, ...query } = request.query;
    const groups = storage.records('targetGroups', tenantId).find(query)
      .data as unknown as Collections['targetGroups'][];
    if (keep === 'true') return groups;
    const cards = storage.records('marketingCards', tenantId);
    const today = dayOf(new Date());
    const shown = (id: unknown) => {
      const card = cards.get(id as string);
      const days = card?.dateFilter.filter(Boolean) ?? [];
      const isToday = !days.length || days.some((pattern) => expandWildcardDates(pattern).includes(today));
      return card?.isActive && isToday ? [{ id: card.id, name: card.name, ...card.options }] : [];
    };
    return groups.map(({ options, ...group }) => {
      const grid = (options.grid ?? []) as { rows: unknown[] }[];
      return { ...group, options: { ...options, grid: grid.map(({ rows }) => ({ rows: rows.flatMap(shown) })) } };
    });
  });
}
