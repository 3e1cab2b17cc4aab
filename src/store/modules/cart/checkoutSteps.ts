import { appconfig } from '@/config/appconfig';
import type { CartData, CheckoutStepEntry, ShownStep } from '../../contracts/cart';
import { storedShop } from './basket';

/** Whether a step may be left forwards. */
const guards: Record<string, (basket: CartData) => boolean> = {
  stepCheckoutInit: ({ productSelections }) => productSelections.length > 0,
  stepUserDataWrapper: (basket) =>
    basket.cartUserDataSubmitted && (Boolean(basket.cartSmsVerified) || !needsSmsCheck(basket)),
  stepShop: ({ shopData }) => shopData.submitted,
  stepPickupData: ({ pickupData }) => pickupData.submitted,
  stepFinishWrapper: () => true,
  stepConfirm: () => true,
};

/** Steps that were passed with an order which another tab has closed since count for nothing. */
export const currentStep = ({ checkoutStep, closedOrders, orderSent, stepsAfterOrders }: CartData): number =>
  orderSent || closedOrders === stepsAfterOrders ? checkoutStep : 0;

export function leaveStep(basket: CartData, step: string): void {
  if (!stepIn(guards, step)(basket)) return;
  if (step === 'stepShop' && !basket.shopData.offersHeatableFood) basket.mustBeHeated = false;
  basket.checkoutStep = currentStep(basket) + 1;
  basket.stepsAfterOrders = basket.closedOrders;
}

const forgetUserData = (basket: CartData): void => void (basket.cartUserDataSubmitted = false);
const forgetShop = (basket: CartData): void =>
  void (basket.shopData = storedShop({ ...basket.shopData, submitted: false }));
const forgetPickup = (basket: CartData): void => void (basket.pickupData.submitted = false);

/** What has to be submitted again once the customer is back at a step. */
const returns: Record<string, (basket: CartData) => void> = {
  stepCheckoutInit: () => undefined,
  stepUserData: forgetUserData,
  stepUserDataWrapper: forgetUserData,
  stepShop: forgetShop,
  stepPickupData: forgetPickup,
  stepFinishWrapper: () => undefined,
};

export function returnToStep(basket: CartData, step: string): void {
  stepIn(returns, step)(basket);
  basket.checkoutStep--;
}

export function restartCheckout(basket: CartData): void {
  forgetUserData(basket);
  forgetShop(basket);
  forgetPickup(basket);
  basket.checkoutStep = 0;
  basket.stepsAfterOrders = basket.closedOrders;
  basket.orderSent = basket.orderIsPrepaid = false;
}

/** The order is sent, whatever this tab had still to ask: the last questions lead on to the thanks. */
export function completeCheckout(basket: CartData): void {
  basket.orderSent = true;
  basket.checkoutStep = checkoutSteps().findIndex(({ name }) => name === 'stepFinishWrapper');
}

function stepIn<Handler>(table: Record<string, Handler>, step: string): Handler {
  if (!Object.hasOwn(table, step)) throw new Error(`Unknown checkout step: ${step}`);
  return table[step]!;
}

/** Selections as a rule carry no price; such a basket stays below the limit. */
function needsSmsCheck({ productSelections }: CartData): boolean {
  const { vat, smsVerificationLimit } = appconfig.tenantConfig;
  const total = (productSelections as { quantity?: number; price?: number }[]).reduce(
    (sum, { quantity, price }) => sum + quantity! * price!,
    0,
  );
  return total * (1 + vat / 100) >= smsVerificationLimit;
}

const shown = (name: ShownStep): CheckoutStepEntry => ({ name, showInStepper: true });

/** Tenant 3's customers choose the shop first: what they may order depends on it. */
export function checkoutSteps(): CheckoutStepEntry[] {
  const { shopSelectionEnabled, tenantId } = appconfig.tenantConfig;
  const steps: CheckoutStepEntry[] = [
    { name: 'stepCheckoutInit', showInStepper: false },
    shown('stepUserDataWrapper'),
    shown('stepPickupData'),
    shown('stepFinishWrapper'),
    { name: 'stepCompleted', showInStepper: false },
  ];
  if (!shopSelectionEnabled) steps.splice(tenantId === 3 ? 1 : 2, 0, shown('stepShop'));
  return steps;
}
