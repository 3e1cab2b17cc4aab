import { onMounted, shallowRef } from 'vue';
import type { Ref } from 'vue';
import { appconfig } from '@/config/appconfig';
import type { Shop } from '@/domain/records/shop';
import { addDays } from '@/domain/time/calendar';
import { deviceNow } from '@/domain/time/now';
import { Formats } from '@/domain/time/timeBox';
import type { Holiday } from '@/services/storesApi';
import { storesApi } from '@/services/storesApi';
import { shopDays, weekAhead } from './openingHours';

export interface FooterHoursRules {
  /** The shop whose days are listed. Without one, or without its days, it is the week ahead with the usual pickup times. */
  findShop?: () => Promise<{ shop: Shop | undefined; otherShops?: readonly Shop[] }>;
  /** The days show before the holidays are known; only those of the whole country count. */
  showsAtOnce?: boolean;
}

/** The lines of the opening hours. They stand until the footer goes, also past midnight. */
export function useFooterHours({ findShop, showsAtOnce }: FooterHoursRules): Readonly<Ref<readonly string[]>> {
  const { defaultPickupStartTime: from, defaultPickupEndTime: to } = appconfig.tenantConfig;
  const today = deviceNow().format(Formats.YYYY_MM_DD).exec();
  const usualWeek = (holidays: readonly Holiday[]) => weekAhead(today, { from, to }, holidays);
  const lines = shallowRef<readonly string[]>(showsAtOnce ? usualWeek([]) : []);

  onMounted(async () => {
    const { shop, otherShops = [] } = (await findShop?.()) ?? {};
    const { data } = await storesApi.getHolidays(today, addDays(today, 6));
    const holidays = (Array.isArray(data) ? data : []).filter(({ nationalHoliday }) => nationalHoliday || !showsAtOnce);
    lines.value = shop?.shopWorkingHours ? shopDays(shop, holidays, { otherShops }) : usualWeek(holidays);
  });
  return lines;
}
