import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { useStore } from '@/store/core';
import { getReceiptLines, getTotalProductPrice, type PricedReceiptLine } from './selectionLines';

/** What a line of Brixo's basket is given. */
export interface SelectionLine {
  receiptLines: PricedReceiptLine[];
  /** Of the whole line; one number where no discount can change it. */
  totalPrice: { basePrice: number; discountedPrice: number } | number;
  product: ProductNode;
  productSelectionId: string;
  /** Of one unit in the chosen size. */
  productPrice: number;
}

/** One line for each selection of the basket. */
export function useSelectionLines(): ComputedRef<SelectionLine[]> {
  const { getters } = useStore();
  return computed(() => {
    const { cartProducts, cartOrderTags, orderMgrObject, productCatalog, vouchersRedeemed } = getters;
    if (!productCatalog || !orderMgrObject) return [];
    const totals = (withDiscount: boolean) =>
      orderMgrObject.getTotalPrice(cartProducts, { withDiscount, perLine: true });
    const [basePrices, discountedPrices] = [totals(false), totals(true)];

    return cartProducts.map((selection, index) => {
      const receiptLines = getReceiptLines(productCatalog, selection, {
        vouchers: vouchersRedeemed,
        orderTags: cartOrderTags,
      });
      return {
        receiptLines,
        totalPrice: { basePrice: basePrices[index] ?? 0, discountedPrice: discountedPrices[index] ?? 0 },
        product: productCatalog.getProduct(selection.productId, { includeDisabled: true }),
        productSelectionId: selection.productSelectionId,
        productPrice: getTotalProductPrice(productCatalog, selection),
      };
    });
  });
}
