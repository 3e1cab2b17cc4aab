import { appconfig } from '@/config/appconfig';
import { appClock } from '@/domain/time/appClock';
import type { Store } from '../core';

/** Empties a basket that nobody has touched for a while, once per page. */
export function startBasketAutoClear({ dispatch, getters }: Store): void {
  const check = (): void => {
    // Without a limit in the settings nothing grows too old; nor does a basket that was never changed.
    const limit = getters.tenantSettings?.timers?.clearBasketAfterNoUpdateForMs;
    const age = appClock.realNowTimestamp() - Date.parse(getters.cartLastUpdateTime ?? '');
    if (!limit || !(age >= limit)) return;
    clearInterval(repeated);
    void dispatch('CART_EMPTY');
  };
  setTimeout(check, 1000);
  const repeated = setInterval(check, appconfig.tenantConfig.timers?.clearBasketAfterNoUpdateForMsInterval ?? 60_000);
}
