/*
 * Compares this season's orders up to now with the whole season before and with that season up to
 * the same day. The columns refer to the three intervals by position, so both lists must keep the
 * same order. Only tenant 2 has goals, which bring in the column of shares.
 */
import { Formats, TimeBox } from '@/domain/time/timeBox';
import { uid } from '@/domain/values/values';
import type { Campaign, Goals } from './campaign';

const [first, second] = [uid(120), uid(121)];

/** Of both menus. */
const menusByShop: Record<string, [number, number]> = {
  1651: [1500, 300],
  1652: [1450, 285],
  1653: [1200, 250],
  1654: [1900, 350],
  1655: [800, 130],
  1656: [1100, 200],
  1657: [1000, 150],
  1658: [1000, 250],
  1659: [720, 90],
  1661: [1570, 305],
  1662: [700, 175],
  1663: [1015, 185],
  1664: [750, 100],
  1665: [1250, 275],
  1666: [330, 75],
  1667: [1450, 250],
  1668: [900, 110],
  1669: [1100, 300],
  1671: [250, 40],
  TOTAL: [19985, 3820],
};
/**
 * Turns each pair into goals by product id: shop 1651 gets 1500 of the first and 300 of the
 * second. The ids must be those watched for tenant 2, or no goal is found.
 */
const goals: Goals = Object.fromEntries(
  Object.entries(menusByShop).map(([shop, [one, other]]) => [shop, { [first]: one, [second]: other }]),
);

const dayOf = (time: TimeBox): string => time.format(Formats.YYYY_MM_DD).exec();

/** The menus for New Year's Eve 2021, beside those of the year before. */
export const newYear: Campaign = {
  title: 'Product monitoring - Nytårsmenu',
  watched: {
    2: { t: [first, second], p: [first, second] },
    3: {
      t: ['f78b2b5c-f332-4948-a5be-f297709a0541', 'e1c884d5-2dff-41e7-97b2-ddb185371087'],
      p: [first, '365314d2-9be3-4317-a017-9c45fdc4b6a6'],
    },
  },
  intervals: (now) => {
    const yearBefore = (upper: string) => ({
      lower: '2020-08-31',
      upper,
      pickupLower: '2020-12-30',
      pickupUpper: '2021-01-01',
    });
    // The bound is not included, so it is the day after: on 2021-12-15 this gives 2020-12-16, and
    // orders of 15 December 2020 still count.
    const endOfDay = TimeBox.fromISO(dayOf(now.subtract({ years: 1 }).add({ days: 1 })));
    return [
      { lower: '2021-08-31', upper: now.toISO().exec(), pickupLower: '2021-12-30', pickupUpper: '2022-01-01' },
      yearBefore('2021-01-01'),
      yearBefore(endOfDay.toISO().exec()),
    ];
  },
  // A day stands on a line of its own: else it breaks at its hyphens.
  columns: (now, hasGoals) => [
    { title: (product) => `${product} -\n${dayOf(now)}`, interval: 0 },
    ...(hasGoals ? [{ title: () => 'Procent af målet 2021', interval: 0, isShare: true as const }] : []),
    { title: (product) => `${product} - 2020`, interval: 1 },
    { title: (product) => `${product} -\n${dayOf(now.subtract({ years: 1 }))}`, interval: 2 },
  ],
  goals: { 2: goals },
};
