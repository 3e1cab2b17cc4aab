/** How customers receive their order, and the kinds of channel that an order comes from. */
import type { DeliveryMethodKey } from '@/domain/records/shop';

export const DeliveryMethod = Object.freeze({ EAT_IN: 0, PARKING_LOT: 1, TAKE_OUT: 2 } as const);

/** `onlinePosId`: the method's id in the point-of-sale system. */
export const DELIVERY_METHOD_TITLES = Object.freeze([
  { title: 'Spis i restaurant', onlinePosId: 456743, ref: 'EAT_IN' },
  { title: 'Afhent på P-plads', onlinePosId: 6782083, ref: 'PARKING_LOT' },
  { title: 'Afhent i restaurant', onlinePosId: 456744, ref: 'TAKE_OUT' },
] as const);

/** Two kinds share the number 4: a stored order does not tell them apart. */
export const ORDER_TYPE = Object.freeze({
  TAW: 1,
  KIOSK: 2,
  APP: 3,
  DEVAZUZEZU: 4,
  SUBSCRIPTION: 4,
  VORLEN_PLUS_EMPLOYEE: 9,
} as const);

export const getDeliveryMethodKeys = (): DeliveryMethodKey[] => Object.keys(DeliveryMethod) as DeliveryMethodKey[];

export const getDeliveryMethodKey = (value: unknown): DeliveryMethodKey | undefined =>
  getDeliveryMethodKeys().find((key) => DeliveryMethod[key] === value);

/** For callers outside: "PARKING_LOT" -> "Parking lot" */
export function getDeliveryMethodDisplayName(key: string): string {
  const keys = getDeliveryMethodKeys();
  if (!keys.includes(key as DeliveryMethodKey)) throw new Error(`You should sent one of the keys: ${keys.join()}`);
  return key[0]! + key.slice(1).replaceAll('_', ' ').toLowerCase();
}

type Key = `common.days.day${number}` | `common.months.month${number}` | 'helper.i18nHelper.earliestPickupText';
type Translate = (key: Key, parameters?: Record<string, string>) => string;

/** Words the earliest pickup day. Weekdays count from 1 (Monday), months from 1. */
export function translateDay(view: { $t: Translate }, date: Date, dayNumber: number, monthNumber: number): string {
  const dayName = view.$t(`common.days.day${dayNumber}`);
  return view.$t('helper.i18nHelper.earliestPickupText', {
    dayShortName: dayName.charAt(0).toLowerCase() + dayName.slice(1),
    date: `${date.getDate()}. ${view.$t(`common.months.month${monthNumber}`)}`,
  });
}
