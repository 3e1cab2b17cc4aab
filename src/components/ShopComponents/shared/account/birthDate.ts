/** A birth date while it is being typed: day, month and year as they stand in their fields. */
export interface BirthDate {
  day: string;
  month: string;
  year: string;
}

/** The stored time is midnight in Greenwich: read as a moment, it is the day before west of there. */
export function birthDateOf(dateOfBirth = ''): BirthDate {
  const [year = '', month = '', day = ''] = dateOfBirth.split('T')[0]!.split('-');
  return { day: day.replace(/^0/, ''), month: month.replace(/^0/, ''), year };
}

/** Until the year is known, February has its 29th. */
function daysIn({ month, year }: BirthDate): number {
  const isMonth = Number(month) >= 1 && Number(month) <= 12;
  return isMonth ? new Date(Date.UTC(year.length === 4 ? Number(year) : 2000, Number(month), 0)).getUTCDate() : 31;
}

const isFuture = ({ day, month, year }: BirthDate, now: Date): boolean =>
  new Date(2000, 0).setFullYear(Number(year) || 1, (Number(month) || 1) - 1, Number(day) || 1) > now.getTime();

/** What stands in the fields after one of them was changed. What can't become a birth date is refused. */
export function changeBirthDate(old: BirthDate, change: Partial<BirthDate>, now: Date): BirthDate {
  const typed = { ...old, ...change };
  const isRefused =
    Object.values(typed).some((part) => /\D/.test(part)) ||
    Number(typed.day) > 31 ||
    Number(typed.month) > 12 ||
    Number(typed.year) > now.getFullYear() ||
    isFuture(typed, now);
  if (isRefused) return old;
  const lastDay = daysIn(typed);
  return Number(typed.day) > lastDay ? { ...typed, day: String(lastDay) } : typed;
}

export function isBirthDate(date: BirthDate): boolean {
  const [day, month, year] = [date.day, date.month, date.year].map(Number) as [number, number, number];
  return day >= 1 && month >= 1 && month <= 12 && year >= 1900 && day <= daysIn(date);
}
