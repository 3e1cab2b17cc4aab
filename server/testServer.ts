/** What a file of server tests needs: a server over the least data, noon on a Wednesday, and a short way to ask it. */
import type { FastifyInstance, InjectOptions } from 'fastify';
import { afterAll, beforeAll, vi } from 'vitest';
import { createServer } from './app';
import type { SeedData } from './seed/collections';
import { seed } from './seed/minimal';
import type { Settings } from './settings';
import { defaultSettings } from './settings';

interface Ask {
  method?: InjectOptions['method'];
  tenant?: number;
  body?: object;
  headers?: Record<string, string>;
}

/** It may have more products. */
export function useServer(settings: Partial<Settings> = {}, products: SeedData['products'] = []) {
  let app: FastifyInstance;
  // At once: what the file sends may name the day.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2027-01-13T12:00:00+01:00') });
  beforeAll(async () => {
    app = await createServer({
      settings,
      seed(now) {
        const data = seed(now);
        return { ...data, products: [...data.products, ...products] };
      },
    });
  });
  afterAll(async () => {
    await app.close();
    vi.useRealTimers();
  });

  async function ask(url: string, { method = 'GET', tenant = 6, body, headers }: Ask = {}) {
    const answer = await app.inject({
      url: /^\/(stand-in|directory|v\d|static)\//.test(url) ? url : `/api${url}`,
      method,
      headers: { 'x-tenant-id': String(tenant), ...headers },
      payload: body,
    });
    return { status: answer.statusCode, headers: answer.headers, body: answer.body ? parse(answer.body) : undefined };
  }
  return {
    settings,
    ask,
    /** The headers of a signed-in shop. */
    async signIn(shopNumber = '1001', tenant = 6): Promise<{ authorization: string }> {
      const credentials = {
        strategy: 'local',
        shopNumber: `${tenant}_${shopNumber}`,
        password: defaultSettings.demoPassword,
      };
      const { body } = await ask('/authentication', { method: 'POST', body: credentials });
      return { authorization: body.accessToken };
    },
  };
}

/** Answers are read like a client reads them: as whatever they are. */
// eslint-disable-next-line @typescript-eslint/no-explicit-any
function parse(text: string): any {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
