/** Does this shop take orders now? Lists, notices, buttons and the check of an order all ask here. */
import type { TenantConfig } from '@/config/tenants/tenantConfig';
import type { DateTime } from '@/domain/time/timeBox';
import { listIn } from '@/domain/values/listIn';
import type { ShopHours } from './pickupArguments';
import type { PickupDay } from './pickupDay';
import { minutesOf, toMinutes } from './pickupTimes';
import { shortestWait } from './readyAt';

export type OrderTaking =
  /** It takes no orders any more. */
  | 'gone'
  /** Staff have closed it for a while, and say why. */
  | 'paused'
  /** Nothing can be had today. */
  | 'closed'
  /** Not open yet, but a time can be chosen already. */
  | 'ahead'
  /** Not open yet, and food is only made at once. */
  | 'early'
  | 'open'
  /** It closes soon: nobody is sent there any more, but who has begun may finish. */
  | 'ending'
  | 'over';

export const canOrder = (answer: OrderTaking): boolean => ['ahead', 'open', 'ending'].includes(answer);

/** Who wants to order when, and where. */
export interface OrderAttempt {
  /** On the shop's clock. */
  now: DateTime;
  shop?: ShopHours | null;
  tenantData: TenantConfig;
  /** There food is made at once, and who has begun before closing time may finish. */
  isAtKiosk: boolean;
  /** The customer has pressed already, and was told that there is time. */
  isSent?: boolean;
}

/** Whether there is time left today for food that is begun now. */
export function isPossibleAtOnce(today: PickupDay, { now, tenantData, isAtKiosk, isSent }: OrderAttempt): boolean {
  const hours = today.hours();
  if (!hours || minutesOf(now) < toMinutes(hours.opens)) return false;
  const left = toMinutes(hours.closes) - minutesOf(now);
  // Kiosks turn newcomers away in time: who still orders there has begun before.
  if (isAtKiosk) return left > -(tenantData.minutesBeforeClosing ?? 0);
  return isSent ? left > 0 : left >= shortestWait;
}

export function orderTaking(today: PickupDay, attempt: OrderAttempt): OrderTaking {
  const { now, shop, tenantData, isAtKiosk } = attempt;
  if (shop?.shopIsActive === false) return 'gone';
  if (today.closure) return 'paused';
  const hours = today.hours();
  if (!hours) return 'closed';
  const isOnlyAtOnce = isAtKiosk || tenantData.ordersAtOnce === true;
  const hasTimes = !isOnlyAtOnce && today.times().length > 0;
  if (minutesOf(now) < toMinutes(hours.opens)) return isOnlyAtOnce ? 'early' : hasTimes ? 'ahead' : 'over';

  const offersAsap = listIn(shop?.shopOptions?.deliveryMethods).some(({ ASAP, ASAPmessage }) => ASAP && ASAPmessage);
  if (!hasTimes && !((isOnlyAtOnce || offersAsap) && isPossibleAtOnce(today, attempt))) return 'over';
  const left = toMinutes(hours.closes) - minutesOf(now);
  return left > (tenantData.minutesBeforeClosing ?? 0) ? 'open' : 'ending';
}
