/** Who asks: the tenant of the page, and the shop or the customer that is signed in there. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { Refusal, signInFirst } from './refusal';
import type { StoredShop } from './seed/collections';
import type { Storage } from './storage';
import type { Tokens } from './tokens';

export interface Caller {
  /** 0 when the request names none. */
  tenantId: number;
  shop?: StoredShop;
  customer?: Customer;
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
}

export const tenantIds = [1, 2, 3, 5, 6, 100];

const header = (request: FastifyRequest, name: string): string => String(request.headers[name] ?? '');

const tenantNamed = (values: unknown): unknown =>
  (values as { tenantId?: unknown; tenantID?: unknown } | null | undefined)?.tenantId ??
  (values as { tenantID?: unknown } | null | undefined)?.tenantID;

export function recogniseCallers(api: FastifyInstance, storage: Storage, tokens: Tokens): void {
  api.decorateRequest('caller');
  // The body is known by now: it may name a tenant too.
  api.addHook('preValidation', async (request) => {
    const named = Number(tenantNamed(request.query) ?? tenantNamed(request.body));
    const page = Number(header(request, 'x-tenant-id')) || named;
    const admin = await tokens.read('back-office', header(request, 'authorization'));
    const customer = await tokens.read('customers', header(request, 'authorization2'));
    const tenantId = page || Number(admin?.['tenantId']) || 0;
    request.caller = { tenantId: tenantIds.includes(tenantId) ? tenantId : 0 };
    // Whoever is signed in at one brand is a stranger at the others.
    if (admin && admin['tenantId'] === tenantId) {
      request.caller.shop = storage.records('shops', tenantId).get(String(admin.sub));
      if (named && named !== tenantId) throw new Refusal(403, 'OtherTenant', 'This sign-in is for another tenant');
    }
    if (customer && customer['tenantId'] === tenantId) {
      request.caller.customer = { id: String(customer.sub), email: String(customer['email']) };
    }
  });
}

/** The tenant asked for; a request without one cannot be answered. */
export function tenantOf(request: FastifyRequest): number {
  if (!request.caller.tenantId) throw new Refusal(400, 'TenantUnknown', 'The request names no known tenant');
  return request.caller.tenantId;
}

/** The shop whose staff are signed in; refuses everybody else. */
export function staffOf(request: FastifyRequest): StoredShop {
  if (!request.caller.shop) throw signInFirst();
  return request.caller.shop;
}

/** The signed-in customer; refuses everybody else. */
export function customerOf(request: FastifyRequest): Customer {
  if (!request.caller.customer) throw new Refusal(401, 'CustomerUnknown', 'No customer is signed in');
  return request.caller.customer;
}
