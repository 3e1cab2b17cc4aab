import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { path } from './request';

export type NewsletterStatus = 'subscribed' | 'archived' | 'unsubscribed';
export interface NewsletterMember {
  status: NewsletterStatus;
  mergeFields: { FNAME?: string; PHONE?: string; [field: string]: unknown };
}
interface Member {
  tenantId: number;
  email: string;
}

const root = '/mailchimp-newsletter';

export const newsletterService = Object.freeze({
  /** Callers encode the address themselves; a missing member is status 204. */
  getMemberInfo: ({ tenantId, email }: Member): Promise<HttpResponse<NewsletterMember | undefined>> =>
    httpClient.get(path`/mailchimp-newsletter/?tenantId=${tenantId}&email=${decodeURIComponent(email)}`),

  subscribeToNewsletter: ({
    tenantId,
    email,
    mergeFields,
  }: Member & Pick<NewsletterMember, 'mergeFields'>): Promise<HttpResponse<unknown>> =>
    httpClient.post(root, { params: { tenantId, email, mergeFields } }),
  updateUserSubscriptionStatus: ({
    tenantId,
    email,
    mergeFields,
    status,
  }: Member & NewsletterMember): Promise<HttpResponse<unknown>> =>
    httpClient.put(root, { params: { tenantId, email, mergeFields, status } }),
});
