/*
 * Reads the ingredients page by page into one growing list and keeps the id of the selected one.
 * Each write to the server is followed by a new reading, which empties the list and runs on in the
 * background after its action has ended. Two counters outside the state number the readings and
 * the choices, so that an answer overtaken by a newer request changes nothing.
 */
import { markRaw } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { IngredientsState } from '../contracts/backOffice';
import { defineModule } from '../core';
import type { ActionContext } from '../core';

type Context = ActionContext<IngredientsState>;
const none = -1;
const service = async () => (await import('@/services/ingredientService')).ingredientService;

export const ingredients = defineModule<IngredientsState>({
  state: () => ({ ingredients: markRaw([]), skipCounter: 0, readingFinished: false, readingFailed: false }),
  getters: {
    ingredients: (state) => state.ingredients,
    selectedIngredientId: (state) => state.selectedIngredientId,
    ingredientsReadingFinished: (state) => state.readingFinished,
    ingredientsReadingFailed: (state) => state.readingFailed,
  },
  mutations: {
    REFRESH_INGREDIENTS(state, page) {
      // Raw arrays are not tracked inside, so a page has to arrive as a new array for the getters
      // to notice.
      state.ingredients = markRaw([...state.ingredients, ...page]);
      // Doubles as the offset of the next request: after pages of 50 and 50 it asks from 100.
      state.skipCounter += page.length;
    },
    REFRESH_INGREDIENTS_END_OF_READING(state) {
      state.ingredients = markRaw([]);
      state.skipCounter = 0;
    },
    ADMIN_ALL_INGREDIENTS_READ: (state, finished) => void (state.readingFinished = finished),
    INGREDIENTS_READING_FAILED: (state, failed) => void (state.readingFailed = failed),
    ADMIN_SET_SELECTED_INGREDIENT: (state, id) => void (state.selectedIngredientId = id),
  },
  actions: {
    async refreshIngredients(context, { ingredientId } = {}) {
      // These commits and the new number come without an await between them, so no page of the
      // former reading can slip into the emptied list.
      context.commit('REFRESH_INGREDIENTS_END_OF_READING');
      context.commit('ADMIN_ALL_INGREDIENTS_READ', false);
      context.commit('INGREDIENTS_READING_FAILED', false);
      const reading = ++lastReading;
      if (ingredientId) await confirmIngredient(context, ingredientId);
      void readPages(context, reading);
    },
    setSelectedIngredient(context, { ingredientId }) {
      if (ingredientId) void selectIngredient(context, ingredientId);
      else void confirmIngredient(context, none);
    },
    async createIngredient({ dispatch }, ingredient) {
      const { id } = (await (await service()).createIngredient(ingredient)).data;
      void dispatch('refreshIngredients', { ingredientId: id });
      return { ingredientId: id };
    },
    async updateIngredient({ dispatch }, ingredient) {
      await (await service()).updateIngredient(ingredient);
      await dispatch('refreshIngredients');
    },
    async deleteIngredient({ dispatch }, ingredient) {
      await (await service()).deleteIngredient(ingredient);
      await dispatch('refreshIngredients', { ingredientId: none });
    },
  },
});

let lastReading = 0;
let lastChoice = 0;

/** The pages arrive one by one while the page already shows the first. */
async function readPages({ commit, state }: Context, reading: number): Promise<void> {
  const { getIngredients } = await service();
  for (;;) {
    const page = await getIngredients(state.skipCounter).catch((failure: unknown) => {
      if (reading === lastReading) commit('INGREDIENTS_READING_FAILED', true);
      throw failure;
    });
    if (reading !== lastReading) return; // a newer reading fills the list
    const { data, total } = page.ingredientsResponse.data;
    commit('REFRESH_INGREDIENTS', data);
    // With a total of 120 and pages of 50, the counter goes 50, 100, 120 and the loop ends. An
    // empty page ends it too, or a total that is too high would keep it asking.
    if (!data.length || state.skipCounter >= total) break;
  }
  commit('ADMIN_ALL_INGREDIENTS_READ', true);
}

/** An id that the server does not know selects nothing. Only the newest choice counts, whichever answer comes last. */
async function confirmIngredient({ commit }: Context, id: number): Promise<boolean> {
  // If choice 2 begins while 1 still waits, the answer for 1 finds lastChoice at 2 and leaves the
  // selection alone.
  const choice = ++lastChoice;
  const exists =
    id !== none &&
    (await (await service()).getIngredient(id, appconfig.tenantId).then(
      () => true,
      () => false,
    ));
  if (choice !== lastChoice) return false;
  commit('ADMIN_SET_SELECTED_INGREDIENT', exists ? id : none);
  return exists;
}

async function selectIngredient(context: Context, ingredientId: number): Promise<void> {
  // False covers an overtaken choice too, so no products are fetched for it.
  if (!(await confirmIngredient(context, ingredientId))) return;
  await context.dispatch('refreshProductsIngredients', { ingredientId, type: 'BY_INGREDIENT_ID' });
}
