/*
 * Builds the gt3 route table for a kiosk, a desktop browser and other channels. The channel is
 * read once, and while the table is built it settles the components of '/checkout',
 * '/payment/:action' and '/pending-order' and the guard of the last. homeGuard uses it again on
 * entering '/': it may send a paying kiosk to '/checkout', asks for an update, and leads a pending
 * order to '/pending-order', on the desktop after finishSignIn. Several other pages have a
 * ready-made guard for updates, versions or pending orders.
 */
import type { Component } from 'vue';
import { appconfig } from '@/config/appconfig';
import { handleIdpCallback } from '@/services/identity';
import { getStore } from '@/store';
import { isPayingAtTerminal } from '@/store/tenants/terminalPayment';
import {
  askForUpdate,
  hasPendingOrder,
  updatePromptAndPendingGuard,
  updatePromptGuard,
  updatePromptPendingOrderPageGuard,
  versionAndPendingGuard,
} from '../guards';
import type { Guard } from '../guards';
import { paramsAndExtras } from '../screens';
import { routeTable } from '../routeTable';

/**
 * Must stand above the table, because screenByChannel and the guard of '/pending-order' read it
 * while the table is built. The choice then holds until the app is loaded again. A channel other
 * than 'kiosk' and 'desktopBrowser' gets the component that renders nothing.
 */
const channel = appconfig.channelAlias();
const nothing: Component = { render: () => null };

/** Kiosk and desktop share this template, but not the way an order is paid and followed. */
const screenByChannel = (kiosk: () => Promise<Component>, desktop: () => Promise<Component>) =>
  channel === 'kiosk' ? kiosk : channel === 'desktopBrowser' ? desktop : nothing;

/**
 * The first rule that applies ends the guard. On the app's first navigation vue-router has no
 * route to come from, so from.matched is empty; a kiosk that is taking a payment then goes back to
 * '/checkout'. A later return to '/' comes from a matched route and skips this rule.
 */
const homeGuard: Guard = async (to, from) => {
  // The kiosk's host begins with its start address, also while a guest is paying.
  if (channel === 'kiosk' && !from.matched.length && isPayingAtTerminal()) return '/checkout';
  // Comes after the kiosk's rule, so a guest who is paying isn't interrupted by the question. The
  // result isn't used: whatever the answer, the guard goes on to the pending order.
  await askForUpdate();
  if (!(await hasPendingOrder())) return true;
  // Other channels stay on Home even with a pending order, since '/pending-order' has only the
  // empty component for them.
  if (channel !== 'kiosk' && channel !== 'desktopBrowser') return true;
  // Must be awaited before the return below: '/pending-order' is a bare path, so the redirect
  // drops the query of '/?code=abc'. A kiosk skips this step.
  if (channel === 'desktopBrowser') await finishSignIn(to);
  return '/pending-order';
};

/** A customer may come back from signing in while an order is pending: the answer in the address must not be lost. */
async function finishSignIn(to: Parameters<Guard>[0]): Promise<void> {
  // Works by its effects and returns nothing, so homeGuard redirects in the same way when there is
  // no idpService and the function ends early.
  const store = await getStore();
  const { serverData, signUpData } = store.getters;
  if (!serverData.idpService) return;
  // Stands in for both of the last two arguments, so whatever handleIdpCallback calls through them
  // has no effect on this navigation.
  const ignore = () => undefined;
  // Without a router, since this guard itself decides where the customer goes.
  await handleIdpCallback(to, store, serverData.idpService, signUpData, undefined, ignore, ignore);
}

/**
 * The calls of screenByChannel run here, once, and leave a loader or the empty component in the
 * route. The loader itself runs on the first visit, so a kiosk doesn't fetch the desktop's pages
 * for these addresses.
 */
