import { getProductCatalogData } from '@/services/productCatalogData';
import type { ActionContext, StoreModule } from '../../core';

const writes = [
  'createProduct',
  'updateProduct',
  'updateProductImages',
  'removeProduct',
  'addCatalog',
  'updateCatalog',
  'insertProductGroup',
  'updateProductGroup',
  'removeProductGroup',
  'insertProductConfiguration',
  'updateProductConfiguration',
  'removeProductConfiguration',
  'updateAssortmentRulesByProduct',
] as const;
type Write = (typeof writes)[number];

/** The back office's writes, each followed by a fresh read of the catalog. */
export function catalogActions() {
  let started = 0;
  let shown = 0;
  const write =
    (name: Write) =>
    async ({ commit, dispatch }: ActionContext, record: unknown): Promise<unknown> => {
      const { productCatalogService } = await import('@/services/productCatalogService');
      const write = productCatalogService[name] as (record: unknown) => Promise<unknown>;
      const answer = await write(record).catch(async (failure: unknown) => {
        // A colleague may have been faster.
        await dispatch('refreshProductCatalog').catch(() => undefined);
        throw failure;
      });
      // What the server has answered is done, whatever becomes of the reading after it.
      await dispatch('refreshProductCatalog').catch(() => commit('MISS_PRODUCT_CATALOG'));
      return answer;
    };

  return {
    ...Object.fromEntries(writes.map((name) => [name, write(name)])),
    async refreshProductCatalog({ commit }: ActionContext) {
      const load = ++started;
      const catalog = await getProductCatalogData();
      // Answers overtake each other: an older one must not bring back the catalog of before a later write.
      if (load < shown) return;
      shown = load;
      commit('REFRESH_PRODUCT_CATALOG', catalog);
    },
  } as unknown as Required<Pick<NonNullable<StoreModule<object>['actions']>, Write | 'refreshProductCatalog'>>;
}
