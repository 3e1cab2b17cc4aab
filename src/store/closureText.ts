import type { ShopHours } from '@/domain/pickup/pickupArguments';
import { closureOf } from '@/domain/pickup/pickupDay';
import { danishOr } from '@/services/i18n';

/** Why the shop takes no orders, for the time being or any more. */
export const closureText = (shop: ShopHours): string | undefined =>
  shop.shopIsActive === false
    ? danishOr('Der kan ikke længere bestilles her.', 'Orders are no longer taken here.')
    : closureOf(shop);
