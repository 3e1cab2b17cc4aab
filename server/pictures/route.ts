/*
 * Answers every GET under /images/ with a picture. The caller's `sendOwn` is asked first; if it
 * has nothing, an SVG file made for that page is sent, and failing that a drawing in the colours
 * of the tenant named in the address. The list of files is read once, when the module loads, so a
 * new file needs a restart, while a listed file is read anew for each request.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify';
import { readFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';
import { basename, dirname } from 'node:path/posix';
import type { TenantId } from '@/config/tenants/tenantIds';
import { drawPicture } from '.';
import type { Brand } from '.';

const house: Brand = { name: 'Brixo', colors: ['#143a2a', '#ffa62b', '#ffdf9e'] };
/**
 * The key type asks for every tenant id, so a new tenant does not compile until it has colours
 * here.
 */
const brands: Record<`tid${TenantId}`, Brand> = {
  tid1: { name: 'Demo', colors: ['#c5341b', '#ffc04a', '#ffe2b0'] },
  tid2: { name: 'Marvik', colors: ['#7a1f5c', '#f0a877', '#fbe0cd'] },
  tid3: { name: 'Lundo', colors: ['#c2301c', '#7fb7a0', '#cfe6dc'] },
  tid5: { name: 'Kestrup', colors: ['#5a6522', '#b9c47a', '#35211a'] },
  tid6: house,
  tid100: { name: 'Vorlen', colors: ['#2142d6', '#ffa62b', '#ffffff'] },
};

/** Pictures drawn for one page each: "tid100/misc/kiosk-background.svg". The site brings some that its styles show too. */
const list = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' }).map((file) => join(folder, file));
/**
 * The first match wins, so a file under `pages` goes before one of the same name in the public
 * folder.
 */
const pagePictures = [
  ...list(join(import.meta.dirname, 'pages')),
  ...list(join(import.meta.dirname, '../../public/static')),
];

/** Whatever format is asked for. */
function findPagePicture(path: string): string | undefined {
  // "/images/static/tid100/images/misc/kiosk-background.png" gives tid100, misc and
  // kiosk-background. Any other form of address leaves `name` undefined.
  const [, brand, folder, name] = /^\/images\/static\/(tid\d+)\/images\/(\w+)\/([\w-]+)\.\w+$/.exec(path) ?? [];
  if (!name) return undefined;
  const ends = [join(brand!, folder!, `${name}.svg`), join(brand!, 'images', folder!, `${name}.svg`)];
  return pagePictures.find((file) => ends.some((end) => file.endsWith(end)));
}

/** Answers an address such as `/images/dynamic/tid6/images/8T5/cola.jpg?d=320x200` with a drawing. */
export function sendPicture(request: FastifyRequest, reply: FastifyReply): FastifyReply {
  const [path = ''] = request.url.split('?');
  // "320x200" gives 320 and 200; without `d` both are 0.
  const [width = 0, height = 0] = ((request.query as { d?: string }).d ?? '').split('x').map(Number);
  // An address without a tenant, or with an unknown one, gets the house colours.
  const brand = brands[/\/(tid\d+)\//.exec(path)?.[1] as keyof typeof brands] ?? house;
  const pagePicture = findPagePicture(path);
  const picture = pagePicture
    ? readFileSync(pagePicture, 'utf8')
    : drawPicture({ path: dirname(path), name: basename(path), width, height, brand });
  return reply.type('image/svg+xml').header('cache-control', 'max-age=3600').send(picture);
}

/** Whoever has a picture of their own under the address sends it; all others are drawn. */
export function servePictures(
  app: FastifyInstance,
  sendOwn: (request: FastifyRequest, reply: FastifyReply) => FastifyReply | undefined,
): void {
  // `sendOwn` must leave the reply untouched when it returns undefined, because a second answer is
  // then sent on it.
  app.get('/images/*', (request, reply) => sendOwn(request, reply) ?? sendPicture(request, reply));
}
