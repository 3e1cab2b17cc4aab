import { computed, onMounted, watch } from 'vue';
import type { ComputedRef } from 'vue';
import { appconfig } from '@/config/appconfig';
import { DeliveryMethod, getDeliveryMethodKey } from '@/domain/delivery/deliveryMethod';
import type { ORDER_TYPE } from '@/domain/delivery/deliveryMethod';
import { orderTaking } from '@/domain/pickup/orderTaking';
import { getUserTimeZone } from '@/domain/time/zones';
import { goTo, replaceWith } from '@/platform/navigation';
import { pushGTMInternal } from '@/services/utils/tracking';
import { useStore } from '@/store/core';
import { addMembershipTags } from '../basket/membershipTags';
import { asapText } from './asapText';
import { orderAttempt } from './orderAttempt';
import { usePickupStep } from './usePickupStep';
import type { PickupStep, PickupStepVariant } from './usePickupStep';
import { usePickupTimes } from './usePickupTimes';
import type { PickupTimes } from './usePickupTimes';

interface ShopPickupVariant extends Pick<PickupStepVariant, 'onPress' | 'readTerms'> {
  /** For shops that have no words of their own for "as soon as possible". */
  usualAsapText: () => string;
  /** Where the order comes from. */
  orderType: () => (typeof ORDER_TYPE)[keyof typeof ORDER_TYPE];
  /** Sends the order and leads to its payment. */
  pay: () => Promise<unknown>;
}

export interface ShopPickup extends PickupStep {
  times: PickupTimes;
  /** There is something to choose from. */
  timesOffered: ComputedRef<boolean>;
  opensLater: ComputedRef<boolean>;
  /** Another shop may do better. */
  canChangeShop: ComputedRef<boolean>;
}

/** The last step of customers who have chosen shop and delivery before the menu: the time, and the payment. */
export function useShopPickup(variant: ShopPickupVariant): ShopPickup {
  const store = useStore();
  const { commit, dispatch, getters } = store;
  const times = usePickupTimes({ asapText: () => asapText(getters, variant.usualAsapText()) });
  const { closure, day, options, pickupTime, slots } = times;

  const taking = computed(() => orderTaking(day.value, orderAttempt(getters, times.shop.value)));
  const opensLater = computed(() => ['ahead', 'early'].includes(taking.value));
  const timesOffered = computed(() => options.value.length > 0);

  const isServedAtTable = (): boolean =>
    Boolean(appconfig.tenantConfig.tableServing && times.shop.value.shopOptions?.tableServing) &&
    getters.tenantSpecificData['deliveryChoice'] === DeliveryMethod.EAT_IN &&
    pickupTime.value === 'ASAP';

  const step = usePickupStep({
    times,
    isComplete: () => timesOffered.value && !closure.value,
    order: () => (isServedAtTable() ? goTo('/table-serving') : variant.pay()),
    onPress: variant.onPress,
    readTerms: variant.readTerms,
  });
  const canChangeShop = computed(() => taking.value !== 'open' || !slots.value.length || step.isRefused.value);

  /** Staff may have given up the way in which the food was to be had. Other dishes may go with another one. */
  function isDeliveryGone(): boolean {
    const { deliveryMethods, tenantSpecificData } = getters;
    const chosen = getDeliveryMethodKey(tenantSpecificData['deliveryChoice']);
    return Boolean(chosen && deliveryMethods.length) && !deliveryMethods.includes(chosen!);
  }
  watch(
    () => isDeliveryGone() && !step.sendingOrder.value,
    (isGone) => void (isGone && replaceWith('/delivery-method')),
    { immediate: true },
  );

  onMounted(async () => {
    // The membership may have changed since the basket was shown. A partner's benefit comes before it, and stays.
    if (getters.cartUserDataSubmitted && !appconfig.getDevazuZezuOtp()) void addMembershipTags(store);
    commit('SET_TENANT_SPECIFIC_DATA', { key: 'type', value: variant.orderType() });
    await dispatch('USER_DATA_SET', { ...getters.getUserData, userTimeZone: getUserTimeZone() });
    await times.load();
    pushGTMInternal('Checkout', 'visit', 'Dato and tid');
    await dispatch('renewSelectedShop');
  });
  return { ...step, times, timesOffered, opensLater, canChangeShop };
}
