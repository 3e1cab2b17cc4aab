import type { TenantId } from '@/config/tenants/tenantIds';

const sheets: Record<TenantId, () => Promise<unknown>> = {
  1: () => import('./tid1.css'),
  2: () => import('./tid2.css'),
  3: () => import('./tid3.css'),
  5: () => import('./tid5.css'),
  6: () => import('./tid6.css'),
  100: () => import('./tid100.css'),
};

/** Loads the colours and shapes of one brand, and nothing of the others. */
export const loadBrandStyles = async (tenantId: TenantId): Promise<void> => void (await sheets[tenantId]());
