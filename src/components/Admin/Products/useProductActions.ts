import { computed, reactive, ref } from 'vue';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductGroupOptions } from '@/domain/records/catalog';
import { copyObject } from '@/domain/values/values';
import { goTo } from '@/platform/navigation';
import { i18n } from '@/services/i18n';
import { useStore } from '@/store/core';
import { useAttempt } from '../kit/messages/useAttempt';
import { useConfirm } from '../kit/messages/useConfirm';
import { useDeletion } from '../kit/messages/useDeletion';
import { idsOf } from './productGroup';
import { getPayload, toDraft } from './productRecord';

export interface ProductActions {
  readonly isCopying: boolean;
  readonly isDeleting: boolean;
  /** Makes a product with all that belongs to this one, and opens it. */
  copy: () => Promise<void>;
  remove: () => Promise<void>;
}

/** What staff do with a whole product. Both ask first. */
export function useProductActions(product: () => ProductNode): ProductActions {
  const { t } = i18n;
  const form = 'admin.products.productForm';
  const { dispatch, state } = useStore();
  const confirm = useConfirm();
  const attempt = useAttempt();
  const deletion = useDeletion();
  const isCopying = ref(false);

  async function copy(): Promise<void> {
    const source = product();
    const isSure = await confirm({
      header: t(`${form}.cloneProductHeader`),
      text: t(`${form}.cloneProductText`),
      yes: t(`${form}.copy`),
    });
    if (!isSure || isCopying.value) return;
    isCopying.value = true;
    let productId = '';
    const payload = getPayload(toDraft(source.node), { copyOf: source.node });
    const isDone = await attempt(
      async () => {
        productId = (await dispatch('createProduct', payload)).id;
        await copyParts(source, productId);
      },
      () => (productId ? t(`${form}.notWholeCopy`, { name: payload.name! }) : undefined),
    );
    isCopying.value = false;
    if (isDone) await goTo(`/admin/products/${encodeURIComponent(productId)}`);
  }

  async function copyParts({ configurations = [], groups = [] }: ProductNode, productId: string): Promise<void> {
    await Promise.all(
      configurations.map(({ name, appearance, options, UIHint = {} }) =>
        dispatch('insertProductConfiguration', copyObject({ name, appearance, options, UIHint, productId })),
      ),
    );
    const made = state.main.productCatalogData.products.find(({ id }) => id === productId)?.configurations;
    /** A group may belong to an option, such as the large menu: in the copy, to that of the copy. */
    function ofCopy(options: ProductGroupOptions): ProductGroupOptions {
      const condition = options?.showIfConfigurationOptionSelected;
      const source = configurations.find(({ id }) => id === condition?.configurationId);
      const own = source && made?.find(({ name }) => name === source.name);
      if (!condition || !own) return options;
      return { ...options, showIfConfigurationOptionSelected: { ...condition, configurationId: own.id } };
    }
    await Promise.all(
      groups.map(({ name, appearance, options, UIHint = {}, products }) => {
        const subProductIds = idsOf(products);
        return dispatch(
          'insertProductGroup',
          copyObject({ name, appearance, options: ofCopy(options), UIHint, subProductIds, productId }),
        );
      }),
    );
  }

  async function remove(): Promise<void> {
    const { id, name } = product();
    const isGone = await deletion.ask({
      id,
      name,
      header: t(`${form}.deleteHeader`),
      text: t(`${form}.areYouSure`),
      work: () => dispatch('removeProduct', id),
    });
    if (isGone) await goTo('/admin/products/');
  }

  return reactive({
    isCopying,
    isDeleting: computed(() => deletion.isBusy(product().id)),
    copy,
    remove,
  });
}
