import type { Order } from '@/domain/records/order';
import type { ShopWorkingHours } from '@/domain/records/shop';
import type { Store } from '@/store/core';

/** The step of the shop's checkout that changes each part of an order. */
const steps = {
  orderItems: 'stepCheckoutInit',
  customer: 'stepUserDataWrapper',
  dateTime: 'stepPickupData',
  shop: 'stepShop',
} as const;

/** Puts an order into the basket, to be changed there as its customer would. */
export function editOrder({ commit, getters }: Store, order: Order, part: keyof typeof steps): void {
  const { email, name, telephone: tel } = order.customerDetails;
  const shop = getters.adminDetails;
  const { street, zip, city } = shop?.shopAddress ?? { street: '', zip: '', city: '' };
  const editType = steps[part];
  commit('ENABLE_USER_EDIT_MODE', { email, name, tel });
  commit('ENABLE_ORDER_EDIT_MODE', {
    order,
    shop: {
      id: shop?.shopId ?? '',
      address: `${street}, ${zip} ${city}`,
      name: shop?.shopName ?? '',
      offersHeatableFood: shop?.offersHeatableFood,
      shopWorkingHours: shop?.shopWorkingHours as ShopWorkingHours[] | null | undefined,
    },
    editType,
    checkoutStep: getters.checkoutSteps.findIndex(({ name: step }) => step === editType),
  });
}
