// @vitest-environment node
import fastify from 'fastify';
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest';
import { createHttpClient, encodeParams } from './http';

const server = fastify();
const onFailure = vi.fn();
let base: string;
let http: ReturnType<typeof createHttpClient>;
beforeAll(async () => {
  // Ten times as long as the 50 ms that its test allows.
  server.get('/api/slow', () => new Promise((done) => setTimeout(done, 500)));
  server.put('/api/person/:token', (_request, reply) => reply.code(500).send({ code: 500, message: 'æv' }));
  server.delete('/api/gone', (_request, reply) => reply.code(204).send());
  server.get<{ Querystring: { type: string; body: string } }>('/api/answer', ({ query }, reply) =>
    reply.type(query.type).send(query.body),
  );
  // Headers that did not arrive are undefined here, and JSON drops them, so a missing key in the
  // answer means a missing header.
  server.post('/api/echo', ({ body, headers }) => ({
    body,
    tenant: headers['x-tenant-id'],
    key: headers['idempotency-key'],
  }));
  // Only text that starts with `{` is parsed. A form comes back as its raw multipart text, in
  // which the test can look for the file.
  server.addContentTypeParser(
    ['application/json', 'multipart/form-data'],
    { parseAs: 'string' },
    (_request, text, done) => done(null, String(text).startsWith('{') ? JSON.parse(String(text)) : text),
  );
  // Without a port given, `listen` takes a free one, so the base address is known only now.
  base = `${await server.listen()}/api`;
  http = createHttpClient(base, { 'X-Tenant-Id': '6', 'Content-Type': 'application/json' }, 5000, { onFailure });
});
// Client and hook are shared by the tests, and some count the hook's calls.
afterEach(() => onFailure.mockClear());
afterAll(() => server.close());

it('tells of a refused request all but its secrets', async () => {
  const token = 'eyJhbGciOi.eyJzdWIiOi.c2lnbmF0';
  const headers = { Authorization: 'secret-1', Authorization2: 'secret-2', refundSecretCode: 'secret-3' };
  const options = { headers, params: { token: 'secret-5', tenantId: 6 } };
  const request = http.put(`/person/${token}`, { password: 'secret-4' }, options);
  const failure: unknown = await request.catch((error: unknown) => error);
  expect(failure).toMatchObject({
    response: { status: 500, data: { message: 'æv' } },
    config: {
      method: 'PUT',
      params: { tenantId: 6 },
      url: `${base}/person/xxxx`,
      headers: { Authorization: 'xxxx', 'X-Tenant-Id': '6' },
    },
  });
  // The planted values contain "secret" or start with "eyJ", so one pattern finds any of them,
  // wherever in the failure it sits.
  expect(JSON.stringify(failure)).not.toMatch(/secret|eyJ/);
  // The hook's second argument is the address as the caller wrote it, token included, unlike the
  // masked `config.url`.
  expect(onFailure).toHaveBeenCalledExactlyOnceWith(failure, `/person/${token}`);
});

// The message must differ from "Network Error", by which `isLost` picks the requests that are put
// again.
it('times out without an answer', () =>
  expect(http.get('/slow', { timeout: 50 })).rejects.toMatchObject({
    message: 'timeout of 50ms exceeded',
    response: undefined,
  }));

it('fails without a connection', () =>
  expect(createHttpClient('http://localhost:9', {}, 1000).get('/')).rejects.toMatchObject({
    message: 'Network Error',
  }));

// Markup is known by its type or by a leading `<`, even after white space. An empty answer passes
// as it holds no page, and the `expects` rows fail on shape alone.
it.each([
  { type: 'text/html; charset=utf-8', body: 'Log ind', fails: true },
  { type: 'text/plain', body: ' <!doctype html>', fails: true },
  { type: 'text/plain', body: '2027-01-02', fails: false },
  { type: 'text/html', body: '', fails: false },
  { type: 'application/json', body: '[]', expects: 'record', fails: true },
  { type: 'application/json', body: '{}', expects: 'list', fails: true },
  { type: 'application/json', body: '{"data":{}}', expects: 'page', fails: true },
  { type: 'application/json', body: '{"data":[]}', expects: 'page', fails: false },
] as const)('takes no page of a wifi for data: %o', async ({ type, body, fails, ...options }) => {
  // `options` holds `expects` where the row has it, and is otherwise empty.
  const request = http.get('/answer', { params: { type, body }, ...options });
  // A page makes `read` throw inside the `try` of `exchange`, which wraps it as "Network Error"; a
  // wrong shape is thrown after that, with its own message.
  await (fails ? expect(request).rejects.toMatchObject({ name: 'HttpError' }) : request);
});

it('reports a request that could not be prepared', async () => {
  const loop: Record<string, unknown> = {};
  loop['self'] = loop;
  // `JSON.stringify` throws on the loop before anything is sent. Being no `HttpError`, the failure
  // skips `onRefusal` but still reaches `onFailure`.
  await expect(http.post('/echo', loop)).rejects.toThrow(TypeError);
  expect(onFailure).toHaveBeenCalledOnce();
});

it('sends and reads JSON, also none, and forms', async () => {
  const headers = { 'X-Tenant-Id': '100', 'Idempotency-Key': 'k1' };
  // The "100" of the call replaces the client's default "6".
  expect((await http.post('/echo', { navn: 'Åse' }, { headers })).data).toEqual({
    body: { navn: 'Åse' },
    tenant: '100',
    key: 'k1',
  });
  const form = new FormData();
  form.set('imageFiles', new Blob(['abc']), 'a.png');
  // `[^]*` also crosses line breaks, which lie between the file's name and its content.
  expect((await http.post('/echo', form)).data).toMatchObject({
    body: expect.stringMatching(/filename="a\.png"[^]*abc/) as string,
  });
  // Empty text is not parsed but read as undefined.
  expect(await http.delete('/gone')).toMatchObject({ status: 204, data: undefined });
});

it('leaves out null and absent values, of the query as of the headers', async () => {
  const params = { 'status[$in]': ['a'], shopId: null, $limit: '10', none: undefined };
  // `URLSearchParams` escapes brackets and `$`, hence the decoding. A list adds `[]` to whatever
  // name it has, even one that ends in a bracket.
  expect(decodeURIComponent(encodeParams(params))).toBe('status[$in][]=a&$limit=10');
  // Null overrides the default "6" first and is filtered out afterwards, which is how a caller
  // drops a default header.
  const { data } = await http.post<object>('/echo', {}, { headers: { 'X-Tenant-Id': null } });
  expect(data).not.toHaveProperty('tenant');
});
