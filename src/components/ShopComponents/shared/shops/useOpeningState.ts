import { appconfig } from '@/config/appconfig';
import type { BrandRules } from '@/config/tenants/brandRules';
import { hoursOfWeekday } from '@/domain/pickup/pickupTimes';
import type { Shop } from '@/domain/records/shop';
import { useStore } from '@/store/core';
import { useHalfMinutes } from '../orderStatus/useTicker';
import { askPickup } from '../pickup/askPickup';
import { orderAttempt } from '../pickup/orderAttempt';
import { openingState } from './openingState';
import type { OpeningState } from './openingState';

/** Answers, for the listed shops, whether they take orders. The answers follow the clock while the list is shown. */
export function useOpeningState({
  hoursFrom,
}: Pick<BrandRules['shopList'], 'hoursFrom'>): (shop: Shop) => OpeningState {
  const { getters } = useStore();
  const readClock = useHalfMinutes();

  return (shop) => {
    readClock();
    const attempt = orderAttempt(getters, shop);
    const day = askPickup(getters, { shop });
    // Nobody is sent to a shop that has not told its hours.
    const isUnknown =
      appconfig.tenantConfig.pickupHoursFrom === 'week' && !hoursOfWeekday(shop, attempt.now.toFormat('yyyy-MM-dd'));
    return openingState(isUnknown && !day.closure ? undefined : day, attempt, hoursFrom);
  };
}
