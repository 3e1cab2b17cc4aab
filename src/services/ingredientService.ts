import { appconfig } from '@/config/appconfig';
import type { Ingredient, ProductIngredient } from '@/domain/records/ingredient';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { productsIngredientsService } from './productsIngredientsService';
import { asAdmin, path } from './request';

type Answer<T = unknown> = Promise<HttpResponse<T>>;

/** One page, of a size that the server chooses. */
const getIngredients = async (
  skip: number,
): Promise<{ ingredientsResponse: HttpResponse<{ total: number; data: Ingredient[] }> }> => ({
  ingredientsResponse: await httpClient.get('/ingredients', {
    params: { tenantId: appconfig.tenantId, $skip: skip },
  }),
});

export const ingredientService = Object.freeze({
  getIngredients,
  async findAll(): Promise<Ingredient[]> {
    const found: Ingredient[] = [];
    for (;;) {
      const { data, total } = (await getIngredients(found.length)).ingredientsResponse.data;
      found.push(...data);
      if (!data.length || found.length >= total) return found;
    }
  },

  getIngredient: (id: number, tenantId: number): Answer<Ingredient> =>
    httpClient.get(path`/ingredients/${id}?tenantId=${tenantId}`, { headers: asAdmin() }),
  createIngredient: (ingredient: Omit<Ingredient, 'id'>): Answer<Ingredient> =>
    httpClient.post(path`/ingredients/?tenantId=${ingredient.tenantId}`, ingredient, { headers: asAdmin() }),
  updateIngredient: (ingredient: Ingredient): Answer<Ingredient> =>
    httpClient.put(path`/ingredients/${ingredient.id}?tenantId=${ingredient.tenantId}`, ingredient, {
      headers: asAdmin(),
    }),

  /** The ingredient goes together with its links to products. */
  async deleteIngredient({ id, tenantId }: Pick<Ingredient, 'id' | 'tenantId'>): Promise<{
    productsIngredients: { productsIngredients: HttpResponse<ProductIngredient[]> };
    ingredient: HttpResponse<unknown>;
  }> {
    const [productsIngredients, ingredient] = await Promise.all([
      productsIngredientsService.deleteProductsIngredients({ id }),
      httpClient.delete(path`/ingredients/${id}?tenantId=${tenantId}`, { headers: asAdmin() }),
    ]);
    return { productsIngredients, ingredient };
  },
});
