import { untilReachable } from '@/services/siteConnection';
import type { Store } from '@/store/core';

/** Forgets the customer and loads the kiosk's start page. */
export async function loadAfresh({ dispatch }: Store): Promise<void> {
  await untilReachable();
  await dispatch('RESET_STORE_FOR_NEW_CUSTOMER');
}
