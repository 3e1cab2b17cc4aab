import { onScopeDispose, ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { hoursOfWeekday } from '@/domain/pickup/pickupTimes';
import type { Shop } from '@/domain/records/shop';
import { shopNow } from '@/domain/time/now';
import { useStore } from '@/store/core';
import { takesAsap } from '../pickup/asapText';
import { askPickup } from '../pickup/askPickup';
import { openingState } from './openingState';
import type { OpeningRules, OpeningState } from './openingState';

const tickMs = 30_000;

/** Answers, for the listed shops, whether they take orders. The answers follow the clock while the list is shown. */
export function useOpeningState(rules: OpeningRules): (shop: Shop) => OpeningState {
  const { getters } = useStore();
  const tick = ref(0);
  const timer = setInterval(() => tick.value++, tickMs);
  onScopeDispose(() => clearInterval(timer));

  return (shop) => {
    void tick.value;
    const now = shopNow(shop.shopTimeZone || getters.serverData.defaultTimeZone).exec();
    // Nobody is sent to a shop that has not told its hours.
    const isUnknown =
      appconfig.tenantConfig.pickupHoursFrom === 'week' && !hoursOfWeekday(shop, now.toFormat('yyyy-MM-dd'));
    return openingState(isUnknown ? undefined : askPickup(getters, { shop }), now, rules, takesAsap(shop));
  };
}
