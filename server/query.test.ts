/*
 * Runs search strings through `parseSearch`, `toQuery` and `run`, and checks what they find among
 * sixty made-up orders. Status, name and `insertSuccessful` repeat every three orders, so each of
 * their values occurs in a multiple of twenty, and the expected totals can be worked out by hand.
 */
import { expect, it } from 'vitest';
import { parseSearch, run, toQuery } from './query';

const names = ['Østergaard', 'Åse Ærø', 'Bent'];
const orders = Array.from({ length: 60 }, (_, i) => ({
  id: `o${i}`,
  orderNumber: `A${100 + i}`,
  status: i % 3 ? 'pending' : 'confirmed',
  price: i,
  deletedAt: null,
  insertSuccessful: [true, false, null][i % 3],
  customerDetails: { name: names[i % 3] },
}));
const ask = (search: string) => run(orders, toQuery(parseSearch(search)));

// Prices 10 to 50 with both ends make 41; the total is counted before the limit cuts the list to
// two.
it('answers $limit, $sort, $select and ranges', () => {
  const search = '$limit=2&$sort[price]=-1&price[$gte]=10&price[$lte]=50&$select[]=orderNumber&$select[]=price';
  expect(ask(search)).toEqual({
    total: 41,
    limit: 2,
    skip: 0,
    data: [
      { orderNumber: 'A150', price: 50 },
      { orderNumber: 'A149', price: 49 },
    ],
  });
});

// False and null in `insertSuccessful` are twenty orders each, hence 40 for the listed $or.
it.each([
  ['a long $in list', orders.slice(0, 40).map(({ id }) => `id[$in][]=${id}`).join('&'), 40], // prettier-ignore
  ['a one-element $in list', 'status[$in][]=confirmed', 20],
  ['encoded brackets', 'status%5B%24in%5D%5B%5D=confirmed', 20],
  ['Danish letters without regard to case', '$or[orderNumber][$iLike]=%25øst%25&$or[customerDetails.name][$iLike]=%25øST%25', 20], // prettier-ignore
  ['a listed $or and NULL', '$or[0][insertSuccessful]=false&$or[1][insertSuccessful]=NULL', 40],
  ['$is null', 'deletedAt[$is]=null', 60],
])('answers %s', (_name, search, count) => expect(ask(search).total).toBe(count));

it('refuses an unknown operator', () => expect(() => ask('price[$near]=1')).toThrow('Unknown operator $near'));

// Without the "!" in the name nothing can match, and a matcher that backtracks would try a vast
// number of ways to share out the sixty letters first.
it('is not held up by a text with many wildcards', () => {
  const rules = [{ name: 'a'.repeat(60) }, { name: 'banana' }];
  const search = `name[$like]=${'%25a'.repeat(14)}!`;
  expect(run(rules, toQuery(parseSearch(search))).total).toBe(0);
  expect(run(rules, toQuery(parseSearch('name[$like]=b%25n%25a'))).total).toBe(1);
});
