/** How many orders a shop takes on its days. */
import type { ProductSelectionData } from '@/domain/records/selection';
import { matchesDatePattern } from '@/domain/time/datePatterns';
import type { StoredOrder } from '../data';
import { weekdayOf } from '../days';
import type { CapacityRule, StoredShop } from '../seed/collections';
import type { Storage } from '../storage';
import type { OrderDomain } from './domain';

const concernsDay = ({ dateFilter, weekDayFilter }: CapacityRule, day: string): boolean =>
  (!dateFilter || dateFilter.some((pattern) => matchesDatePattern(pattern)(day))) &&
  (!weekDayFilter || weekDayFilter.includes(weekdayOf(day)));

/**
 * Whether one of the shop's limits is used up for that day; with selections, one that concerns them. Orders that others are
 * paying count for customers: else each of them would get the last place.
 */
export function isCapacityReached(
  storage: Storage,
  domain: OrderDomain,
  shop: StoredShop,
  day: string,
  { selections, beingPaid = [] }: { selections?: ProductSelectionData[]; beingPaid?: StoredOrder[] } = {},
): boolean {
  const { tenantId } = shop;
  const rules = storage
    .records('capacityRules', tenantId)
    .all()
    .filter((rule) => rule.shopId === shop.id && rule.capacityLimit !== null && concernsDay(rule, day));
  if (!rules.length) return false;

  const { manager } = domain.of(tenantId, shop);
  const products = storage.records('products', tenantId);
  // An order may hold a dish that was deleted since.
  const departmentsIn = (chosen: ProductSelectionData[]) =>
    manager.getOrderProductIdsAndQuantity(chosen).map(({ productId }) => products.get(productId)?.departmentId);
  const concerns = ({ departmentFilter, productFilter }: CapacityRule, chosen: ProductSelectionData[]): boolean =>
    (!departmentFilter || departmentsIn(chosen).some((id) => departmentFilter.includes(id!))) &&
    (!productFilter || productFilter.some((id) => manager.isProductInOrder(chosen, id)));
  const accepted = storage
    .records('orders', tenantId)
    .all()
    .filter((order) => order.pendingAt && !order.deletedAt && order.status !== 'rejected');
  const taken = [...accepted, ...beingPaid].filter((order) => order.shopId === shop.id);

  return rules.some((rule) => {
    if (selections && !concerns(rule, selections)) return false;
    const counted = taken.filter(
      (order) =>
        (rule.capacityType === 'totalRange' ? concernsDay(rule, order.pickupDate) : order.pickupDate === day) &&
        concerns(rule, order.productSelections),
    );
    return counted.length >= rule.capacityLimit!;
  });
}
