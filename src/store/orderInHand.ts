import type { StoreGetters } from './core';

/** The customer's next order: it follows the last one, and another person's is another. */
export const orderInHand = ({ lastOrderNumber, personData }: StoreGetters): string =>
  [lastOrderNumber, personData?.email].join();
