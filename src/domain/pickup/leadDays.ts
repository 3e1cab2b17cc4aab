import type { TenantConfig } from '@/config/tenants/tenantConfig';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { ProductOptions } from '@/domain/records/catalog';

export const DEFAULT_LEAD_TIME_DAYS = 3;

interface Circumstances {
  tenantData: TenantConfig;
  shopId?: string | null;
  /** "HH:mm:ss" in the shop's zone. */
  time: string;
}

/** Days that a product needs; NaN when its setting holds no number. After the threshold of the day it is one more. */
const leadDaysOf = (options: ProductOptions = {}, { tenantData, shopId, time }: Circumstances): number => {
  const isAfter = (threshold?: string | null): number => (threshold && time >= threshold ? 1 : 0);
  if (options.leadTime == null) return tenantData.defaultLeadTime ?? DEFAULT_LEAD_TIME_DAYS;

  const ofShop =
    shopId && options.leadTimesShopSpecificEnabled
      ? options.leadTimesShopSpecific?.find((entry) => entry.shopId === shopId)
      : undefined;
  if (ofShop && typeCheck.number(ofShop.leadTime)) {
    return ofShop.leadTime + isAfter(ofShop.leadTimeThreshold);
  }
  return parseInt(String(options.leadTime), 10) + isAfter(options.leadTimeThreshold);
};

/** What the slowest product needs; a setting without a number asks for nothing. */
export const mostLeadDays = (products: readonly { options?: ProductOptions }[], circumstances: Circumstances): number =>
  Math.max(0, ...products.map(({ options }) => leadDaysOf(options, circumstances) || 0));
