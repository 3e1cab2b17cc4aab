/** What an order costs while staff put it together: as the server will reckon. */
import { appconfig } from '@/config/appconfig';
import { ProductSelection } from '@/domain/order/productSelection';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { OrderedReceiptLine } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { AdminOrderForm } from '@/store/contracts/admin';
import type { ShopMenu } from './useShopMenu';

export interface OrderReceipt {
  receiptLines: OrderedReceiptLine[];
  totalPrice: number;
  /** What can't be ordered any more as it was chosen. */
  gone: ProductSelectionData[];
}

type Priced = Pick<AdminOrderForm, 'productSelections' | 'mustBeHeated' | 'vouchersRedeemed'>;

export function receiptOf(
  { catalog, orderMgr }: ShopMenu,
  { productSelections, mustBeHeated, vouchersRedeemed: vouchers }: Priced,
  /** Of a dish that the menu no longer names. */
  nameOfGone: (productId: string) => string,
): OrderReceipt {
  const map = ProductSelection.mapToOrderLinesGx(appconfig.tenantId);
  const toLines = (selections: ProductSelectionData[]) =>
    map(catalog, selections, mustBeHeated, { includeDisabledProducts: true, vouchers });
  const canBeMade = (selection: ProductSelectionData): boolean => {
    try {
      const { canBeInRootOfProductSelection: isSoldAlone } = catalog.getProduct(selection, { includeDisabled: true });
      return !!isSoldAlone && toLines([selection]).length > 0;
    } catch {
      return false;
    }
  };

  const sold = productSelections.filter(canBeMade);
  const lines = toLines(sold);
  const { calculateDiscountsForReceiptLines, mapToReceiptLines } = ReceiptMgr();
  const options = { vouchers, productCatalog: catalog };
  // A dish may have left the menu since it was put into the order.
  const gone = productSelections.filter((selection) => !sold.includes(selection));
  const goneLines = gone.map((selection) => ({
    type: 'Product',
    name: nameIn(catalog, selection) ?? nameOfGone(selection.productId),
    quantity: selection.quantity,
    includedInMainPrice: true,
  }));
  return {
    receiptLines: [
      ...calculateDiscountsForReceiptLines(mapToReceiptLines(lines), options),
      ...goneLines,
    ] as OrderedReceiptLine[],
    totalPrice: orderMgr.getTotalPrice(lines, { inputIsLines: true, heatboxes: mustBeHeated, vouchers }),
    gone,
  };
}

export const nameIn = (
  { mapperWithDisabled: { productMap } }: ShopMenu['catalog'],
  { productId }: ProductSelectionData,
): string | undefined => productMap[productId]?.name;
