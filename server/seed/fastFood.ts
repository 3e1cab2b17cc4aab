/** A few orders of yesterday and today for the burger brands. */
import type { TenantId } from '@/config/tenants/tenantIds';
import { momentOf } from '../days';
import { customer } from './customers';
import { uid } from './dish';
import type { Dish } from './dish';
import { diceFor, guestOf, oneIn } from './orders';
import type { PastOrder } from './orders';
import { dayAfter } from './week';

interface Kitchen {
  tenantId: TenantId;
  products: Dish[];
  /** What people order, by number. */
  wishes: number[];
  /** A voucher that one guest may use, and for what. */
  voucher: { id: string; dish: number };
  /**
   * Needs at least one entry, as oneIn has nothing to pick from an empty list and gives undefined.
   */
  deliveryChoices: number[];
}

export function ordersOf(
  { tenantId, products, wishes, voucher, deliveryChoices }: Kitchen,
  now: Date,
  today: string,
): PastOrder[] {
  const guest = guestOf(products);
  const yesterday = dayAfter(today, -1);
  const ordered = [yesterday, today].flatMap((day) =>
    Array.from({ length: 12 }, (_, number): PastOrder => {
      // The word holds brand, day and position, so an order made today throws the same numbers
      // tomorrow, when it is yesterday's. Throws are used up in sequence: one more call of dice
      // changes what the calls after it get.
      const dice = diceFor(`${tenantId}/${day}/${number}`);
      const pickupTime = `${11 + (number % 10)}:${dice(2) ? '15' : '40'}`;
      const pickup = momentOf(day, pickupTime).getTime();
      // Sent 15 to 74 minutes before pickup, but not later than now. For 18:15 and a throw of 20
      // that is 17:40; if it is noon, a time from 11:41 to 12:00 is taken instead.
      const sent = Math.min(pickup - (15 + dice(60)) * 60_000, now.getTime() - dice(20) * 60_000);
      return {
        tenantId,
        shopId: uid(1 + dice(2)),
        status: pickup < now.getTime() || number < 2 ? 'confirmed' : 'pending',
        pickupDate: day,
        pickupTime,
        customerDetails: customer(dice(2000)),
        productSelections: Array.from({ length: 1 + dice(3) }, () => guest(oneIn(wishes, dice), 1 + dice(2), dice)),
        orderOptions: { deliveryChoice: oneIn(deliveryChoices, dice) },
        createdAt: new Date(sent).toISOString(),
      };
    }),
  );
  // The voucher's order has its own dice, so its choices stay the same from day to day while its
  // date follows yesterday's first order.
  const dice = diceFor(voucher.id);
  return [
    ...ordered,
    {
      ...ordered[0]!,
      customerDetails: customer(1),
      productSelections: [guest(voucher.dish, 1, dice)],
      redeemedVouchers: [voucher.id],
    },
  ];
}
