import { appconfig } from '@/config/appconfig';
import { createOrderMgrObject } from '@/domain/order/orderMgrObject';
import { rulesFor } from '@/domain/pickup/pickupConditions';
import type { ShopHours } from '@/domain/pickup/pickupArguments';
import type { ProductRecord } from '@/domain/records/catalog';
import type { CalendarDate } from '@/domain/time/calendar';
import { shopNow } from '@/domain/time/now';
import { Formats } from '@/domain/time/timeBox';
import { listIn } from '@/domain/values/listIn';
import type { StoreGetters } from './core';

const manager = createOrderMgrObject();

/** While staff have closed a shop for a while, none of its dishes is missing. */
export const asOpen = (shop: ShopHours): ShopHours => ({
  ...shop,
  shopIsActive: true,
  shopOptions: { ...shop.shopOptions, temporarilyClosedOptions: undefined },
});

export const todayAt = ({ shopTimeZone }: StoreGetters): CalendarDate =>
  shopNow(shopTimeZone).format(Formats.YYYY_MM_DD).exec();

/** On which the basket's shop has all the orders with these dishes that it can make, as far as it was asked. */
export const fullDaysOf = (
  { capacityAnswers, getShopData: { id } }: StoreGetters,
  dishes: string,
): readonly CalendarDate[] =>
  capacityAnswers.find((answer) => answer.dishes === dishes && answer.shopId === id)?.fullDays ?? [];

/**
 * Dishes with which the basket's shop takes no more orders today, always in the same order. Where food is ordered ahead, the
 * days tell it.
 */
export function usedUpToday(getters: StoreGetters): string[] {
  if (!appconfig.tenantConfig.allowOrderPickupSameDay) return [];
  const today = todayAt(getters);
  const isDish = (dishes: string) => dishes && !dishes.includes(',');
  return getters.capacityAnswers
    .map(({ dishes }) => dishes)
    .filter((dishes) => isDish(dishes) && fullDaysOf(getters, dishes).includes(today))
    .sort();
}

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
