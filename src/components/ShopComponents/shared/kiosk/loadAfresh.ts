import { delay } from '@/domain/values/values';
import { isSiteReachable } from '@/services/siteConnection';
import type { Store } from '@/store/core';

const pauseMs = 3000;

/** Forgets the customer and loads the kiosk's start page. */
export async function loadAfresh({ dispatch }: Store): Promise<void> {
  // Without a connection the browser would show a page of its own, and nobody is there to load ours again.
  while (!(await isSiteReachable())) await delay(pauseMs);
  await dispatch('RESET_STORE_FOR_NEW_CUSTOMER');
}
