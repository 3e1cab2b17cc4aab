/*
 * Sets up the monitoring of three products per environment for two tenants, with one interval and
 * one column that counts it.
 */
import { uid } from '@/domain/values/values';
import type { Campaign } from './campaign';

/** The duck for St Martin's Eve 2021. */
export const stMartin: Campaign = {
  title: 'Product monitoring - Mortensaften',
  watched: {
    2: {
      t: [
        'f2bba3d5-3cf8-46c7-a51f-32f70f672504',
        '40ef6b2c-66ba-4ab0-a54a-25ebfe02bb80',
        '78beaa15-acae-499d-91e1-2db2b10ae552',
      ],
      d: ['10731e33-ae3f-46c6-bd10-687a0298a5f9', uid(103), 'c45d8500-e61a-4784-9ca6-64b3e6c94d31'],
      p: [uid(101), uid(102), uid(103)],
    },
    3: {
      t: [
        'a213898c-48fc-4e6d-b8be-f47a55ff5116',
        'fcd45579-ad49-464f-a102-d523221c2af0',
        'f00fb3c6-1bda-42ee-b227-05df79f42d58',
      ],
      d: [
        'd54553af-d7a4-4b0e-8ce9-0dadfdb6fb4e',
        '7cf4d2d0-d85d-43db-adf4-d364e7427617',
        '5404ea7a-24b7-4a93-82cf-3d96ac3c6fc0',
      ],
      p: ['ef37eced-089c-49c7-a069-07a44d1ba25b', uid(102), uid(101)],
    },
  },
  // The bounds are left out of the count, so pickup from the 6th to the 10th of November is what
  // remains.
  intervals: () => [{ lower: '2021-08-30', upper: '2022-01-01', pickupLower: '2021-11-05', pickupUpper: '2021-11-11' }],
  // The days in this title are written by hand and must follow the pickup bounds above when those
  // change.
  columns: () => [{ title: (product) => `${product} \nAfhentning 6.-10. november`, interval: 0 }],
};
