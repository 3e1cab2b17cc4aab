import { expect, onTestFinished, vi } from 'vitest';

export interface SentRequest {
  /** "PATCH /api/orders/7", without the query. */
  line: string;
  query: Record<string, string>;
  headers: Record<string, string>;
  /** A record, also of a posted form. */
  body: unknown;
}
/** A value that goes out as JSON, a `Response`, or a function that makes either. */
type Answer = unknown | ((request: SentRequest) => unknown);

/**
 * Answers the requests of one test, and fails it on any other. "GET /api/shops/*" stands for every shop that has no line
 * of its own. Returns what was sent, in order.
 */
export function fakeServer(answers: Record<string, Answer>): SentRequest[] {
  const sent: SentRequest[] = [];
  const keyOf = (line: string) => (line in answers ? line : line.replace(/[^/]*$/, '*'));
  vi.stubGlobal('fetch', async (address: string, { method = 'GET', headers, body }: RequestInit = {}) => {
    const url = new URL(address, location.origin);
    const request = {
      line: `${method} ${url.origin === location.origin ? '' : url.origin}${url.pathname}`,
      query: Object.fromEntries(url.searchParams),
      headers: headers as Record<string, string>,
      body: read(body),
    };
    sent.push(request);
    const answer = answers[keyOf(request.line)];
    const data = typeof answer === 'function' ? await (answer as (request: SentRequest) => unknown)(request) : answer;
    return data instanceof Response ? data : new Response(JSON.stringify(data));
  });
  onTestFinished(() => {
    vi.unstubAllGlobals();
    expect(sent.map(({ line }) => line).filter((line) => !(keyOf(line) in answers))).toEqual([]);
  });
  return sent;
}

/** An answer that refuses the request. */
export const refused = (status: number, body: object = {}): Response => Response.json(body, { status });

function read(body: unknown): unknown {
  if (typeof body !== 'string') return body;
  return /^[[{"]/.test(body) ? JSON.parse(body) : Object.fromEntries(new URLSearchParams(body));
}
