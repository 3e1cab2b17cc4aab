import { addDays } from '@/domain/time/calendar';
import type { CalendarDate } from '@/domain/time/calendar';
import type { ShopOptionSettings } from '@/domain/records/shop';

export interface PaymentWays {
  now: boolean;
  atPickup: boolean;
}

export interface PaymentTerms {
  toggles: Record<string, unknown>;
  /** The shop's own rules, where it has any. */
  shop?: ShopOptionSettings['paymentOptions'];
  pickupDate: CalendarDate;
  today: CalendarDate;
  isBetaMode: boolean;
}

/** How an order can be paid. A shop may go other ways than its brand, but takes no card where the brand takes none. */
export function paymentWays({ toggles, shop = {}, pickupDate, today, isBetaMode }: PaymentTerms): PaymentWays {
  const { shopPaymentOptionBypass: hasOwnRules, prepaidOrdersEnabled, postpaidOrdersEnabled } = shop;
  // A payment is held for some days only: food for later is paid when it is fetched.
  const days = Number(toggles['limitToLeadTime']) || 0;
  const isSoon = !days || pickupDate < addDays(today, days);
  const takesCards = Boolean(toggles['prepaidOrdersEnabled']) && !(hasOwnRules && !prepaidOrdersEnabled);
  return {
    now: isBetaMode || (takesCards && isSoon),
    atPickup: Boolean(hasOwnRules ? postpaidOrdersEnabled : toggles['postpaidOrdersEnabled']),
  };
}
