/**
 * A zoned date-time: what the time box needs of a date library, at a tenth of its weight. It answers as Luxon does,
 * which a test compares it with.
 */
import { deviceZone, fixedZone, formatOffset, utc } from './zones';
import type { Zone } from './zones';

type Field = 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second' | 'millisecond';
type Reading = Record<Field, number>;
export type DateObjectUnits = Partial<Reading>;
type Unit = Field | 'quarter' | 'week';
export type DurationLikeObject = { [U in Unit | `${Unit}s`]?: number };

const minute = 60_000;
const least: Reading = { year: 0, month: 1, day: 1, hour: 0, minute: 0, second: 0, millisecond: 0 };

/** The fields that a pattern's letters stand for, with their digits. */
const numbers: Record<string, [field: Field, digits: number]> = {
  yyyy: ['year', 4],
  M: ['month', 1],
  MM: ['month', 2],
  d: ['day', 1],
  dd: ['day', 2],
  H: ['hour', 1],
  HH: ['hour', 2],
  m: ['minute', 1],
  mm: ['minute', 2],
  s: ['second', 1],
  ss: ['second', 2],
  SSS: ['millisecond', 3],
};
const names: Record<string, Intl.DateTimeFormatOptions> = {
  MMMM: { month: 'long' },
  LLLL: { month: 'long' },
  cccc: { weekday: 'long' },
  EEEE: { weekday: 'long' },
  /** The locale's longest form: "fredag den 24. december 2021". */
  DDDD: { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' },
};
/** By locale and token: making a format takes longer than all the rest. */
const formats = /* @__PURE__ */ new Map<string, Intl.DateTimeFormat>();
const tokens = /'([^']*)'|([A-Za-z])\2*/g;

const isoDate = /^(\d{4})(?:-?(\d\d)(?:-?(\d\d))?)?(?:T(.+))?$/i;
const isoTime = /^(\d\d)(?::?(\d\d)(?::?(\d\d)(?:[.,](\d{1,30}))?)?)?(?:Z|([+-])(\d\d)(?::?(\d\d))?)?$/i;

/** The fields are public, since Vue wraps what a screen keeps, and a wrapped object has no private ones. */
export class DateTime {
  /** The clock's reading as if it were UTC. */
  private readonly clock: Date;

  private constructor(
    private readonly instant: number,
    readonly zone: Zone = deviceZone,
    readonly locale?: string,
  ) {
    this.clock = new Date(instant + zone.offset(instant) * minute);
  }

  static now(): DateTime {
    return new DateTime(Date.now());
  }
  static fromMillis(instant: number): DateTime {
    return new DateTime(instant);
  }
  static fromJSDate(date: Date): DateTime {
    return new DateTime(date instanceof Date ? date.getTime() : NaN);
  }
  /** A text without an offset means the zone's clock. */
  static fromISO(text: string, { zone = deviceZone }: { zone?: Zone } = {}): DateTime {
    const [, year, month = 1, day = 1, time = '00'] = isoDate.exec(text) ?? [];
    const [, hour, minute = 0, second = 0, fraction = 0, sign, hours, minutes = 0] = isoTime.exec(time) ?? [];
    if (!year || !hour) return new DateTime(NaN, zone);
    const reading = {
      ...{ year: Number(year), month: Number(month), day: Number(day) },
      ...{ hour: Number(hour), minute: Number(minute), second: Number(second) },
      millisecond: Math.floor(Number(`0.${fraction}`) * 1000),
    };
    const offset = Number(`${sign}1`) * (60 * Number(hours) + Number(minutes));
    return new DateTime(read(reading, sign ? fixedZone(offset) : /z$/i.test(time) ? utc : zone), zone);
  }
  /** Fields above the pattern's are today's, those below the least. */
  static fromFormat(text: string, pattern: string): DateTime {
    const fields: Field[] = [];
    const source = pattern.replace(/[.*+?^${}()|[\]\\]/g, '\\$&').replace(tokens, (token, literal?: string) => {
      const [field, digits] = numbers[token] ?? [];
      if (!field) return literal ?? token;
      fields.push(field);
      return digits === 1 ? '(\\d\\d?)' : `(\\d{${digits}})`;
    });
    const values = new RegExp(`^${source}$`).exec(text)?.slice(1);
    if (!values) return new DateTime(NaN);
    const given = Object.fromEntries(fields.map((field, index) => [field, Number(values[index])]));
    const order = Object.keys(least) as Field[];
    const highest = order.findIndex((field) => field in given);
    const today = DateTime.now().reading;
    const reading = order.map((field, index) => [field, given[field] ?? (index < highest ? today : least)[field]]);
    return new DateTime(read(Object.fromEntries(reading) as Reading, deviceZone));
  }

