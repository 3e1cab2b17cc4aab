import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { Shop } from '@/domain/records/shop';
import { tenantOf } from '../caller';
import type { Context } from '../context';
import { found } from '../refusal';
import type { StoredShop } from '../seed/collections';
import { without } from '../without';

export function serveShops(api: FastifyInstance, { storage }: Context): void {
  const shops = (request: FastifyRequest) => storage.records('shops', tenantOf(request));

  api.get<{ Querystring: { onlyActive?: string } }>('/shops', (request) =>
    shops(request)
      .all()
      .filter(({ shopIsActive }) => shopIsActive || request.query.onlyActive !== 'true')
      .map((shop) => served(request, shop)),
  );
  api.get<{ Params: { id: string } }>('/shops/:id', (request) =>
    served(request, found(shops(request).get(request.params.id))),
  );
}

/** Only the back office sees a shop's secrets, its payment account and its managers. */
function served(request: FastifyRequest, shop: StoredShop): Shop {
  const complete = { ...shop, shopPhone: shop.shopTelephoneNumber };
  if (request.caller.shop) return complete;
  const shopOptions = without(complete.shopOptions ?? {}, 'onlinePosHQ');
  return { ...without(complete, 'shopPaymentOptions', 'managerEmails'), shopOptions };
}
