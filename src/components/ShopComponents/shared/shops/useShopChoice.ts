import type { ShallowRef } from 'vue';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { DeliveryMethod } from '@/domain/delivery/deliveryMethod';
import type { AppError } from '@/domain/errors/appError';
import type { DeliveryMethodKey } from '@/domain/records/shop';
import { goTo } from '@/platform/navigation';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';
import { firstCategoryAddress } from '../menus/useCategoryMenu';
import { useQuestion } from '../pages/useQuestion';
import type { OpenQuestion } from '../pages/useQuestion';
import type { ListedShop } from './useShopList';

interface ShopChoiceOptions {
  /** Said before products leave the basket that the shop does not sell. */
  warning: { header: string; text: string };
  /** Given where the delivery method is chosen next: a shop with a single method is confirmed and skips that page. */
  singleMethodText?: (method: DeliveryMethodKey) => string;
  /** Where the customer goes with the chosen shop. Read when the shop is stored: the catalog is then the shop's. */
  next: () => string;
  /** Where the menu of the chosen shop begins, if the template has a menu of its own. */
  menu?: () => string;
}

/** What a shop chosen from a list leads to. */
export function useShopChoice({ warning, singleMethodText, next, menu }: ShopChoiceOptions): {
  question: Readonly<ShallowRef<OpenQuestion | undefined>>;
  choose: (shop: ListedShop) => Promise<void>;
} {
  const store = useStore();
  const { question, ask } = useQuestion();

  async function choose(shop: ListedShop): Promise<void> {
    if (await losesProducts(shop.id, store)) {
      // Who refuses goes on as well, with the shop of before.
      if (await ask(warning)) await store.dispatch('setGlobalSelectedShop', shop);
      return goTo(next());
    }
    const [method, ...others] = shop.deliveryMethods ?? [];
    const isSingle = singleMethodText && method && !others.length;
    if (isSingle && !(await ask({ header: shop.shopName, text: singleMethodText(method), ok: 'next', cancel: null })))
      return;
    await store.dispatch('setGlobalSelectedShop', shop);
    if (!isSingle) return goTo(next());
    store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: DeliveryMethod[method] });
    return goTo(menu?.() ?? firstCategoryAddress(store.getters.productCatalog, shop.id));
  }
  return { question, choose };
}

/** Whether the basket holds something that the shop does not sell. What is sold nowhere any more leaves it. */
async function losesProducts(shopId: string, { dispatch, getters }: Store): Promise<boolean> {
  const { cartProducts, productCatalog } = getters;
  try {
    return cartProducts.map(({ productId }) => isExcluded(productId, shopId, productCatalog)).includes(true);
  } catch (error) {
    if ((error as AppError).errorCode === 'ProductIsUndefinedError') await dispatch('REMOVE_LOST_PRODUCTS');
    return false;
  }
}

const isExcluded = (productId: string, shopId: string, catalog: ProductCatalog | undefined): boolean =>
  !!catalog?.getProduct(productId, true).assortmentRules?.some((rule) => rule.shopId === shopId);
