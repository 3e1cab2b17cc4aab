/** Apart from the catalog's editors, which a customer's phone never needs. */
import { appconfig } from '@/config/appconfig';
import type { ProductCatalogData } from '@/domain/records/catalog';
import { httpClient } from './httpClient';
import { body } from './request';

export const getProductCatalogData = (): Promise<ProductCatalogData> =>
  body(
    httpClient.get('/product-catalog', {
      params: { tenantId: appconfig.tenantId },
      expects: 'record',
      headers: { 'x-logging-req-start-timestamp': String(Date.now()) },
    }),
  );
