/** The days that a footer lists, with the hours of each or why it is closed. */
import type { TimeOfDay } from '@/config/tenants/tenantConfig';
import type { Shop, ShopWorkingHours } from '@/domain/records/shop';
import { addDays, twoDigits, weekdayOf } from '@/domain/time/calendar';
import type { Holiday } from '@/services/storesApi';

const weekdays = ['Mandag', 'Tirsdag', 'Onsdag', 'Torsdag', 'Fredag', 'Lørdag', 'Søndag'];

const line = (date: string, hours: string): string => `${weekdays[weekdayOf(date) - 1]} - ${hours}`;
const closed = (name?: string): string => (name ? `Lukket - ${name}` : 'Lukket');
const timeText = ({ hour, minute }: TimeOfDay): string => `${twoDigits(hour)}:${twoDigits(minute)}`;
const holidayOn = (holidays: readonly Holiday[], date: string) => holidays.find((holiday) => holiday.date === date);

/** Today and the six days after it, with the same hours on every day that is no holiday. */
export const weekAhead = (
  today: string,
  { from, to }: { from: TimeOfDay; to: TimeOfDay },
  holidays: readonly Holiday[],
): string[] =>
  Array.from({ length: 7 }, (_, index) => addDays(today, index)).map((date) => {
    const holiday = holidayOn(holidays, date);
    return line(date, holiday ? closed(holiday.name) : `${timeText(from)} - ${timeText(to)}`);
  });

const storeHours = ({ shopWorkingHours }: Shop): ShopWorkingHours[] =>
  (shopWorkingHours ?? []).filter(({ type }) => type === 'store');

/** As the shop has written it: "2027-03-28T08:30:00" -> "08:30". */
const writtenTime = (moment: string | null): string | undefined => /T(\d\d:\d\d)/.exec(moment ?? '')?.[1];

/** The days that a shop has written down. With `otherShops`, a holiday tells that some of them are open all the same. */
export const shopDays = (
  shop: Shop,
  holidays: readonly Holiday[],
  { otherShops = [] }: { otherShops?: readonly Shop[] } = {},
): string[] =>
  storeHours(shop).map(({ date, open, close, closed: isClosed }) => {
    const [from, to] = [writtenTime(open), writtenTime(close)];
    if (!isClosed && from && to) return line(date, `${from} - ${to}`);
    const holiday = holidayOn(holidays, date);
    const hasExceptions = holiday && otherShops.some((other) => isOpenOn(other, date));
    return line(date, closed(holiday?.name) + (hasExceptions ? ' (enkelte butikker undtaget)' : ''));
  });

const isOpenOn = (shop: Shop, date: string): boolean =>
  storeHours(shop).some(({ open, closed: isClosed }) => !isClosed && open?.startsWith(date));
