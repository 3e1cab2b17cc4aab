/*
 * Checks the time box from clock to text, with the device in New York and its clock stopped, so
 * that expected values can be worked out by hand. A box built from "now" reads no clock until exec
 * or run, which several tests depend on. The groups follow a box's life: where its moment comes
 * from, what steps do to it, and how the same steps compose as functions. The last tests cover the
 * choice of implementation, the zone helper and the list of zones.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { appClock } from './appClock';
import { shopNow } from './now';
import { createTimeBoxImpl, Formats, TimeBox } from './timeBox';
import { timeZoneNames } from './timeZones';
import { resolveZone } from './zones';

/**
 * This is 04:15 in New York, 10:15 in Copenhagen and 18:15 in Tokyo, all on 4 January; most
 * expected times below follow from it.
 */
const deviceNow = Date.parse('2027-01-04T09:15:30.250Z');
beforeEach(() => {
  vi.stubEnv('TZ', 'America/New_York');
  vi.useFakeTimers({ toFake: ['Date'], now: deviceNow });
});
afterEach(() => {
  vi.useRealTimers();
  // The pin belongs to the shared application clock and would otherwise carry over into the next
  // test.
  appClock.resetDate();
  vi.unstubAllEnvs();
});
const copenhagen = 'Europe/Copenhagen';

describe('the application clock', () => {
  it('can be pinned, and lets the real one be read all the same', () => {
    // Built before the clock is pinned, yet it answers with the pinned time, since the clock is
    // read when the box runs.
    const now = TimeBox.now();
    // Milliseconds may come as a text of digits; below, a fraction is cut off, and a text that is
    // no number returns the clock to the real time.
    appClock.setDate('1700000000000');
    expect([now.unix().exec(), TimeBox.utcNow().unix().exec(), TimeBox.realNow().unix().exec()]).toEqual([
      1_700_000_000_000,
      1_700_000_000_000,
      deviceNow,
    ]);
    appClock.setDate(1_700_000_000_000.9);
    expect(appClock.getDate().getTime()).toBe(1_700_000_000_000);
    appClock.setDate('soon');
    expect(appClock.getDate().getTime()).toBe(deviceNow);
  });

  it('is read anew at each run', () => {
    const now = TimeBox.now();
    const first = now.exec();
    // The same box runs twice, so the difference is exactly the half second that passed between
    // the runs.
    vi.setSystemTime(deviceNow + 500);
    expect(now.exec().toMillis() - first.toMillis()).toBe(500);
  });

  it('shows the time in the shop', () => {
    appClock.setDate(Date.parse('2027-07-01T10:00Z'));
    expect(shopNow(copenhagen).format('yyyy-MM-dd HH:mm').exec()).toBe('2027-07-01 12:00');
  });
});

describe('constructors', () => {
  // A date alone takes the present hour and minute, with seconds at zero. 02:30 on 14 March is
  // skipped in New York, so that row shows that the text is read directly in Copenhagen's zone and
  // not by way of the device's. In the last row the time of day is the device's 04:15: read in
  // Tokyo on 5 January, it is 20:15 on the 4th in Copenhagen.
  it.each([
    ['a time of today', TimeBox.fromTimeString('10:30', copenhagen), '2027-01-04T10:30:00.000+01:00'],
    [
      'a date at the present time there',
      TimeBox.fromDateString('2027-07-01', copenhagen),
      '2027-07-01T10:15:00.000+02:00',
    ],
    [
      'a wall-clock date and time',
      TimeBox.fromDateTimeString('2027-07-01', '10:30', copenhagen),
      '2027-07-01T10:30:00.000+02:00',
    ],
    [
      'a time that only the zone has',
      TimeBox.fromDateTimeString('2027-03-14', '02:30', copenhagen),
      '2027-03-14T02:30:00.000+01:00',
    ],
    [
      'a time of another zone',
      TimeBox.convertRelativeString('10:30', copenhagen, 'Europe/London'),
      '2027-01-04T09:30:00.000+00:00',
    ],
    [
      'a day of another zone',
      TimeBox.convertRelativeStringDate('2027-01-05', 'Asia/Tokyo', copenhagen),
      '2027-01-04T20:15:00.000+01:00',
    ],
  ])('%s', (_name, box, iso) => expect(box.toISO().exec()).toBe(iso));

  // Covers an unreadable ISO text, a text that does not fit its format, a value that is no Date
  // and a word in place of a time.
  it('gives an invalid date-time for what can not be read, never a failure', () => {
    const unread = [
      TimeBox.fromISO('x'),
      TimeBox.fromFormat('1', Formats.HH_mm),
      TimeBox.fromJsObject(5 as unknown as Date),
      TimeBox.fromDateTimeString('', 'ASAP', copenhagen),
    ];
    // Comparisons with an invalid moment are false, and its format is an empty text, although
    // DateTime itself would write "Invalid DateTime".
    expect(unread.map((box) => [box.valid().exec(), box.lte(TimeBox.now()).exec(), box.format('HH').exec()])).toEqual(
      unread.map(() => [false, false, '']),
    );
  });
});

