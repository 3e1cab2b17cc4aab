/*
 * Checks that opening hours survive the way from the stored week to rules and back, and how typed
 * times are read.
 */
import { expect, it } from 'vitest';
import { newRule, readTime, toRules, toWeek, weekdays } from './hours';

const day = (name: string, opens: string, closes: string) => ({ [name]: { opens, closes } });

it('shows days with the same hours as one rule, and stores the whole week in its order', () => {
  // Out of order and without three of the days, so the order has to come from `weekdays`.
  const stored = [
    day('Thursday', '09:00', '22:00'),
    day('Monday', '09:00', '22:00'),
    day('Sunday', '', ''),
    day('Saturday', '10:00', ''),
  ];
  const rules = toRules(stored);
  expect(rules).toEqual([
    { id: 1, nonEmptyDays: ['Monday', 'Thursday'], opens: '09:00', closes: '22:00' },
    { id: 2, nonEmptyDays: ['Saturday'], opens: '10:00', closes: '' },
  ]);
  // The added rule has no days yet, and must leave no trace in the week.
  const week = toWeek([...rules, newRule(rules)]);
  expect(week.flatMap(Object.keys)).toEqual(weekdays);
  expect(toRules(week)).toEqual(rules);
});

it.each([
  ['9.00', '09:00'],
  [' 9:30 ', '09:30'],
  ['22:15', '22:15'],
  ['', ''],
  ['ni', 'ni'],
])('reads "%s" as "%s"', (typed, time) => expect(readTime(typed)).toBe(time));
