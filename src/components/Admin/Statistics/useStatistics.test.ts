/*
 * Checks which rows a search leaves in `useStatistics`, and what their turnover adds up to.
 */
import { flushPromises } from '@vue/test-utils';
import { effectScope } from 'vue';
import { expect, it } from 'vitest';
import { useStatistics } from './useStatistics';

it('adds up what the search shows, to the øre, from the third letter on', async () => {
  const rows = [
    { name: 'Brunch', shop: 'Ribe', totalPrice: 49.95 },
    { name: 'Suppe', shop: 'Brande', totalPrice: 12.95 },
    { name: 'Salat', shop: undefined, totalPrice: 5 },
    { name: 'Afvist', shop: undefined, totalPrice: 80, turnover: 0 },
  ];
  const statistics = effectScope().run(() => useStatistics({ load: async () => rows, searchIn: ['name', 'shop'] }))!;
  // The rows arrive through a promise; before this the list is still empty.
  await flushPromises();
  const turnoverOf = (search: string) => {
    statistics.search = search;
    return statistics.turnover;
  };
  // All rows give 49.95 + 12.95 + 5 + 0 = 67.9: the last counts its turnover of 0, not its price
  // of 80.
  expect(['', 'RI', 'BR', 'BRU', 'rib', 'bra', 'x'.repeat(3)].map(turnoverOf)).toEqual([
    67.9, 67.9, 67.9, 49.95, 49.95, 12.95, 0,
  ]);
});
