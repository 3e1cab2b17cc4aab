import type { Shop } from '@/domain/records/shop';
import { shopService } from '@/services/shopService';
import { shareChoices } from './choices';

/** The shops that are open for business, by name. */
export const useActiveShops = shareChoices<Shop & { name: string }>(async () => {
  const { data } = await shopService.find();
  return data
    .map((shop) => ({ ...shop, name: shop.shopName }))
    .sort((one, other) => one.name.localeCompare(other.name));
});
