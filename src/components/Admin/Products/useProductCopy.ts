import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductGroupOptions } from '@/domain/records/catalog';
import { copyObject } from '@/domain/values/values';
import { useStore } from '@/store/core';
import { createOnce } from '../kit/form/createOnce';
import { useFreshCatalog } from '../useFreshCatalog';
import { idsOf } from './productGroup';
import { getPayload, toDraft } from './productRecord';
import { useNewParts } from './useNewParts';

export interface ProductCopy {
  name: string;
  /** None until the server has made it. */
  id?: string;
  /** A copy is several requests, and each may fail or lose its answer: the next call goes on where the last one stopped. */
  make: () => Promise<void>;
}

/** Begins a product with all that belongs to another one. */
export function useProductCopy(): (source: ProductNode) => ProductCopy {
  const { dispatch, state } = useStore();
  const { read } = useFreshCatalog();
  const newParts = useNewParts();
  const products = () => state.main.productCatalogData.products;

  return ({ node, configurations = [], groups = [] }) => {
    const payload = getPayload(toDraft(node), { copyOf: node });
    const known = new Set(products().map(({ id }) => id));
    const create = createOnce<typeof payload, { id: string }>({
      find: ({ name }) => read(() => products().find((one) => !known.has(one.id) && one.name === name)),
      create: (product) => dispatch('createProduct', product),
    });
    const begin = (productId: string) => ({
      configuration: newParts.several('configurations', productId),
      group: newParts.several('groups', productId),
    });
    let add: ReturnType<typeof begin> | undefined;

    const copy: ProductCopy = {
      name: payload.name!,
      async make() {
        const productId = (copy.id = (await create(payload)).id);
        add ??= begin(productId);
        const { configuration, group } = add;
        await Promise.all(
          configurations.map(({ name, appearance, options, UIHint = {} }) =>
            configuration(copyObject({ name, appearance, options, UIHint, productId })),
          ),
        );
        const made = await read(() => products().find(({ id }) => id === productId)?.configurations);
        /** A group may belong to an option, such as the large menu: in the copy, to that of the copy. */
        function ofCopy(options: ProductGroupOptions): ProductGroupOptions {
          const condition = options?.showIfConfigurationOptionSelected;
          const source = configurations.find(({ id }) => id === condition?.configurationId);
          const own = source && made?.find(({ name }) => name === source.name);
          if (!condition || !own) return options;
          return { ...options, showIfConfigurationOptionSelected: { ...condition, configurationId: own.id } };
        }
        await Promise.all(
          groups.map(({ name, appearance, options, UIHint = {}, products: chosen }) => {
            const subProductIds = idsOf(chosen);
            return group(copyObject({ name, appearance, options: ofCopy(options), UIHint, subProductIds, productId }));
          }),
        );
      },
    };
    return copy;
  };
}
