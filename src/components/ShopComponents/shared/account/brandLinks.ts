import { appconfig } from '@/config/appconfig';
import { publicDomain } from '@/platform/publicSite';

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

/** Where the brand is to be found outside its shop. Its own site leads on to its pages elsewhere, which may move. */
export function brandLinks(): BrandLinks {
  const domain = publicDomain(appconfig.tenantId);
  const brand = appconfig.tenantConfig.tenantName.toLowerCase();
  return {
    site: `https://${domain}`,
    instagram: `https://${domain}/instagram`,
    facebook: `https://${domain}/facebook`,
    opinions: `https://${domain}/ris-og-ros`,
    contact: `mailto:kontakt@${domain}`,
    smileyReports: `https://www.findsmiley.dk/Sider/Search.aspx?k=${encodeURIComponent(brand)}`,
  };
}
