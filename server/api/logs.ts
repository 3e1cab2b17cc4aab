/** What clients tell of their failures and of their customers' steps. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { cleanAddress } from '@/domain/telemetry/cleanAddress';
import type { Context } from '../context';
import { createLimit } from '../limits';
import type { Doc } from '../query';

const kept = 1000;
const longest = 20_000;

/** Names of what must not be written down, wherever it stands in a record. */
const secrets = /authorization|password|secret|token|otp$/i;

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

  function log(kind: string, request: FastifyRequest, record: unknown): Doc {
    if (limit.isReached(request.ip)) return {};
    limit.count(request.ip);
    const text = JSON.stringify(withoutSecrets({ ...(request.query as Doc), record }));
    const logs = storage.records('logs', 0);
    const { tenantId } = request.caller;
    logs.create({ kind, tenant: tenantId, text: text.slice(0, longest) }, 'number');
    for (const { id } of logs.all().slice(0, -kept)) logs.remove(id as number);
    return {};
  }

  api.post('/clientlogging', (request) => log('failure', request, request.body));
  api.post('/logger', (request) => log('event', request, request.body));
}
