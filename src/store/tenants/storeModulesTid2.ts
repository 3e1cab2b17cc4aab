/*
 * Gives tenant 2 first-generation pricing, the prices for changed orders, and contact data that
 * lasts as long as the tab.
 */
import { useGeneration1 } from '@/domain/pricing/generation1';
import { keepContactOfVisit } from './contactOfVisit';
import { orderChange } from './orderChange';
import type { TenantStoreSet } from './tenantStoreSet';

export const storeSet: TenantStoreSet = {
  persistedDataPaths: [],
  storeModules: { orderChange },
  prepareDomain: useGeneration1,
  tenantStartupActions: keepContactOfVisit,
};
