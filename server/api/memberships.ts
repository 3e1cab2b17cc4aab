/*
 * Turns requests about a customer's membership into calls on memberships, which does the work. The
 * handlers keep no state: they take the tenant and the customer from the request through tenantOf
 * and customerOf and pass them on. Opening a card page answers with the address of that page,
 * while activating a plan and changing the card read a CardProof from the body. Most changes
 * answer with {}, but cancelling returns what memberships gives back.
 */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { customerOf, tenantOf } from '../caller';
import type { Context } from '../context';
import { originOf, ownAddress } from '../http';
import type { CardProof, Memberships } from '../memberships';

type OfCardPage = { Body: { urlAccept?: string; urlCancel?: string } };

export function serveMemberships(api: FastifyInstance, { storage }: Context, memberships: Memberships): void {
  const membership = (request: FastifyRequest) => memberships.find(tenantOf(request), customerOf(request));
  api.get('/subscriptions/exists', (request) => ({ userIsSubscriptionCustomer: !!membership(request) }));
  // Without a membership the 404 stands in the body only; the response itself is still sent as a
  // success, so a client has to look at status.
  api.get('/subscriptions/details', (request) => membership(request) ?? { status: 404 });
  api.get('/subscriptions/plans', (request) => storage.records('plans', tenantOf(request)).all());

  const openCardPage = (request: FastifyRequest<OfCardPage>) => {
    const origin = originOf(request);
    // Both return addresses go through ownAddress together with the origin of this request before
    // the page is opened.
    const { id } = memberships.openCardPage({
      tenantId: tenantOf(request),
      email: customerOf(request).email,
      urlAccept: ownAddress(request.body.urlAccept, origin),
      urlCancel: ownAddress(request.body.urlCancel, origin),
    });
    // The card page lies on this same server, and the id in its path tells which opened page it
    // is.
    return { paymentDetails: { hostedPaymentPageUrl: `${origin}/stand-in/card/${id}` } };
  };
  api.post<OfCardPage>('/subscriptions/initialize', openCardPage);
  // Opening the page for an update is the same work as for a first card, so both routes share one
  // handler.
  api.put<OfCardPage>('/subscriptions/initialize/update', openCardPage);

  api.post<{ Body: CardProof & { planId?: unknown } }>('/subscriptions/activate-plan', (request) => {
    // One body serves twice: planId is taken out of it, and the whole is handed on as proof of the
    // card.
    memberships.activate(tenantOf(request), customerOf(request), request.body.planId, request.body);
    return {};
  });
  api.post<{ Body: CardProof }>('/subscriptions/update-plan', (request) => {
    memberships.changeCard(tenantOf(request), customerOf(request), request.body);
    return {};
  });
  api.post<{ Querystring: { type?: string } }>('/subscriptions/state', (request) => {
    memberships.changeState(tenantOf(request), customerOf(request), request.query.type);
    return {};
  });
  api.post('/subscriptions/cancel', (request) => memberships.cancel(tenantOf(request), customerOf(request)));
  api.post<{ Body: { config?: { toPlanId?: unknown } } }>('/subscriptions/switch-plan', (request) => {
    // A body without config hands on undefined as the plan.
    memberships.switchPlan(tenantOf(request), customerOf(request), request.body.config?.toPlanId);
    return {};
  });
}
