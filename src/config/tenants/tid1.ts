/*
 * Settings of the demo brand, which takes orders at once, has pickup hours around the clock and
 * shows one template on both browser and kiosk.
 */
import { day, identity, smallBackOffice, timersOfUnattendedShops } from './common';
import type { TenantData } from './tenantConfig';

/**
 * Spreads apply in order, so a key written after identity(1) would replace the one from there. The
 * timers join the shared set, such as the basket emptied after two hours, with a daily clearing of
 * the localization cache.
 */
export const tid1: TenantData = {
  ...identity(1),
  tenantName: 'Demo',
  defaultChannelAlias: 'browser',
  locale: 'en',
  enableDynamicLocalization: true,
  timeboxImplementation: 'builtin',
  globalTemplates: {
    defaultGlobalTemplate: 'Demo',
    channels: [
      { channelAlias: 'browser', globalTemplateId: 'Demo', dnsPattern: null },
      { channelAlias: 'kiosk', globalTemplateId: 'Demo', dnsPattern: null },
    ],
  },

  defaultLeadTime: 0,
  allowOrderPickupSameDay: true,
  defaultPickupStartTime: { hour: 0, minute: 0 },
  defaultPickupEndTime: { hour: 23, minute: 59 },
  pickupDateTimeMinutesRange: 5,
  offsetTimeMinutes: 14,
  offsetTimeMinutesRangeTo: 16,
  pickupHoursFrom: 'week',
  minutesBeforePickupEnd: 20,
  // A quarter of an hour before closing is early enough.
  minutesBeforeClosing: 14,
  ordersAtOnce: true,

  checkoutOptions: { repeatEmailForVerification: false },
  shopSelectionEnabled: true,
  forceShopSelection: false,
  showShopImage: false,
  timers: { ...timersOfUnattendedShops, clearLocalizationCacheAfterMs: day },

  ...smallBackOffice('priceInGroup'),
};
