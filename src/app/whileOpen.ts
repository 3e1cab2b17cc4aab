/** What goes on as long as the shop's pages are open. The first of them need not wait for it, and stands without it. */
import { appconfig } from '@/config/appconfig';
import type { Store } from '@/store/core';
import { followVisits } from './comingBack';
import { followLostFocus } from './lostFocus';

/** Until it is told to stop. */
export function followCustomer(store: Store): () => void {
  const stops = [followLostFocus(document.getElementById('app') ?? document.body)];
  // Kiosks look after their shop all day, and have another customer by then.
  if (appconfig.channelAlias() !== 'kiosk') stops.push(followVisits(store));
  return () => stops.forEach((stop) => stop());
}
