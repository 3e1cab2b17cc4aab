/*
 * Keeps the back office's food categories and the one that is selected, both fetched through a
 * service that loads on first use. An action asks the server, and a mutation then replaces the old
 * value whole.
 */
import type { FoodCategoriesState } from '../contracts/backOffice';
import { defineModule } from '../core';

const service = async () => (await import('@/services/foodCategoryService')).foodCategoryService;

export const foodCategories = defineModule<FoodCategoriesState>({
  state: () => ({ foodCategories: [], selectedFoodCategory: {} }),
  getters: {
    foodCategories: (state) => state.foodCategories,
    selectedFoodCategory: (state) => state.selectedFoodCategory,
  },
  mutations: {
    REFRESH_FOOD_CATEGORIES: (state, categories) => void (state.foodCategories = categories),
    REFRESH_FOOD_CATEGORY: (state, category) => void (state.selectedFoodCategory = category),
  },
  actions: {
    async refreshFoodCategories({ commit }) {
      try {
        const { foodCategories } = await (await service()).getFoodCategories();
        commit('REFRESH_FOOD_CATEGORIES', foodCategories.data.data);
      } catch {
        // Reported by the HTTP client; the list stays as it was.
      }
    },
    // A failed request reaches the caller here, and the selection stays.
    async getFoodCategory({ dispatch }, { id, tenantId }) {
      const foodCategoryResponse = await (await service()).getFoodCategory(id, tenantId);
      await dispatch('refreshFoodCategory', { foodCategoryResponse });
    },
    refreshFoodCategory({ commit }, { foodCategoryResponse }) {
      // The last record of the answer counts: of [A, B] it is B. An empty answer leaves the former
      // selection in place.
      const category = foodCategoryResponse.data.data.at(-1);
      if (category) commit('REFRESH_FOOD_CATEGORY', category);
    },
  },
});
