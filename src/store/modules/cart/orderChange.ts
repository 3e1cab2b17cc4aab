import type { Order } from '@/domain/records/order';
import type { UserContactData } from '@/domain/records/person';
import type { CartData } from '../../contracts/cart';

/** Whether staff have changed anything of the order that they edit. */
export function isOrderChanged(order: Order | null, basket: CartData | null, user: UserContactData): boolean {
  if (!order || !basket) return false;
  const { name, email, telephone } = order.customerDetails ?? {};
  const pairs: [before: unknown, now: unknown][] = [
    [JSON.stringify(order.productSelections), JSON.stringify(basket.productSelections)],
    [order.orderOptions?.mustBeHeated, basket.mustBeHeated],
    [order.specialNotes, basket.specialNotes],
    [email, user.email],
    [name, user.name],
    [telephone, user.tel],
    [order.shopId, basket.shopData.id],
    [order.pickupDate, basket.pickupData.pickupDate],
    [order.pickupTime, basket.pickupData.pickupTime],
  ];
  // An order lacks what was left empty.
  return pairs.some(([before, now]) => (before || '') !== (now || ''));
}
