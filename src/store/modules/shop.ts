import { markRaw } from 'vue';
import { isExcludedFrom } from '@/domain/catalog/soldOut';
import type { Shop } from '@/domain/records/shop';
import { apm } from '@/domain/telemetry/apm';
import { deepClone } from '@/domain/values/values';
import { shopService } from '@/services/shopService';
import type { ShopState } from '../contracts/customer';
import { defineModule } from '../core';
import type { StoreGetters } from '../core';
import { onDemand } from '../onDemand';
import type { SelectedShop } from '../shopView';

const renewing = onDemand(() => import('./shop/renewShop'))('renewShop');

/** The shop that the customer has chosen for the visit, as the server sends it. */
export const shop = defineModule<ShopState>({
  state: () => ({
    persistedData: { globalSelectedShop: null },
    shopRedirectUrl: null,
  }),
  getters: {
    globalSelectedShop: ({ persistedData }) => persistedData.globalSelectedShop,
    shopRedirectUrl: (state) => state.shopRedirectUrl,
    deliveryMethods: ({ persistedData }) => persistedData.globalSelectedShop?.deliveryMethods ?? [],
  },
  mutations: {
    SET_GLOBAL_SELECTED_SHOP: ({ persistedData }, chosen) =>
      void (persistedData.globalSelectedShop = markRaw(deepClone(chosen))),
    UNSET_GLOBAL_SELECTED_SHOP: ({ persistedData }) => void (persistedData.globalSelectedShop = null),
    SET_REDIRECT_URL: (state, url) => void (state.shopRedirectUrl = url),
  },
  actions: {
    async setGlobalSelectedShop({ commit, dispatch, getters }, chosen) {
      const { id } = chosen;
      // In some brands the checkout asks for a shop, too: then it is that one which is changed back here.
      const isOrdersShop = getters.orderEditMode || getters.getShopData.id === id;
      // Staff may have changed it since it was chosen, and since it was listed.
      if (getters.globalSelectedShop?.id === id && isOrdersShop) return void dispatch('renewSelectedShop');
      const whole = await wholeShop(chosen, getters.cachedShops);
      // First the basket: no screen may see the new shop beside products that it does not sell.
      await dispatch('REMOVE_FROM_CART', productsNotSoldIn(id, getters));
      // An order goes to the basket's own shop first, so the one of an earlier choice must not stay there.
      if (!getters.orderEditMode) {
        commit('CART_SET_SHOP_DATA', {});
        // It was the other shop that had time then.
        commit('CART_SET_PICKUP_DATA', {});
        commit('SET_ASAP_PICKUP', false);
      }
      // Nobody asks about a shop that was left. Whoever comes back to it must not lose a dish that it can make again.
      commit('FORGET_CAPACITY_ANSWERS');
      commit('SET_GLOBAL_SELECTED_SHOP', whole);
      apm.addLabel('shopId', id);
      apm.addLabel('shortShopId', id.split('-')[4] ?? '');
      void dispatch('renewSelectedShop');
    },
    async renewSelectedShop(context) {
      const { getShopData, orderEditMode } = context.getters;
      // An order that staff change keeps the shop that it was made with.
      if (getShopData.id && !orderEditMode) await renewing(context, getShopData.id).catch(() => undefined);
    },
  },
});

/** Shop lists hand over the entry that they show, whose address is a text; the list's source has the record. */
async function wholeShop(chosen: Shop | SelectedShop, cached: Shop[]): Promise<Shop> {
  if (typeof chosen.shopAddress === 'object') return chosen as Shop;
  return cached.find(({ id }) => id === chosen.id) ?? (await shopService.findOne(chosen.id)).data;
}

/** The basket's products that the shop excludes, one for each line. */
export function productsNotSoldIn(shopId: string, { cartProducts, productCatalog }: StoreGetters): string[] {
  return cartProducts
    .map(({ productId }) => productId)
    .filter((productId) => {
      const product = productCatalog?.mapperWithDisabled.productMap[productId];
      return product && isExcludedFrom(shopId, product);
    });
}
