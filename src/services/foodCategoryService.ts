/*
 * Reads food categories: all for the configured tenant, or by id for a tenant that the caller
 * names, the latter with admin headers. The list lies at `data.data` of an `Answer`, and
 * `getFoodCategories` wraps that once more.
 */
import { appconfig } from '@/config/appconfig';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, path } from './request';

export interface FoodCategory {
  id: number;
  name: string;
}
type Answer = HttpResponse<{ data: FoodCategory[] }>;

export const foodCategoryService = Object.freeze({
  getFoodCategories: async (): Promise<{ foodCategories: Answer }> => ({
    foodCategories: await httpClient.get('/food-categories', { params: { tenantId: appconfig.tenantId } }),
  }),
  /** For callers outside. */
  getFoodCategory: (id: number, tenantId: number): Promise<Answer> =>
    httpClient.get(path`/food-categories/?id=${id}&tenantId=${tenantId}`, { headers: asAdmin() }),
});
