import { appconfig } from '@/config/appconfig';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import { rulesFor } from '@/domain/pickup/pickupConditions';
import type { ShopHours } from '@/domain/pickup/pickupArguments';
import type { ProductRecord } from '@/domain/records/catalog';
import { appClock } from '@/domain/time/appClock';
import { listIn } from '@/domain/values/listIn';
import type { DishLimit } from './contracts/cart';
import type { StoreGetters } from './core';

const manager = createOrderMgrObject();

/** While staff have closed a shop for a while, none of its dishes is missing. */
export const asOpen = (shop: ShopHours): ShopHours => ({
  ...shop,
  shopIsActive: true,
  shopOptions: { ...shop.shopOptions, temporarilyClosedOptions: undefined },
});

/** Who holds the last place may give it up: then the kitchen can make the dish again. */
export const isFresh = ({ askedAt }: DishLimit): boolean => askedAt + 60_000 > appClock.realNowTimestamp();

/** Dishes of which the chosen shop has all the orders that it can make. */
export const usedUpToday = ({ dishLimits, getShopData: { id } }: StoreGetters): string[] =>
  dishLimits.filter((limit) => limit.isFull && limit.shopId === id && isFresh(limit)).map(({ productId }) => productId);

/**
 * What nobody can have today although the chosen shop makes other food: the kitchen has stopped it, or its time is over.
 * The ids are one text, so that an equal answer changes nothing. Where food is ordered ahead, the days tell it.
 */
export function stoppedToday(getters: StoreGetters, products: readonly ProductRecord[]): string {
  const { tenantConfig: tenantData } = appconfig;
  const { featureToggles, globalSelectedShop: chosen } = getters;
  const rules = [...listIn(getters.cachedPickupRules)];
  // Of a thousand dishes all but a few are alike: no such rule names them.
  const ofSome = rules.filter(
    ({ productFilter, departmentFilter, shopFilter }) =>
      (productFilter || departmentFilter) && (!shopFilter || shopFilter.includes(chosen?.id ?? '')),
  );
  if (!chosen || !ofSome.length || !tenantData.allowOrderPickupSameDay) return '';

  const shop = asOpen(chosen);
  const dayOf = (product?: ProductRecord) =>
    manager.getPickupDay({
      ...{ shop, product, productSelections: [], tenantData, pickupDateTimeRules: rules, featureToggles },
    });
  const shopDay = dayOf();
  if (!shopDay.hours()) return '';
  // Once it has closed, the menu is there to be read: then a dish counts that could be had earlier in the day.
  const isShopOver = shopDay.isOver();

  const answers = new Map<string, boolean>();
  function isStopped(product: ProductRecord): boolean {
    const kind = rulesFor([product], ofSome, shop.id)
      .map(({ id }) => id)
      .join();
    if (!kind) return false;
    const day = answers.has(kind) ? undefined : dayOf(product);
    if (day) answers.set(kind, !day.hours() || (!isShopOver && day.isOver()));
    return answers.get(kind)!;
  }
  return products
    .filter(isStopped)
    .map(({ id }) => id)
    .join();
}
