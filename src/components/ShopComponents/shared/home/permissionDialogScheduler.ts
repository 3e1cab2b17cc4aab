/** Decides how often a customer may be asked for a permission, by the times of the earlier questions. */

type Span = { days: number } | { months: number } | 'never';

/** 1, 1, 2, 3, 5, … */
const fibonacci = (position: number): number => (position <= 2 ? 1 : fibonacci(position - 1) + fibonacci(position - 2));

/** What must have passed since the last question, after so many of them. */
const waits = new Map<string, (asked: number) => Span>([
  ['only_once', () => 'never'],
  ['once_per_month', () => ({ months: 1 })],
  ['fibonacci_day', (asked) => ({ days: fibonacci(asked + 1) })],
  ['fibonacci_weekly', (asked) => ({ days: 7 * fibonacci(asked + 1) })],
]);

/** The same time of day later on; the 31st becomes a shorter month's last day. A broken date has no later one. */
function after(text: string, span: Span): Date {
  const date = new Date(text);
  if (span === 'never') return new Date(NaN);
  if ('days' in span) {
    date.setDate(date.getDate() + span.days);
    return date;
  }
  const day = date.getDate();
  date.setMonth(date.getMonth() + span.months);
  if (date.getDate() !== day) date.setDate(0);
  return date;
}

const datesKey = (name: string) => `${name}-permissionDialogDates`;
const enabledKey = (name: string) => `${name}-permissionEnabled`;

/** Whether the question may be put now. A yes is kept, and counts for the next time. */
export function shouldShowPermissionDialog(strategy: string, name: string): boolean {
  const now = new Date();
  const enabled = localStorage.getItem(enabledKey(name)) || 'true';
  localStorage.setItem(enabledKey(name), enabled);
  const wait = waits.get(strategy);
  if (enabled !== 'true' || !wait) return false;

  const dates = (localStorage.getItem(datesKey(name)) ?? '').split(',').filter(Boolean);
  const last = dates.at(-1);
  const isDue = !last || now >= after(last, wait(dates.length));
  if (isDue) localStorage.setItem(datesKey(name), [...dates, now.toISOString()].join());
  return isDue;
}

/** No question of this name is put any more. */
export const disablePermissionDialog = (name: string): void => localStorage.setItem(enabledKey(name), 'false');
