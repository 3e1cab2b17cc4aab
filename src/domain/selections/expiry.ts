import type { ProductSelectionData } from '../records/selection';
import { appClock } from '../time/appClock';

/** Gifts are kept for a time. It runs by the device's own clock, also while the application's is pinned. */
export const expiredIn = (selections: readonly ProductSelectionData[]): ProductSelectionData[] =>
  selections.filter(({ expiration }) => (expiration?.expirationTime ?? NaN) < appClock.realNowTimestamp());
