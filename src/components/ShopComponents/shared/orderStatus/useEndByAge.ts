import { onScopeDispose } from 'vue';
import { appconfig } from '@/config/appconfig';
import { appClock } from '@/domain/time/appClock';
import { useStore } from '@/store/core';
import { usePendingOrderClose } from '../menus/usePendingOrderClose';
import { useTicker } from './useTicker';
import type { Ticker } from './useTicker';

const firstCheckMs = 1000;
const minute = 60_000;

/** Closes a pending order that has become too old: soon after the screen opens, and regularly once that is started. */
export function useEndByAge(): Ticker {
  const { commit, getters } = useStore();
  const { close } = usePendingOrderClose();
  const { timers } = appconfig.tenantConfig;

  function endIfOld(): void {
    const limit = getters.tenantSettings?.timers?.resetOrderStateAfterMs || timers?.resetOrderStateAfterMs;
    const age = appClock.realNowTimestamp() - Date.parse(getters.lastOrderCreatedTime ?? '');
    if (!limit || !(age >= limit)) return;
    checks.stop();
    void close();
  }
  const checks = useTicker(endIfOld, timers?.clearOrderAfterMsInterval || minute);

  // The age counts from the first time that the order was shown.
  if (!getters.lastOrderCreatedTime) commit('SET_LAST_ORDER_CREATED_TIME', appClock.realNow().toISOString());
  const firstCheck = setTimeout(endIfOld, firstCheckMs);
  onScopeDispose(() => clearTimeout(firstCheck));
  return checks;
}
