import { subscriptionService } from '@/services/subscriptionService';
import type { SubscriptionPlan } from '@/services/subscriptionService';

/** The plan as the server sells it, if it does. */
export const findPlan = async (fullName: string): Promise<SubscriptionPlan | undefined> =>
  (await subscriptionService.listSubscriptionPlans()).find((one) => one.fullName === fullName);
