import type { OrderMgrObject } from '@/domain/order/orderMgr';
import type { CartData } from '../../contracts/cart';

/** What is remembered of an order once its basket is empty. */
export function lastOrder(basket: CartData, orderMgr: OrderMgrObject | undefined): Partial<CartData> {
  // A payment can be saved twice; the second time the basket is empty and tells nothing.
  if (!basket.productSelections.length) return {};
  const { productSelections, mustBeHeated, cartOrderTags } = basket;
  const vouchers = { vouchers: basket.vouchersRedeemed };
  const price = (heated: boolean) =>
    orderMgr!.getTotalPrice(productSelections, false, heated, vouchers, true, false, cartOrderTags, vouchers);
  return {
    lastOrderPrice: orElse(() => price(false), 0),
    lastOrderPriceWithReturnableItems: orElse(() => price(mustBeHeated), 0),
    lastOrderProductIds: orElse(() => orderMgr!.getProductIds({ productSelections }), []),
  };
}

/** The order is sent and paid: a product that has left the catalog since must not keep its basket full. */
function orElse<T>(compute: () => T, unknown: T): T {
  try {
    return compute();
  } catch {
    return unknown;
  }
}
