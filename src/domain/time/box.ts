/**
 * The time box: a zoned date-time as a computation that runs when it is asked for, and anew each time.
 * A value made from `now` can be kept and run at every tick of a clock.
 */

import { DateTime } from './dateTime';
import type { DateObjectUnits, DurationLikeObject } from './dateTime';
import { appClock } from './appClock';
import { makeFunctional } from './functional';
import type { Functional } from './functional';
import { resolveZone } from './zones';

export type { DateTime };

export const Formats = Object.freeze({
  YYYY_MM_DD: 'yyyy-MM-dd',
  HH_mm: 'HH:mm',
  HH: 'HH',
  mm: 'mm',
  HH_mm_ss: 'HH:mm:ss',
  YYYY_MM_DD__HH_mm: 'yyyy-MM-dd HH:mm',
  YYYY_MM_DD__HH_mm_ss: 'yyyy-MM-dd HH:mm:ss',
} as const);

export interface RunState {
  readonly lib: typeof DateTime;
  readonly instance?: DateTime;
  /** The zone that the last conversion set. */
  readonly timeZone?: string;
}
export type Outcome<R> = [state: RunState, result: R];

export interface Box<R = unknown> {
  readonly runBox: (state: RunState) => Outcome<R>;
}

/** A zone's IANA name; none stands for the device's. */
export type Zone = string | null | undefined;
export interface ConvertOptions {
  keepLocalTime?: boolean;
}

const initialState: RunState = { lib: DateTime };
const weekdays = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

/** A value that starts from a date-time of its own. */
const from = (make: () => DateTime): TimeBox =>
  new TimeBox((state) => {
    const instance = make();
    return [{ ...state, instance }, instance];
  });

const read = (date: string, time: string, zone?: Zone): DateTime =>
  DateTime.fromISO(`${date}T${time}`, { zone: resolveZone(zone) });
const today = (): string => DateTime.now().toISODate();
const hourAndMinute = (zone?: Zone): string => DateTime.now().setZone(resolveZone(zone)).toFormat(Formats.HH_mm);

export class TimeBox<R = DateTime> implements Box<R> {
  constructor(readonly runBox: (state: RunState) => Outcome<R>) {}

  run(): Outcome<R> {
    return this.runBox(initialState);
  }
  exec(): R {
    return this.run()[1];
  }

  // Constructors

  static now(): TimeBox {
    return from(() => DateTime.fromJSDate(appClock.getDate()));
  }
  /** The device's clock, also while the application's is pinned. */
  static realNow(): TimeBox {
    return from(() => DateTime.now());
  }
  static fromJsObject(date: Date): TimeBox {
    return from(() => DateTime.fromJSDate(date));
  }
  static fromMillis(ms: number): TimeBox {
    return from(() => DateTime.fromMillis(Number(ms)));
  }
  static fromISO(text: string): TimeBox {
    return from(() => DateTime.fromISO(text));
  }
  static fromFormat(text: string, pattern: string): TimeBox {
    return from(() => DateTime.fromFormat(text, pattern));
  }
  static fromDateTimeString(date: string, time: string, zone?: Zone): TimeBox {
    return from(() => read(date, time, zone));
  }

  /** The same moment in the zone; or, with `keepLocalTime`, the same reading of the clock there. */
  static convert(value: Box, zone: Zone, { keepLocalTime = false }: ConvertOptions = {}): TimeBox {
    return new TimeBox((state) => {
      const [after] = value.runBox(state);
      const resolved = resolveZone(zone);
      const instance = after.instance!.setZone(resolved, { keepLocalTime });
      return [{ ...after, instance, timeZone: resolved.name }, instance];
    });
  }

  static readonly functional: Functional = makeFunctional(TimeBox);

  // Date-time steps

