import { isTenantId } from '@/config/tenants/tenantIds';
import type { TenantId } from '@/config/tenants/tenantIds';

const generationByTenant: Readonly<Record<TenantId, number>> = { 1: 5, 2: 1, 3: 1, 5: 1, 6: 1, 100: 5 };

/** How order lines are built and priced. Nobody uses the third, and the fourth only who names it. */
export const Generations = Object.freeze({
  Generation1: 1,
  Generation3: 3,
  Generation4: 4,
  Generation5: 5,
  getGenerationByTenant: (tenantId: number): number => (isTenantId(tenantId) ? generationByTenant[tenantId] : 1),
  /** The first line tells it for the whole list. */
  detectObjectGeneration(lines: readonly { generation?: unknown }[]): number {
    const generation = lines[0]?.generation;
    return Number.isInteger(generation) ? (generation as number) || 1 : 1;
  },
} as const);
