/** "Now" has three meanings. Pick one by name, never a bare date. */
import { TimeBox } from './box';
import type { Zone } from './box';

/** The application's clock, read in the shop's zone: what the shop's own clock shows. */
export const shopNow = (shopZone: Zone): TimeBox => TimeBox.now().convertTimezones(shopZone);

/** The application's clock, read in the device's zone: what the customer's clock shows. */
export const deviceNow = (): TimeBox => TimeBox.now();

/** The device's real clock, also while the application's is pinned: for what expires. */
export const realNow = (): TimeBox => TimeBox.realNow();