export const gt3Routes = routeTable([
  {
    path: '/',
    name: 'Home',
    meta: { screenId: 'S0', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/Home/HomeWrapper-gt3.vue'),
    beforeEnter: homeGuard,
  },
  {
    path: '/devSupport',
    name: 'DevSupport-gt3',
    meta: { hidesMenu: true, closedInProduction: true },
    component: () => import('@/components/ShopComponents/gt3/DevSupport/DevSupport-gt3.vue'),
  },
  {
    path: '/shop-pre-selection',
    name: 'ShopPreSelectionWrapper',
    component: () => import('@/components/ShopComponents/gt3/ShopPreSelection/ShopPreSelectionWrapper-gt3.vue'),
  },
  {
    path: '/shop-selection',
    name: 'shopSelection',
    meta: { screenId: 'S9', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/ShopSelection/GlobalShopSelection-gt3.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/delivery-method',
    name: 'deliveryMethod',
    meta: { screenId: 'S7', hidesMenu: true },
    component: () =>
      import('@/components/ShopComponents/gt3/ShoppingCart/_steps/ShoppingCartStepDeliveryMethod-desktop-gt3.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/category/:categoryId',
    name: 'productCatalog',
    meta: { screenId: 'S1' },
    // The guard stands on the frame and so covers both children. It runs on entering from outside;
    // going from the list to a product's configuration stays within the frame and doesn't run it
    // again.
    component: () => import('@/components/ShopComponents/gt3/ProductCatalog/ProductCatalogWrapper-gt3.vue'),
    beforeEnter: updatePromptAndPendingGuard,
    // By its own name the frame would open empty.
    redirect: ({ params }) => ({ name: 'defaultProductCatalog', params }),
    children: [
      {
        path: ':productId/configuration/:type/:productSelectionId',
        name: 'productDetailsConfiguration',
        meta: { screenId: 'S2' },
        // '/category/5/77/configuration/a/3' gives categoryId '5', productId '77', type 'a' and
        // productSelectionId '3' as props. paramsAndExtras spreads the extras last, so an extra of
        // the same name replaces a parameter. The 'S2' here overrides the frame's 'S1', as
        // vue-router merges meta from parent to child.
        component: () => import('@/components/ShopComponents/gt3/ProductCatalog/ProductCatalogDetails-gt3.vue'),
        props: paramsAndExtras,
      },
      {
        path: '',
        name: 'defaultProductCatalog',
        meta: { screenId: 'S1' },
        // With true the list gets the parameters alone, here categoryId, and none of the extras.
        component: () => import('@/components/ShopComponents/gt3/ProductCatalog/ProductCatalogList-gt3.vue'),
        props: true,
      },
    ],
  },
  {
    path: '/checkout',
    name: 'checkout',
    meta: { hidesMenu: true },
    component: screenByChannel(
      () => import('@/components/ShopComponents/gt3/PaymentFlows/Checkout-gt3.vue'),
      () => import('@/components/ShopComponents/gt3/ShoppingCart/ShoppingCartWizard-gt3.vue'),
    ),
    beforeEnter: updatePromptGuard,
  },
  {
    path: '/user-profile',
    name: 'UserProfile',
    meta: { screenId: 'S0c', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/Profile/UserProfilePage-gt3.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/contact-data',
    name: 'contactData',
    meta: { screenId: 'S4', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/ShoppingCart/_steps/ShoppingCartUserData-gt3.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/pickup-time',
    name: 'pickupTime',
    meta: { screenId: 'S6', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/ShoppingCart/_steps/ShoppingCartPickupTime-gt3.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/payment/:action',
    name: 'Payment',
    meta: { hidesMenu: true },
    component: screenByChannel(
      () => import('@/components/ShopComponents/gt3/PaymentFlows/Payment-gt3.vue'),
      () => import('@/components/ShopComponents/gt3/PaymentFlows/Payment-desktop-gt3.vue'),
    ),
  },
  {
    path: '/pending-order',
    name: 'PendingOrder',
    meta: { screenId: 'S10', hidesMenu: true },
    component: screenByChannel(
      () => import('@/components/ShopComponents/gt3/PaymentFlows/Checkout-gt3.vue'),
      () => import('@/components/ShopComponents/gt3/PendingOrder/PendingOrderWrapper-gt3.vue'),
    ),
    // A kiosk comes here also to pay.
    beforeEnter: channel === 'kiosk' ? updatePromptGuard : updatePromptPendingOrderPageGuard,
  },
  {
    path: '/pending-order-desktop',
    name: 'PendingOrder-desktop',
    meta: { name: 'PendingOrder', screenId: 'S10', hidesMenu: true },
    // Shows the desktop's page whatever the channel is. Two routes can't share a name in
    // vue-router, so the common 'PendingOrder' is given in meta.name.
    component: () => import('@/components/ShopComponents/gt3/PendingOrder/PendingOrderWrapper-gt3.vue'),
  },
  {
    path: '/user-data',
    name: 'UserData',
    meta: { screenId: 'S0c', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/Profile/UserDataPage-gt3.vue'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/table-serving',
    name: 'tableServing',
    meta: { screenId: 'S13', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/ShoppingCart/TableServingWithInactivityTimeout-gt3.vue'),
  },
  {
    path: '/subscribe/:membership',
    name: 'SetMembership',
    meta: { screenId: 'S19', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/Membership/SetMembership-gt3.vue'),
  },
  {
    path: '/check-email',
    name: 'CheckEmail',
    meta: { screenId: 'S15', hidesMenu: true },
    // SubscribeWrapper also serves '/sign-up' and '/subscription-finished', so it must tell by the
    // route which step to show. Between these addresses Vue can keep the same instance, and then
    // setup doesn't run again.
    component: () => import('@/components/ShopComponents/gt3/Membership/SubscribeWrapper-gt3.vue'),
  },
  {
    path: '/sign-up',
    name: 'signUpForm',
    meta: { screenId: 'S16', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/Membership/SubscribeWrapper-gt3.vue'),
  },
  {
    path: '/subscription-finished',
    name: 'SubscriptionFinished',
    meta: { screenId: 'S17', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/Membership/SubscribeWrapper-gt3.vue'),
  },
  {
    path: '/initialize-subscription',
    name: 'InitializeSubscription',
    meta: { screenId: 'S19', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/Membership/InitializeSubscription-gt3.vue'),
  },
  {
    path: '/feedback',
    name: 'feedback',
    meta: { screenId: 'S22' },
    component: () => import('@/components/ShopComponents/gt3/Feedback/UserFeedback-gt3.vue'),
  },
  {
    path: '/feedback-completed',
    name: 'feedbackCompleted',
    meta: { screenId: 'S22' },
    component: () => import('@/components/ShopComponents/gt3/Feedback/UserFeedbackCompleted-gt3.vue'),
  },
  {
    path: '/terms-conditions',
    name: 'TradingConditions',
    meta: { screenId: 'S20', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gt3/Tenants/TradingConditionsWrapper-gt3.vue'),
  },
]);
