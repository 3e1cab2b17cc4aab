import type { RouteRecordRaw } from 'vue-router';
import { updatePromptAndPendingGuard, updatePromptPendingOrderPageGuard } from '../guards';
import { paramsAndExtras, screensOf } from '../screens';

const screen = screensOf(
  import.meta.glob([
    '@/components/**/{HomeWrapper-gtDemo,DevSupport-gtDemo,Map-gtDemo,GamePage-gtDemo,ShopPreSelectionWrapper-gtDemo}.vue',
    '@/components/**/{ProductCatalogWrapper-gtDemo,ProductCatalogDetails-gtDemo,ProductCatalogList-gtDemo,ShoppingCartStepDeliveryMethod-gtDemo}.vue',
    '@/components/**/{ShoppingCartWrapper-gtDemo,Payment-gtDemo,PendingOrderWrapper-gtDemo,GlobalShopSelection-gtDemo}.vue',
    '@/components/**/{UserProfilePage-gtDemo,ProfilePage-gtDemo,UserDataPage-gtDemo}.vue',
  ]),
);

export const gtDemoRoutes: RouteRecordRaw[] = [
  { path: '/', name: 'Home', component: screen('HomeWrapper-gtDemo'), beforeEnter: updatePromptAndPendingGuard },
  { path: '/devSupport', name: 'DevSupport-gtDemo', component: screen('DevSupport-gtDemo') },
  { path: '/map', name: 'Map-gtDemo', component: screen('Map-gtDemo') },
  { path: '/game', name: 'GamePage', component: screen('GamePage-gtDemo') },
  {
    path: '/shop-pre-selection',
    name: 'ShopPreSelectionWrapper',
    component: screen('ShopPreSelectionWrapper-gtDemo'),
  },
  {
    path: '/category/:categoryId',
    name: 'productCatalog',
    component: screen('ProductCatalogWrapper-gtDemo'),
    beforeEnter: updatePromptAndPendingGuard,
    // By its own name the frame would open empty.
    redirect: ({ params }) => ({ name: 'defaultProductCatalog', params }),
    children: [
      {
        path: ':productId/configuration/:type/:productSelectionId',
        name: 'productDetailsConfiguration',
        component: screen('ProductCatalogDetails-gtDemo'),
        props: paramsAndExtras,
      },
      { path: '', name: 'defaultProductCatalog', component: screen('ProductCatalogList-gtDemo'), props: true },
    ],
  },
  {
    path: '/delivery-method',
    name: 'deliveryMethod',
    component: screen('ShoppingCartStepDeliveryMethod-gtDemo'),
    beforeEnter: updatePromptAndPendingGuard,
  },
  {
    path: '/checkout',
    name: 'checkoutCart',
    component: screen('ShoppingCartWrapper-gtDemo'),
    beforeEnter: updatePromptAndPendingGuard,
  },
  { path: '/payment/:action', name: 'payment', component: screen('Payment-gtDemo') },
  {
    path: '/pending-order',
    name: 'pendingOrder',
    component: screen('PendingOrderWrapper-gtDemo'),
    beforeEnter: updatePromptPendingOrderPageGuard,
  },
  {
    path: '/shop-selection',
    name: 'shopSelection',
    component: screen('GlobalShopSelection-gtDemo'),
    beforeEnter: updatePromptAndPendingGuard,
  },
  { path: '/user-profile', name: 'userProfile', component: screen('UserProfilePage-gtDemo') },
  { path: '/profile', name: 'Profile', component: screen('ProfilePage-gtDemo') },
  { path: '/user-data', name: 'userData', component: screen('UserDataPage-gtDemo') },
];
