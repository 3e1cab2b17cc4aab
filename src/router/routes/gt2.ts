/*
 * Builds the route table of the gt2 pages, which load on first visit, and the guards that run
 * before some of them. Home runs two in turn: finishSignIn takes in the answer of a sign-in if an
 * order is pending, then versionAndPendingGuard decides whether the page opens. Catalog, delivery,
 * checkout, shop selection, sign-up and two of the subscription pages have that second guard
 * alone. Payment has the catalog recomputed instead, and the pending order's page has a guard of
 * its own.
 */
import { getStore } from '@/store';
import { hasPendingOrder, pendingOrderPageGuard, versionAndPendingGuard } from '../guards';
import type { Guard } from '../guards';
import { routeTable } from '../routeTable';

/** Coming back from the payment provider, the customer must see the catalog as it is now. */
const recomputeCatalog: Guard = async () => (await getStore()).commit('RECOMPUTE_PRODUCT_CATALOG_CACHE', true);

/** A customer may come back from signing in while an order is pending: the answer in the address must not be lost. */
const finishSignIn: Guard = async (to) => {
  // The cheap test comes first: on a plain visit to '/' there is no code, and hasPendingOrder
  // isn't called. With '/?code=abc' but no pending order the answer is left untouched in the
  // address, and the guard lets the customer through.
  if (!to.query['code'] || !(await hasPendingOrder())) return true;
  const store = await getStore();
  const { serverData, signUpData } = store.getters;
  // Imported here and not at the top, so the identity code loads only for a sign-in that meets a
  // pending order. Without an idpService nothing is done with the answer.
  const { handleIdpCallback } = await import('@/services/identity');
  // Without a router: the guard after this one decides where the customer goes.
  if (serverData.idpService) await handleIdpCallback(to, store, serverData.idpService, signUpData, undefined);
  // This guard gives way on each path and never redirects. The sign-in is awaited above, so it has
  // ended before the next guard may lead the customer off this address, and the code with it.
  return true;
};

