import { computed, onMounted, watch } from 'vue';
import type { Component, ComputedRef } from 'vue';
import { holdTaps } from '@/components/UtilityComponents/holdTaps';
import { partOnDemand } from '@/components/UtilityComponents/partOnDemand';
import { currentRoute, goBack, goTo, isBehind, nameOf, replaceWith } from '@/platform/navigation';
import type { CheckoutStepEntry } from '@/store/contracts/cart';
import { useStore } from '@/store/core';
import { onDemandOrAhead } from '@/store/onDemand';
import { whenIdle } from '../../shared/tiles/gradualDrawing';
import { cancelOrder } from '../cancelOrder';

export type CheckoutStep = CheckoutStepEntry & { component: Component };

export interface CheckoutSteps {
  /** Where the store is, whatever number the address holds. */
  step: ComputedRef<CheckoutStep | undefined>;
  /** One step back. What was handed in there has to be handed in again. */
  decreaseStep: () => void;
  /** The customer of a kiosk gives up. */
  cancel: () => Promise<void>;
}

const screens = import.meta.glob<{ default: Component }>('./_steps/ShoppingCartStep*.vue');
Object.values(screens).forEach(onDemandOrAhead);

/** "stepShop" is ShoppingCartStepShop.vue. */
const loadScreen = ({ name }: CheckoutStepEntry) =>
  screens[`./_steps/ShoppingCart${name.replace('step', 'Step')}.vue`]!();

const addressOf = (step: number): string => (step > 0 ? `/checkout/step/${step}` : '/checkout');

/** The store knows the way. The address follows it, and the browser's "back" leads back along it. */
export function useCheckoutSteps(): CheckoutSteps {
  const store = useStore();
  const { commit, getters } = store;
  const steps = getters.checkoutSteps.map((step) => ({
    ...step,
    component: partOnDemand(() => loadScreen(step)),
  }));
  // Whoever has ordered must read so, even if the connection is gone by then or a deployment has replaced the files.
  onMounted(() => whenIdle(() => void Promise.allSettled(steps.map(loadScreen))));

  // Whoever leaves gets another basket, at another step: until the next page is there, this one stays as it is.
  const isEditing = getters.orderEditMode;
  let isLeaving = false;
  const isLeft = () => isLeaving || (isEditing && !getters.orderEditMode);
  const position = computed<number>((before) => {
    const { getCurrentStep } = getters;
    return before !== undefined && isLeft() ? before : getCurrentStep;
  });

  const isCompleted = () => steps[getters.getCurrentStep]?.name === 'stepCompleted';
  /** Back to the step that the address names. A later one can't be reached by address. */
  function followAddress(): void {
    const route = currentRoute();
    if (nameOf(route) === 'checkoutCart') return commit('CHECKOUT_RESET');
    const wanted = nameOf(route) === 'checkoutStep' ? Number(route.params['stepNumber']) : NaN;
    // An order that is sent can't be changed any more: what follows is another one.
    if (wanted < getters.getCurrentStep && isCompleted()) return commit('CHECKOUT_RESET');
    returnTo(wanted);
  }
  function returnTo(wanted: number): void {
    const passed = steps.slice(wanted, getters.getCurrentStep).map(({ name }) => name);
    if (wanted < getters.getCurrentStep) commit('CART_DECREASE_STEP', { destinationStep: passed.reverse() });
  }

  const customerStep = steps.findIndex(({ name }) => name === 'stepUserDataWrapper');
  /** Contact data that are not to be kept are known to one tab only, while all tabs have the basket. */
  function hasLostCustomer(): boolean {
    const { getOrderSent, getUserData, orderEditMode } = getters;
    return !getOrderSent && !orderEditMode && !(getUserData.name && getUserData.email);
  }

  /** Dishes may have left the catalog, or another tab has sent the order. */
  const hasLostBasket = () => !getters.cartProducts.length && !getters.getOrderSent && !getters.orderEditMode;
  watch(hasLostBasket, (isLost) => isLost && commit('CHECKOUT_RESET'));

  const isAt = (address: string) => currentRoute().path === address;
  function open(): void {
    if (isAt('/checkout') || hasLostBasket()) commit('CHECKOUT_RESET');
    if (hasLostCustomer()) returnTo(customerStep);
    const address = addressOf(getters.getCurrentStep);
    if (!isAt(address)) void replaceWith(address);
  }
  open();
  watch(hasLostCustomer, (isLost) => isLost && returnTo(customerStep));
  watch(currentRoute, followAddress);
  watch(position, (step, before) => {
    // The next step has its button where this one's was.
    holdTaps();
    const address = addressOf(step);
    if (!isAt(address)) void (step > before ? goTo : replaceWith)(address);
  });

  function decreaseStep(): void {
    if (isBehind(addressOf(getters.getCurrentStep - 1))) goBack();
    else returnTo(getters.getCurrentStep - 1);
  }
  async function cancel(): Promise<void> {
    isLeaving = true;
    await cancelOrder(store).finally(() => (isLeaving = false));
  }
  return { step: computed(() => steps[position.value]), decreaseStep, cancel };
}
