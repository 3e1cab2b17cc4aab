import type { Store } from '@/store/core';

/** Where the address doesn't tell them, brand and channel are the device's, whoever uses it. */
const ofDevice = ['tenant', 'channel'];

/** Empties the device's storage and loads the page anew: nobody is signed in, and the basket is empty. */
export function forgetDevice({ commit }: Store): void {
  // Answers still under way must not save anything again.
  commit('RESET_STORE_FOR_NEW_CUSTOMER');
  for (const key of Object.keys(localStorage)) if (!ofDevice.includes(key)) localStorage.removeItem(key);
  location.reload();
}
