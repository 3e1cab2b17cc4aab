import { routeNames as names } from './routeNames';

/** The sign-in pages of the back office. */
export const adminPublicRoutes: readonly string[] = [names.adminLogin, names.adminADLogin];

const backOffice = /^(admin|print|enriched|productCounter|productMonitoring|orderMonitoring)/;
/** The back-office pages that need a signed-in admin: a page is one by its name, so that none is left open by mistake. */
export const adminPrivateRoutes: readonly string[] = /* @__PURE__ */ Object.values(names).filter(
  (name) => backOffice.test(name) && !adminPublicRoutes.includes(name),
);

/** Test and developer pages that stay closed in production. */
export const productionForbiddenRoutes: readonly string[] = [
  names.adminPrototypeNorvaneOrder,
  names.adminPrototypePayments,
  names.adminDevSupport,
  names.DeveloperSupport,
];

/** The routes on which a template shows neither its menu nor its toolbar. */
const hideMenuRoutes: Record<string, { ignoreCase?: boolean; routes: readonly string[] }> = {
  defaultGlobalTemplate: { routes: [names.invoices, names.catalogPagePreview] },
  gt2: {
    routes: [
      names.Home,
      names.loginLandingPage,
      names.DevSupport,
      names.checkoutStep,
      names.checkoutCart,
      names.pendingOrder,
      names.pendingOrderReceipt,
      names.payment,
      names.shopSelection,
      names.Profile,
      names.userProfile,
      names.GamePage,
      names.Map,
      names.DeliveryMethod,
      names.userData,
      names.obsoleteVersion,
      names.tableServing,
      names.CheckEmail,
      names.SignUp,
      names.SubscriptionFinished,
      names.SubscriptionPlans,
      names.SubscriptionPlanPause,
      names.SubscriptionPlanCancel,
      names.AcceptSubscriptionTerms,
      names.SubscriptionTerms,
      names.TradingConditions,
      names.feedback,
      names.feedbackCompleted,
      names.InitializeSubscription,
    ],
  },
  gt3: {
    ignoreCase: true,
    routes: [
      names.Home,
      names.DevSupportGt3,
      names.Checkout,
      names.Payment,
      names.tableServing,
      names.shopSelection,
      names.DeliveryMethod,
      names.ContactData,
      names.PickupTime,
      names.PendingOrder,
      names.UserProfile,
      names.UserData,
      names.PaymentDesktop,
      names.CheckEmail,
      names.SignUpForm,
      names.SubscriptionFinished,
      names.InitializeSubscription,
      names.SetMembership,
      names.TradingConditions,
    ],
  },
  gtDemo: {
    ignoreCase: true,
    routes: [names.Home, names.checkoutCart, names.Payment, names.userProfile, names.DevSupportDemo],
  },
};

export const isAdminRoute = (name: string): boolean =>
  adminPrivateRoutes.includes(name) || adminPublicRoutes.includes(name);

export function isHideMenuRoute(name: string | undefined, template: string): boolean {
  const hidden = hideMenuRoutes[template];
  if (!name || !hidden) return false;
  if (!hidden.ignoreCase) return hidden.routes.includes(name);
  return hidden.routes.some((route) => route.toLowerCase() === name.toLowerCase());
}
