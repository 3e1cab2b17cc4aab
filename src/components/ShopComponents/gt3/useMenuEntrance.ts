import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { holdTaps } from '@/components/UtilityComponents/holdTaps';
import type { DeliveryMethodKey } from '@/domain/records/shop';
import { goTo } from '@/platform/navigation';
import { getCategoriesByShopId } from '@/services/utils/catalog';
import { useStore } from '@/store/core';
import { useDeliveryChoice } from '../shared/delivery/useDeliveryChoice';
import { useSending } from '../shared/payment/useSending';
import { findWantedCategory } from '../shared/tiles/scrollToProduct';

export interface MenuEntrance {
  /** Those of the chosen shop, in its order. */
  methods: ComputedRef<readonly DeliveryMethodKey[]>;
  /** Opens the menu for this way to have the food. A basket filled for another one may be emptied. */
  enter: (method: DeliveryMethodKey) => Promise<void>;
}

/** Customers say how they have their food, and the menu opens. `accepts` tells which ways can be chosen here. */
export function useMenuEntrance(accepts: (method: DeliveryMethodKey) => boolean = () => true): MenuEntrance {
  const { getters } = useStore();
  const methods = computed(() => (getters.globalSelectedShop ? getters.deliveryMethods.filter(accepts) : []));
  const { choice, applyChoice } = useDeliveryChoice({ preselects: 'nothing', offered: () => methods.value });
  const { send } = useSending();

  const enter = (method: DeliveryMethodKey) =>
    send(async () => {
      choice.value = method;
      await applyChoice();
      const { globalSelectedShop: shop, productCatalog: catalog } = getters;
      const categories = catalog ? getCategoriesByShopId(shop?.id, catalog) : [];
      const category = findWantedCategory(categories) ?? categories[0];
      holdTaps(); // the menu's dishes come where the choices were
      if (category) await goTo('defaultProductCatalog', { categoryId: String(category.extId) });
    });
  return { methods, enter };
}
