import { appconfig } from '@/config/appconfig';
import type { Shop } from '@/domain/records/shop';
import { isOn, type Flag } from '@/domain/values/flag';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';
import { shopOptionsService } from './shopOptionsService';

interface Signer {
  /** The admin token; an empty one sends none. */
  authToken?: string | null;
}

const signed = (authToken?: string | null) => ({ Authorization: authToken || null });
const tenant = () => ({ tenantId: appconfig.tenantId });

export const shopService = Object.freeze({
  find: (authToken?: string | null, onlyActive: Flag<'onlyActive'> = true): Promise<HttpResponse<Shop[]>> =>
    httpClient.get('/shops', {
      params: { ...tenant(), onlyActive: isOn(onlyActive, 'onlyActive') },
      headers: signed(authToken),
      expects: 'list',
    }),

  findOne: (id: string, { authToken }: Signer = {}): Promise<HttpResponse<Shop>> =>
    httpClient.get(path`/shops/${id}`, { params: tenant(), headers: signed(authToken), expects: 'record' }),

  /**
   * With what only staff see, for a save over it. The shop's own address answers customers, too: a sign-in that has run
   * out is noticed by one that doesn't, else the save would wipe what the answer lacks.
   */
  async findOneAsStaff(id: string): Promise<Shop> {
    await shopOptionsService.find();
    return body(httpClient.get<Shop>(path`/shops/${id}`, { params: tenant(), headers: asAdmin() }));
  },

  /** Takes a whole record or single fields. Without a token of the caller's, the signed-in admin's is sent. */
  update: (id: string, shop: Partial<Shop>, signer: Signer = {}): Promise<HttpResponse<Shop>> =>
    httpClient.put(path`/shops/${id}`, shop, {
      params: { ...tenant(), shopId: id },
      headers: 'authToken' in signer ? signed(signer.authToken) : asAdmin(),
    }),

  updateCurrentShopApiData: (): Promise<HttpResponse<unknown>> =>
    httpClient.get('/shop-admin/updateFromApi', { params: tenant(), headers: asAdmin(), changes: true }),

  getLoggedWithApiData: <T = { shopApiData: Record<string, unknown> }>(): Promise<T> =>
    body(httpClient.get<T>('/shop-admin/loggedWithApiData', { headers: asAdmin() })),

  insertShop: (shop: Partial<Shop>): Promise<Shop> => body(httpClient.post('/shops/', shop, { headers: asAdmin() })),
});
