/*
 * Tests the logging service together with the HTTP client's reporting of failures, over a stubbed
 * `fetch`, so that the real headers and bodies can be read from its calls. `dispatch` stands in
 * for the store and is handed over through `session.start`. Nothing here ends a session, and the
 * first test needs one that has no store yet, so it has to stay ahead of the test that starts
 * another.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { errorFactory } from '@/domain/errors/appError';
import type { Store } from '@/store/core';
import { clientLoggingService } from './clientLoggingService';
import { httpClient } from './httpClient';
import { session } from './session';

const dispatch = vi.fn();
const fetch = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
// Set up before each test, because `resetAllMocks` also takes away the implementation of `fetch`.
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
  vi.stubGlobal(
    'fetch',
    fetch.mockImplementation(() => Promise.resolve(new Response(null, { status: 200 }))),
  );
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetAllMocks();
});

/**
 * Queues one answer that goes ahead of the default 200. Several calls are used up in their order,
 * one for each fetch.
 */
const refuse = (status: number, body?: object) =>
  fetch.mockResolvedValueOnce(new Response(body && JSON.stringify(body), { status }));
/**
 * Looks at the first request of the test only, and needs it to have a JSON body.
 */
const sent = () => JSON.parse(fetch.mock.calls[0]![1].body as string) as Record<string, unknown>;

it('reports failed requests to the store once there is one: the body of the answer, else the failure', async () => {
  refuse(500, { errorCode: 'E' });
  await expect(httpClient.get('/shops')).rejects.toThrow('500');
  session.start({ dispatch, getters: {} } as unknown as Store);

  // The same failure as before, now with a store: four failed requests, but three reports expected
  // below.
  refuse(500, { errorCode: 'E' });
  await expect(httpClient.get('/shops')).rejects.toThrow('500');
  // With no body to the answer, the `HttpError` itself is what the store gets.
  refuse(502);
  const failure: unknown = await httpClient.get('/shops').catch((error: unknown) => error);
  // A question that gets lost is asked again.
  for (let lost = 0; lost < 3; lost += 1) fetch.mockRejectedValueOnce(new TypeError('no route'));
  // A fourth attempt would meet the default 200 and succeed, so this also holds the client to
  // three at most.
  await expect(httpClient.get('/shops')).rejects.toThrow('Network Error');
  expect(dispatch.mock.calls).toEqual([
    ['ADD_GLOBAL_ERROR', { errorCode: 'E' }],
    ['ADD_GLOBAL_ERROR', failure],
    ['ADD_GLOBAL_ERROR', expect.objectContaining({ message: 'Network Error' })],
  ]);
});

it('names the browser and each request', async () => {
  await Promise.all([httpClient.get('/a'), httpClient.get('/b')]);
  const [one, two] = fetch.mock.calls.map(([, init]) => init.headers as Record<string, string>);
  expect(one).toMatchObject({ 'X-Tenant-Id': '2', 'Content-Type': 'application/json' });
  expect(one!['X-Request-TraceId']).toMatch(/^RT-[0-9A-F]{12}$/);
  expect(one!['X-Request-TraceId']).not.toBe(two!['X-Request-TraceId']);
});

it('posts an error with its message and trace id, and leaves them on the record', async () => {
  const error = errorFactory.OrderEmptyError();
  await clientLoggingService.postErrorToServer(error);
  expect(sent()).toMatchObject({
    traceId: error.traceId,
    href: location.href,
    STACKTRACE: expect.stringContaining('OrderEmptyError') as string,
    errorObject: { traceId: error.traceId, message: error.message },
  });
  // The caller's own object was extended, not a copy of it.
  expect(error).toHaveProperty('errorObject.message', error.message);
});

it('wraps what is no record', async () => {
  await clientLoggingService.postErrorToServer('æv');
  // `primitiveValue` appears twice because `errorObject` is copied from the new record before
  // being attached to it.
  expect(sent()).toMatchObject({ primitiveValue: 'æv', errorObject: { primitiveValue: 'æv', traceId: 'ERR-' } });
});

it('never fails, and never reports its own failure', async () => {
  session.start({ dispatch, getters: {} } as unknown as Store);
  // For `/shops` such a 500 reaches the store, as the first test shows; for the log's own address
  // it must not.
  refuse(500, {});
  await clientLoggingService.postErrorToServer({ a: 1 });
  // Extending a frozen object throws before anything is posted, and the service catches it. Hence
  // one fetch for two calls.
  await clientLoggingService.postErrorToServer(Object.freeze({ a: 1 }));
  expect(dispatch).not.toHaveBeenCalled();
  expect(fetch).toHaveBeenCalledOnce();
});
