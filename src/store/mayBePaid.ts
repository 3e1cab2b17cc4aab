import { orderService } from '@/services/orderService';
import type { StoreGetters } from './core';

/**
 * Whether the basket may hold what its customer has paid for already, and lost the page that would have said so. Then its
 * dishes are not to be missed: that order may have got the last of them.
 */
export async function mayBePaid({ cartOrderId, openOrders }: StoreGetters): Promise<boolean> {
  if (!cartOrderId || !openOrders.some(({ extId }) => extId === cartOrderId)) return false;
  // Without an answer nobody knows.
  return orderService.findOneUnauthorized(cartOrderId).then(
    ({ data }) => Boolean(data.paidAt),
    () => true,
  );
}
