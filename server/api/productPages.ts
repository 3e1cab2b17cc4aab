/** What the page of a dish asks for: the first day on which it can be had, and how to heat it. */
import type { FastifyInstance } from 'fastify';
import { tenantDataFactory } from '@/config/tenants';
import { createTimeBoxImpl } from '@/domain/time/timeBox';
import { tenantOf } from '../caller';
import type { Context } from '../context';
import type { Orders } from '../orders/orders';
import { heatingGuide } from '../pages/heatingGuide';
import { found } from '../refusal';

interface Question {
  Params: { id: string };
  /** An instant; without it, now. */
  Querystring: { fromDate?: string; shopId?: string };
}

export function serveProductPages(api: FastifyInstance, { storage }: Context, { domain }: Orders): void {
  // The handler looks up the product and the shop among the tenant's own records, puts one piece
  // of the product to the domain's manager, and sends the day found.
  api.get<Question>('/product/earliest-pickup-date/:id', (request, reply) => {
    const tenantId = tenantOf(request);
    const { fromDate, shopId } = request.query;
    const { id } = found(storage.records('products', tenantId).get(request.params.id));
    // A shopId that finds no shop is not refused: the question is then put without a shop, with
    // null as its shopId.
    const shop = shopId ? storage.records('shops', tenantId).get(shopId) : undefined;
    // A missing date becomes NaN and so an invalid Date, just as an unreadable text does. One test
    // below then replaces both with the present.
    const from = new Date(fromDate ?? NaN);
    const day = domain.of(tenantId, shop).manager.getEarliestPickupDate({
      boxFromDate: createTimeBoxImpl({ tenantId }).box.fromJsObject(Number.isNaN(from.getTime()) ? new Date() : from),
      products: [{ productSelectionId: id, productId: id, quantity: 1 }],
      tenantData: tenantDataFactory(tenantId).getTenantData(),
      pickupDateTimeRules: storage
        .records('pickupRules', tenantId)
        .all()
        .filter(({ isActive }) => isActive),
      includeDisabled: true,
      shopId: shop?.id ?? null,
    });
    // A text of its own, so that a client that reads JSON gets a text.
    return reply.type('application/json').send(
      JSON.stringify(
        found(day ?? undefined)
          .exec()
          .toJSDate()
          .toISOString(),
      ),
    );
  });

  api.get<{ Params: { name: string } }>('/file-static/:name', (request, reply) => {
    const { name } = request.params;
    // Only letters, digits, underscores and hyphens can stand in the id, so a name with slashes or
    // quotes never gets as far as the header. heating_instructions_201.pdf gives 201.
    const productId = /^heating_instructions_([\w-]+)\.pdf$/.exec(name)?.[1];
    const product = found(storage.records('products', tenantOf(request)).get(productId ?? ''));
    // The PDF is made from the product's name. No path is built from the request.
    return reply
      .type('application/pdf')
      .header('content-disposition', `attachment; filename="${name}"`)
      .send(heatingGuide(product.name));
  });
}
