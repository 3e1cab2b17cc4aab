/** What clients tell of their failures and of their customers' steps. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { cleanAddress } from '@/domain/telemetry/cleanAddress';
import { supportOf } from '../caller';
import type { Context } from '../context';
import { writeLog } from '../eventLog';
import type { LogEntry } from '../eventLog';
import { createLimit } from '../limits';
import type { Doc } from '../query';

/**
 * The most characters of one entry that are kept.
 */
const longest = 20_000;

/** Names of what must not be written down, wherever it stands in a record. */
const secrets = /authorization|password|secret|token|otp$/i;

/**
 * Walks through lists and objects and builds a copy. A field with a secret name is masked whole,
 * even if it holds an object, and other strings go through cleanAddress. Numbers, booleans and
 * null pass as they are.
 */
export function withoutSecrets(value: unknown): unknown {
  if (typeof value === 'string') return cleanAddress(value);
  if (Array.isArray(value)) return value.map(withoutSecrets);
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(
    Object.entries(value).map(([name, inner]) => [name, secrets.test(name) ? 'xxxx' : withoutSecrets(inner)]),
  );
}

export function serveLogs(api: FastifyInstance, { storage }: Context): void {
  const limit = createLimit(300, 60_000);

  function log(kind: LogEntry['kind'], request: FastifyRequest, record: unknown): Doc {
    // Both log routes share this limit, counted by ip. Beyond it the record is dropped, but the
    // client gets the same {} as before.
    if (limit.isReached(request.ip)) return {};
    limit.count(request.ip);
    // Masking comes before the cut, since afterwards the text is no longer a structure with names
    // to go by. A text that was cut may no longer parse as JSON. The body is set after the query,
    // so a query parameter named record cannot replace it.
    const text = JSON.stringify(withoutSecrets({ ...(request.query as Doc), record }));
    writeLog(storage, { kind, tenant: request.caller.tenantId, text: text.slice(0, longest) });
    return {};
  }

  api.post('/clientlogging', (request) => log('failure', request, request.body));
  api.post('/logger', (request) => log('event', request, request.body));

  api.get<{ Querystring: { message?: string } }>('/logger', (request) => {
    supportOf(request);
    const sought = String(request.query.message ?? '').toLowerCase();
    const entries = storage.records('logs', 0).all();
    // An empty search finds nothing rather than everything. Upper and lower case count as the
    // same.
    const hits = entries.filter(({ text }) => sought && text.toLowerCase().includes(sought));
    return { hits: { hits: hits.map(({ text }) => ({ _source: { message: text } })) } };
  });
}
