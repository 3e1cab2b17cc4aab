/** Legal texts that the retail group publishes outside the shop. */
import { deployment } from '@/config/deployment';
import type { ForBrandsOf, TenantId } from '@/config/tenants/tenantIds';
import { getQueryString } from '@/services/utils/pages';

export const groupPrivacyPolicy = `${deployment.retailGroupSite}/privatlivspolitik/`;

/**
 * Asks for the latest version in Danish, so the address stays the same when a new version of the
 * text is published.
 */
const publishedDocument = (id: string): string =>
  `${deployment.legalDocuments}?${getQueryString({ d: id, v: 'latest', l: 'da' })}`;

/**
 * Built once when the module loads, and not dependent on the tenant, unlike the terms.
 */
export const publishedPrivacyPolicy = publishedDocument('kestrup-privatlivspolitik');

/**
 * The document ids by tenant number, which `publishedTerms` turns into addresses.
 */
const terms: ForBrandsOf<'defaultGlobalTemplate', string> = {
  2: 'marvik-handelsbetingelser',
  3: 'lundo-handelsbetingelser',
  5: 'kestrup-handelsbetingelser',
};

export function publishedTerms(tenantId: TenantId): string {
  const id = terms[tenantId];
  return id ? publishedDocument(id) : groupPrivacyPolicy;
}
