import { shallowRef } from 'vue';
import { appconfig } from '@/config/appconfig';
import { defineModule } from '../core';

/** Only the back office offers the list of zones: it loads when it is first read, and then shows by itself. */
const timeZoneNames = /* @__PURE__ */ shallowRef<readonly string[]>();
async function loadTimeZoneNames(): Promise<void> {
  const { timeZoneProvider } = await import('@/domain/time/timeZones');
  timeZoneNames.value = timeZoneProvider().getTimeZones();
}

/** The zone in which pickup times are shown. */
export const timezones = defineModule({
  state: () => ({}),
  getters: {
    shopTimeZone: (_state, { globalSelectedShop, getShopData, serverData }) =>
      (globalSelectedShop ?? getShopData).shopTimeZone || serverData.defaultTimeZone,
    ShopTimeBoxHelper: (_state, { shopTimeZone }) => appconfig.timeBoxImpl.helper(shopTimeZone ?? ''),
    timeZones() {
      if (!timeZoneNames.value) void loadTimeZoneNames();
      return timeZoneNames.value ?? [];
    },
  },
});
