/*
 * Posts the request for a status or invoice mail about one order, with the configured tenant as a
 * query parameter and the admin's headers.
 */
import { appconfig } from '@/config/appconfig';
import { httpClient } from '@/services/httpClient';
import { asAdmin, body } from '@/services/request';

export interface OrderEmailRequest {
  /** The order's. */
  extId: string;
  emailType: 'status' | 'invoice';
}

export const sendEmailsService = Object.freeze({
  /** Mails the customer once more. */
  sendEmail: (request: OrderEmailRequest): Promise<unknown> =>
    body(httpClient.post('/send-emails', request, { params: { tenantId: appconfig.tenantId }, headers: asAdmin() })),
});
