import type { Store } from '@/store/core';

/** Who orders at a kiosk stays unknown. */
export const KIOSK_CUSTOMER_DATA = Object.freeze({ name: 'kiosk', email: 'kiosk@example.com', tel: '' });

/** In place of whatever the last customer has left. */
export async function storeKioskCustomer({ dispatch }: Store): Promise<void> {
  await dispatch('USER_DATA_PERSIST_TOGGLE', true);
  await dispatch('USER_DATA_SET', { ...KIOSK_CUSTOMER_DATA });
  await dispatch('CART_SUBMIT_USER_DATA');
}
