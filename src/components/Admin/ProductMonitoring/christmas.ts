/*
 * Sets up the monitoring of four products per environment for one tenant, with a column for each
 * of two pickup days that finds its interval by position.
 */
import type { Campaign } from './campaign';

const ordered = { lower: '2021-08-30', upper: '2022-01-01' };

/** The dinner for Christmas Eve 2021, fetched on one of the two days before. */
export const christmas: Campaign = {
  title: 'Product monitoring - Juleaften',
  watched: {
    3: {
      t: [
        '995231f0-35dd-4dde-887a-042ef7c28c47',
        '84594829-caeb-4394-af8f-9508ae098ef6',
        '40cde4f8-6e1f-4d67-be8e-58158bfe4cd1',
        '8dc79e2e-76a8-4db0-ab7b-e09f6fe84d19',
      ],
      d: [
        'a432ffa1-f459-45e1-80c2-fc5c35e4c9a2',
        '7bfe26cb-e48b-46ae-880c-266ba57a7cf4',
        '274eea99-950a-4ced-b894-03669d67c591',
        '1ac4db68-1634-4e2b-878f-218839759dbf',
      ],
      p: [
        'e3d2fc40-4033-4722-997d-073a81fddc9e',
        '8f824498-4a13-4977-9109-05b2ec2ec03d',
        '6f0a6b42-764d-4fd5-9ea6-eef14e02d58e',
        '70259def-0a0b-411a-b1ae-bab58292247d',
      ],
    },
  },
  // Neither bound counts, so 21 to 23 December leaves the 22nd alone, and the second interval the
  // 23rd.
  intervals: () => [
    { ...ordered, pickupLower: '2021-12-21', pickupUpper: '2021-12-23' },
    { ...ordered, pickupLower: '2021-12-22', pickupUpper: '2021-12-24' },
  ],
  // The place in the array doubles as the interval's position: 22 reads interval 0, 23 reads
  // interval 1.
  columns: () =>
    [22, 23].map((day, interval) => ({ title: (product) => `${product} - Afhentning ${day}/12`, interval })),
};
