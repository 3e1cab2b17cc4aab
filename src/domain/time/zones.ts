/** Time zones on the browser's own data. */
const minute = 60_000;
const quarter = 15 * minute;
const day = 96 * quarter;

export interface Zone {
  readonly name: string;
  /** Minutes east of UTC at that instant. */
  offset(instant: number): number;
}

export const deviceZone: Zone = {
  get name() {
    return new Intl.DateTimeFormat().resolvedOptions().timeZone;
  },
  offset: (instant) => -new Date(instant).getTimezoneOffset(),
};

export const getUserTimeZone = (): string => deviceZone.name;

export const fixedZone = (minutes: number): Zone => ({
  name: minutes ? `UTC${formatOffset(minutes)}` : 'UTC',
  offset: () => minutes,
});
export const utc = /* @__PURE__ */ fixedZone(0);

/** "+02:00" */
export function formatOffset(minutes: number): string {
  const twoDigits = (value: number) => String(Math.floor(value)).padStart(2, '0');
  const size = Math.abs(minutes);
  return `${minutes < 0 ? '-' : '+'}${twoDigits(size / 60)}:${twoDigits(size % 60)}`;
}

const known = /* @__PURE__ */ new Map<string, Zone>();

/** The zone of that name; without one, the device's. An unknown name gives the device's present offset, never a failure. */
export function resolveZone(name?: string | null): Zone {
  if (!name) return deviceZone;
  let zone = known.get(name);
  if (zone) return zone;
  // Older browsers know Nuuk by its former name.
  zone = /^utc$/i.test(name)
    ? utc
    : (namedZone(name) ?? (name === 'America/Nuuk' ? namedZone('America/Godthab') : undefined));
  if (!zone) return fixedZone(deviceZone.offset(Date.now()));
  known.set(name, zone);
  return zone;
}

function namedZone(name: string): Zone | undefined {
  const clock = clockOf(name);
  if (!clock) return undefined;
  // Asking the browser is slow: each answer is kept.
  const offsets = new Map<number, number>();
  const offsetAt = (instant: number, step: number): number => {
    const time = Math.floor(instant / step) * step;
    const offset = offsets.get(time) ?? readOffset(clock, time);
    offsets.set(time, offset);
    return offset;
  };
  return {
    name,
    offset(instant) {
      if (Number.isNaN(instant)) return NaN;
      const atMidnight = offsetAt(instant, day);
      // Clocks change at a full quarter of an hour, and not twice a day.
      return atMidnight === offsetAt(instant + day, day) ? atMidnight : offsetAt(instant, quarter);
    },
  };
}

function clockOf(timeZone: string): Intl.DateTimeFormat | undefined {
  const digits = { year: 'numeric', month: 'numeric', day: 'numeric', hour: 'numeric', minute: 'numeric' } as const;
  try {
    return new Intl.DateTimeFormat('en-US', { timeZone, hourCycle: 'h23', ...digits });
  } catch {
    return undefined;
  }
}

/** The clock reads "7/1/2027, 12:30". */
function readOffset(clock: Intl.DateTimeFormat, instant: number): number {
  const [month = 0, day, year = 0, hour, minutes] = clock.format(instant).match(/\d+/g)!.map(Number);
  return Math.round((Date.UTC(year, month - 1, day, hour, minutes) - instant) / minute);
}
