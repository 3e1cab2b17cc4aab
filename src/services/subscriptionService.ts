import { appconfig } from '@/config/appconfig';
import type { SubscriptionCustomerDetails } from '@/domain/records/person';
import { httpClient } from './httpClient';
import { asCustomer, body, path } from './request';

type Token = string | null;

export interface SubscriptionPlan {
  id: string | number;
  fullName: string;
}
/** Where a customer enters the card. */
export interface SubscriptionPaymentPage {
  paymentDetails: { hostedPaymentPageUrl: string };
}

const tenant = () => ({ tenantId: appconfig.tenantId });
const post = <T>(url: string, data: object, idToken: Token): Promise<T> =>
  body(httpClient.post<T>(url, data, { headers: asCustomer(idToken) }));

/** The shop is named only where the membership belongs to one. */
const change = (action: string, shopId: string | null | undefined): string =>
  path`/subscriptions/${action}?tenantId=${appconfig.tenantId}` + (shopId ? path`&shopId=${shopId}` : '');

export const subscriptionService = Object.freeze({
  subscriptionExists: (idToken: Token): Promise<{ userIsSubscriptionCustomer?: boolean }> =>
    body(httpClient.get('/subscriptions/exists', { params: tenant(), headers: asCustomer(idToken) })),

  initializeSubscription: (
    idToken: Token,
    countryCode: string | undefined,
    urlAccept: string,
    urlCancel: string,
    urlCheckout?: string,
  ): Promise<SubscriptionPaymentPage> =>
    post('/subscriptions/initialize', { ...tenant(), countryCode, urlAccept, urlCancel, urlCheckout }, idToken),

  initializeUpdateSubscription: (
    idToken: Token,
    urlAccept: string,
    urlCancel: string,
    urlCheckout?: string,
  ): Promise<SubscriptionPaymentPage> =>
    body(
      httpClient.put(
        '/subscriptions/initialize/update',
        { ...tenant(), urlAccept, urlCancel, urlCheckout },
        { headers: asCustomer(idToken) },
      ),
    ),

  activateSubscriptionPlan: (idToken: Token, plan: object): Promise<unknown> =>
    post('/subscriptions/activate-plan', { ...tenant(), ...plan }, idToken),
  updateSubscriptionPlan: (idToken: Token, plan: object): Promise<unknown> =>
    post('/subscriptions/update-plan', { ...tenant(), ...plan }, idToken),

  listSubscriptionPlans: (): Promise<SubscriptionPlan[]> =>
    body(httpClient.get(path`/subscriptions/plans?tenantId=${appconfig.tenantId}`)),

  changeSubscriptionState: (
    idToken: Token,
    shopId: string | null | undefined,
    type: 'pause' | 'resume',
  ): Promise<unknown> => post(change('state', shopId) + path`&type=${type}`, tenant(), idToken),
  cancelSubscription: (idToken: Token, shopId?: string | null): Promise<SubscriptionCustomerDetails> =>
    post(change('cancel', shopId), { subscriptionConfig: { canceloption: 0 } }, idToken),
  switchSubscriptionPlan: (idToken: Token, shopId: string | null | undefined, config: object): Promise<unknown> =>
    post(change('switch-plan', shopId), { config }, idToken),
});
