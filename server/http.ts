/** The web server without its routes: how it reads requests and reports failures. */
import Fastify from 'fastify';
import type { FastifyError, FastifyInstance, FastifyRequest } from 'fastify';
import { isRecord } from '@/domain/values/tree';
import { parseSearch } from './query';
import { Refusal } from './refusal';

function parseJson(body: string): unknown {
  try {
    return body ? JSON.parse(body) : undefined;
  } catch {
    throw new Refusal(400, 'InvalidJson', 'The body is not valid JSON');
  }
}

export const invalidBody = () => new Refusal(400, 'InvalidBody', 'The body lacks what this address needs');

const invalidQuery = () => new Refusal(400, 'InvalidQuery', 'The query is not what this address needs');

/** A route reads body and query as what they should be. What it then stumbles over is the caller's mistake. */
function blameCaller(error: Error, { method, query, routeOptions }: FastifyRequest): Refusal | undefined {
  const hasBody = ['POST', 'PUT', 'PATCH'].includes(method);
  const isNested = Object.values(query ?? {}).some((value) => typeof value === 'object');
  const isOverInput = error instanceof URIError || (error instanceof TypeError && (hasBody || isNested));
  if (!isOverInput) return undefined;
  // Should it be ours after all, this line tells where.
  console.warn(`${method} ${routeOptions.url}: ${error.stack?.split('\n', 2).join('')}`);
  return hasBody ? invalidBody() : invalidQuery();
}

export function newFastify(): FastifyInstance {
  const app = Fastify({
    forceCloseConnections: true, // else close() waits seconds for the clients' idle connections
    routerOptions: {
      querystringParser: parseSearch,
      ignoreTrailingSlash: true,
      maxParamLength: 4000, // some addresses hold a customer's token
    },
    http: { maxHeaderSize: 256 * 1024 }, // some queries hold a whole basket
  });
  // The client names JSON on every request, also on those without a body; Fastify's own parser refuses these.
  app.removeContentTypeParser('application/json');
  app.addContentTypeParser('application/json', { parseAs: 'string' }, async (_request: unknown, body: string) =>
    parseJson(body),
  );
  app.addContentTypeParser(
    'application/x-www-form-urlencoded',
    { parseAs: 'string' },
    async (_request: unknown, body: string) => parseSearch(body),
  );
  app.addHook('preValidation', async ({ body }) => {
    if (body !== undefined && !isRecord(body)) throw invalidBody();
  });
  app.setErrorHandler((raised: Refusal | FastifyError, request, reply) => {
    const error = blameCaller(raised, request) ?? raised;
    const { statusCode = 500, message } = error;
    if (error instanceof Refusal) {
      const { details, errorCode, friendlyMessage: texts } = error;
      const isEnglish = request.headers['accept-language']?.startsWith('en');
      const friendlyMessage = isEnglish ? texts?.en : texts?.da;
      return reply.code(statusCode).send({ errorCode, message, friendlyMessage, ...details });
    }
    if (statusCode < 500) return reply.code(statusCode).send({ errorCode: error.code, message });
    if (/SQLITE_FULL|ENOSPC/.test(String(error.code))) {
      console.error('The disk is full: nothing can be stored until there is room again.');
    } else {
      console.error(`${request.method} ${request.routeOptions.url}:`, error);
    }
    return reply.code(500).send({ errorCode: 'ServerError', message: 'The server failed' });
  });
  return app;
}

/** Lets pages of other origins ask: the phone app's, and a developer's. Sign-in travels in headers, never in cookies. */
export function allowOtherOrigins(app: FastifyInstance): void {
  app.addHook('onRequest', async (request, reply) => {
    reply.header('access-control-allow-origin', '*').header('access-control-expose-headers', 'content-disposition');
    if (request.method !== 'OPTIONS') return;
    const headers = request.headers['access-control-request-headers'] ?? '';
    await reply
      .code(204)
      .header('access-control-allow-methods', 'GET, POST, PUT, PATCH, DELETE')
      .header('access-control-allow-headers', headers)
      .header('access-control-max-age', '86400')
      .send();
  });
}

/** The address under which the asking page reaches this server. */
export const originOf = (request: FastifyRequest): string => `${request.protocol}://${request.host}`;

/** An address to send a customer back to, if it is one of the host that asks; else the host's first page. */
export function ownAddress(address: unknown, origin: string): string {
  const text = String(address ?? '');
  const wanted = URL.canParse(text, origin) ? new URL(text, origin) : undefined;
  const isOwn = wanted && /^https?:$/.test(wanted.protocol) && wanted.hostname === new URL(origin).hostname;
  return isOwn ? wanted.href : `${origin}/`;
}
