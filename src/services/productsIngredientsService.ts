import { appconfig } from '@/config/appconfig';
import type { ProductIngredient } from '@/domain/records/ingredient';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, path } from './request';

type Found = Promise<{ productsIngredients: HttpResponse<ProductIngredient[]> }>;

const root = '/products-ingredients';

const find = async (filter: Partial<ProductIngredient> = {}): Found => ({
  productsIngredients: await httpClient.get(root, { params: { tenantId: appconfig.tenantId, ...filter } }),
});
const remove = async (filter: Partial<ProductIngredient>): Found => ({
  productsIngredients: await httpClient.delete(root, {
    params: { tenantId: appconfig.tenantId, ...filter },
    headers: asAdmin(),
  }),
});

export const productsIngredientsService = Object.freeze({
  getProductsIngredientsByIngredientId: (ingredientId: number): Found => find({ ingredientId }),
  getProductsIngredientsByProductId: (productId: string): Found => find({ productId }),
  getAllProductsIngredients: (): Found => find(),

  createNewProductIngredient: (link: ProductIngredient): Promise<HttpResponse<ProductIngredient>> =>
    httpClient.post(path`/products-ingredients/?tenantId=${link.tenantId}`, link, { headers: asAdmin() }),
  updateProductIngredient: (
    link: Omit<ProductIngredient, 'tenantId'> & { name: string; unit: string },
  ): Promise<HttpResponse<ProductIngredient>> =>
    httpClient.put(path`/products-ingredients/${link.productId}`, link, {
      params: { tenantId: appconfig.tenantId },
      headers: asAdmin(),
    }),

  deleteProductIngredient: ({
    ingredientId,
    productId,
  }: Pick<ProductIngredient, 'ingredientId' | 'productId'>): Found => remove({ ingredientId, productId }),
  /** Every link of the ingredient. */
  deleteProductsIngredients: (ingredient: { id: number }): Found => remove({ ingredientId: ingredient.id }),
});
