/** The window around a kiosk's shop: it drives the payment terminal and the printer, and here plays both. */
import type { FastifyInstance } from 'fastify';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Refusal } from '../refusal';
import { kioskTenants } from './open';

export function serveKioskHost(app: FastifyInstance): void {
  app.get<{ Params: { tenant: string } }>('/stand-in/kiosk/:tenant', (request, reply) => {
    if (!kioskTenants.includes(Number(request.params.tenant))) throw new Refusal(404, 'NotFound', 'No such kiosk');
    return reply
      .type('text/html; charset=utf-8')
      .header('content-security-policy', "frame-ancestors 'none'")
      .send(readFileSync(join(import.meta.dirname, 'kioskHost.html')));
  });
}
