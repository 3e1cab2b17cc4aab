/** How the back office lists orders, on its screens and on paper. */
import type { Order, OrderStatus } from '@/domain/records/order';

export { newestFirst } from '@/domain/order/newestFirst';

type Placed = Pick<Order, 'pickupDate' | 'pickupTime' | 'status'>;

const rank: Record<OrderStatus, number> = { pending: 0, confirmed: 1, rejected: 2 };
/** Of one form, so that they compare as texts: a day with hundreds of orders is sorted without a date. */
const momentOf = ({ pickupDate, pickupTime }: Placed): string => `${pickupDate} ${pickupTime.slice(0, 5)}`;

/** By pickup time; of one time, first what waits for an answer, last what was refused. */
export function byPickup(one: Placed, other: Placed): number {
  const [first, second] = [momentOf(one), momentOf(other)];
  return first === second ? rank[one.status] - rank[other.status] : first < second ? -1 : 1;
}
