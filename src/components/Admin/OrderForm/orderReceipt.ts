/** What an order costs while staff put it together: as the server will reckon. */
import { appconfig } from '@/config/appconfig';
import { ProductSelection } from '@/domain/order/productSelection';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { OrderedReceiptLine, OrderTag } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { AdminOrderForm } from '@/store/contracts/admin';
import type { ShopMenu } from './useShopMenu';

export interface OrderReceipt {
  receiptLines: OrderedReceiptLine[];
  totalPrice: number;
}

type Priced = Pick<AdminOrderForm, 'productSelections' | 'mustBeHeated' | 'vouchersRedeemed'>;

export function receiptOf(
  { catalog, orderMgr }: ShopMenu,
  { productSelections, mustBeHeated, vouchersRedeemed: vouchers }: Priced,
  orderTags: OrderTag[] | null | undefined,
  goneText: string,
): OrderReceipt {
  const map = ProductSelection.mapToOrderLinesGx(appconfig.tenantId);
  const toLines = (selections: ProductSelectionData[]) =>
    map(catalog, selections, mustBeHeated, { includeDisabledProducts: true, vouchers }, orderTags ?? []);
  const canBeMade = (selection: ProductSelectionData): boolean => {
    try {
      return toLines([selection]).length > 0;
    } catch {
      return false;
    }
  };

  const sold = productSelections.filter(canBeMade);
  const lines = toLines(sold);
  const { calculateDiscountsForReceiptLines, mapToReceiptLines } = ReceiptMgr();
  const options = { vouchers, productCatalog: catalog };
  // A dish may have left the menu since it was put into the order.
  const gone = productSelections
    .filter((selection) => !sold.includes(selection))
    .map(({ productId, quantity }) => ({
      type: 'Product',
      name: nameOf(catalog, productId) ?? goneText,
      quantity,
      includedInMainPrice: true,
    }));
  return {
    receiptLines: [
      ...calculateDiscountsForReceiptLines(mapToReceiptLines(lines), options),
      ...gone,
    ] as OrderedReceiptLine[],
    totalPrice: orderMgr.getTotalPrice(lines, { inputIsLines: true, heatboxes: mustBeHeated, vouchers }),
  };
}

const nameOf = (catalog: ShopMenu['catalog'], productId: string): string | undefined =>
  catalog.productsWithDisabled.find(({ id }) => id === productId)?.name;