describe('steps', () => {
  // The night after this morning Copenhagen's clocks go forward, so 28 March has just 23 hours;
  // that separates adding a day from adding 24 hours.
  const morning = TimeBox.fromDateTimeString('2027-03-27', '10:00', copenhagen);

  it('moves days by the calendar and hours by the clock', () => {
    expect(morning.add({ days: 1 }).format('dd HH:mm').exec()).toBe('28 10:00');
    expect(morning.add({ hours: 24 }).format('dd HH:mm').exec()).toBe('28 11:00');
  });

  it('compares moments, whatever their zones', () => {
    // 09:00 in London and 10:00 in Copenhagen are both 09:00 UTC, hence a difference of 0.
    const inLondon = TimeBox.fromDateTimeString('2027-03-27', '09:00', 'Europe/London');
    const answers = [morning.lt(inLondon), morning.lte(inLondon), morning.gte(inLondon), morning.diff(inLondon)];
    expect(answers.map((answer) => answer.exec())).toEqual([false, true, true, 0]);
    expect(morning.eq(morning.add({ milliseconds: 1 })).exec()).toBe(false);
    expect(morning.eq(morning.add({ days: 0 })).exec()).toBe(true);
  });

  it('names weekdays in English, and in the locale when asked', () => {
    const danish = morning.setLocale('da');
    expect([danish.weekdayName().exec(), danish.weekday().exec(), danish.format('cccc d. MMMM').exec()]).toEqual([
      'Saturday',
      6,
      'lørdag 27. marts',
    ]);
    expect(TimeBox.functional.localeWeekDay(danish, true).exec()).toBe('lørdag');
  });

  it('changes the zone and keeps the moment, or the reading', () => {
    const { convertTimezones } = TimeBox.functional;
    expect(morning.convertTimezones('Asia/Tokyo').format('HH:mm').exec()).toBe('18:00');
    // With keepLocalTime the clock still reads 10:00, so the moment moves eight hours back, from
    // 09:00 to 01:00 UTC. The state of the run carries the new zone too.
    const [state, result] = convertTimezones(morning, 'Asia/Tokyo', { keepLocalTime: true }).run();
    expect([result.toISO(), state.timeZone]).toEqual(['2027-03-27T10:00:00.000+09:00', 'Asia/Tokyo']);
    expect(resolveZone('').name).toBe('America/New_York');
    // An unknown name leads to a fixed offset, here the one that New York has in January.
    expect(resolveZone('Mars/Olympus').name).toBe('UTC-05:00');
  });
});

it('composes steps as functions', () => {
  const { chain, combine, formatC, map, pipe, convertTimezonesC, run, result } = TimeBox.functional;
  const noon = TimeBox.fromISO('2027-01-04T12:00Z');
  expect(pipe(noon, convertTimezonesC(copenhagen), formatC('HH:mm')).exec()).toBe('13:00');
  // map returns the state it started from, in which no date-time has been set, even though the
  // hour was read from one.
  expect(map(noon.hour(), (hour) => hour + 1).run()[0].instance).toBeUndefined();
  // Noon UTC is 07:00 on the device, so the inner box adds 7 hours to 07:00 and gives 14.
  expect(result(run(chain(noon.hour(), (hour) => noon.add({ hours: hour }).hour())))).toBe(14);
  const parts = combine(noon, { day: (box: TimeBox) => box.day(), year: (box: TimeBox) => box.year() });
  expect(run(parts)[1]).toEqual({ day: 4, year: 2027 });
});

it('chooses another implementation only when one is given', () => {
  // An empty subclass behaves the same but is a different class, so identity alone tells which one
  // was chosen.
  const other = { ...createTimeBoxImpl(), box: class extends TimeBox {} as unknown as typeof TimeBox };
  // Without a second argument the built-in one is used, whatever the tenant. With one, asking for
  // "builtin" or being tenant 100 still keeps the built-in, while tenant 6 and an empty choice get
  // the other.
  const chosen = [
    createTimeBoxImpl({ tenantId: 6 }),
    createTimeBoxImpl({ implementation: 'builtin' }, other),
    createTimeBoxImpl({ tenantId: 100 }, other),
    createTimeBoxImpl({ tenantId: 6 }, other),
    createTimeBoxImpl({}, other),
  ];
  expect(chosen.map(({ timebox }) => timebox === other.box)).toEqual([false, false, false, true, true]);
});

it('reads now in the zone of a helper', () => {
  const helper = createTimeBoxImpl().helper(copenhagen);
  expect(helper.nowInTimeZone().format('HH:mm').exec()).toBe('10:15');
  // Both zones are passed in, so the helper's own Copenhagen plays no part: the moment is 09:15 in
  // London.
  expect(helper.relativeNowInTimeZone('Asia/Tokyo', 'Europe/London').format('HH:mm').exec()).toBe('09:15');
});

// The length and both ends are pinned, so an added, dropped or re-sorted entry shows here; the
// order is not alphabetical throughout.
it('offers the zones for shops', () => {
  expect(timeZoneNames).toHaveLength(387);
  expect([timeZoneNames[0], timeZoneNames.at(-1)]).toEqual(['Africa/Algiers', 'America/Caracas']);
  expect(timeZoneNames).toContain(copenhagen);
});
