import { appconfig } from '@/config/appconfig';
import { phone } from '@/platform/phone';
import type { Store } from '@/store/core';
import { hasPunchCardGift } from '../punchCard/prizes';

const families = ['punchCardComplete', 'punchCardIncomplete'];
const days = ['EvenDay', 'OddDay'];

/** Whoever takes the gift of a full card needs no more messages about that card. */
export function forgetPunchCardReminders(store: Store): void {
  if (!appconfig.tenantConfig.punchCard || !hasPunchCardGift(store)) return;
  for (const family of families) for (const day of days) phone.push?.unsubscribe(family + day);
}
