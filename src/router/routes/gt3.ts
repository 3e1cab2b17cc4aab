import type { Component } from 'vue';
import type { RouteRecordRaw } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import { handleIdpCallback } from '@/services/identity';
import { getStore } from '@/store';
import {
  askForUpdate,
  hasPendingOrder,
  updatePromptAndPendingGuard,
  updatePromptGuard,
  versionAndPendingGuard,
} from '../guards';
import type { Guard } from '../guards';
import { paramsAndExtras, screensOf } from '../screens';

const screen = screensOf(
  import.meta.glob([
    '@/components/**/{HomeWrapper-gt3,DevSupport-gt3,ShopPreSelectionWrapper-gt3,GlobalShopSelection-gt3,ShoppingCartStepDeliveryMethod-desktop-gt3}.vue',
    '@/components/**/{ProductCatalogWrapper-gt3,ProductCatalogDetails-gt3,ProductCatalogList-gt3,Checkout-gt3,ShoppingCartWizard-gt3,UserProfilePage-gt3}.vue',
    '@/components/**/{ShoppingCartUserData-gt3,ShoppingCartPickupTime-gt3,Payment-gt3,Payment-desktop-gt3,PendingOrderWrapper-gt3,UserDataPage-gt3}.vue',
    '@/components/**/{TableServingWithInactivityTimeout-gt3,SetMembership-gt3,SubscribeWrapper-gt3,InitializeSubscription-gt3}.vue',
    '@/components/**/{UserFeedback-gt3,UserFeedbackCompleted-gt3,TradingConditionsWrapper-gt3}.vue',
  ]),
);

const channel = appconfig.channelAlias();
const nothing: Component = { render: () => null };

/** Kiosk and desktop share this template, but not the way an order is paid and followed. */
const screenByChannel = (kiosk: () => Promise<Component>, desktop: () => Promise<Component>) =>
  channel === 'kiosk' ? kiosk : channel === 'desktopBrowser' ? desktop : nothing;

const homeGuard: Guard = async (to) => {
  await askForUpdate();
  if (!(await hasPendingOrder())) return true;
  if (channel !== 'kiosk' && channel !== 'desktopBrowser') return true;
  if (channel === 'desktopBrowser') await finishSignIn(to);
  return '/pending-order';
};

/** A customer may come back from signing in while an order is pending: the answer in the address must not be lost. */
async function finishSignIn(to: Parameters<Guard>[0]): Promise<void> {
  const store = await getStore();
  const { serverData, signUpData } = store.getters;
  if (!serverData.idpService) return;
  const ignore = () => undefined;
  // Without a router, since this guard itself decides where the customer goes.
  await handleIdpCallback(to, store, serverData.idpService, signUpData, undefined, ignore, ignore);
}

export const gt3Routes: RouteRecordRaw[] = [
  { path: '/', name: 'Home', component: screen('HomeWrapper-gt3'), beforeEnter: homeGuard },
  { path: '/devSupport', name: 'DevSupport-gt3', component: screen('DevSupport-gt3') },
  { path: '/shop-pre-selection', name: 'ShopPreSelectionWrapper', component: screen('ShopPreSelectionWrapper-gt3') },
  {
    path: '/shop-selection',
    name: 'shopSelection',
    component: screen('GlobalShopSelection-gt3'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/delivery-method',
    name: 'deliveryMethod',
    component: screen('ShoppingCartStepDeliveryMethod-desktop-gt3'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/category/:categoryId',
    name: 'productCatalog',
    component: screen('ProductCatalogWrapper-gt3'),
    beforeEnter: updatePromptAndPendingGuard,
    // By its own name the frame would open empty.
    redirect: ({ params }) => ({ name: 'defaultProductCatalog', params }),
    children: [
      {
        path: ':productId/configuration/:type/:productSelectionId',
        name: 'productDetailsConfiguration',
        component: screen('ProductCatalogDetails-gt3'),
        props: paramsAndExtras,
      },
      { path: '', name: 'defaultProductCatalog', component: screen('ProductCatalogList-gt3'), props: true },
    ],
  },
  {
    path: '/checkout',
    name: 'checkout',
    component: screenByChannel(screen('Checkout-gt3'), screen('ShoppingCartWizard-gt3')),
    beforeEnter: updatePromptGuard,
  },
  {
    path: '/user-profile',
    name: 'UserProfile',
    component: screen('UserProfilePage-gt3'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/contact-data',
    name: 'contactData',
    meta: { screenId: 'S4' },
    component: screen('ShoppingCartUserData-gt3'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/pickup-time',
    name: 'pickupTime',
    meta: { screenId: 'S6' },
    component: screen('ShoppingCartPickupTime-gt3'),
    beforeEnter: versionAndPendingGuard,
  },
  {
    path: '/payment/:action',
    name: 'Payment',
    component: screenByChannel(screen('Payment-gt3'), screen('Payment-desktop-gt3')),
  },
  {
    path: '/pending-order',
    name: 'PendingOrder',
    component: screenByChannel(screen('Checkout-gt3'), screen('PendingOrderWrapper-gt3')),
    beforeEnter: updatePromptGuard,
  },
  {
    path: '/pending-order-desktop',
    name: 'PendingOrder-desktop',
    meta: { name: 'PendingOrder' },
    component: screen('PendingOrderWrapper-gt3'),
  },
  { path: '/user-data', name: 'UserData', component: screen('UserDataPage-gt3'), beforeEnter: versionAndPendingGuard },
  { path: '/table-serving', name: 'tableServing', component: screen('TableServingWithInactivityTimeout-gt3') },
  { path: '/subscribe/:membership', name: 'SetMembership', component: screen('SetMembership-gt3') },
  { path: '/check-email', name: 'CheckEmail', component: screen('SubscribeWrapper-gt3') },
  { path: '/sign-up', name: 'signUpForm', component: screen('SubscribeWrapper-gt3') },
  { path: '/subscription-finished', name: 'SubscriptionFinished', component: screen('SubscribeWrapper-gt3') },
  { path: '/initialize-subscription', name: 'InitializeSubscription', component: screen('InitializeSubscription-gt3') },
  { path: '/feedback', name: 'feedback', component: screen('UserFeedback-gt3') },
  { path: '/feedback-completed', name: 'feedbackCompleted', component: screen('UserFeedbackCompleted-gt3') },
  { path: '/terms-conditions', name: 'TradingConditions', component: screen('TradingConditionsWrapper-gt3') },
];
