/** Legal texts that the retail group publishes outside the shop. */
import { deployment } from '@/config/deployment';
import { getQueryString } from '@/services/utils/pages';

export const groupPrivacyPolicy = `${deployment.retailGroupSite}/privatlivspolitik/`;

const publishedIds = {
  privacy: 'kestrup-privatlivspolitik',
  terms: { 2: 'marvik-handelsbetingelser', 3: 'lundo-handelsbetingelser', 5: 'kestrup-handelsbetingelser' },
};
const publishedDocument = (id: string): string =>
  `${deployment.legalDocuments}?${getQueryString({ d: id, v: 'latest', l: 'da' })}`;

export const publishedPrivacyPolicy = publishedDocument(publishedIds.privacy);

export function publishedTerms(tenantId: number): string {
  const ids: Partial<Record<number, string>> = publishedIds.terms;
  const id = ids[tenantId];
  return id ? publishedDocument(id) : groupPrivacyPolicy;
}