// Guarded are the pages on the road to an order; account, legal and developer pages open at any time.
export const gt2Routes = routeTable([
  {
    path: '/',
    name: 'Home',
    meta: { screenId: 'S0', hidesMenu: true },
    // The order of the two guards matters, since vue-router runs them one after the other and
    // stops at a redirect. With versionAndPendingGuard first, a customer sent away would lose the
    // code before finishSignIn had read it.
    component: () => import('@/components/ShopComponents/gt2/Home/HomeWrapper-gt2.vue'),
    beforeEnter: [finishSignIn, versionAndPendingGuard],
  },
  {
    path: '/obsolete-version',
    name: 'obsoleteVersion',
    meta: { screenId: 'S9', hidesMenu: true },
    // Opens without a version check, as it has to open for the very versions that such a check
    // turns away.
    component: () => import('@/components/ShopComponents/gt2/VersionUpdate/VersionUpdatePage-gt2.vue'),
  },
  {
    path: '/devSupport',
    name: 'DevSupport-gt2',
    meta: { screenId: 'S0', hidesMenu: true, closedInProduction: true },
    component: () => import('@/components/ShopComponents/gt2/DevSupport/DevSupport-gt2.vue'),
  },
  {
    path: '/map',
    name: 'Map-gt2',
    meta: { screenId: 'S0', hidesMenu: true },
    // A screenId doesn't identify a route: 'S0' is shared by Home, the developer pages and the
    // profile pages, and 'S9' by '/obsolete-version' and '/shop-selection'. The route's name is
    // what tells them apart.
    component: () => import('@/components/ShopComponents/gt2/DevSupport/Map-gt2.vue'),
  },
  {
    path: '/game',
    name: 'GamePage',
    meta: { screenId: 'S0', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Home/GamePage-gt2.vue'),
  },
  {
    path: '/category/:categoryId',
    name: 'productCatalog',
    meta: { screenId: 'S1' },
    // The categoryId is required, so '/category' alone doesn't match this route. Changing from one
    // category to another keeps the route, and vue-router then doesn't run versionAndPendingGuard
    // again.
    component: () => import('@/components/ShopComponents/gt2/ProductCatalog/ProductCatalogWrapper-gt2.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/delivery-method',
    name: 'deliveryMethod',
    meta: { screenId: 'S7', hidesMenu: true },
    component: () =>
      import('@/components/ShopComponents/gt2/ShoppingCart/_steps/ShoppingCartStepDeliveryMethod-gt2.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/checkout',
    name: 'checkoutCart',
    meta: { screenId: 'S3', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/ShoppingCart/ShoppingCartWrapper-gt2.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/payment/:action',
    name: 'payment',
    meta: { hidesMenu: true },
    // recomputeCatalog passes on what commit returns, which is undefined, and vue-router takes
    // that as leave to go on. The page opens only after the commit, so it doesn't start on the old
    // catalog.
    component: () => import('@/components/ShopComponents/gt2/ShoppingCart/Payment-gt2.vue'),
    beforeEnter: recomputeCatalog,
  },
  {
    path: '/pending-order',
    name: 'pendingOrder',
    meta: { screenId: 'S5', hidesMenu: true },
    // A pending order is the reason to be here, so the page can't have the guard that keeps such
    // customers from the others; that one could redirect the page to itself.
    component: () => import('@/components/ShopComponents/gt2/PendingOrder/PendingOrderWrapper-gt2.vue'),
    beforeEnter: pendingOrderPageGuard,
  },
  {
    path: '/shop-selection',
    name: 'shopSelection',
    meta: { screenId: 'S9', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/ShopSelection/GlobalShopSelection-gt2.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/user-profile',
    name: 'userProfile',
    meta: { screenId: 'S0', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Profile/UserProfilePage-gt2.vue'),
  },
  {
    path: '/sign-up',
    name: 'SignUp',
    meta: { screenId: 'S14', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Home/SignUp-gt2.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/subscription-finished',
    name: 'SubscriptionFinished',
    meta: { screenId: 'S17', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Membership/SubscriptionFinished-gt2.vue'),
  },
  {
    path: '/profile',
    name: 'Profile',
    meta: { screenId: 'S0', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Profile/ProfilePage-gt2.vue'),
  },
  {
    path: '/user-data',
    name: 'userData',
    meta: { screenId: 'S0', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Profile/UserDataPage-gt2.vue'),
  },
  {
    path: '/table-serving',
    name: 'tableServing',
    meta: { screenId: 'S13', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/ShoppingCart/TableServing-gt2.vue'),
  },
  {
    path: '/check-email',
    name: 'CheckEmail',
    meta: { screenId: 'S15', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Home/CheckEmail-gt2.vue'),
  },
  {
    path: '/feedback',
    name: 'feedback',
    meta: { screenId: 'S22', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Feedback/UserFeedback-gt2.vue'),
  },
  {
    path: '/feedback-completed',
    name: 'feedbackCompleted',
    meta: { screenId: 'S22', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Feedback/UserFeedbackCompleted-gt2.vue'),
  },
  {
    path: '/initialize-subscription',
    name: 'InitializeSubscription',
    meta: { screenId: 'S19', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Membership/InitializeSubscription-gt2.vue'),
  },
  {
    path: '/subscribe/:membership',
    name: 'SetMembership',
    meta: { screenId: 'S19' },
    // The same component serves '/subscription-plans'. Here '/subscribe/gold' gives it
    // params.membership 'gold', and there the parameter is absent, so it has to work with both.
    component: () => import('@/components/ShopComponents/gt2/Membership/SubscriptionPlansWrapper-gt2.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/subscription-plans',
    name: 'SubscriptionPlans',
    meta: { screenId: 'S18', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Membership/SubscriptionPlansWrapper-gt2.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/accept-subscription-terms',
    name: 'AcceptSubscriptionTerms',
    meta: { screenId: 'S20', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Membership/AcceptSubscriptionTerms-gt2.vue'),
  },
  {
    path: '/terms-conditions',
    name: 'TradingConditions',
    meta: { screenId: 'S20', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Tenants/TradingConditionsTid6-gt2.vue'),
  },
  {
    path: '/subscription-plan-pause',
    name: 'SubscriptionPlanPause',
    meta: { screenId: 'S21', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt2/Membership/SubscriptionPlanPause-gt2.vue'),
  },
  {
    path: '/subscription-plan-cancel',
    name: 'SubscriptionPlanCancel',
    meta: { screenId: 'S21', hidesMenu: true },
    // Pausing and cancelling share the screenId 'S21'; only path and name differ.
    component: () => import('@/components/ShopComponents/gt2/Membership/SubscriptionPlanCancel-gt2.vue'),
  },
]);
