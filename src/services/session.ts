/**
 * What the services know of the running application. The store hands itself over when it is built;
 * until then nobody is signed in, and failures reach their callers alone.
 * This module imports types only: services that imported the store would close a circle.
 */
import type { AdminDetails } from '@/domain/records/person';
import type { Store } from '@/store/core';
import type { GlobalError } from '@/store/contracts/main';

let store: Store | undefined;

/** Gives a new token for one that is no longer good; nothing where staff don't sign in again. */
export type AdminTokenRenewal = (refused: string | undefined) => Promise<string | undefined>;

export const session = {
  start: (built: Store): void => void (store = built),
  get store(): Store | undefined {
    return store;
  },
  /** For the header `Authorization`; null when nobody is signed in to the back office. */
  adminToken: (): string | null => store?.getters.jwtToken ?? null,
  /** Set while the back office is open. */
  renewAdminToken: undefined as AdminTokenRenewal | undefined,
  /** For the header `Authorization2`; null when no customer is signed in. */
  customerToken: (): string | null => store?.getters.userIdpToken || store?.getters.applicationUserIdpToken || null,
  /** The shop that works in the back office. */
  signedInShop: (): AdminDetails | null => store?.getters.shopDetails ?? null,
  reportGlobalError: (failure: unknown): void => void store?.dispatch('ADD_GLOBAL_ERROR', failure as GlobalError),
};
