import type { Component } from 'vue';
import { partOnDemand } from '@/components/UtilityComponents/partOnDemand';
import { appconfig } from '@/config/appconfig';
import { brandRulesOf } from '@/config/tenants/brandRules/gt2';

/** One screen of the basket. Its place in the list is the value of the cart's step counter that shows it. */
export interface CheckoutStep {
  /** As the store's step mutations know it. */
  name: string;
  component: Component;
  /** Whether the basket's step indicator counts it. */
  showInStepper: boolean;
}

const files = import.meta.glob<{ default: Component }>(
  '@/components/ShopComponents/gt2/ShoppingCart/**/ShoppingCartStep{CheckoutInit,UserData,Shop,PickupData,PickupTime,Completed}-gt2.vue',
);

function screen(name: string): Component {
  const load = Object.entries(files).find(([path]) => path.endsWith(`/ShoppingCartStep${name}-gt2.vue`))?.[1];
  return partOnDemand(async () => {
    if (!load) throw new Error(`There is no screen for the checkout step ${name}.`);
    return (await load()).default;
  });
}

/** With the first step, so that neither a lost connection nor a deployment keeps anybody between two. */
export const loadCheckoutSteps = (): Promise<unknown> => Promise.allSettled(Object.values(files).map((load) => load()));

const { deliveryChosen } = brandRulesOf(appconfig.tenantId).pickup;

const steps: readonly CheckoutStep[] = [
  { name: 'stepCheckoutInit', component: screen('CheckoutInit'), showInStepper: false },
  { name: 'stepUserData', component: screen('UserData'), showInStepper: true },
  { name: 'stepShop', component: screen('Shop'), showInStepper: true },
  {
    name: 'stepPickupData',
    component: screen(deliveryChosen === 'withPickupTime' ? 'PickupData' : 'PickupTime'),
    showInStepper: true,
  },
  { name: 'stepCompleted', component: screen('Completed'), showInStepper: false },
];

/** Who has chosen the shop of the visit isn't asked for one again. */
export const checkoutSteps = (hasChosenShop: boolean): CheckoutStep[] =>
  steps.filter(({ name }) => name !== 'stepShop' || !appconfig.tenantConfig.shopSelectionEnabled || !hasChosenShop);
