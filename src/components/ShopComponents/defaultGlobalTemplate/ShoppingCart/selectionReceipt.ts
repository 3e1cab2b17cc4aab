/** A selection of the basket as the lines of a receipt, and what they cost. */
import { appconfig } from '@/config/appconfig';
import { ProductSelection } from '@/domain/order/productSelection';
import { heatBoxDefinition } from '@/domain/orderLines/heatBox';
import { OrderLine } from '@/domain/orderLines/orderLine';
import type { ReceiptLine } from '@/domain/orderLines/orderLine';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { StoreGetters } from '@/store/core';

export function selectionReceipt(
  getters: Pick<StoreGetters, 'agreedTerms' | 'cartOrderTags' | 'orderEditMode' | 'productCatalog'>,
  selection: ProductSelectionData,
): ReceiptLine[] {
  const { agreedTerms, productCatalog, cartOrderTags, orderEditMode: includeDisabledProducts } = getters;
  if (!productCatalog) return [];
  const map = ProductSelection.mapToOrderLinesGx(appconfig.tenantId);
  return ReceiptMgr().mapToReceiptLines(
    map(productCatalog, [selection], { heatBoxes: false }, { includeDisabledProducts, ...agreedTerms }, cartOrderTags),
  ) as ReceiptLine[];
}

/** The deposit for thermo boxes, which belongs to the order, not to a dish. */
export const heatBoxReceipt = (): ReceiptLine[] =>
  ReceiptMgr().mapToReceiptLines([new OrderLine(heatBoxDefinition)]) as ReceiptLine[];
