import type { Choice, GroupSelection, ProductSelectionData } from '@/domain/records/selection';
import { productIdOf } from '@/domain/selections/choices';
import type { CartData } from '../../contracts/cart';
import type { SentOrder } from '../../contracts/sentOrders';

/** What came into the basket after the order was sent becomes the next one. */
export function closeOrder(
  basket: CartData,
  { order, orderIsPrepaid = false }: { order: SentOrder; orderIsPrepaid?: boolean },
): void {
  const without = <T>(all: T[] | undefined, ordered: T[]) => (all ?? []).filter((one) => !ordered.includes(one));
  const productSelections = basket.productSelections.flatMap((line) => unordered(line, order.productSelections));
  const isOtherBasket = productSelections.length > 0 && basket.cartOrderId !== order.extId;
  Object.assign(basket, {
    orderSent: true,
    closedOrders: (basket.closedOrders ?? 0) + 1,
    orderIsPrepaid,
    productSelections,
    soldOut: [],
    ...(!isOtherBasket && noChoices()),
    vouchersRedeemed: without(basket.vouchersRedeemed, order.redeemedVouchers),
    cartOrderTags: without(basket.cartOrderTags, order.orderTags),
    ...(basket.cartOrderId === order.extId && { cartOrderId: null, idempotencyKey: null }),
  } satisfies Partial<CartData>);
}

/** Neither how nor when this order is had says anything of the next one. */
const noChoices = () => ({
  ...{ specialNotes: '', userConsent: false, mustBeHeated: false, asapPickup: false },
  pickupData: { submitted: false },
});

const unitsOf = (choice?: Choice): number => (typeof choice === 'object' ? (choice.quantity ?? 1) : choice ? 1 : 0);

/** Some dishes count their pieces in their groups. */
function unorderedPieces(line: ProductSelectionData, ordered: GroupSelection[]): ProductSelectionData[] {
  const groups = (line.groups ?? []).map((group) => {
    const sent = ordered.find(({ groupId }) => groupId === group.groupId)?.selectedProducts ?? [];
    const selectedProducts = group.selectedProducts.flatMap((choice) => {
      const productId = productIdOf(choice);
      const quantity = unitsOf(choice) - unitsOf(sent.find((one) => productIdOf(one) === productId));
      return quantity > 0 ? { ...(typeof choice === 'object' && choice), productId, quantity } : [];
    });
    return { ...group, selectedProducts };
  });
  return groups.some(({ selectedProducts }) => selectedProducts.length) ? [{ ...line, groups }] : [];
}

/** The line itself, what was added to it, or nothing. */
function unordered(line: ProductSelectionData, ordered: ProductSelectionData[]): ProductSelectionData[] {
  const sent = ordered.find((one) =>
    // The server tells strangers, and us where we have no record, of the products only.
    one.productSelectionId ? one.productSelectionId === line.productSelectionId : one.productId === line.productId,
  );
  if (!sent) return [line];
  if (line.quantity === undefined && sent.groups) return unorderedPieces(line, sent.groups);
  const { quantity: inBasket = 1 } = line;
  const quantity = inBasket - (sent.quantity ?? inBasket);
  return quantity > 0 ? [{ ...line, quantity }] : [];
}
