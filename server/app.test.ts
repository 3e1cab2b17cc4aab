/*
 * Sends requests straight into one server through Fastify's inject, so no port is opened. All
 * tests share the instance that is built before the first of them, on a small seed and without a
 * data file, and it is closed after the last. They cover what holds across the routes: the time
 * zone, the reading of bodies and queries, the form of refusals, preflights and drawn pictures.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { tenantIds } from '@/config/tenants/tenantIds';
import { createServer } from './app';
import { openings } from './pages/open';
import { seed } from './seed/minimal';

let app: Awaited<ReturnType<typeof createServer>>;
beforeAll(async () => {
  app = await createServer({ seed });
  // Hands back what the parsers made of a body. It has to be added before the first inject, since
  // Fastify takes no routes once it is ready.
  app.post('/echo', (request) => request.body);
});
afterAll(() => app.close());

it('opens the shop of every brand', () => {
  // The slash after the id keeps brand 1 from passing on the strength of /open/10/.
  const isOpened = (id: number) => openings.some(({ path }) => path.startsWith(`/open/${id}/`));
  expect(tenantIds.filter((id) => !isOpened(id))).toEqual([]);
});

// Denmark is two hours ahead of UTC in July, so this is half past midnight on the 2nd; a process
// in UTC would say 1.
it('lives in Danish time', () => expect(new Date('2027-07-01T22:30:00Z').getDate()).toBe(2));

it('reads a form', async () => {
  const headers = { 'content-type': 'application/x-www-form-urlencoded' };
  const answer = await app.inject({ method: 'POST', url: '/echo', headers, payload: 'code=a%2Bb&state=%C3%B8' });
  expect(answer.json()).toEqual({ code: 'a+b', state: 'ø' });
});

const invalidBody = { errorCode: 'InvalidBody', message: 'The body lacks what this address needs' };
const invalidQuery = { errorCode: 'InvalidQuery', message: 'The query is not what this address needs' };

// Each row holds method, address, body, status and expected answer; undefined as the last checks
// the status alone.
it.each([
  ['PATCH', '/api/orders/1', '{"name":', 400, { errorCode: 'InvalidJson', message: 'The body is not valid JSON' }],
  ['GET', `/api/shops/${'x'.repeat(3000)}`, '', 404, { errorCode: 'NotFound', message: 'No such record' }],
  ['POST', '/api/authentication', 'null', 400, invalidBody],
  ['POST', '/api/authentication', '"shop"', 400, invalidBody],
  ['POST', '/api/authentication', '', 400, invalidBody],
  ['POST', '/api/feedback', '{"message":5}', 400, invalidBody],
  ['POST', '/api/feedback', '[{}]', 400, invalidBody],
  ['GET', '/images/cola.jpg?d[a]=5', '', 400, invalidQuery],
  ['GET', '/v2/stores?geo=%E0%A4%A', '', 400, invalidQuery],
  ['PUT', '/api/nothing', '{}', 404, { errorCode: 'NotFound', message: 'No such address' }],
  ['GET', '/api/shops/', '', 200, undefined],
] as const)('answers %s %.20s %s with %i', async (method, url, payload, status, reason) => {
  const headers = { 'content-type': 'application/json', 'x-tenant-id': '6' };
  // An empty string in a row means that no body is sent at all.
  const answer = await app.inject({ method, url, headers, payload: payload || undefined });
  expect(answer.statusCode).toBe(status);
  if (reason) expect(answer.json()).toEqual(reason);
});

it.each(['DELETE', 'POST'] as const)('%s: a form that is cut off is the caller’s mistake', async (method) => {
  const headers = { 'content-type': 'multipart/form-data; boundary=x', 'x-tenant-id': '6' };
  const answer = await app.inject({ method, url: '/api/price-rules/1', headers, payload: '--x\r\nContent-Disp' });
  expect([answer.statusCode, answer.json()]).toEqual([400, invalidBody]);
});

it('lets the phone app ask from another origin', async () => {
  // These two headers make it a preflight: the browser sends the real PATCH only if the answer
  // allows x-tenant-id.
  const headers = { 'access-control-request-headers': 'x-tenant-id', 'access-control-request-method': 'PATCH' };
  const { statusCode, headers: answer } = await app.inject({ method: 'OPTIONS', url: '/api/orders/1', headers });
  expect([statusCode, answer['access-control-allow-headers']]).toEqual([204, 'x-tenant-id']);
});

it('draws the picture that an address asks for', async () => {
  const { headers, body } = await app.inject('/images/dynamic/tid100/images/8T5/r%C3%B8dvin.jpg?d=320x200');
  expect(headers['content-type']).toBe('image/svg+xml');
  expect(body).toMatch(/^<svg .*width="320" height="200"/);
});
