/** An order as the back office reads it. */
import { Generations } from '@/domain/orderLines/generations';
import type { ProductRecord } from '@/domain/records/catalog';
import type { LineWithIngredients, Order } from '@/domain/records/order';
import type { Choice, NestedSelection, ProductSelectionData } from '@/domain/records/selection';
import type { IncomingHttpHeaders } from 'node:http';
import type { StoredOrder } from '../data';
import { momentOf } from '../days';
import { menuOf } from '../recipes';
import type { Storage } from '../storage';
import { without } from '../without';

export function forStaff(storage: Storage, order: StoredOrder, headers: IncomingHttpHeaders): Order {
  const { orderCorrespondence, ...shown } = order;
  const capture = storage.records('captures', order.tenantId).get(order.id);
  return {
    ...without(shown, 'sendKey', 'browser', 'customer', 'benefitCode', 'usedGifts', 'orderWideRules'),
    pendingOverdue: isOverdue(order),
    paymentCaptures: capture ? [{ captureAmountCents: capture.amountCents }] : [],
    ...(headers['includecorrespondence'] === 'true' && { orderCorrespondence }),
    ...(headers['includeingredients'] === 'true' && {
      orderLinesWithIngredients: withIngredients(
        menuOf(storage, order.tenantId),
        order.productSelections,
        isPerUnit(order),
      ),
    }),
  };
}

/** Staff have a quarter of the time until the pickup to answer, and never less than five minutes. */
function isOverdue({ status, pendingAt, pickupDate, pickupTime, pickupTimeZone }: StoredOrder): boolean {
  if (status !== 'pending' || !pendingAt) return false;
  const since = new Date(pendingAt).getTime();
  const time = momentOf(pickupDate, pickupTime, pickupTimeZone).getTime() - since;
  return Date.now() > since + Math.max(time / 4, 5 * 60_000);
}

/** Whether two menus with one dip hold two dips, as they are priced and stand on the receipt; some brands count one. */
const isPerUnit = ({ tenantId }: StoredOrder): boolean =>
  Generations.getGenerationByTenant(tenantId) === Generations.Generation5;

/** Quantities are those of the whole order: the kitchen doesn't multiply. */
function withIngredients(
  products: ReadonlyMap<string, ProductRecord>,
  selections: (ProductSelectionData | Choice)[],
  perUnit: boolean,
  portions = 1,
): LineWithIngredients[] {
  return selections.map((selection) => {
    const {
      productId,
      quantity,
      groups = [],
    }: NestedSelection = typeof selection === 'string' ? { productId: selection } : selection;
    const product = products.get(productId);
    const total = quantity === undefined ? portions : perUnit ? quantity * portions : quantity;
    return {
      productId,
      name: product?.name,
      quantity: total,
      productIngredients: product?.productIngredients ?? [],
      subLines: groups.flatMap(({ selectedProducts }) => withIngredients(products, selectedProducts, perUnit, total)),
    };
  });
}
