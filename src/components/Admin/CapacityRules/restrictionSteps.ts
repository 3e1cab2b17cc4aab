/** The steps that a restriction is made in: which there are, what is wrong in them, and when one is done. */
import { daysBetween } from '@/domain/time/calendar';
import type { CalendarDate } from '@/domain/time/calendar';
import { isTime } from '@/domain/validation/forms';
import { isReadable } from '../kit/form/numbers';
import { areDaysChosen, longestRange } from './restrictionDraft';
import type { DayChoice, RestrictionDraft } from './restrictionDraft';

export type Step = 'selectShop' | 'date' | 'restriction' | 'name';

/** Only beta mode restricts other shops than the staff's own, and names what it makes. */
export const stepsIn = (isBeta: boolean): readonly Step[] =>
  isBeta ? ['selectShop', 'date', 'restriction', 'name'] : ['date', 'restriction'];

/** The step that holds what stands at this path of the draft. */
export function stepOf(path: string): Step {
  if (path === 'when') return 'date';
  if (path.startsWith('shops')) return 'selectShop';
  return /^(name|createdBy)/.test(path) ? 'name' : 'restriction';
}

type DateField = 'day' | 'firstDay' | 'lastDay' | 'timeFrom' | 'timeTo';
type DateFault = 'invalidDate' | 'invalidRange' | 'longRange' | 'invalidTime' | 'invalidWindow';
export type DateFaults = Partial<Record<DateField, DateFault>>;

/** What is wrong with the days: a new restriction can't begin in the past, one that is stored may have. */
export function faultsOfDays(draft: DayChoice, stored: DayChoice, today: CalendarDate): DateFaults {
  const { mode, day, firstDay, lastDay } = draft;
  const isPast = (chosen: string | null, known: string | null) => chosen && chosen < today && chosen !== known;
  const length = mode === 'range' && firstDay && lastDay ? daysBetween(firstDay, lastDay) : 0;
  return {
    ...(isPast(day, stored.day) && { day: 'invalidDate' }),
    ...(isPast(firstDay, stored.firstDay) && { firstDay: 'invalidDate' }),
    ...(length < 0 && { lastDay: 'invalidRange' }),
    ...(length > longestRange && { lastDay: 'longRange' }),
  };
}

/** And with the times between which it holds, "HH:mm:ss"; neither need be given. */
export function faultsOfTimes({ timeFrom, timeTo }: Pick<RestrictionDraft, 'timeFrom' | 'timeTo'>): DateFaults {
  const isWrong = (time: string) => time && !isTime(time);
  return {
    ...(isWrong(timeFrom) && { timeFrom: 'invalidTime' }),
    ...(timeFrom && timeTo && timeFrom >= timeTo && { timeTo: 'invalidWindow' }),
    ...(isWrong(timeTo) && { timeTo: 'invalidTime' }),
  };
}

/** Whether staff may go on to the next step. */
export const isDone: Readonly<Record<Step, (draft: RestrictionDraft, faults: DateFaults) => boolean>> = {
  selectShop: () => true,
  date: (draft, faults) => areDaysChosen(draft) && !Object.keys(faults).length,
  restriction: ({ products, type, capacityLimit }) =>
    products.length > 0 &&
    (type === 'StopProduction' ||
      (type === 'Capacity' && capacityLimit !== null && isReadable('whole', capacityLimit))),
  name: ({ name, createdByName, createdById }) => !!(name && createdByName && createdById),
};
