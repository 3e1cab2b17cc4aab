import { appconfig } from '@/config/appconfig';
import type { ShopOptionSettings } from '@/domain/records/shop';
import { isOn, type Flag } from '@/domain/values/flag';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, path } from './request';
import { session } from './session';

type Answer<T> = Promise<HttpResponse<T>>;

export interface ShopWithOptions {
  id: string;
  name: string;
  options: ShopOptionSettings;
}

/** Single entries of a shop's `shopOptions`. */
export const shopOptionsService = Object.freeze({
  find: (allShops: Flag<'allShops'> = false): Answer<ShopWithOptions[]> =>
    httpClient.get('/shop-options', { params: { allShops: Number(isOn(allShops, 'allShops')) }, headers: asAdmin() }),

  /** Without a shop's id: of the shop that the customer or the edited order has, else of the signed-in one. */
  findOne: (name: string, allShops: Flag<'allShops'> = false, shopId?: string): Answer<ShopOptionSettings> =>
    httpClient.get(path`/shop-options/${name}`, {
      params: {
        allShops: Number(isOn(allShops, 'allShops')),
        shopId: shopId || session.store?.getters.getShopData?.id || session.signedInShop()?.shopId,
        tenantId: appconfig.tenantId,
      },
      headers: asAdmin(),
    }),

  set: (options: ShopOptionSettings, query: { shopId?: string; [name: string]: unknown }): Answer<ShopOptionSettings> =>
    httpClient.post('/shop-options', options, { params: query, headers: asAdmin() }),
});
