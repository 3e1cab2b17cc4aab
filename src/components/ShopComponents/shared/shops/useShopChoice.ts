import type { ShallowRef } from 'vue';
import { DeliveryMethod } from '@/domain/delivery/deliveryMethod';
import type { DeliveryMethodKey } from '@/domain/records/shop';
import { goTo } from '@/platform/navigation';
import { useStore } from '@/store/core';
import type { Store } from '@/store/core';
import { productsNotSoldIn } from '@/store/modules/shop';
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
  if (singleMethodText) void forgetSentOrder(store);

  async function choose(shop: ListedShop): Promise<void> {
    const { cartProducts, globalSelectedShop } = store.getters;
    if (shop.id !== globalSelectedShop?.id && productsNotSoldIn(shop.id, store.getters).length) {
      // Who refuses goes on as well, with the shop of before.
      if (await ask(warning)) await store.dispatch('setGlobalSelectedShop', shop);
      return goTo(next());
    }
    const [method, ...others] = shop.deliveryMethods ?? [];
    const isSingle = singleMethodText && method && !others.length;
    if (isSingle && !(await ask({ header: shop.shopName, text: singleMethodText(method), ok: 'next', cancel: null })))
      return;
    await store.dispatch('setGlobalSelectedShop', shop);
    // Dishes that are in the basket may not be sold that way: the page of the methods sees to that.
    if (!isSingle || cartProducts.length) return goTo(next());
    store.commit('SET_TENANT_SPECIFIC_DATA', { key: 'deliveryChoice', value: DeliveryMethod[method] });
    return goTo(menu?.() ?? firstCategoryAddress(store.getters.productCatalog, shop.id));
  }
  return { question, choose };
}

/** Looking for a shop takes nothing from the basket. But an order that was sent leaves its time and delivery behind there. */
async function forgetSentOrder({ commit, dispatch, getters }: Store): Promise<void> {
  if (!getters.getOrderSent || getters.cartProducts.length) return;
  await dispatch('PURGE_CART');
  commit('SET_SELECTED_MENU_POSITION', 0);
}
