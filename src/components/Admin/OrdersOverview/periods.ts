/** Days ("2027-03-05") and ISO weeks ("9-2027") as the address of the orders page names them. */
import { addDays, daysBetween, weekdayOf } from '@/domain/time/calendar';
import type { CalendarDate } from '@/domain/time/calendar';
import { capitalize } from '@/domain/receipt/pickupTexts';
import type { Translate } from '@/services/i18n';

const yearOf = (day: CalendarDate): string => day.slice(0, 4);
const mondayBefore = (day: CalendarDate): CalendarDate => addDays(day, 1 - weekdayOf(day));

/** A week belongs to the year of its Thursday. */
export function weekOf(day: CalendarDate): string {
  const thursday = addDays(mondayBefore(day), 3);
  const year = yearOf(thursday);
  return `${Math.floor(daysBetween(`${year}-01-01`, thursday) / 7) + 1}-${year}`;
}

function mondayOf(week: string): CalendarDate {
  const [number, year] = week.split('-');
  // The fourth of January is always in the first week.
  return addDays(mondayBefore(`${year}-01-04`), 7 * (Number(number) - 1));
}

export const isWeek = (text: unknown): text is string =>
  typeof text === 'string' && /^\d\d?-\d{4}$/.test(text) && weekOf(mondayOf(text)) === text;

export const weekAfter = (week: string, weeks: number): string => weekOf(addDays(mondayOf(week), 7 * weeks));

/** Monday to Sunday. */
export const daysOf = (week: string): CalendarDate[] =>
  Array.from({ length: 7 }, (_, days) => addDays(mondayOf(week), days));

/** "Uge 9", and where its Monday lies in another year than today "Uge 9 år 2028". */
export function weekLabel(t: Translate, week: string, today: CalendarDate): string {
  const texts = 'admin.ordersOverview.ordersMain';
  const year = yearOf(mondayOf(week));
  const label = `${t(`${texts}.week`)} ${week.split('-', 1)[0]}`;
  return year === yearOf(today) ? label : `${label} ${t(`${texts}.year`)} ${year}`;
}

/** "Fre 5. mar" */
export function dayLabel(t: Translate, day: CalendarDate): string {
  const [, month, date] = day.split('-').map(Number) as [number, number, number];
  const name = capitalize(t(`common.days.day${weekdayOf(day)}`).slice(0, 3));
  return `${name} ${date}. ${t(`common.months.month${month}`).slice(0, 3)}`;
}

/** "Fre 5. mar 2028" */
export const fullDayLabel = (t: Translate, day: CalendarDate): string => `${dayLabel(t, day)} ${yearOf(day)}`;
