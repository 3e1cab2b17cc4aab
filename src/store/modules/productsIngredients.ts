/*
 * Reads and changes the links between products and ingredients. There are two lists, the complete
 * one and one filtered by a product or an ingredient, each with its own reading status. A refresh
 * takes a number, marks its list as loading, asks the service and stores the answer only if no
 * newer refresh of that list has begun.
 */
import { markRaw } from 'vue';
import type { ProductsIngredientsState } from '../contracts/backOffice';
import { defineModule } from '../core';

const service = async () => (await import('@/services/productsIngredientsService')).productsIngredientsService;

/**
 * The number of the latest refresh for each list. Both kinds of filtered question share one
 * counter because they fill the same list.
 */
const newest = { filtered: 0, all: 0 };

/** Which ingredients the products hold. */
export const productsIngredients = defineModule<ProductsIngredientsState>({
  // The lists are raw, so Vue doesn't track their entries: screens notice a new list, not a change
  // within one.
  state: () => ({ productsIngredientsFiltered: markRaw([]), allProductsIngredients: markRaw([]), reading: {} }),
  getters: {
    productsIngredients: (state) => state.productsIngredientsFiltered,
    allProductsIngredients: (state) => state.allProductsIngredients,
    productsIngredientsReading: (state) => state.reading,
  },
  mutations: {
    REFRESH_PRODUCTS_INGREDIENTS: (state, links) => void (state.productsIngredientsFiltered = markRaw(links)),
    CACHE_ALL_PRODUCTS_INGREDIENTS: (state, links) => void (state.allProductsIngredients = markRaw(links)),
    PRODUCTS_INGREDIENTS_READING: (state, reading) => void Object.assign(state.reading, reading),
  },
  actions: {
    async refreshProductsIngredients({ commit }, { ingredientId: id, type }) {
      const list = type === 'GET_ALL' ? 'all' : 'filtered';
      // The answer to an older question would put another product's ingredients here.
      const mine = ++newest[list];
      commit('PRODUCTS_INGREDIENTS_READING', { [list]: 'loading' });
      try {
        const read = await service();
        const { productsIngredients } = await (type === 'GET_ALL'
          ? read.getAllProductsIngredients()
          : type === 'BY_PRODUCT_ID'
            ? read.getProductsIngredientsByProductId(String(id))
            : read.getProductsIngredientsByIngredientId(Number(id)));
        // If question 1 is answered after question 2 was asked, 1 is not 2 and the answer is
        // dropped. The status stays with question 2.
        if (mine !== newest[list]) return;
        const shown = type === 'GET_ALL' ? 'CACHE_ALL_PRODUCTS_INGREDIENTS' : 'REFRESH_PRODUCTS_INGREDIENTS';
        commit(shown, productsIngredients.data);
        commit('PRODUCTS_INGREDIENTS_READING', { [list]: 'loaded' });
      } catch {
        // Reported by the HTTP client; the list stays as it was.
        if (mine === newest[list]) commit('PRODUCTS_INGREDIENTS_READING', { [list]: 'failed' });
      }
    },
    // Neither this nor the deletion touches the lists, so a caller who shows them must refresh.
    // Unlike a refresh, both pass a failure on to the caller.
    async createNewProductIngredient(_context, link) {
      await (await service()).createNewProductIngredient(link);
    },
    async deleteProductIngredient(_context, link) {
      await (await service()).deleteProductIngredient(link);
    },
  },
});
