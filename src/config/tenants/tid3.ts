/*
 * Settings of a brand that takes orders days ahead and, alone among the tenants, has the
 * customer's e-mail repeated for verification.
 */
import { identity, orderedDaysAhead, smallBackOffice } from './common';
import type { TenantData } from './tenantConfig';

/**
 * Keys after orderedDaysAhead would override it.
 */
export const tid3: TenantData = {
  ...identity(3),
  ...orderedDaysAhead,
  tenantName: 'Lundo',
  tenantNameAdj: 'Lundos',
  defaultPickupStartTime: { hour: 7, minute: 0 },
  defaultPickupEndTime: { hour: 21, minute: 0 },
  checkoutOptions: { repeatEmailForVerification: true },
  shopSelectionEnabled: false,
  forceShopSelection: false,
  showShopImage: false,
  ...smallBackOffice('overwriteStepperKiosk'),
};
