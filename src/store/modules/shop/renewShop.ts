import type { Shop } from '@/domain/records/shop';
import { HttpError } from '@/services/http';
import { shopService } from '@/services/shopService';
import type { ShopState } from '../../contracts/customer';
import type { ActionContext } from '../../core';
import { shopView } from '../../shopView';

/** Of the visit or of the basket, and in some brands both. */
export async function renewShop({ commit, getters, rootState }: ActionContext<ShopState>, id: string): Promise<void> {
  const fresh = await readShop(id);
  const gone = { shopIsActive: false };
  // The customer may have chosen another one meanwhile.
  const { globalSelectedShop: chosen } = getters;
  const { shopData } = rootState.cart.persistedData.newCartData;
  // What has not changed must not draw a long menu anew.
  if (chosen?.id === id && JSON.stringify(fresh) !== JSON.stringify(chosen)) {
    commit('SET_GLOBAL_SELECTED_SHOP', fresh ?? { ...chosen, ...gone });
  }
  if (shopData.id !== id) return;
  // What staff have taken away is gone here, too.
  commit(
    'CART_SET_SHOP_DATA',
    fresh ? { ...shopView(fresh), submitted: shopData.submitted } : { ...shopData, ...gone },
  );
}

/** Nothing when there is no such shop any more. */
async function readShop(id: string): Promise<Shop | undefined> {
  try {
    return (await shopService.findOne(id)).data;
  } catch (failure) {
    if (failure instanceof HttpError && failure.response?.status === 404) return undefined;
    throw failure;
  }
}
