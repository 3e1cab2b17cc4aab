/*
 * Checks how versions step, and that settings come back unchanged from `toShown` through
 * `toStored`.
 */
import { expect, it } from 'vitest';
import { stepVersion, toShown, toStored } from './settingValues';

// "09" is read as the number 9, so 10 follows; 2.0.0 stays, because no part is borrowed from.
it.each([
  ['1.4.9', 1, '1.4.10'],
  ['1.4.09', 1, '1.4.10'],
  ['1.4.1', -1, '1.4.0'],
  ['2.0.0', -1, '2.0.0'],
  ['2', 1, '3'],
] as const)('steps version %s by %i to %s', (version, step, expected) => {
  expect(stepVersion(version, step)).toBe(expected);
});

it('stores what it has shown, and stops the kiosks from asking at 0', () => {
  // The blank before "/b" must survive: splitting at commas trims nothing.
  const shown = toShown({ productImageRatios: ['8T5', '1T1'], seoSettings: { redirectUrls: ['/a', ' /b'], other: 1 } });
  expect(toStored('productImageRatios', shown['productImageRatios'])).toEqual(['8T5', '1T1']);
  expect(toStored('seoSettings', shown['seoSettings'])).toEqual({ redirectUrls: ['/a', ' /b'], other: 1 });
  expect(toStored('deployVersionIntervalTimer', 0)).toBe(null);
});
