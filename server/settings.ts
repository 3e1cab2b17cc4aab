/** What an installation may set. Tests hand over their own, and may change them while the server runs. */
import type { TenantSettings } from '@/domain/records/serverData';

export interface Settings {
  /** Named like the environments of the hosts: "a-env" is a developer's machine, "p-env" production. */
  environment: string;
  /** Laid over the stored ones of every tenant, such as `isTenantUnavailable` or `minimumMobileVersion`. */
  tenantSettings: Partial<TenantSettings>;
  /** Name to value, laid over the stored ones of every tenant. */
  featureToggles: Record<string, unknown>;
  /** Signs in every shop of the seed. */
  demoPassword: string;
  /** Lives of the tokens, in seconds. */
  adminTokenLife: number;
  customerTokenLife: number;
  /** Milliseconds from the payment until the point of sale has given its number. */
  pointOfSaleDelay: number;
  /** Whether the back end loses orders that were paid, so that customers have to be told. */
  registrationFails: boolean;
  /** Shops whose staff look after the orders of all brands: tenant, "_" and shop number. */
  supportShops: string[];
  /** What they type to pay a customer back. */
  refundCode: string;
  /** Wrong passwords for one shop within a quarter of an hour; then it has to wait. */
  signInAttempts: number;
}

export const defaultSettings: Settings = {
  environment: 'a-env',
  tenantSettings: {},
  featureToggles: {},
  demoPassword: process.env['DEMO_PASSWORD'] ?? 'smoerrebroed',
  adminTokenLife: 12 * 3600,
  customerTokenLife: 3600,
  pointOfSaleDelay: 3000,
  registrationFails: false,
  supportShops: (process.env['SUPPORT_SHOPS'] ?? '1_1,2_1651,3_1303,5_501,6_1001,100_11397').split(','),
  refundCode: process.env['REFUND_CODE'] ?? 'retur',
  signInAttempts: 5,
};
