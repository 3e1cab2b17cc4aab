/*
 * Checks how a half-typed birth date bends to a change, which changes are refused, when a date
 * counts as complete and how a stored one is read, all against a fixed present.
 */
import { expect, it } from 'vitest';
import { birthDateOf, changeBirthDate, isBirthDate } from './birthDate';
import type { BirthDate } from './birthDate';

/**
 * Months count from zero: this is 15 January 2027, so February 2027 is still to come.
 */
const now = new Date(2027, 0, 15);
/**
 * Missing parts become empty strings, so '31..' is a day without month or year.
 */
const read = (text: string) => {
  const [day = '', month = '', year = ''] = text.split('.');
  return { day, month, year };
};

it.each<[string, Partial<BirthDate>, string, string]>([
  ['31..', { month: '4' }, '30.4.', 'the 31st of April'],
  ['30..2024', { month: '2' }, '29.2.2024', 'a leap year'],
  ['29.2.', { year: '1' }, '29.2.1', 'a year that is being typed'],
  ['29.2.199', { year: '1993' }, '28.2.1993', 'no leap year'],
  ['3..', { day: '32' }, '3..', 'no such day'],
  ['.1.', { month: '13' }, '.1.', 'no such month'],
  ['.2.202', { year: '2027' }, '.2.202', 'a date to come'],
  ['1..', { day: '1a' }, '1..', 'a letter'],
])('%s with %j becomes %s: %s', (old, change, expected) => {
  expect(changeBirthDate(read(old), change, now)).toEqual(read(expected));
});

it('takes complete dates only', () => {
  const typed = ['29.2.1992', '1.12.2010', '0.5.1990', '5.0.1990', '5.5.199', '.5.1990'];
  expect(typed.filter((text) => isBirthDate(read(text)))).toEqual(['29.2.1992', '1.12.2010']);
});

it('reads the stored day wherever the phone is', () => {
  expect(birthDateOf('1992-02-29T00:00:00.000Z')).toEqual(read('29.2.1992'));
});
