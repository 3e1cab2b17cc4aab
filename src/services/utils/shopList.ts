/** Shops as lists that customers read. */
import type { TenantConfig } from '@/config/tenants/tenantConfig';
import type { Shop } from '@/domain/records/shop';
import { isOn, type Flag } from '@/domain/values/flag';
import { addressInLines } from '@/domain/values/shopAddress';
import type { Translate } from '../i18n';
import { session } from '../session';

/**
 * The part of the tenant's configuration that a list needs, so callers can pass a small object.
 */
type ListedBy = Pick<TenantConfig, 'tenantName' | 'smileyReportsSearchUrl'>;

export interface ShopListEntry {
  /**
   * The position in the list, not the shop's id: the same shop gets another key when the order
   * changes.
   */
  key: number;
  name: string;
  address: string;
  /** Leads to the shop's food inspection reports. */
  linkText: string | undefined;
  /**
   * Filled even when `linkText` is undefined.
   */
  linkUrl: string;
  offersHeatableFood: boolean | undefined;
  tenantName: string;
}

/**
 * Gives one entry per shop, in the given order, and filters none out. The link text is translated
 * only when the flag is on.
 */
export const listShops = (
  t: Translate,
  shops: readonly Shop[],
  tenantConfig: ListedBy,
  withLinkText: Flag<'withLinkText'> = false,
): ShopListEntry[] =>
  shops.map(({ shopName, shopAddress, offersHeatableFood }, key) => ({
    key,
    name: String(shopName),
    address: addressText(shopAddress),
    linkText: isOn(withLinkText, 'withLinkText') ? t('helper.shopHelper.smileyReportsLinkText') : undefined,
    linkUrl: reportsAddress(shopAddress, tenantConfig),
    offersHeatableFood,
    tenantName: tenantConfig.tenantName,
  }));

/**
 * Puts the address on one line, as in "Storegade 12, 8000 By".
 */
export const addressText = ({ street, zip, city }: Shop['shopAddress']): string => `${street}, ${zip} ${city}`;

/** The authority lists a shop under its street, without the number. */
function reportsAddress(
  { smileyAddress, street }: Shop['shopAddress'],
  { smileyReportsSearchUrl, tenantName }: ListedBy,
): string {
  // An empty `smileyAddress` also falls back to the street. The street is cut at its first digit,
  // so "Storegade 12" becomes "Storegade", and one without digits is used whole.
  const searched = smileyAddress || street.split(/\d/, 1)[0]!.trim();
  // The base address keeps its slashes and colon under `encodeURI`, while the search text needs
  // the stricter encoding for characters such as `&`.
  return `${encodeURI(smileyReportsSearchUrl)}/?k=${encodeURIComponent(`${tenantName} ${searched}`)}`;
}

/** For callers outside: the list of the shops that a store action loads. */
export async function dispatchAndListShops(
  t: Translate,
  tenantConfig: ListedBy,
  action: 'FETCH_AND_CACHE_SHOPS',
  withLinkText = false,
): Promise<ShopListEntry[]> {
  // Without a store this is undefined, which ends as an empty list below. A rejected dispatch is
  // not caught here and reaches the caller.
  const shops = await session.store?.dispatch(action);
  return Array.isArray(shops) ? listShops(t, shops, tenantConfig, withLinkText) : [];
}

/** The short record of a shop that the checkout shows. */
export type ComponentShop = Pick<
  Shop,
  'id' | 'shopName' | 'offersHeatableFood' | 'shopOptions' | 'shopWorkingHours'
> & { shopAddress: string };

/**
 * Replaces the address record with text and takes the other fields over unchanged, so nested
 * records are shared with the shop.
 */
export const createComponentShop = ({
  id,
  shopName,
  shopAddress,
  offersHeatableFood,
  shopOptions,
  shopWorkingHours,
}: Shop): ComponentShop => ({
  id,
  shopName,
  shopAddress: addressInLines(shopAddress),
  offersHeatableFood,
  shopOptions,
  shopWorkingHours,
});
