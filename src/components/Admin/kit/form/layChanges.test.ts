/*
 * Checks that `store(before, after)` writes the changes between its two records onto what the
 * server holds by then, not the whole edited record. In each test the variable `stored` is the
 * server: `read` returns it and `write` replaces it.
 */
import { expect, it } from 'vitest';
import { createSharedRecord } from './layChanges';

const shop = {
  name: 'Havnen',
  hours: ['10', '22'],
  options: { closed: false, token: 'old' },
};

it('stores what one has changed, and keeps what a colleague stored meanwhile', async () => {
  // A colleague has changed `hours` and the token since the form was opened with `shop`.
  let stored = { ...shop, hours: ['09', '13'], options: { ...shop.options, token: 'new' } };
  const record = createSharedRecord({
    read: () => Promise.resolve(stored),
    write: (value) => Promise.resolve((stored = value)),
  });
  // `options` is merged member by member: `closed` comes from here, the token from the colleague.
  await record.store(shop, { ...shop, name: 'Havnegrillen', options: { ...shop.options, closed: true } });
  expect(stored).toEqual({ name: 'Havnegrillen', hours: ['09', '13'], options: { closed: true, token: 'new' } });
});

it('stores a value that was put back after a save whose answer was lost', async () => {
  let stored = shop;
  let isLost = true;
  const record = createSharedRecord({
    read: () => Promise.resolve(stored),
    write(value) {
      // The value is stored before the promise rejects, so the server has "Lukket" although the
      // caller saw a failure.
      stored = value;
      return isLost ? Promise.reject(new Error('lost')) : Promise.resolve();
    },
  });
  await expect(record.store(shop, { ...shop, name: 'Lukket' })).rejects.toThrow('lost');
  expect(record.isUncertain).toBe(true);
  isLost = false;
  // Both records are equal, so comparing them alone would find nothing to write; the lost try has
  // to be remembered for the old name to return.
  await record.store(shop, shop);
  expect(stored.name).toBe('Havnen');
  expect(record.isUncertain).toBe(false);
});

it('takes away what was taken away here, and nothing that came meanwhile', async () => {
  const product = { name: 'Burger', options: { gift: true, tag: 'summer' } };
  let stored: object = { name: 'Burger', price: 59, options: { ...product.options, badge: 'new' } };
  const record = createSharedRecord<object>({
    read: () => Promise.resolve(stored),
    write: (value) => Promise.resolve((stored = value)),
  });
  // `gift` was in the opened record and is gone from the edited one, so it is removed; `price` and
  // `badge` are in neither, so they stay.
  await record.store(product, { name: 'Burger', options: { tag: 'summer' } });
  expect(stored).toEqual({ name: 'Burger', price: 59, options: { tag: 'summer', badge: 'new' } });
});
