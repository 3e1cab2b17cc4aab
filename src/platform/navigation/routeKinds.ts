import type { RouteName } from './routeNames';

/** The sign-in pages of the back office. */
const adminPublicRoutes: readonly RouteName[] = ['adminLogin', 'adminADLogin'];

const backOffice = /^(admin|print|enriched|productCounter|productMonitoring|orderMonitoring)/;
/** A page of the back office is one by its name, so that none is left open by mistake. */
export const isAdminRoute = (name: string): boolean => backOffice.test(name);
/** Those that need a signed-in admin. */
export const isPrivateAdminRoute = (name: string): boolean =>
  isAdminRoute(name) && !(adminPublicRoutes as readonly string[]).includes(name);

/** Test and developer pages that stay closed in production. */
export const productionForbiddenRoutes: readonly RouteName[] = [
  'adminPrototypeNorvaneOrder',
  'adminPrototypePayments',
  'adminDevSupport',
  'DeveloperSupport',
];

/** The routes on which a template shows neither its menu nor its toolbar. */
const hideMenuRoutes: Record<string, { ignoreCase?: boolean; routes: readonly (RouteName | 'pageNotFound')[] }> = {
  defaultGlobalTemplate: { routes: ['invoices', 'catalogPagePreview'] },
  gt2: {
    routes: [
      'pageNotFound',
      'Home',
      'LoginLandingPage-gt2',
      'DevSupport-gt2',
      'checkoutStep',
      'checkoutCart',
      'pendingOrder',
      'pendingOrderReceipt',
      'payment',
      'shopSelection',
      'Profile',
      'userProfile',
      'GamePage',
      'Map-gt2',
      'deliveryMethod',
      'userData',
      'obsoleteVersion',
      'tableServing',
      'CheckEmail',
      'SignUp',
      'SubscriptionFinished',
      'SubscriptionPlans',
      'SubscriptionPlanPause',
      'SubscriptionPlanCancel',
      'AcceptSubscriptionTerms',
      'SubscriptionTerms',
      'TradingConditions',
      'feedback',
      'feedbackCompleted',
      'InitializeSubscription',
    ],
  },
  gt3: {
    ignoreCase: true,
    routes: [
      'Home',
      'DevSupport-gt3',
      'Checkout',
      'Payment',
      'tableServing',
      'shopSelection',
      'deliveryMethod',
      'ContactData',
      'PickupTime',
      'PendingOrder',
      'UserProfile',
      'UserData',
      'PaymentDesktop',
      'CheckEmail',
      'signUpForm',
      'SubscriptionFinished',
      'InitializeSubscription',
      'SetMembership',
      'TradingConditions',
    ],
  },
  gtDemo: {
    ignoreCase: true,
    routes: ['Home', 'checkoutCart', 'Payment', 'userProfile', 'DevSupport-gtDemo'],
  },
};

export function isHideMenuRoute(name: string | undefined, template: string): boolean {
  const hidden = hideMenuRoutes[template];
  if (!name || !hidden) return false;
  if (!hidden.ignoreCase) return hidden.routes.some((route) => route === name);
  return hidden.routes.some((route) => route.toLowerCase() === name.toLowerCase());
}
