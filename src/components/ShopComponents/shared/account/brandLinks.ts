import { appconfig } from '@/config/appconfig';
import type { TenantId } from '@/config/tenants/tenantIds';
import { publicDomain } from '@/platform/publicSite';

interface Brand {
  readonly tenantId: TenantId;
  readonly tenantName: string;
}

export interface BrandLinks {
  site: string;
  instagram: string;
  facebook: string;
  /** Praise and complaints. */
  opinions: string;
  contact: string;
  /** What the food authority has found in the brand's restaurants. */
  smileyReports: string;
}

/**
 * Where a brand, this one unless another is given, is to be found outside its shop. Its own site leads on to its pages
 * elsewhere, which may move.
 */
export function brandLinks({ tenantId, tenantName }: Brand = appconfig.tenantConfig): BrandLinks {
  const domain = publicDomain(tenantId);
  const brand = tenantName.toLowerCase();
  return {
    site: `https://${domain}`,
    instagram: `https://${domain}/instagram`,
    facebook: `https://${domain}/facebook`,
    opinions: `https://${domain}/ris-og-ros`,
    contact: `mailto:kontakt@${domain}`,
    smileyReports: `https://www.findsmiley.dk/Sider/Search.aspx?k=${encodeURIComponent(brand)}`,
  };
}
