/*
 * Settings of a brand that takes orders days ahead and, unlike the others, forces customers to
 * select a shop, with the shop's image shown.
 */
import { identity, orderedDaysAhead, smallBackOffice } from './common';
import type { TenantData } from './tenantConfig';

export const tid5: TenantData = {
  ...identity(5),
  ...orderedDaysAhead,
  tenantName: 'smagkestrup',
  tenantNameAdj: "Smag Kestrup's",
  defaultPickupStartTime: { hour: 10, minute: 0 },
  defaultPickupEndTime: { hour: 19, minute: 0 },
  checkoutOptions: { repeatEmailForVerification: false },
  shopSelectionEnabled: true,
  forceShopSelection: true,
  showShopImage: true,
  ...smallBackOffice('overwriteStepperKiosk'),
};
