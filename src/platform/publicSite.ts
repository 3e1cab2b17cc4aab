import type { TenantId } from '@/config/tenants/tenantIds';

const domains: Record<TenantId, string> = {
  1: 'selvora.dk',
  2: 'marvik.dk',
  3: 'lundo.dk',
  5: 'kestrup.dk',
  6: 'brixo.dk',
  100: 'vorlen.dk',
};

const settings: Record<string, string | undefined> = import.meta.env;

/** The domain of the brand's own web site, where no food is ordered. A deployment may name another. */
export const publicDomain = (tenantId: TenantId): string =>
  settings[`VITE_PUBLIC_DOMAIN_TID${tenantId}`] ?? domains[tenantId];
