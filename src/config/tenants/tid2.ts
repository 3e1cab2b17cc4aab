/*
 * Settings of a brand that takes orders days ahead, with pickup from 9 to 20 unless the shop's
 * dates say otherwise.
 */
import { identity, orderedDaysAhead, smallBackOffice } from './common';
import type { TenantData } from './tenantConfig';

/**
 * Its channels name no template id, and no default one is given either.
 */
export const tid2: TenantData = {
  ...identity(2),
  ...orderedDaysAhead,
  tenantName: 'Marvik',
  tenantNameAdj: 'Marviks',
  globalTemplates: {
    channels: [
      { channelAlias: 'browser', dnsPattern: null },
      { channelAlias: 'kiosk', dnsPattern: null },
    ],
  },
  defaultPickupStartTime: { hour: 9, minute: 0 },
  defaultPickupEndTime: { hour: 20, minute: 0 },
  checkoutOptions: { repeatEmailForVerification: false },
  shopSelectionEnabled: false,
  forceShopSelection: false,
  showShopImage: false,
  ...smallBackOffice(),
};
