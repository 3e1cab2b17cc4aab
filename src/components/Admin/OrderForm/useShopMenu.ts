/*
 * Builds a catalog and the order manager that belongs to it for a shop, and keeps the pair until
 * the data behind it changes. Callers get a function, so one form can ask for several shops in
 * turn.
 */
import { computed } from 'vue';
import { appconfig } from '@/config/appconfig';
import { ProductMgr } from '@/domain/catalog/productMgr';
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { Generations } from '@/domain/orderLines/generations';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import type { OrderMgrObject } from '@/domain/order/orderMgrObject';
import { getUserTimeZone } from '@/domain/time/zones';
import { useStore } from '@/store/core';

export interface ShopMenu {
  catalog: ProductCatalog;
  orderMgr: OrderMgrObject;
}

/** The menu as a shop sells it today. What the browser's own customer has chosen is another shop, or none. */
export function useShopMenu(): (shopId?: string) => ShopMenu {
  const { getters, state } = useStore();
  // The state is read here and not in the inner function, because a computed tracks only what is
  // read while it runs. A change of day, prices or catalog thus starts an empty map.
  const menus = computed(() => {
    const { currentDay, priceRules, productCatalogData } = state.main;
    const zone = getters.serverData.defaultTimeZone ?? '';
    const made = new Map<string | null, ShopMenu>();
    return (shopId: string | null): ShopMenu => {
      const known = made.get(shopId);
      if (known) return known;
      const catalog = ProductMgr.createEnrichedProductCatalog(
        productCatalogData,
        priceRules,
        shopId,
        zone,
        getUserTimeZone(),
        currentDay,
        appconfig.tenantConfig,
      );
      const generation = Generations.getGenerationByTenant(appconfig.tenantId);
      const menu = { catalog, orderMgr: createOrderMgrObject(catalog, { generation }) };
      made.set(shopId, menu);
      return menu;
    };
  });
  // No shop is the key null, so such calls share one menu.
  return (shopId) => menus.value(shopId ?? null);
}
