/*
 * Checks the rows that monitoringRows builds from a made-up answer, once as plain counts by region
 * and once as shares of goals.
 */
import { expect, it } from 'vitest';
import type { CampaignColumn } from './campaign';
import { monitoringRows } from './monitoringTable';

const count = (title: string, interval: number, share: { isShare?: true } = {}): CampaignColumn => ({
  title: () => title,
  interval,
  ...share,
});
/**
 * Each quantity gets its place as interval: sold(3, 1) is 3 in interval 0 and 1 in interval 1.
 */
const sold = (...quantities: number[]) =>
  quantities.map((totalQuantity, intervalIndex) => ({ intervalIndex, totalQuantity }));
/**
 * Drops boldProp, which leaves the name and then the cells, product by product.
 */
const shown = (rows: ReturnType<typeof monitoringRows>) =>
  rows.map((row) => Object.values(row).filter((cell) => typeof cell !== 'boolean'));

it('puts each region above its own shops, also where shops are missing, and counts no shop of none', () => {
  const rows = monitoringRows({
    answer: {
      12: { shopName: 'Ribe', menu: sold(3, 1), twin: sold(5) },
      11: { shopName: 'Skive', menu: sold(4) },
      99: { shopName: 'Lukket', menu: sold(50) },
    },
    // Two products of one name keep their own cells.
    products: [
      { id: 'menu', name: 'Menu' },
      { id: 'twin', name: 'Menu' },
    ],
    columns: [count('i år', 0), count('i fjor', 1)],
    regions: [['10', '11'], ['20'], ['12', '13']],
  });
  // Shop 99 stands in no region, so its 50 are missing from the total of 4 + 3; shop 10 has no
  // answer and gets no row.
  expect(shown(rows)).toEqual([
    ['TOTAL', 7, 1, 5, 0],
    ['Region 1', 4, 0, 0, 0],
    ['11-Skive', 4, 0, 0, 0],
    ['Region 2', 0, 0, 0, 0],
    ['Region 3', 3, 1, 5, 0],
    ['12-Ribe', 3, 1, 5, 0],
  ]);
});

it('shows shares of the goals: rounded shop by shop in the total, and none without a goal', () => {
  const rows = monitoringRows({
    answer: Object.fromEntries([3, 1, 2].map((shop) => [shop, { shopName: 'A', menu: sold(1) }])),
    products: [{ id: 'menu', name: 'Menu' }],
    columns: [count('mål', 0, { isShare: true })],
    goals: { TOTAL: { menu: 3820 }, 1: { menu: 8 }, 2: { menu: 0.5 } },
  });
  // One sale of 3820 is 0.026 per cent; rounding after each shop gives 0.03, 0.06, 0.09, where a
  // single rounding at the end would give 0,08.
  expect(shown(rows)).toEqual([
    ['TOTAL', '0,09'],
    ['1-A', '12,5'],
    ['2-A', '200'],
    ['3-A', ''],
  ]);
});
