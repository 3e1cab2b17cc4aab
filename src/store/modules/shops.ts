import { markRaw } from 'vue';
import { v4 } from 'uuid';
import { session } from '@/services/session';
import { shopService } from '@/services/shopService';
import type { ShopsState } from '../contracts/backOffice';
import { defineModule } from '../core';

/** The shops as the back office maintains them. */
export const shops = defineModule<ShopsState>({
  state: () => ({ shops: markRaw([]) }),
  getters: { shops: (state) => state.shops },
  mutations: { REFRESH_SHOPS: (state, list) => void (state.shops = markRaw(list)) },
  actions: {
    async refreshShops({ commit }, { onlyActive = true } = {}) {
      // Without staff's token the server leaves out settings, and saving such a shop would take them away.
      commit('REFRESH_SHOPS', (await shopService.find(session.adminToken(), onlyActive)).data);
    },
    async updateShop({ dispatch }, shop) {
      const { status } = await shopService.update(shop.id, shop);
      try {
        if (status === 200) await dispatch('updateShopRefreshToken', shop.id);
      } finally {
        await dispatch('refreshShops');
      }
    },
    /** Kiosks whose page is of an earlier build read their shop anew when this changes. */
    async updateShopRefreshToken({ dispatch, getters }, shopId) {
      // The map is saved whole: an old or a missing one would take the markers of all other shops with it.
      await dispatch('cacheServerData', { forceRefresh: true });
      if (!getters.tenantSettings) throw new Error('The tenant settings cannot be read: no shop marker is saved.');
      const settingValue = { ...getters.tenantSettings.shopRefreshTokens, [shopId]: v4() };
      await dispatch('updateServerData', { settingName: 'shopRefreshTokens', settingValue });
    },
  },
});
