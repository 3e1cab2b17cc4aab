/** Stands in for the retail group's site and the service that keeps its legal documents. */
import type { FastifyInstance } from 'fastify';
import { html, page } from './page';

export function serveLegalPages(app: FastifyInstance): void {
  for (const [path, title] of [
    ['/stand-in/group/privatlivspolitik/', 'Privatlivspolitik'],
    ['/stand-in/documents', 'Juridisk dokument'],
  ] as const) {
    app.get(path, (_request, reply) =>
      reply.type('text/html; charset=utf-8').send(
        page(
          title,
          html`
            <p>Her står teksten, som kunderne læser.</p>
          `,
        ),
      ),
    );
  }
}
