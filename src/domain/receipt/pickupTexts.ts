/** The short texts with which receipts and order lists name an order and its pickup time. */
import { TimeBox } from '@/domain/time/timeBox';

export interface PickupMoment {
  /** "yyyy-MM-dd" */
  pickupDate: string;
  /** "HH:mm" or "HH:mm:ss" */
  pickupTime: string;
}

/** The last four characters. */
export const shortOrderNumber = (orderNumber: string | number): string => String(orderNumber).slice(-4);

/** For callers outside: "2021-12-24" -> "24-12-2021" */
export const formatPickupDate = (date: string): string => date.split('-').reverse().join('-');

/** "12:30:00" -> "12:30" */
export const formatPickupTime = (time: string): string => time.split(':').slice(0, 2).join(':');

/** For callers outside: "24-12-2021 kl. 12:30". Screens write the day in words: `getLocaleDate`. */
export const getVerbosePickupDateTime = ({ pickupDate, pickupTime }: PickupMoment): string =>
  `${formatPickupDate(pickupDate)} kl. ${formatPickupTime(pickupTime)}`;

export const capitalize = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);

/** "fredag d. 24. december 2021" and "12:30" -> "Fredag 24. december 2021 kl. 12:30" */
export const parseLocaleDate = (dateText: string, time: string): string => {
  const words = dateText.split(' ').filter((word) => word !== 'd.');
  return `${capitalize(words.slice(0, 4).join(' '))} kl. ${formatPickupTime(time)}`;
};

/** The pickup day in words; alone, or with the time. */
export const getLocaleDate = (
  { pickupDate, pickupTime }: PickupMoment,
  locale: string,
  format = 'DDDD',
  mode: 'dateOnly' | 'timeOnly' | '' = '',
): string => {
  if (mode === 'timeOnly') return pickupTime;
  const date = TimeBox.fromFormat(pickupDate, 'yyyy-MM-dd').setLocale(locale).format(format).exec();
  return mode === 'dateOnly' ? date : parseLocaleDate(date, pickupTime);
};
