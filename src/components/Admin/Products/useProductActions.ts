/*
 * Runs the copying and the deletion of one product, each behind a confirmation and each ending on
 * another admin page if it succeeds. A copy that fails halfway stays in a map under its source's
 * id, and the next confirmed try goes on with it. The product comes in as a getter, so the busy
 * state follows whichever product is shown now.
 */
import { computed, reactive, ref } from 'vue';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { goTo } from '@/platform/navigation';
import { i18n } from '@/services/i18n';
import { useStore } from '@/store/core';
import { useAttempt } from '../kit/messages/useAttempt';
import { useConfirm } from '../kit/messages/useConfirm';
import { useDeletion } from '../kit/messages/useDeletion';
import { useProductCopy } from './useProductCopy';
import type { ProductCopy } from './useProductCopy';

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
  const { dispatch } = useStore();
  const confirm = useConfirm();
  const attempt = useAttempt();
  const deletion = useDeletion();
  const isCopying = ref(false);
  const beginCopy = useProductCopy();
  /** By the product's id: copies that are not whole yet. */
  const begun = new Map<string, ProductCopy>();

  async function copy(): Promise<void> {
    // Read once, before the wait: the question, the map key and the copy then concern the same
    // product, even if the getter gives another one later.
    const source = product();
    const isSure = await confirm({
      header: t(`${form}.cloneProductHeader`),
      text: t(`${form}.cloneProductText`),
      yes: t(`${form}.copy`),
    });
    // Looked at after the answer, since the flag is set only below: another call may have begun
    // copying while this question was open.
    if (!isSure || isCopying.value) return;
    isCopying.value = true;
    // A fresh copy here after a failure would create a second product; the kept one knows what it
    // has already made.
    const made = begun.get(source.id) ?? beginCopy(source);
    begun.set(source.id, made);
    const isDone = await attempt(made.make, () =>
      made.id ? t(`${form}.notWholeCopy`, { name: made.name }) : undefined,
    );
    isCopying.value = false;
    if (!isDone) return;
    // Forgotten only once whole, so that the next copy of this product is a new one.
    begun.delete(source.id);
    await goTo(`/admin/products/${encodeURIComponent(made.id!)}`);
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
