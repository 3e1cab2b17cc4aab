import { subscriptionService } from '@/services/subscriptionService';
import type { SubscriptionPlan } from '@/services/subscriptionService';

/** The plan as the server sells it. */
export async function findPlan(fullName: string): Promise<SubscriptionPlan> {
  const plan = (await subscriptionService.listSubscriptionPlans()).find((one) => one.fullName === fullName);
  if (!plan) throw new Error(`The server has no plan "${fullName}".`);
  return plan;
}
