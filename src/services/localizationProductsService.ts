import { appconfig } from '@/config/appconfig';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

/** A product's texts, in the order in which forms show them. */
export const productTextNames = [
  'name',
  'shortName',
  'displayName',
  'unit',
  'description',
  'descriptionShort',
  'descriptionTitle',
  'details',
  'metaDescription',
  'metaKeywords',
] as const;
export type ProductTextName = (typeof productTextNames)[number];

/** The texts of one product in one language. */
export type LocalizationProductRecord = Record<ProductTextName, string> & {
  tenantId: number;
  productId: string;
  languageId: number | string;
};
type Key = Pick<LocalizationProductRecord, 'productId' | 'tenantId' | 'languageId'>;

export const localizationProductsService = Object.freeze({
  getLocalizationProducts: (productId?: string, languageId?: number | string): Promise<LocalizationProductRecord[]> =>
    body(
      httpClient.get('/localizationProducts/', {
        params: { productId, tenantId: appconfig.tenantId, languageId },
        expects: 'list',
      }),
    ),
  createLocalizationProducts: (texts: LocalizationProductRecord): Promise<unknown> =>
    body(httpClient.post('/localizationProducts/', texts, { headers: asAdmin() })),
  /** The path names the tenant; the server finds the record by what stands in it. */
  updateLocalizationProducts: (texts: LocalizationProductRecord): Promise<unknown> =>
    body(httpClient.patch(path`/localizationProducts/${texts.tenantId}`, texts, { headers: asAdmin() })),
  deleteLocalizationProducts: ({ productId, tenantId, languageId }: Key): Promise<unknown> =>
    body(
      httpClient.delete(path`/localizationProducts/${productId}`, {
        params: { tenantId, languageId },
        headers: asAdmin(),
      }),
    ),
});