  get isValid(): boolean {
    return !Number.isNaN(this.clock.getTime());
  }
  get year(): number {
    return this.clock.getUTCFullYear();
  }
  get month(): number {
    return this.clock.getUTCMonth() + 1;
  }
  get day(): number {
    return this.clock.getUTCDate();
  }
  get hour(): number {
    return this.clock.getUTCHours();
  }
  get minute(): number {
    return this.clock.getUTCMinutes();
  }
  get second(): number {
    return this.clock.getUTCSeconds();
  }
  get millisecond(): number {
    return this.clock.getUTCMilliseconds();
  }
  /** 1 (Monday) to 7 (Sunday). */
  get weekday(): number {
    return ((this.clock.getUTCDay() + 6) % 7) + 1;
  }
  /** The day of the year, from 1. */
  get ordinal(): number {
    return Math.floor((this.clock.getTime() - Date.UTC(this.year, 0, 1)) / (24 * 60 * minute)) + 1;
  }
  get weekdayLong(): string | null {
    return this.isValid ? this.name('cccc') : null;
  }
  private get reading(): Reading {
    const { year, month, day, hour, minute, second, millisecond } = this;
    return { year, month, day, hour, minute, second, millisecond };
  }
  private name(token: string): string {
    const key = `${token} ${this.locale}`;
    const format = formats.get(key) ?? new Intl.DateTimeFormat(this.locale, { ...names[token], timeZone: 'UTC' });
    formats.set(key, format);
    return format.format(this.clock);
  }

  /** The same moment there, or with `keepLocalTime` the same reading of the clock. */
  setZone(zone: Zone, { keepLocalTime = false } = {}): DateTime {
    const instant = keepLocalTime ? instantOf(this.reading, zone, zone.offset(this.instant)) : this.instant;
    return new DateTime(instant, zone, this.locale);
  }
  toUTC(): DateTime {
    return this.setZone(utc);
  }
  setLocale(locale: string): DateTime {
    return new DateTime(this.instant, this.zone, locale);
  }
  /** A month that is too short for the day takes its last one, unless the day is given too. */
  set(fields: DateObjectUnits): DateTime {
    const given = Object.entries(fields).filter(([, value]) => value != null);
    const reading = { ...this.reading, ...(Object.fromEntries(given) as DateObjectUnits) };
    if (fields.day == null) reading.day = Math.min(reading.day, daysIn(reading.year, reading.month));
    return this.at(reading);
  }
  /** Days and longer go by the calendar and keep the time of day; hours and shorter go by the clock. */
  plus(duration: DurationLikeObject, sign: 1 | -1 = 1): DateTime {
    const given = (unit: Unit): number => sign * Number(duration[`${unit}s`] ?? duration[unit] ?? 0);
    const { reading } = this;
    reading.year += given('year');
    reading.month += given('month') + 3 * given('quarter');
    reading.day = Math.min(reading.day, daysIn(reading.year, reading.month)) + given('day') + 7 * given('week');
    const seconds = given('second') + 60 * (given('minute') + 60 * given('hour'));
    return new DateTime(this.at(reading).instant + seconds * 1000 + given('millisecond'), this.zone, this.locale);
  }
  minus(duration: DurationLikeObject): DateTime {
    return this.plus(duration, -1);
  }
  private at(reading: Reading): DateTime {
    return new DateTime(instantOf(reading, this.zone, this.zone.offset(this.instant)), this.zone, this.locale);
  }

  /** In different zones, the readings of the two clocks count. */
  hasSame(other: DateTime, unit: 'day' | 'millisecond'): boolean {
    if (unit === 'day') return this.isValid && this.toISODate() === other.toISODate();
    return this.setZone(other.zone, { keepLocalTime: true }).instant === other.instant;
  }
  toMillis(): number {
    return this.isValid ? this.instant : NaN;
  }
  valueOf(): number {
    return this.toMillis();
  }
  toJSDate(): Date {
    return new Date(this.toMillis());
  }
  toFormat(pattern: string): string {
    if (!this.isValid) return 'Invalid DateTime';
    return pattern.replace(tokens, (token, literal?: string) => {
      const [field, digits] = numbers[token] ?? [];
      if (field) return String(this[field]).padStart(digits!, '0');
      return names[token] ? this.name(token) : (literal ?? token);
    });
  }
  toISODate(): string {
    return this.toFormat('yyyy-MM-dd');
  }
  toISO(): string | null {
    if (!this.isValid) return null;
    const offset = this.zone === utc ? 'Z' : formatOffset(this.zone.offset(this.instant));
    return this.toFormat("yyyy-MM-dd'T'HH:mm:ss.SSS") + offset;
  }
  toJSON(): string | null {
    return this.toISO();
  }
}

/** The month may lie outside the year. */
const daysIn = (year: number, month: number): number => new Date(Date.UTC(year, month, 0)).getUTCDate();

/** NaN for a reading that no clock shows, such as 31 April, and for the first century, which `Date.UTC` takes for the last. */
function read(reading: Reading, zone: Zone): number {
  const { year, month, day, hour, minute, second, millisecond } = reading;
  const isMidnight = hour === 24 && !minute && !second && !millisecond;
  const isDay = year > 99 && month >= 1 && month <= 12 && day >= 1 && day <= daysIn(year, month);
  const isTime = (hour < 24 || isMidnight) && minute < 60 && second < 60;
  return isDay && isTime ? instantOf(reading, zone, zone.offset(Date.now())) : NaN;
}

/** When the zone's clock shows this reading. `guess` decides where it does so twice. */
function instantOf(
  { year, month, day, hour, minute: minutes, second, millisecond }: Reading,
  zone: Zone,
  guess: number,
) {
  const clock = Date.UTC(year, month - 1, day, hour, minutes, second, millisecond);
  const next = zone.offset(clock - guess * minute);
  const last = next === guess ? next : zone.offset(clock - next * minute);
  return clock - Math.min(next, last) * minute;
}
