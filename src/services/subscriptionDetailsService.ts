import { appconfig } from '@/config/appconfig';
import type { SubscriptionCustomerDetails } from '@/domain/records/person';
import { httpClient } from './httpClient';
import { asCustomer, body } from './request';

export const subscriptionDetailsService = Object.freeze({
  getDetails: (idToken: string | null): Promise<SubscriptionCustomerDetails> =>
    body(
      httpClient.get('/subscriptions/details', {
        params: { tenantId: appconfig.tenantId },
        headers: asCustomer(idToken),
      }),
    ),
});
