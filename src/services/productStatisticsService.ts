/*
 * Fetches the sold product lines for staff and asks for the earliest day on which a product can be
 * picked up. The second request carries no admin headers.
 */
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

/** One sold product line. */
export interface ProductStatisticsRow {
  orderNumber: string;
  productId: string;
  name: string;
  quantity: number;
  totalPrice: number;
  pickupDate: string;
  pickupTime: string;
  customerEmail: string;
  shopName: string;
  shopNumber: string;
  createdAt: string;
  orderOptions?: { mustBeHeated?: boolean };
}

export const productStatisticsService = Object.freeze({
  findProductStatistics: (): Promise<HttpResponse<ProductStatisticsRow[]>> =>
    httpClient.get('/product-statistics', { headers: asAdmin() }),

  getEarliestPickupDate: async ({
    productId,
    fromDate,
    shopId,
    tenantId,
  }: {
    productId: string;
    /** A date, or a date-time of the time box. */
    fromDate: Date | { toJSDate(): Date };
    shopId?: string | null;
    tenantId: number;
  }): Promise<Date> => {
    // Either kind of date ends up as a Date, which is then sent in UTC: 01:00 on 7 May at +02:00
    // goes out as 23:00 on 6 May.
    const from = fromDate instanceof Date ? fromDate : fromDate.toJSDate();
    // The answer is a date as text. One that can't be parsed gives an Invalid Date and no
    // rejection.
    return new Date(
      await body(
        httpClient.get<string>(path`/product/earliest-pickup-date/${productId}`, {
          params: { tenantId, fromDate: from.toISOString(), shopId: shopId || null },
        }),
      ),
    );
  },
});
