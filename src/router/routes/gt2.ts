import type { RouteRecordRaw } from 'vue-router';
import { getStore } from '@/store';
import { hasPendingOrder, pendingOrderPageGuard, versionAndPendingGuard } from '../guards';
import type { Guard } from '../guards';
import { screensOf } from '../screens';

const screen = screensOf(
  import.meta.glob([
    '@/components/**/{HomeWrapper-gt2,VersionUpdatePage-gt2,DevSupport-gt2,Map-gt2,GamePage-gt2,ProductCatalogWrapper-gt2}.vue',
    '@/components/**/{ShoppingCartStepDeliveryMethod-gt2,ShoppingCartWrapper-gt2,Payment-gt2,PendingOrderWrapper-gt2,GlobalShopSelection-gt2}.vue',
    '@/components/**/{UserProfilePage-gt2,SignUp-gt2,SubscriptionFinished-gt2,ProfilePage-gt2,UserDataPage-gt2,TableServing-gt2,CheckEmail-gt2}.vue',
    '@/components/**/{UserFeedback-gt2,UserFeedbackCompleted-gt2,InitializeSubscription-gt2,SubscriptionPlansWrapper-gt2,AcceptSubscriptionTerms-gt2}.vue',
    '@/components/**/{TradingConditionsTid6-gt2,SubscriptionPlanPause-gt2,SubscriptionPlanCancel-gt2}.vue',
  ]),
);

/** Coming back from the payment provider, the customer must see the catalog as it is now. */
const recomputeCatalog: Guard = async () => (await getStore()).commit('RECOMPUTE_PRODUCT_CATALOG_CACHE', true);

/** A customer may come back from signing in while an order is pending: the answer in the address must not be lost. */
const finishSignIn: Guard = async (to) => {
  if (!to.query['code'] || !(await hasPendingOrder())) return true;
  const store = await getStore();
  const { serverData, signUpData } = store.getters;
  const { handleIdpCallback } = await import('@/services/identity');
  // Without a router: the guard after this one decides where the customer goes.
  if (serverData.idpService) await handleIdpCallback(to, store, serverData.idpService, signUpData, undefined);
  return true;
};

// Guarded are the pages on the road to an order; account, legal and developer pages open at any time.
export const gt2Routes: RouteRecordRaw[] = [
  {
    path: '/',
    name: 'Home',
    component: screen('HomeWrapper-gt2'),
    beforeEnter: [finishSignIn, versionAndPendingGuard],
  },
  { path: '/obsolete-version', name: 'obsoleteVersion', component: screen('VersionUpdatePage-gt2') },
  { path: '/devSupport', name: 'DevSupport-gt2', component: screen('DevSupport-gt2') },
  { path: '/map', name: 'Map-gt2', component: screen('Map-gt2') },
  { path: '/game', name: 'GamePage', component: screen('GamePage-gt2') },
  {
    path: '/category/:categoryId',
    name: 'productCatalog',
    component: screen('ProductCatalogWrapper-gt2'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/delivery-method',
    name: 'deliveryMethod',
    component: screen('ShoppingCartStepDeliveryMethod-gt2'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/checkout',
    name: 'checkoutCart',
    component: screen('ShoppingCartWrapper-gt2'),
    beforeEnter: versionAndPendingGuard,
  },
  { path: '/payment/:action', name: 'payment', component: screen('Payment-gt2'), beforeEnter: recomputeCatalog },
  {
    path: '/pending-order',
    name: 'pendingOrder',
    component: screen('PendingOrderWrapper-gt2'),
    beforeEnter: pendingOrderPageGuard,
  },
  {
    path: '/shop-selection',
    name: 'shopSelection',
    component: screen('GlobalShopSelection-gt2'),
    beforeEnter: versionAndPendingGuard,
  },
  { path: '/user-profile', name: 'userProfile', component: screen('UserProfilePage-gt2') },
  { path: '/sign-up', name: 'SignUp', component: screen('SignUp-gt2'), beforeEnter: versionAndPendingGuard },
  { path: '/subscription-finished', name: 'SubscriptionFinished', component: screen('SubscriptionFinished-gt2') },
  { path: '/profile', name: 'Profile', component: screen('ProfilePage-gt2') },
  { path: '/user-data', name: 'userData', component: screen('UserDataPage-gt2') },
  { path: '/table-serving', name: 'tableServing', component: screen('TableServing-gt2') },
  { path: '/check-email', name: 'CheckEmail', component: screen('CheckEmail-gt2') },
  { path: '/feedback', name: 'feedback', component: screen('UserFeedback-gt2') },
  { path: '/feedback-completed', name: 'feedbackCompleted', component: screen('UserFeedbackCompleted-gt2') },
  { path: '/initialize-subscription', name: 'InitializeSubscription', component: screen('InitializeSubscription-gt2') },
  {
    path: '/subscribe/:membership',
    name: 'SetMembership',
    component: screen('SubscriptionPlansWrapper-gt2'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/subscription-plans',
    name: 'SubscriptionPlans',
    component: screen('SubscriptionPlansWrapper-gt2'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/accept-subscription-terms',
    name: 'AcceptSubscriptionTerms',
    component: screen('AcceptSubscriptionTerms-gt2'),
  },
  { path: '/terms-conditions', name: 'TradingConditions', component: screen('TradingConditionsTid6-gt2') },
  { path: '/subscription-plan-pause', name: 'SubscriptionPlanPause', component: screen('SubscriptionPlanPause-gt2') },
  {
    path: '/subscription-plan-cancel',
    name: 'SubscriptionPlanCancel',
    component: screen('SubscriptionPlanCancel-gt2'),
  },
];
