/*
 * Checks the footer from its data to the click. `weekAhead` and `shopDays` get fixed dates and
 * holidays, and their finished lines are compared. `readColumns` gets columns as staff write them.
 * `FooterLink` is mounted while `window.open` is replaced, so that the address and target of a
 * click can be read.
 */
import { expect, it, onTestFinished, vi } from 'vitest';
import type { Shop, ShopWorkingHours } from '@/domain/records/shop';
import { openStore } from '@/store/testStore';
import { showScreen } from '../../../shared/pages/testScreen';
import { readColumns } from './footerColumns';
import FooterLink from './FooterLink.vue';
import { shopDays, weekAhead } from './openingHours';

const holidays = [
  { date: '2027-03-25', name: 'Skærtorsdag', nationalHoliday: true },
  { date: '2027-03-28', name: 'Påskedag', nationalHoliday: true },
];

it('lists the week ahead, over holidays and into the next month', () => {
  const hours = { from: { hour: 7, minute: 0 }, to: { hour: 21, minute: 30 } };
  // 27 March 2027 is a Saturday, so the seven lines end on Friday 2 April.
  expect(weekAhead('2027-03-27', hours, holidays)).toEqual([
    'Lørdag - 07:00 - 21:30',
    'Søndag - Lukket - Påskedag',
    ...['Mandag', 'Tirsdag', 'Onsdag', 'Torsdag', 'Fredag'].map((day) => `${day} - 07:00 - 21:30`),
  ]);
});

/**
 * Without hours the day is closed and both moments are null. `more` is spread last and can
 * override either.
 */
const day = (date: string, hours?: [open: string, close: string], more = {}): ShopWorkingHours => ({
  ...{ date, type: 'store', closed: !hours },
  ...{ open: hours ? `${date}T${hours[0]}:00` : null, close: hours ? `${date}T${hours[1]}:00` : null },
  ...more,
});
const shop = (...shopWorkingHours: ShopWorkingHours[]) => ({ shopWorkingHours }) as Shop;

it('reads the days that a shop has written down', () => {
  // The bakery row is skipped, Thursday keeps its written hours despite the holiday, and Saturday
  // counts as closed for want of times, although `closed` is false.
  const ours = shop(
    day('2027-03-24', ['08:30', '18:00']),
    day('2027-03-24', ['09:00', '10:00'], { type: 'bakery' }),
    day('2027-03-25', ['10:00', '14:00']),
    day('2027-03-26'),
    day('2027-03-27', undefined, { closed: false }),
    day('2027-03-28'),
  );
  const days = ['Onsdag - 08:30 - 18:00', 'Torsdag - 10:00 - 14:00', 'Fredag - Lukket', 'Lørdag - Lukket'];
  expect(shopDays(ours, holidays)).toEqual([...days, 'Søndag - Lukket - Påskedag']);
  // `ours` is in the list too but closed that day, so the second shop alone brings the suffix.
  const otherShops = [ours, shop(day('2027-03-28', ['08:00', '12:00']))];
  expect(shopDays(ours, holidays, { otherShops }).at(-1)).toBe(
    'Søndag - Lukket - Påskedag (enkelte butikker undtaget)',
  );
});

it('shows the opening hours where staff have put them, and nowhere else', () => {
  const help = { name: 'Hjælp', link: '/hjaelp' };
  const marker = { showOpeningHoursColumn: true };
  expect(readColumns([[help], marker, [{}, help]])).toEqual([[help], ['openingHours'], ['openingHours', help]]);
  // Without a true marker, both the marker column and the nameless entry drop out.
  expect(readColumns([[help], { showOpeningHoursColumn: false }, [{}, help]])).toEqual([[help], [help]]);
  expect(readColumns(null)).toEqual([]);
});

it.each([
  ['http://marvik.dk/avis', '_blank'],
  ['mailto:fest@marvik.dk', '_self'],
  ['javascript:alert("http")', undefined],
])('opens what staff link to, but never a script: %s', async (link, target) => {
  const opened = vi.spyOn(window, 'open').mockReturnValue(null);
  // Runs even when an expectation fails, so the mock can't reach the next case.
  onTestFinished(() => opened.mockRestore());
  const { store } = await openStore();
  const { page } = await showScreen(FooterLink, store, { props: { entry: { name: 'Læs mere', link } } });
  expect(page.text()).toBe('Læs mere');
  await page.trigger('click');
  expect(opened.mock.calls.map((call) => call.slice(0, 2))).toEqual(target ? [[link, target]] : []);
  // The same mounted link gets a new entry, so an address worked out only once would fail here.
  await page.setProps({ entry: { name: 'Om os', link: '/om' } });
  expect(page.html(), 'after the catalog has changed').toMatch(/href="\/om".*>Om os</);
});
