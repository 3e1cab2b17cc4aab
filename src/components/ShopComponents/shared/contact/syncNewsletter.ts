/*
 * Looks the customer up on the list by lowercased address, then subscribes whoever is unknown
 * there or reactivates a member with another status. Without an address or an explicit true, no
 * request is made.
 */
import { appconfig } from '@/config/appconfig';
import { newsletterService } from '@/services/newsletterService';
import type { Store } from '@/store/core';

/** Puts a customer who asks for it on the newsletter's list. Nobody is taken off it here. */
export async function syncNewsletter({ getters }: Store): Promise<void> {
  const { email = '', emailNewsletter, name, tel } = getters.getUserData;
  if (!email || emailNewsletter !== true) return;
  const member = { tenantId: appconfig.tenantId, email: email.toLowerCase() };
  const { data, status } = await newsletterService.getMemberInfo({
    ...member,
    email: encodeURIComponent(member.email),
  });
  if (status === 204 || !data?.status) {
    await newsletterService.subscribeToNewsletter({ ...member, mergeFields: { FNAME: name, PHONE: tel } });
  } else if (data.status !== 'subscribed') {
    // A returning member keeps the name and phone that the list already has; those given with the
    // order go only to new members.
    const { FNAME, PHONE } = data.mergeFields;
    const change = { ...member, mergeFields: { FNAME, PHONE }, status: 'subscribed' as const };
    await newsletterService.updateUserSubscriptionStatus(change);
  }
}
