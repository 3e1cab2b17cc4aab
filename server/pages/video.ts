/** Stands in for the service that plays the brands' films. */
import type { FastifyInstance } from 'fastify';
import { html, page } from './page';

export function serveVideos(app: FastifyInstance): void {
  app.get('/stand-in/embed/:id', (_request, reply) =>
    reply.type('text/html; charset=utf-8').send(
      page(
        'Film',
        html`
          <p>Her vises filmen.</p>
        `,
      ),
    ),
  );
}
