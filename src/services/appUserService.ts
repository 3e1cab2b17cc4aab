/*
 * Registers a customer and logs one out at the server; both calls carry the tenant and the
 * customer's headers and give back the whole response, not only its body.
 */
import { appconfig } from '@/config/appconfig';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asCustomer } from './request';

export const appUserService = Object.freeze({
  // Without a stored clientTraceId an empty text is sent.
  registerUser: ({ idpToken }: { idpToken: string }): Promise<HttpResponse<{ success?: boolean }>> =>
    httpClient.post(
      '/app-users',
      { tenantId: appconfig.tenantId, clientTraceId: localStorage.getItem('clientTraceId') ?? '' },
      { headers: asCustomer(idpToken) },
    ),
  logOutUser: (idToken: string | null): Promise<HttpResponse<unknown>> =>
    httpClient.get('/app-users/logOut', { params: { tenantId: appconfig.tenantId }, headers: asCustomer(idToken) }),
});
