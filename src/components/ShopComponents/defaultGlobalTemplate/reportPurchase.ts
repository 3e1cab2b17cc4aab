/*
 * Turns a sent order into one e-commerce event for the tag manager. Each product selection becomes
 * one tracked product, priced from its own order lines, while the total comes from the order
 * itself. Nothing here remembers earlier calls, so it is up to the caller to report an order once.
 * The catalog has to be loaded by then.
 */
import { appconfig } from '@/config/appconfig';
import { ProductSelection } from '@/domain/order/productSelection';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { ReceiptLine } from '@/domain/orderLines/orderLine';
import { ecomTracking } from '@/services/utils/tracking';
import type { TrackedProduct } from '@/services/utils/tracking';
import type { SentOrder } from '@/store/contracts/sentOrders';
import type { StoreGetters } from '@/store/core';

export type Purchase = Pick<SentOrder, 'orderNumber' | 'price' | 'productSelections' | 'orderTags'>;

/** The tag manager counts without VAT. */
const withoutVat = (price: number): number => Math.round(80 * price) / 100;

/** Tells the tag manager what was bought. Once for each order. */
export function reportPurchase(
  { productCatalog }: Pick<StoreGetters, 'productCatalog'>,
  orderType: 'prepaid' | 'postpaid',
  { orderNumber, price, productSelections, orderTags }: Purchase,
): void {
  const { getTotalPrice, getTotalQuantity, mapToReceiptLines } = ReceiptMgr();
  const toLines = ProductSelection.mapToOrderLinesGx(appconfig.tenantId);
  const products = productSelections.map((selection): TrackedProduct => {
    // One selection at a time, so that the sums below cover this product alone.
    const lines = toLines(productCatalog!, [selection], { heatBoxes: false }, {}, orderTags);
    // Needed to get from the lines' total to a unit price: lines worth 150 with quantity 2 give
    // 75, which is reported as 60 without VAT.
    const quantity = selection.quantity || getTotalQuantity(lines);
    return {
      id: '',
      name: (mapToReceiptLines(lines) as ReceiptLine[]).map(({ name }) => name).join('|'),
      price: withoutVat(getTotalPrice(lines) / quantity),
      quantity,
      category: productCatalog!.getProduct(selection.productId, { includeDisabled: true }).options?.['gaEcommCategory'],
    };
  });
  // The total is rounded by itself, 99.95 to 79.96, so it need not equal the sum of the rounded
  // unit prices.
  const order = { id: orderNumber, orderType, customerId: appconfig.clientTraceId(), totalPrice: withoutVat(price) };
  ecomTracking(order, products);
}
