/** Who asks: the tenant of the page, and the shop or the customer that is signed in there. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { isTenantId } from '@/config/tenants/tenantIds';
import type { TenantId } from '@/config/tenants/tenantIds';
import type { Context } from './context';
import { Refusal, signInFirst } from './refusal';
import type { StoredShop } from './seed/collections';

export interface Caller {
  /** 0 when the request names none. */
  tenantId: TenantId | 0;
  /** What it calls itself. It is no proof of anything: whoever sits there may change. */
  browser?: string;
  shop?: StoredShop;
  customer?: Customer;
  /** The shop's staff look after the orders of all brands. */
  isSupport?: boolean;
}
export interface Customer {
  /** The subject of the identity provider. */
  id: string;
  email: string;
}

declare module 'fastify' {
  interface FastifyRequest {
    caller: Caller;
  }
  interface FastifyContextConfig {
    /** Support names orders of other brands here than the page's own. */
    servesSupport?: boolean;
  }
}

const header = (request: FastifyRequest, name: string): string => String(request.headers[name] ?? '');

const tenantNamed = (values: unknown): unknown =>
  (values as { tenantId?: unknown; tenantID?: unknown } | null | undefined)?.tenantId ??
  (values as { tenantID?: unknown } | null | undefined)?.tenantID;

export function recogniseCallers(api: FastifyInstance, { storage, tokens, settings }: Context): void {
  api.decorateRequest('caller');
  // The body is known by now: it may name a tenant too.
  api.addHook('preValidation', async (request) => {
    const named = Number(tenantNamed(request.query) ?? tenantNamed(request.body));
    const page = Number(header(request, 'x-tenant-id')) || named;
    const admin = await tokens.read('back-office', header(request, 'authorization'));
    const customer = await tokens.read('customers', header(request, 'authorization2'));
    const tenantId = page || Number(admin?.['tenantId']) || 0;
    const browser = header(request, 'x-client-traceid');
    request.caller = { tenantId: isTenantId(tenantId) ? tenantId : 0, ...(browser && { browser }) };
    // Whoever is signed in at one brand is a stranger at the others.
    if (admin && admin['tenantId'] === tenantId) {
      const shop = storage.records('shops', tenantId).get(String(admin.sub));
      const isSupport = settings.supportShops.includes(`${tenantId}_${shop?.shopNumber}`);
      Object.assign(request.caller, { shop, isSupport });
      const mayNameOthers = isSupport && request.routeOptions.config.servesSupport;
      if (named && named !== tenantId && !mayNameOthers)
        throw new Refusal(403, 'OtherTenant', 'This sign-in is for another tenant');
    }
    if (customer && customer['tenantId'] === tenantId) {
      request.caller.customer = { id: String(customer.sub), email: String(customer['email']) };
    }
  });
}

/** The tenant asked for; a request without one cannot be answered. */
export function tenantOf(request: FastifyRequest): TenantId {
  if (!request.caller.tenantId) throw new Refusal(400, 'TenantUnknown', 'The request names no known tenant');
  return request.caller.tenantId;
}

/** The shop whose staff are signed in; refuses everybody else. */
export function staffOf(request: FastifyRequest): StoredShop {
  if (!request.caller.shop) throw signInFirst();
  return request.caller.shop;
}

/** The shop whose staff look after the orders of all brands; refuses everybody else. */
export function supportOf(request: FastifyRequest): StoredShop {
  const shop = staffOf(request);
  if (!request.caller.isSupport) throw new Refusal(403, 'SupportOnly', 'This shop has no right to support others');
  return shop;
}

/** The signed-in customer; refuses everybody else. */
export function customerOf(request: FastifyRequest): Customer {
  if (!request.caller.customer) throw new Refusal(401, 'CustomerUnknown', 'No customer is signed in');
  return request.caller.customer;
}
