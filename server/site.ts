/** The built site: a page address gets index.html, a picture that is missing is drawn, any other missing file is missing. */
import type { FastifyInstance, FastifyReply } from 'fastify';
import { createHash } from 'node:crypto';
import { readFileSync, statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { sendPicture } from './pictures/route';
import { Refusal } from './refusal';

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};

/** Pages may end in somebody's e-mail address or token. */
const namesFile = (path: string): boolean => /\/[^/@]*\.[a-z\d]{2,11}$/i.test(path);

const siteFolder = process.env['DIST'] ?? fileURLToPath(new URL('../dist', import.meta.url));

export function serveSite(app: FastifyInstance, folder = siteFolder): void {
  app.get('/version.json', () => deployedVersion());

  app.get<{ Params: { '*': string } }>('/*', (request, reply) => {
    const path = join('/', request.params['*']); // resolves "..", so nothing outside the folder is named
    return sendFile(reply, folder, namesFile(path) ? path : '/index.html').catch(async (error) => {
      // The brands' icons and pictures are drawn like all others.
      if (path.startsWith('/static/') && types[extname(path)]?.startsWith('image/')) return sendPicture(request, reply);
      if (!request.headers.accept?.includes('text/html')) throw error;
      return sendFile(reply.code(404), folder, '/404.html');
    });
  });
}

async function sendFile(reply: FastifyReply, folder: string, file: string): Promise<FastifyReply> {
  const content = await readFile(join(folder, file)).catch(() => {
    throw new Refusal(404, 'NotFound', `No such file: ${file}`);
  });
  // The build names the files in assets/ by their content.
  const caching = file.startsWith('/assets/') ? 'max-age=31536000, immutable' : 'no-cache';
  // Only our own pages may frame the shop: what stands around a kiosk tells it what was paid.
  if (extname(file) === '.html') reply.header('content-security-policy', "frame-ancestors 'self'");
  return reply
    .type(types[extname(file)] ?? 'application/octet-stream')
    .header('cache-control', caching)
    .send(content);
}

/** When the site was built, and a name made from its content. */
export function deployedVersion(): { GIT_COMMIT_SHOP: string; DEPLOY_TIME: string } {
  try {
    const page = join(siteFolder, 'index.html');
    return {
      GIT_COMMIT_SHOP: createHash('sha1').update(readFileSync(page)).digest('hex').slice(0, 8),
      DEPLOY_TIME: statSync(page).mtime.toISOString(),
    };
  } catch {
    return { GIT_COMMIT_SHOP: 'development', DEPLOY_TIME: '' };
  }
}
