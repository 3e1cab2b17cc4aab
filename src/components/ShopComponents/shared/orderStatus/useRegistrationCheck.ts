import { ref } from 'vue';
import type { Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import { msToMinutes } from '@/domain/values/values';
import { appMonitoringAlarmService } from '@/services/appMonitoringAlarmService';
import { useStore } from '@/store/core';
import { useTicker } from './useTicker';

const minutesBefore = 10;

/** Asks once, shortly before the pickup, whether the sale is registered. True when it is not, or when nobody knows. */
export function useRegistrationCheck(toPickup: Readonly<Ref<number>>): Ref<boolean> {
  const { getters } = useStore();
  const hasFailed = ref(false);

  const checks = useTicker(async () => {
    if (!(msToMinutes(toPickup.value) <= minutesBefore)) return;
    checks.stop();
    hasFailed.value = !(await isRegistered(String(getters.pendingOrder?.orderNumber ?? '')));
  }, 1000);
  checks.start();
  return hasFailed;
}

async function isRegistered(orderNumber: string): Promise<boolean> {
  try {
    const { event } = await appMonitoringAlarmService.findByOrderNumber({ orderNumber: alarmId(orderNumber) });
    const hasError = event?.status?.norvaneSalesRegistrationSent?.error !== undefined;
    return !hasError && (event?.fatal?.norvaneSalesRegistrationSent ?? 0) < 0;
  } catch {
    return false;
  }
}

/** "AB1234" -> "ABP011234" in production: alarms of all environments are kept together. */
const alarmId = (orderNumber: string): string =>
  `${orderNumber.slice(0, 2)}${appconfig.envPrefix().toUpperCase()}01${orderNumber.slice(2)}`;
