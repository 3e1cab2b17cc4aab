import { i18n } from '@/services/i18n';
import type { StoreGetters } from '@/store/core';
import { KIOSK_CUSTOMER_DATA } from '../kiosk/kioskCustomer';

/** Where the customer learns why the shop has refused the order. */
export function refusalReason({ getUserData: { email } }: StoreGetters): string {
  const getsMail = Boolean(email) && email !== KIOSK_CUSTOMER_DATA.email;
  return i18n.t(`common.refusedOrder.${getsMail ? 'mail' : 'ask'}`);
}
