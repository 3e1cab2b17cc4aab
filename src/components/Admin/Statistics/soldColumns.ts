/*
 * Defines table columns as a key with a function from a row to its shown text; small helpers
 * format the day, the time and the alignment for them.
 */
import { formatPriceZero } from '@/domain/money/formatPrice';
import { Formats, TimeBox } from '@/domain/time/timeBox';

/** On the device's clock. */
export const dayIn = (iso: string): string => TimeBox.fromISO(iso).format(Formats.YYYY_MM_DD).exec();
const timeIn = (iso: string): string => TimeBox.fromISO(iso).format(Formats.HH_mm).exec();

/** "2027-01-01 kl. 12:30" */
export const createdAt = {
  key: 'createdAt',
  text: ({ createdAt: iso }: { createdAt: string }): string => `${dayIn(iso)} kl. ${timeIn(iso)}`,
};

/** Numbers line up at their last digit. */
export const right = { align: 'end' } as const;

/**
 * Asks of a row only its `totalPrice`, so different kinds of rows can share it.
 */
export const price = {
  key: 'totalPrice',
  ...right,
  text: ({ totalPrice }: { totalPrice: number }): string => formatPriceZero(totalPrice),
};
