/** What the top menus of both brands do alike. */
import { computed } from 'vue';
import type { Category } from '@/domain/catalog/productCatalog';
import { currentRoute, goTo, nameOf } from '@/platform/navigation';
import type { RouteName } from '@/platform/navigation';
import { pushGTMInternal } from '@/services/utils/tracking';
import { useStore } from '@/store/core';
import type { StoreGetters } from '@/store/core';
import { closeOverlay } from '../shared/menus/closeOverlay';
import { firstCategoryAddress, useCategoryMenu } from '../shared/menus/useCategoryMenu';
import { useOrderClosing } from '../shared/menus/useOrderClosing';
import { useReceiptToggle } from '../shared/menus/useReceiptToggle';
import { useScrollSpy } from '../shared/menus/useScrollSpy';
import type { ScrollOffset } from '../shared/menus/useScrollSpy';

export interface TopMenuProps {
  offset: ScrollOffset;
  hideToolbar: boolean;
  /** Takes the basket one step back. */
  decreaseStep: () => void;
}

/** Where an order goes on whose shop is changed: with an empty basket, that is the menu. */
export const orderAddress = ({ cartProducts, productCatalog }: StoreGetters): string =>
  cartProducts.length ? '/checkout' : firstCategoryAddress(productCatalog);

interface Variant {
  /** Elsewhere an order can be closed without a question, by the logo. */
  isProduction: boolean;
  /** Whether an order may be closed whose pickup time lies ahead. */
  closesEarly: boolean;
  accepts?: (category: Category) => boolean;
}

export function useTopMenu(props: TopMenuProps, { isProduction, closesEarly, accepts }: Variant) {
  const store = useStore();
  const { getters } = store;
  const routeName = computed(() => nameOf(currentRoute()));
  const categories = useCategoryMenu(() => !props.hideToolbar, accepts);
  const { active, scrollTo } = useScrollSpy(
    'TopMenu-gt2',
    () => categories.value.map(({ name }) => name),
    () => props.offset.currentY,
  );

  const closing = useOrderClosing({ isProduction, closesEarly });
  const { canClose, closesAtOnce } = closing;

  const { closeReceipt } = useReceiptToggle();
  /** What "back" does on the screens of an order. */
  const backFrom: Partial<Record<RouteName | '', () => unknown>> = {
    shopSelection: () => goTo(currentRoute().query['selectedShopId'] ? orderAddress(getters) : '/'),
    checkoutCart() {
      if (getters.getCurrentStep === 0) return goTo(firstCategoryAddress(getters.productCatalog));
      pushGTMInternal('Checkout behavior', 'click', 'Tilbage');
      return props.decreaseStep();
    },
    pendingOrder: closeReceipt,
  };

  return {
    routeName,
    categories,
    active,
    scrollTo,
    hasClose: computed(() => closesAtOnce.value || canClose.value),
    closesEarly,
    closing,
    closeText: () => closeOverlay(store),
    backFrom,
  };
}
