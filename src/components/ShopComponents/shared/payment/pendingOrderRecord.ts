/** What is kept of a paid order for the screens that follow it. */
import { appconfig } from '@/config/appconfig';
import { Generations } from '@/domain/orderLines/generations';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { PendingOrder } from '@/store/contracts/tenants';
import type { Store } from '@/store/core';
import { chosenShop } from '@/store/shopView';
import { findProduct } from '../punchCard/prizes';

/** A row of the receipt, as brands of the first generation show it. Amounts are kroner. */
export type PendingReceiptLine =
  | { type: 'product'; name: string; quantity: number; totalPrice: number; giftLabel: 'gratis' | 'præmie' | '' }
  | { type: 'discount'; discountValue: number; discountType?: string };

/**
 * Order number, pickup and shop are read from the getters at the moment of the call, so the store
 * must still hold this order's values. The receipt lines are taken as given, and an empty promo
 * code is kept as null.
 */
export function buildPendingOrderRecord({ getters }: Store, receiptLines: unknown[]): PendingOrder {
  const { pickupDate, pickupTime } = getters.getPickupData;
  const shop = chosenShop(getters);
  return {
    orderNumber: getters.lastOrderNumber,
    pickupDate,
    pickupTime,
    shopName: shop.shopName,
    shopAddress: shop.shopAddress,
    shopCoordinates: shop.shopCoordinates,
    shopPhone: shop.shopPhone,
    shopCountryCode: shop.shopCountryCode,
    receiptLines,
    discount: getters.discount.promoCode || null,
    shopTimeZone: shop.shopTimeZone,
  };
}

/** Of the basket as it is. A paid order must be recorded whatever has become of its products: then without a receipt. */
export function receiptLinesOf(store: Store): unknown[] {
  // The getter is read inside the `try` as well, so a failure there or in the mapping gives an
  // empty list and does not stop the recording.
  try {
    const { orderLines } = store.getters;
    const isView = Generations.getGenerationByTenant(appconfig.tenantId) >= Generations.Generation4;
    return isView ? ReceiptMgr().mapToReceiptLines(orderLines) : productsAndDiscounts(store, orderLines);
  } catch {
    return [];
  }
}

/**
 * Prices the same lines twice, without and with discounts, and pairs both lists with the lines by
 * index. Each line gives its product row, followed directly by a discount row if the two prices
 * differ.
 */
function productsAndDiscounts(store: Store, orderLines: AnyOrderLine[]): PendingReceiptLine[] {
  const { productCatalog, vouchersRedeemed: vouchers } = store.getters;
  const { getTotalPrice } = ReceiptMgr();
  const prices = getTotalPrice(orderLines, false, false, true) as number[];
  const discounted = getTotalPrice(orderLines, false, true, true, { productCatalog, vouchers }) as number[];
  return orderLines.flatMap((line, index) => {
    const totalPrice = prices[index] ?? 0;
    // Rounded to whole øre, since subtracting fractions leaves tiny remainders: 100 less 79.9
    // comes out just below 20.1 and is put right here. A mere remainder becomes 0, and then no
    // discount row is made.
    const discountValue = Math.round(100 * (totalPrice - Math.abs(discounted[index] ?? 0))) / 100;
    const product = {
      type: 'product' as const,
      name: line.name ?? '',
      quantity: line.quantity || 1,
      totalPrice,
      giftLabel: giftLabel(store, line),
    };
    const discountType = line.discount?.discountType;
    return discountValue ? [product, { type: 'discount' as const, discountValue, discountType }] : [product];
  });
}

/**
 * The label comes from the product in the catalogue, not from the order line. A line without a
 * text id, or whose product is no prize, gets an empty label, and the punch card wins where both
 * marks are set.
 */
function giftLabel(store: Store, { productId, rootProductId }: AnyOrderLine): 'gratis' | 'præmie' | '' {
  const id = productId ?? rootProductId;
  const { fromGame, fromPunchCard } = (typeof id === 'string' && findProduct(store, id)?.options?.isPrize) || {};
  if (fromPunchCard) return 'gratis';
  return fromGame ? 'præmie' : '';
}
