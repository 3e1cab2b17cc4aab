import { markRaw } from 'vue';
import type { ProductsIngredientsState } from '../contracts/backOffice';
import { defineModule } from '../core';
import * as types from '../types';

const service = async () => (await import('@/services/productsIngredientsService')).productsIngredientsService;

/** Which ingredients the products hold. */
export const productsIngredients = defineModule<ProductsIngredientsState>({
  state: () => ({ productsIngredientsFiltered: markRaw([]), allProductsIngredients: markRaw([]) }),
  getters: {
    productsIngredients: (state) => state.productsIngredientsFiltered,
    allProductsIngredients: (state) => state.allProductsIngredients,
  },
  mutations: {
    [types.REFRESH_PRODUCTS_INGREDIENTS]: (state, links) => void (state.productsIngredientsFiltered = markRaw(links)),
    [types.CACHE_ALL_PRODUCTS_INGREDIENTS]: (state, links) => void (state.allProductsIngredients = markRaw(links)),
  },
  actions: {
    async refreshProductsIngredients({ commit }, { ingredientId: id, type }) {
      const read = await service();
      try {
        const { productsIngredients } = await (type === 'GET_ALL'
          ? read.getAllProductsIngredients()
          : type === 'BY_PRODUCT_ID'
            ? read.getProductsIngredientsByProductId(String(id))
            : read.getProductsIngredientsByIngredientId(Number(id)));
        const shown = type === 'GET_ALL' ? types.CACHE_ALL_PRODUCTS_INGREDIENTS : types.REFRESH_PRODUCTS_INGREDIENTS;
        commit(shown, productsIngredients.data);
      } catch {
        // Reported by the HTTP client; the list stays as it was.
      }
    },
    async createNewProductIngredient(_context, link) {
      await (await service()).createNewProductIngredient(link);
    },
    async deleteProductIngredient(_context, link) {
      await (await service()).deleteProductIngredient(link);
    },
  },
});
