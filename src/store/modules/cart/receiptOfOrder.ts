import { appconfig } from '@/config/appconfig';
import { Generations } from '@/domain/orderLines/generations';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { AnyOrderLine } from '@/domain/receipt/receiptMgr';
import type { PendingReceiptLine } from '../../contracts/sentOrders';
import type { StoreGetters } from '../../core';

/** What the customer reads of an order once it is paid. */
export function receiptOfOrder(getters: StoreGetters, orderLines: AnyOrderLine[]): unknown[] {
  const isView = Generations.getGenerationByTenant(appconfig.tenantId) >= Generations.Generation4;
  return isView ? ReceiptMgr().mapToReceiptLines(orderLines) : productsAndDiscounts(getters, orderLines);
}

function productsAndDiscounts(getters: StoreGetters, orderLines: AnyOrderLine[]): PendingReceiptLine[] {
  const { productCatalog, vouchersRedeemed: vouchers } = getters;
  const { getTotalPrice } = ReceiptMgr();
  const prices = getTotalPrice(orderLines, { withDiscount: false, perLine: true });
  const discounted = getTotalPrice(orderLines, { perLine: true, productCatalog, vouchers });
  return orderLines.flatMap((line, index) => {
    const totalPrice = prices[index] ?? 0;
    const discountValue = Math.round(100 * (totalPrice - Math.abs(discounted[index] ?? 0))) / 100;
    const product = {
      type: 'product' as const,
      name: line.name ?? '',
      quantity: line.quantity || 1,
      totalPrice,
      giftLabel: giftLabel(getters, line),
    };
    const discountType = line.discount?.discountType;
    return discountValue ? [product, { type: 'discount' as const, discountValue, discountType }] : [product];
  });
}

function giftLabel(
  { productCatalog }: StoreGetters,
  { productId, rootProductId }: AnyOrderLine,
): 'gratis' | 'præmie' | '' {
  const product = productCatalog?.productsWithDisabled.find(({ id }) => id === (productId ?? rootProductId));
  const { fromGame, fromPunchCard } = product?.options?.isPrize ?? {};
  if (fromPunchCard) return 'gratis';
  return fromGame ? 'præmie' : '';
}
