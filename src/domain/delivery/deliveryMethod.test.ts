import { expect, it } from 'vitest';
import {
  getDeliveryMethodDisplayName,
  getDeliveryMethodKey,
  getDeliveryMethodKeys,
  translateDay,
} from './deliveryMethod';

// The comparison is strict: 0 is found although it is falsy, and the text '1' is not taken for the
// number.
it('finds the method of a number, and none for anything else', () =>
  expect([0, 2, 3, undefined, '1'].map(getDeliveryMethodKey)).toEqual([
    'EAT_IN',
    'TAKE_OUT',
    undefined,
    undefined,
    undefined,
  ]));

it('names the methods', () => {
  expect(getDeliveryMethodKeys().map(getDeliveryMethodDisplayName)).toEqual(['Eat in', 'Parking lot', 'Take out']);
  expect(() => getDeliveryMethodDisplayName('take_out')).toThrow(
    'You should sent one of the keys: EAT_IN,PARKING_LOT,TAKE_OUT',
  );
});

it('words the earliest pickup day', () => {
  const texts: Record<string, string> = { 'common.days.day7': 'Søn', 'common.months.month12': 'december' };
  // The sentence itself has no text here, so its parameters come back as JSON and can be compared.
  // `Date` counts months from 0, hence 11 beside month number 12.
  const $t = (key: string, parameters?: object) => texts[key] ?? JSON.stringify(parameters);
  expect(translateDay({ $t }, new Date(2024, 11, 1), 7, 12)).toBe('{"dayShortName":"søn","date":"1. december"}');
});