  #step(change: (instance: DateTime) => DateTime): TimeBox {
    return new TimeBox((state) => {
      const [after] = this.runBox(state);
      const instance = change(after.instance!);
      return [{ ...after, instance }, instance];
    });
  }
  add(duration: DurationLikeObject): TimeBox {
    return this.#step((instance) => instance.plus(duration));
  }
  subtract(duration: DurationLikeObject): TimeBox {
    return this.#step((instance) => instance.minus(duration));
  }
  set(fields: DateObjectUnits): TimeBox {
    return this.#step((instance) => instance.set(fields));
  }
  setLocale(locale: string): TimeBox {
    return this.#step((instance) => instance.setLocale(locale));
  }
  /** The same moment in the zone. */
  convertTimezones(zone: Zone): TimeBox {
    return TimeBox.convert(this, zone);
  }

  // Final steps

  #read<T>(answer: (instance: DateTime, start: RunState) => T): TimeBox<T> {
    return new TimeBox((state) => {
      const [after] = this.runBox(state);
      return [after, answer(after.instance!, state)];
    });
  }
  #compare<T>(other: Box, answer: (one: DateTime, two: DateTime) => T): TimeBox<T> {
    return this.#read((instance, start) => answer(instance, other.runBox(start)[0].instance!));
  }
  lte(other: Box): TimeBox<boolean> {
    return this.#compare(other, (one, two) => one <= two);
  }
  gt(other: Box): TimeBox<boolean> {
    return this.#compare(other, (one, two) => one > two);
  }
  gte(other: Box): TimeBox<boolean> {
    return this.#compare(other, (one, two) => one >= two);
  }
  /** Milliseconds, positive when this is the later one. */
  diff(other: Box): TimeBox<number> {
    return this.#compare(other, (one, two) => one.toMillis() - two.toMillis());
  }
  /** "" for an invalid date-time. */
  format(pattern: string): TimeBox<string> {
    return this.#read((instance) => (instance.isValid ? instance.toFormat(pattern) : ''));
  }
  toISO(): TimeBox<string> {
    return this.#read((instance) => instance.toISO() ?? '');
  }
  valid(): TimeBox<boolean> {
    return this.#read((instance) => instance.isValid);
  }
  /** Milliseconds, not seconds. */
  unix(): TimeBox<number> {
    return this.#read((instance) => instance.toMillis());
  }
  toJSDate(): TimeBox<Date> {
    return this.#read((instance) => instance.toJSDate());
  }
  year(): TimeBox<number> {
    return this.#read((instance) => instance.year);
  }
  /** 1 (Monday) to 7 (Sunday). */
  weekday(): TimeBox<number> {
    return this.#read((instance) => instance.weekday);
  }

  // For callers outside: nothing of ours calls what follows.

  eval(): RunState {
    return this.run()[0];
  }
  static utcNow(): TimeBox {
    return from(() => DateTime.fromJSDate(appClock.getDate()).toUTC());
  }
  /** Today at that time, in the zone or else the device's. */
  static fromTimeString(time: string, zone?: Zone): TimeBox {
    return from(() => read(today(), time, zone));
  }
  /** That date at the present hour and minute. */
  static fromDateString(date: string, zone?: Zone): TimeBox {
    return from(() => read(date, hourAndMinute(zone), zone));
  }
  /** Today's "HH:mm" of one zone as the same moment in another. */
  static convertRelativeString(time: string, fromZone: Zone, toZone: Zone): TimeBox {
    return from(() => read(today(), time, fromZone)).convertTimezones(toZone);
  }
  static convertRelativeStringToUtc(time: string, fromZone: Zone): TimeBox {
    return TimeBox.convertRelativeString(time, fromZone, 'UTC');
  }
  /** A date of one zone, at the device's present hour and minute, as the same moment in another. */
  static convertRelativeStringDate(date: string, fromZone: Zone, toZone: Zone): TimeBox {
    return from(() => read(date, hourAndMinute(), fromZone)).convertTimezones(toZone);
  }
  toUtc(): TimeBox {
    return this.#step((instance) => instance.toUTC());
  }
  /** Takes the local date and time as wall-clock time of one zone and expresses that moment in another. */
  convertRelative(fromZone: Zone, toZone: Zone): TimeBox {
    return TimeBox.convert(this, fromZone, { keepLocalTime: true }).convertTimezones(toZone);
  }
  convertRelativeToUtc(fromZone: Zone): TimeBox {
    return this.convertRelative(fromZone, 'UTC');
  }
  lt(other: Box): TimeBox<boolean> {
    return this.#compare(other, (one, two) => one < two);
  }
  /** Equal to the millisecond; in different zones, the readings of the two clocks count. */
  eq(other: Box): TimeBox<boolean> {
    return this.#compare(other, (one, two) => one.hasSame(two, 'millisecond'));
  }
  toJsDate(): TimeBox<Date> {
    return this.toJSDate();
  }
  month(): TimeBox<number> {
    return this.#read((instance) => instance.month);
  }
  day(): TimeBox<number> {
    return this.#read((instance) => instance.day);
  }
  hour(): TimeBox<number> {
    return this.#read((instance) => instance.hour);
  }
  minute(): TimeBox<number> {
    return this.#read((instance) => instance.minute);
  }
  second(): TimeBox<number> {
    return this.#read((instance) => instance.second);
  }
  millisecond(): TimeBox<number> {
    return this.#read((instance) => instance.millisecond);
  }
  ordinal(): TimeBox<number> {
    return this.#read((instance) => instance.ordinal);
  }
  /** English, whatever the locale. */
  weekdayName(): TimeBox<string> {
    return this.#read((instance) => weekdays[instance.weekday - 1] ?? '');
  }
  localeWeekDay(): TimeBox<string> {
    return this.weekdayName();
  }
  cond<T>(answer: (state: RunState, result: R) => T): TimeBox<T> {
    return new TimeBox((start) => {
      const [state, result] = this.runBox(start);
      return [state, answer(state, result)];
    });
  }
}
