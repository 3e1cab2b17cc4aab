import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { ReceiptLineView } from '@/domain/receipt/receiptLineViews';
import type { OrderTag } from '@/domain/records/order';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ProductSelection } from '@/domain/order/productSelection';
import { useStore } from '@/store/core';

/** One line of the basket as customers see it: a product, or a deal that joins several. */
export interface BasketEntry {
  /** Stays the same while the basket changes around it. */
  key: string;
  orderLine: PlainOrderLine;
  receiptLine: ReceiptLineView;
  /** None for a deal. */
  productSelection?: ProductSelectionData;
  /** Of a deal the first one. */
  product: ProductNode;
}

export interface BasketLines {
  entries: ComputedRef<BasketEntry[]>;
  /** What comes off the order as a whole. */
  globalDiscount: ComputedRef<ReceiptLineView | undefined>;
}

export interface BasketContent {
  cartProducts: ProductSelectionData[];
  /** They bring the discounts of memberships. */
  cartOrderTags?: OrderTag[] | null;
  vouchers?: string[] | null;
}

/** The basket of the tenants whose price rules act on the whole order. */
export function useBasketLines(content: () => BasketContent): BasketLines {
  const { getters } = useStore();

  const orderLines = computed(() => {
    const { cartProducts, cartOrderTags, vouchers } = content();
    if (!getters.productCatalog) return [];
    const map = ProductSelection.mapToOrderLinesGx(appconfig.tenantId);
    const lines = map(getters.productCatalog, cartProducts, { heatBoxes: false }, { vouchers }, cartOrderTags ?? []);
    return (lines as PlainOrderLine[]).filter(({ type }) => type !== 'Meta' && type !== 'Nps');
  });
  // One for each order line, in their order. The discount, if there is one, comes last.
  const receiptLines = computed(() => ReceiptMgr().mapToReceiptLines(orderLines.value) as ReceiptLineView[]);

  const entries = computed(() => {
    const { cartProducts } = content();
    return orderLines.value.flatMap((orderLine, index): BasketEntry | [] => {
      if (orderLine.type === 'Discount') return [];
      const { productId, productSelectionId, productIds } = orderLine;
      const [firstId] = (productIds as string[] | undefined) ?? [productId];
      return {
        key: productSelectionId ?? `deal ${index}`,
        orderLine,
        receiptLine: receiptLines.value[index]!,
        productSelection: cartProducts.find(
          (selection) => selection.productId === productId && selection.productSelectionId === productSelectionId,
        ),
        product: getters.productCatalog!.getProduct(firstId!, { includeDisabled: true }),
      };
    });
  });

  const globalDiscount = computed(() =>
    orderLines.value.at(-1)?.type === 'Discount' ? receiptLines.value.at(-1) : undefined,
  );
  return { entries, globalDiscount };
}
