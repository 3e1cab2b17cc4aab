/** Opening hours as staff think of them: the days that share the same hours. */
import type { OpeningHoursByWeekDay } from '@/domain/records/shop';
import { mergeRecords } from '../kit/form/sharedRecord';
import type { Merge } from '../kit/form/sharedRecord';

export const weekdays = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'] as const;
export type Weekday = (typeof weekdays)[number];

export interface HoursRule {
  id: number;
  nonEmptyDays: Weekday[];
  /** "HH:mm"; "" when not set. */
  opens: string;
  closes: string;
}

/** Days with the same hours are one rule, wherever they stand in the week. */
export function toRules(hours: OpeningHoursByWeekDay | null | undefined): HoursRule[] {
  const rules: HoursRule[] = [];
  for (const day of weekdays) {
    const { opens, closes } = hours?.find((entry) => day in entry)?.[day] ?? {};
    if (!opens && !closes) continue;
    const same = rules.find((rule) => rule.opens === (opens ?? '') && rule.closes === (closes ?? ''));
    if (same) same.nonEmptyDays.push(day);
    else rules.push({ id: rules.length + 1, nonEmptyDays: [day], opens: opens ?? '', closes: closes ?? '' });
  }
  return rules;
}

/** The whole week, as it is stored. */
export const toWeek = (rules: readonly HoursRule[]): OpeningHoursByWeekDay =>
  weekdays.map((day) => {
    const { opens = '', closes = '' } = rules.find(({ nonEmptyDays }) => nonEmptyDays.includes(day)) ?? {};
    return { [day]: { opens, closes } };
  });

/** By weekday. A day that both have changed stands as the colleague has stored it: it may be closed, and must stay so. */
export const mergeHours: Merge<{ rules: HoursRule[] }> = (before, ours, theirs) => {
  const [had, mine, other] = [before, ours, theirs].map(
    ({ rules }) => Object.assign({}, ...toWeek(rules)) as OpeningHoursByWeekDay[number],
  ) as [OpeningHoursByWeekDay[number], OpeningHoursByWeekDay[number], OpeningHoursByWeekDay[number]];
  const { value, conflicts } = mergeRecords(had, mine, other, { isWhole: (path) => path !== '' });
  const week = weekdays.map((day) => ({ [day]: (conflicts.includes(day) ? other : value)[day]! }));
  return { value: { rules: toRules(week) }, conflicts };
};

export const newRule = (rules: readonly HoursRule[]): HoursRule => ({
  id: Math.max(0, ...rules.map(({ id }) => id)) + 1,
  nonEmptyDays: [],
  opens: '',
  closes: '',
});

/** "9.00" and "9:00" are 09:00; what is no time stays as it was typed. */
export const readTime = (text: string): string =>
  text
    .trim()
    .replace(/^(\d{1,2})[.:](\d\d)$/, (_, hour: string, minute: string) => `${hour.padStart(2, '0')}:${minute}`);
