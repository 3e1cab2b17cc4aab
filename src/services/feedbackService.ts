/*
 * Posts one message with the configured tenant added. The fields are picked by name, so extra
 * properties of the caller's object stay behind.
 */
import { appconfig } from '@/config/appconfig';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';

export interface Feedback {
  emailAddress: string;
  /**
   * Null is sent as null in the JSON body; only queries and headers leave it out.
   */
  phoneNumber: string | null;
  message: string;
  orderNumber: string | null;
  subject: string;
}

export const feedbackService = Object.freeze({
  send: ({ emailAddress, phoneNumber, message, orderNumber, subject }: Feedback): Promise<HttpResponse<unknown>> =>
    httpClient.post('/feedback', {
      tenantId: appconfig.tenantId,
      emailAddress,
      phoneNumber,
      message,
      orderNumber,
      subject,
    }),
});
