import type { PickupDatePattern } from '@/domain/records/rules';
import { appClock } from './appClock';
import { twoDigits } from './calendar';
import { TimeBox } from './timeBox';

/** A day of the calendar, without zone or time of day. */
export interface CalendarDay {
  year: number;
  /** 1 to 12 */
  month: number;
  day: number;
}

/** The texts of each part; null where the pattern says "*" for every month or every day. */
interface PatternParts {
  years: string[];
  months: string[] | null;
  days: string[] | null;
}

const readList = (list: string): string[] | null => (list === '*' ? null : list.split(',').map(twoDigits));

/** "*" as year means the current year and the next two. */
const readPattern = (pattern: PickupDatePattern, currentYear: number): PatternParts => {
  const [years, months, days] = pattern.split('-');
  if (years === undefined || months === undefined || days === undefined) {
    throw new Error(`"${pattern}" is no date pattern`);
  }
  return {
    years: years === '*' ? [0, 1, 2].map((ahead) => String(currentYear + ahead)) : years.split(','),
    months: readList(months),
    days: readList(days),
  };
};

const upTo = (last: number): string[] => Array.from({ length: last }, (_, index) => twoDigits(index + 1));

const lastDayOf = (year: string, month: string): number => new Date(Date.UTC(+year, +month, 0)).getUTCDate();

const expand = (pattern: PickupDatePattern, currentYear: number): string[] => {
  const { years, months, days } = readPattern(pattern, currentYear);
  return years.flatMap((year) =>
    (months ?? upTo(12)).flatMap((month) =>
      (days ?? upTo(lastDayOf(year, month))).map((day) => `${year}-${month}-${day}`),
    ),
  );
};

const deviceYear = (): number => appClock.getDate().getFullYear();

/** The year it is now in a zone: what "*" starts from in the rules of a shop there. */
export const currentYearIn = (zone?: string): number => TimeBox.now().convertTimezones(zone).year().exec();

/** The dates ("yyyy-MM-dd") of a pattern, with the current year of the shop's zone. */
export const parseWildcardDates = (pattern: PickupDatePattern, pickupTimeZone?: string): string[] =>
  expand(pattern, currentYearIn(pickupTimeZone));

/** The dates ("yyyy-MM-dd") of a pattern, with the current year of the device. */
export const expandWildcardDates = (pattern: PickupDatePattern): string[] => expand(pattern, deviceYear());

export type DateTest = (date: CalendarDay | string) => boolean;

/** The tests of the few patterns that the tenant's rules hold: lists of products ask for all of them again and again. */
const compiled = new Map<string, DateTest>();

/**
 * Compiles a pattern to a test that accepts exactly the dates it expands to, so that nobody has to expand it for one
 * question. Takes a calendar day or its text "yyyy-MM-dd".
 */
export const matchesDatePattern = (pattern: PickupDatePattern, currentYear = deviceYear()): DateTest => {
  const key = `${currentYear} ${pattern}`;
  const known = compiled.get(key);
  if (known) return known;
  const test = compile(readPattern(pattern, currentYear));
  compiled.set(key, test);
  return test;
};

const compile = (parts: PatternParts): DateTest => {
  const [years, months, days] = [parts.years, parts.months, parts.days].map((texts) => texts?.map(Number));
  return (date) => {
    const { year, month, day } = typeof date === 'string' ? toCalendarDay(date) : date;
    return Boolean(years?.includes(year)) && (!months || months.includes(month)) && (!days || days.includes(day));
  };
};

/** Of a "yyyy-MM-dd"; NaN where the text holds no number, which no pattern accepts. */
export const toCalendarDay = (date: string): CalendarDay => ({
  year: Number(date.slice(0, 4) || NaN),
  month: Number(date.slice(5, 7)),
  day: Number(date.slice(8, 10)),
});

/** What the filters of a rule look at. */
interface RuleFilters {
  shopFilter?: string[] | null;
  departmentFilter?: number[] | null;
  productFilter?: string[] | null;
}

/** The filters of served rules as sets: lists of products ask the same rules for every product. */
const filterSets = new WeakMap<object, { length: number; entries: ReadonlySet<unknown> }>();

const entriesOf = (filter: readonly unknown[]): ReadonlySet<unknown> => {
  const known = filterSets.get(filter);
  if (known?.length === filter.length) return known.entries;
  const entries = new Set(filter);
  filterSets.set(filter, { length: filter.length, entries });
  return entries;
};

const sharesNone = (filter: readonly unknown[] | null | undefined, values: readonly unknown[]): boolean => {
  if (!Array.isArray(filter)) return false;
  const entries = entriesOf(filter);
  return !values.some((value) => entries.has(value));
};

/** The rules that concern an order of these products and departments in this shop. An empty filter list drops a rule. */
export const getFilteredRules = <Rule extends RuleFilters>({
  rules,
  productIds,
  departmentIds,
  shopId,
}: {
  rules: readonly Rule[];
  productIds: readonly string[];
  departmentIds: readonly number[];
  shopId?: string | null;
}): Rule[] =>
  rules.filter(
    ({ productFilter, departmentFilter, shopFilter }) =>
      !sharesNone(productFilter, productIds) &&
      !sharesNone(departmentFilter, departmentIds) &&
      !sharesNone(shopFilter, shopId ? [shopId] : []),
  );
