/** For callers outside: the time box's steps as functions that take the value first, and the means to compose them. */
import type { Box, ConvertOptions, DateTime, Outcome, RunState, TimeBox, Zone } from './box';

/**
 * Both the types and the functions are derived from this list, so a method added here is exposed
 * without further code. convertTimezones is missing because composition supplies it through
 * Type.convert.
 */
const members = [
  ...(['add', 'subtract', 'set', 'setLocale', 'toUtc', 'lt', 'lte', 'gt', 'gte', 'eq', 'diff', 'format'] as const),
  ...(['valid', 'unix', 'toJsDate', 'toISO', 'year', 'month', 'day', 'hour', 'minute', 'second'] as const),
  ...(['millisecond', 'ordinal', 'weekday', 'weekdayName', 'cond'] as const),
];
type Member = (typeof members)[number];
/**
 * The box comes first, followed by the method's own arguments.
 */
type Members = { [K in Member]: (value: Box, ...args: Parameters<TimeBox[K]>) => ReturnType<TimeBox[K]> };

/**
 * These statics are copied without binding, so they must not rely on `this` being the class.
 */
const constructors = [
  ...(['now', 'realNow', 'utcNow', 'fromJsObject', 'fromMillis', 'fromISO'] as const),
  ...(['fromTimeString', 'fromDateString', 'fromDateTimeString'] as const),
];
type Constructors = Pick<typeof TimeBox, (typeof constructors)[number]>;

/**
 * Picks the result type out of the box that each part returns.
 */
type Combined<T> = { [K in keyof T]: T[K] extends (value: never) => Box<infer R> ? R : never };

export type Functional = Members & Constructors & ReturnType<typeof composition>;

function composition(Type: typeof TimeBox) {
  const convertTimezones = (value: Box, zone: Zone, options?: ConvertOptions): TimeBox =>
    Type.convert(value, zone, options);
  // Passes on the state it was started with, not the one the value's run ended with; only the
  // result is taken from that run.
  const map = <R, T>(value: Box<R>, change: (result: R) => T): TimeBox<T> =>
    new Type((state) => [state, change(value.runBox(state)[1])]);
  // The value and the box that `next` returns both run from the same starting state, so the second
  // sees the first's result but not its state.
  const chain = <R, T>(value: Box<R>, next: (result: R) => Box<T>): Box<T> => ({
    runBox: (state) => [state, next(value.runBox(state)[1]).runBox(state)[1]],
  });
  // Unlike map and chain, this hands on the state that the value's run ended with, and shows it to
  // `change`.
  const mapState = <R, T>(value: Box<R>, change: (state: RunState, result: R) => T): Box<T> => ({
    runBox(start) {
      const [state, result] = value.runBox(start);
      return [state, change(state, result)];
    },
  });
  // Runs each part from `start`, then the value once more for the state to return.
  const combine = <T extends Record<string, (value: TimeBox) => Box>>(value: Box, table: T): Box<Combined<T>> => ({
    runBox(start) {
      // Parts call methods, which a plain object with just runBox, such as chain returns, does not
      // have.
      const timeBox = new Type(value.runBox) as TimeBox;
      const results = Object.entries(table).map(([key, part]) => [key, part(timeBox).runBox(start)[1]]);
      return [value.runBox(start)[0], Object.fromEntries(results) as Combined<T>];
    },
  });

  return {
    run: <R>(value: Box<R>): Outcome<R> => new Type(value.runBox).run(),
    // The shallow copy keeps the caller's state object from being reassigned field by field during
    // the run.
    runWithState: <R>(value: Box<R>, state: RunState): Outcome<R> => value.runBox({ ...state }),
    result: <R>(outcome: Outcome<R>): R => outcome[1],
    convertTimezones,
    // The forms ending in C take their arguments first and return a function of the value, which
    // is the shape that pipe expects of a step.
    convertTimezonesC: (zone: Zone, options?: ConvertOptions) => (value: Box) => convertTimezones(value, zone, options),
    formatC: (pattern: string) => (value: Box) => new Type(value.runBox).format(pattern),
    condC:
      <R, T>(answer: (state: RunState, result: R) => T) =>
      (value: Box<R>) =>
        new Type(value.runBox).cond(answer),
    // The plain name is English whatever the locale; an invalid date has no name of its own and
    // gives an empty text.
    localeWeekDay: (value: Box, ownLocale = false): TimeBox<string> =>
      ownLocale
        ? new Type(value.runBox).cond(({ instance }) => (instance as DateTime).weekdayLong ?? '')
        : new Type(value.runBox).weekdayName(),
    // Feeds each step the output of the one before; without steps the value itself comes back. The
    // casts mean that the compiler does not check whether neighbouring steps fit.
    pipe: (value: Box, ...steps: ((value: TimeBox) => unknown)[]): TimeBox =>
      steps.reduce<unknown>((before, step) => step(before as TimeBox), value) as TimeBox,
    map,
    mapC:
      <R, T>(change: (result: R) => T) =>
      (value: Box<R>): Box<T> =>
        map(value, change),
    chain,
    chainC:
      <R, T>(next: (result: R) => Box<T>) =>
      (value: Box<R>) =>
        chain(value, next),
    mapState,
    mapStateC:
      <R, T>(change: (state: RunState, result: R) => T) =>
      (value: Box<R>) =>
        mapState(value, change),
    combine,
    combineC:
      <T extends Record<string, (value: TimeBox) => Box>>(table: T) =>
      (value: Box) =>
        combine(value, table),
  };
}

export function makeFunctional(Type: typeof TimeBox): Functional {
  // Wraps the value anew at each call, so any object with a runBox will do, also one made by chain
  // or combine.
  const asFunction =
    (name: Member) =>
    (value: Box, ...args: unknown[]) =>
      (new Type(value.runBox)[name] as (...args: unknown[]) => unknown)(...args);
  // The three groups share one flat object, in which a later group would win over an earlier one
  // of the same name.
  return Object.freeze({
    ...(Object.fromEntries(members.map((name) => [name, asFunction(name)])) as unknown as Members),
    ...(Object.fromEntries(constructors.map((name) => [name, Type[name]])) as unknown as Constructors),
    ...composition(Type),
  });
}
