import type { TenantId } from '@/config/tenants/tenantIds';
import type { AnyModule, Store } from '../core';

/** What one tenant's store has beyond the common modules. */
export interface TenantStoreSet {
  /** Saved beside the common paths. */
  persistedDataPaths: string[];
  storeModules: Record<string, AnyModule>;
  /** Hands over what the domain needs for this tenant, before the store is made. */
  prepareDomain: () => void;
  /** Runs on the finished store, its saved state restored. */
  tenantStartupActions?: (store: Store) => void;
}

const sets: Readonly<Record<TenantId, () => Promise<{ storeSet: TenantStoreSet }>>> = {
  1: () => import('./storeModulesTid1'),
  2: () => import('./storeModulesTid2'),
  3: () => import('./storeModulesTid3'),
  5: () => import('./storeModulesTid5'),
  6: () => import('./storeModulesTid6'),
  100: () => import('./storeModulesTid100'),
};

export const loadTenantStoreModules = async (tenantId: TenantId): Promise<TenantStoreSet> =>
  (await sets[tenantId]()).storeSet;
