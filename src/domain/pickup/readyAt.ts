/** Minutes from the press to the counter, when everything is at hand. */
export const shortestWait = 5;

const minute = 60_000;

interface Expected {
  /** The time that was chosen. */
  pickup: number;
  /** When the kitchen got the order: paying may take longer than the customer thought. */
  orderedAt: number;
  /** Minutes that food takes which is wanted as soon as possible. */
  wait: number | undefined;
}

/**
 * When the food is ready: what came too late for its time is made as soon as possible. Moments are milliseconds since the
 * epoch, and not numbers where they aren't known.
 */
export const readyAt = ({ pickup, orderedAt, wait = shortestWait }: Expected): number =>
  orderedAt + shortestWait * minute > pickup ? orderedAt + wait * minute : pickup;
