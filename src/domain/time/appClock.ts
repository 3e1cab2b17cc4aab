/** The application's clock. It can be pinned to an instant, to try the shop at another time. */
let pinned: number | undefined;

export const appClock = Object.freeze({
  /** A date of its own for every caller. */
  getDate: (): Date => new Date(pinned ?? Date.now()),
  /** Pins the clock to milliseconds since the epoch; anything that begins with no whole number lets it run again. */
  setDate(ms: number | string): void {
    const whole = parseInt(typeof ms === 'number' ? String(Math.trunc(ms)) : ms, 10);
    pinned = Number.isNaN(whole) ? undefined : whole;
  },
  resetDate: (): void => void (pinned = undefined),
  realNow: (): Date => new Date(),
  realNowTimestamp: (): number => Date.now(),
});
