/*
 * Builds the route table of the gtDemo pages, which load on first visit. Home, catalog, delivery,
 * checkout and shop selection share updatePromptAndPendingGuard, and the pending order's page has
 * its own variant. The developer, profile, payment and shop pre-selection pages open without an
 * entry guard. The catalog is a frame with two children, the list and a product's configuration,
 * which get their inputs from the address as props.
 */
import { updatePromptAndPendingGuard, updatePromptPendingOrderPageGuard } from '../guards';
import { paramsAndExtras } from '../screens';
import { routeTable } from '../routeTable';

/**
 * The table has no catch-all, so an address that fits none of these paths matches nothing in it.
 */
export const gtDemoRoutes = routeTable([
  {
    path: '/',
    name: 'Home',
    meta: { screenId: 'S0', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gtDemo/HomeWrapper-gtDemo.vue'),
    beforeEnter: updatePromptAndPendingGuard,
  },
  {
    path: '/devSupport',
    name: 'DevSupport-gtDemo',
    meta: { hidesMenu: true, closedInProduction: true },
    component: () => import('@/components/ShopComponents/gtDemo/DevSupport/DevSupport-gtDemo.vue'),
  },
  {
    path: '/map',
    name: 'Map-gtDemo',
    component: () => import('@/components/ShopComponents/gtDemo/DevSupport/Map-gtDemo.vue'),
  },
  {
    path: '/game',
    name: 'GamePage',
    meta: { screenId: 'S0' },
    component: () => import('@/components/ShopComponents/gtDemo/DevSupport/GamePage-gtDemo.vue'),
  },
  {
    path: '/shop-pre-selection',
    name: 'ShopPreSelectionWrapper',
    component: () => import('@/components/ShopComponents/gtDemo/ShopPreSelection/ShopPreSelectionWrapper-gtDemo.vue'),
  },
  {
    path: '/category/:categoryId',
    name: 'productCatalog',
    meta: { screenId: 'S1' },
    // Entering either child from outside runs this guard, because the frame is entered with it.
    // Moving between the children, or to another categoryId, doesn't run it again.
    component: () => import('@/components/ShopComponents/gtDemo/ProductCatalog/ProductCatalogWrapper-gtDemo.vue'),
    beforeEnter: updatePromptAndPendingGuard,
    // By its own name the frame would open empty.
    redirect: ({ params }) => ({ name: 'defaultProductCatalog', params }),
    children: [
      {
        path: ':productId/configuration/:type/:productSelectionId',
        name: 'productDetailsConfiguration',
        meta: { screenId: 'S2' },
        // Takes categoryId from the frame's path and the other three parameters from its own, plus
        // the extras, which win over a parameter of the same name.
        component: () => import('@/components/ShopComponents/gtDemo/ProductCatalog/ProductCatalogDetails-gtDemo.vue'),
        props: paramsAndExtras,
      },
      {
        path: '',
        name: 'defaultProductCatalog',
        meta: { screenId: 'S1' },
        // Its empty path makes it the page of '/category/5' itself, with categoryId '5' as a prop.
        component: () => import('@/components/ShopComponents/gtDemo/ProductCatalog/ProductCatalogList-gtDemo.vue'),
        props: true,
      },
    ],
  },
  {
    path: '/delivery-method',
    name: 'deliveryMethod',
    meta: { screenId: 'S7' },
    component: () =>
      import('@/components/ShopComponents/gtDemo/ShoppingCart/_steps/ShoppingCartStepDeliveryMethod-gtDemo.vue'),
    beforeEnter: updatePromptAndPendingGuard,
  },
  {
    path: '/checkout',
    name: 'checkoutCart',
    meta: { screenId: 'S3', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gtDemo/ShoppingCart/ShoppingCartWrapper-gtDemo.vue'),
    beforeEnter: updatePromptAndPendingGuard,
  },
  {
    path: '/payment/:action',
    name: 'payment',
    meta: { hidesMenu: true },
    // Has no entry guard, so a pending order doesn't keep the customer from the page; 'action' is
    // required and reaches it as text.
    component: () => import('@/components/ShopComponents/gtDemo/Payment-gtDemo.vue'),
  },
  {
    path: '/pending-order',
    name: 'pendingOrder',
    meta: { screenId: 'S5' },
    // Uses the variant made for this page: the guard of the other order pages could send a
    // customer with a pending order back to this same address.
    component: () => import('@/components/ShopComponents/gtDemo/PendingOrder/PendingOrderWrapper-gtDemo.vue'),
    beforeEnter: updatePromptPendingOrderPageGuard,
  },
  {
    path: '/shop-selection',
    name: 'shopSelection',
    meta: { screenId: 'S9' },
    component: () => import('@/components/ShopComponents/gtDemo/ShopSelection/GlobalShopSelection-gtDemo.vue'),
    beforeEnter: updatePromptAndPendingGuard,
  },
  {
    path: '/user-profile',
    name: 'userProfile',
    meta: { screenId: 'S0', hidesMenu: true },
    component: () => import('@/components/ShopComponents/gtDemo/UserProfilePage-gtDemo.vue'),
  },
  {
    path: '/profile',
    name: 'Profile',
    meta: { screenId: 'S0' },
    component: () => import('@/components/ShopComponents/gtDemo/ProfilePage-gtDemo.vue'),
  },
  {
    path: '/user-data',
    name: 'userData',
    meta: { screenId: 'S0' },
    // '/user-profile', '/profile' and '/user-data' are three pages with one screenId, 'S0', so
    // only the name or path tells them apart.
    component: () => import('@/components/ShopComponents/gtDemo/UserDataPage-gtDemo.vue'),
  },
]);
