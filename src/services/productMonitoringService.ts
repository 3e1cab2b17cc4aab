import { appconfig } from '@/config/appconfig';
import { httpClient } from './httpClient';
import { asAdmin, body } from './request';

export interface ProductOrderCount {
  productId: string;
  productName: string;
  count: number;
}

/** By shop number: the shop's name, and by product id the quantity of each interval. */
export type ProductMonitoringResult = Record<
  string,
  Record<string, string | { intervalIndex: number; totalQuantity: number }[]>
>;

export const productMonitoringService = Object.freeze({
  findProductOrderCount: (shopId = ''): Promise<ProductOrderCount[]> =>
    body(httpClient.get('/product-order-count', { params: { shopId: shopId || null }, headers: asAdmin() })),

  /** `intervals` is the JSON text of their list. */
  findProductIntervalCount: ({
    productIds,
    intervals,
  }: {
    productIds: string[];
    intervals: string;
  }): Promise<ProductMonitoringResult> =>
    body(
      httpClient.get('/product-monitoring', {
        params: { productIds, intervals, tenantId: appconfig.tenantId },
        headers: asAdmin(),
        expects: 'record',
      }),
    ),
});
