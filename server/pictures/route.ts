import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { basename, dirname } from 'node:path/posix';
import { drawPicture } from '.';
import type { Brand } from '.';

const house: Brand = { name: 'Brixo', colors: ['#143a2a', '#ffa62b', '#ffdf9e'] };
const brands: Record<string, Brand> = {
  tid6: house,
  tid100: { name: 'Vorlen', colors: ['#2142d6', '#ffa62b', '#ffffff'] },
};

/** Answers an address such as `/images/dynamic/tid6/images/8T5/cola.jpg?d=320x200` with a drawing. */
export function sendPicture(request: FastifyRequest, reply: FastifyReply): FastifyReply {
  const [path = ''] = request.url.split('?');
  const [width = 0, height = 0] = ((request.query as { d?: string }).d ?? '').split('x').map(Number);
  const brand = brands[/\/(tid\d+)\//.exec(path)?.[1] ?? ''] ?? house;
  const picture = drawPicture({ path: dirname(path), name: basename(path), width, height, brand });
  return reply.type('image/svg+xml').header('cache-control', 'max-age=3600').send(picture);
}

export function servePictures(app: FastifyInstance): void {
  app.get('/images/*', sendPicture);
}
