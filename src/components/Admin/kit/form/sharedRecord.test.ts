/*
 * Drives a shared record against a small in-memory server whose `stored` the tests change
 * directly, as a colleague would. The cases cover a merge of separate changes, a refusal when both
 * changed the same field or the record is gone, and a retry after an answer that got lost.
 */
import { expect, it } from 'vitest';
import { HttpError } from '@/services/http';
import { BothChanged, createSharedRecord, RecordGone } from './sharedRecord';

const shop = { name: 'Havnen', shops: ['a'], options: { closed: false, token: 'old' } };
type Shop = typeof shop;

/** A server that a colleague writes to as well, and whose answers may get lost. */
function serve(first: Shop | undefined) {
  const server = { stored: first, isLost: false };
  const record = createSharedRecord<Shop>({
    read: () => Promise.resolve(server.stored),
    write(value) {
      // Stored before the answer is decided: a lost save has still arrived, which is what the
      // retries below depend on.
      server.stored = value;
      const request = { method: 'PUT', url: '/api', headers: {}, timeout: 1 };
      return server.isLost ? Promise.reject(new HttpError('lost', request)) : Promise.resolve();
    },
  });
  return { server, record };
}

it('stores what one has changed over what a colleague has stored meanwhile', async () => {
  const { server, record } = serve({ ...shop, shops: ['a', 'b'], options: { closed: false, token: 'new' } });
  await record.store(shop, { name: 'Havnegrillen', shops: ['c'], options: { closed: true, token: 'old' } });
  // One's own change took out "a" and added "c", the colleague's "b" stays, and the token nobody
  // here touched is the colleague's new one.
  expect(server.stored).toEqual({ name: 'Havnegrillen', shops: ['c', 'b'], options: { closed: true, token: 'new' } });
});

it('stores nothing where both have changed the same, or the record is gone', async () => {
  const { server, record } = serve({ ...shop, name: 'Kajen' });
  const changed = { ...shop, name: 'Havnegrillen' };
  const refusal = await record.store(shop, changed).catch((failure: BothChanged<Shop>) => failure);
  expect(refusal).toMatchObject({ stored: { name: 'Kajen' }, value: { name: 'Havnegrillen' }, conflicts: ['name'] });
  expect(refusal).toBeInstanceOf(BothChanged);
  expect(server.stored!.name).toBe('Kajen');
  server.stored = undefined;
  await expect(record.store(shop, changed)).rejects.toBeInstanceOf(RecordGone);
});

it.each([
  ['the same again', 'Kajen', 'Kajen'],
  ['something else', 'Molen', 'Molen'],
  ['what was there before', 'Havnen', 'Havnen'],
])('takes its own lost save for no colleague’s, whoever then stores %s', async (_what, typed, stored) => {
  const { server, record } = serve(shop);
  server.isLost = true;
  await expect(record.store(shop, { ...shop, name: 'Kajen' })).rejects.toThrow('lost');
  expect(record.isUncertain).toBe(true);
  server.isLost = false;
  // `shop` is still passed as what was read. With "Havnen" typed, comparing with it would show no
  // change and leave "Kajen" stored; the lost try takes its place, so Kajen to Havnen counts as a
  // change.
  await record.store(shop, { ...shop, name: typed });
  expect([server.stored!.name, record.isUncertain]).toEqual([stored, false]);
});
