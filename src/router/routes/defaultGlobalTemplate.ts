/*
 * Maps the shop's addresses to pages that load on first visit, and works out which category an
 * address stands for. The catalog has two routes, '/category/:categoryId?' and a catch-all, and
 * both carry categoryGuard in meta.guard. An id whose category has an alias is redirected to the
 * alias address. An address without an id is looked up, and the id found is written into the
 * route, so the catalog can read params.categoryId on both routes.
 */
import type { RouteMeta } from 'vue-router';
import { addressOfAlias, categoryAtAddress } from '@/services/utils/categoryAddress';
import { load404Page } from '@/services/utils/pages';
import { getStore } from '@/store';
import { isTooOld, versionGuard } from '../guards';
import { routeTable } from '../routeTable';

/** Categories may have an address of their own, so any address that no other route takes may be one. */
const categoryGuard: RouteMeta['guard'] = async (to) => {
  const tooOld = await isTooOld();
  // Without a product catalog the list is empty, so an id then passes unchanged.
  const categories = (await getStore()).getters.productCatalog?.categories ?? [];
  const id = to.params['categoryId'];
  if (id) {
    // The parameter is text, so extId is compared as text: 7 matches '7' but not '07'. For
    // '/category/7?size=L#top' the slice drops the 11 characters of the path, and '?size=L#top'
    // goes on behind the alias address.
    const alias = categories.find(({ extId }) => String(extId) === id)?.aliasPath;
    // A link may name a part of the page.
    if (alias) return addressOfAlias(alias) + to.fullPath.slice(to.path.length);
  } else {
    // Reached from the catch-all and from '/category' alone. The id goes into the params in place,
    // not by a redirect, so the address the customer opened stays as it is.
    const category = categoryAtAddress(categories, to.fullPath);
    if (category) to.params['categoryId'] = String(category.extId);
    else load404Page();
  }
  // The version counts last, so an alias redirect goes first; that starts a new navigation with
  // its own guards.
  return tooOld ? '/obsolete-version' : true;
};

const catalog = () =>
  import('@/components/ShopComponents/defaultGlobalTemplate/ProductCatalog/ProductCatalogWrapper.vue');

/**
 * The catch-all takes nothing from the other routes, since vue-router ranks paths by how specific
 * they are, not by their order here. Names must differ, so it is called 'productCatalog-alias' and
 * keeps the common name in meta.name.
 */
export const defaultGlobalTemplateRoutes = routeTable([
  {
    path: '/',
    name: 'Home',
    meta: { screenId: 'S0' },
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/ProductCatalog/HomeWrapper.vue'),
    beforeEnter: versionGuard,
  },
  {
    path: '/devSupport',
    name: 'DeveloperSupport',
    meta: { closedInProduction: true },
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/DevSupport/DeveloperSupport.vue'),
  },
  {
    path: '/obsolete-version',
    name: 'VersionUpdate',
    meta: { screenId: 'S11' },
    // Has no version guard: categoryGuard sends old versions here, and a guard doing the same on
    // this page would redirect without end.
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/VersionUpdate/VersionUpdatePage.vue'),
  },
  {
    path: '/handelsbetingelser',
    name: 'handelsbetingelser',
    component: () =>
      import('@/components/ShopComponents/defaultGlobalTemplate/Tenants/info/HandelsbetingelserWrapper.vue'),
  },
  {
    path: '/category/:categoryId?',
    name: 'productCatalog',
    meta: { screenId: 'S1', guard: categoryGuard },
    component: catalog,
  },
  {
    path: '/product/:productId',
    name: 'productDetails',
    meta: { screenId: 'S2' },
    // Going from '/product/1' to '/product/2' doesn't run beforeEnter again; vue-router calls it
    // on entering the route, not on a change of parameters.
    component: () =>
      import('@/components/ShopComponents/defaultGlobalTemplate/ProductDetails/ProductDetailsWrapper.vue'),
    beforeEnter: versionGuard,
  },
  {
    path: '/checkout',
    name: 'checkoutCart',
    meta: { screenId: 'S3' },
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/ShoppingCart/ShoppingCart.vue'),
  },
  {
    path: '/checkout/step/:stepNumber',
    name: 'checkoutStep',
    meta: { screenId: 'S4_S8' },
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/ShoppingCart/ShoppingCart.vue'),
  },
  {
    path: '/shops',
    name: 'shops',
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/Shops/ShopList.vue'),
  },
  {
    path: '/payment/:action',
    name: 'payment',
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/Payment/Payment.vue'),
  },
  {
    path: '/invoices/:invoiceId',
    name: 'invoices',
    meta: { hidesMenu: true },
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/Invoices/InvoicesWrapper.vue'),
  },
  {
    path: '/order-messages/:orderId',
    name: 'orderMessages',
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/OrderMessages/OrderMessagesWrapper.vue'),
  },
  {
    path: '/cookies/',
    // The frame has no name because its child with the empty path is the default page; the other
    // child's path is relative and becomes '/cookies/configuration'.
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/Cookies/CookiesWrapper.vue'),
    children: [
      {
        path: '',
        name: 'cookiesWrapper',
        component: () => import('@/components/ShopComponents/defaultGlobalTemplate/Cookies/CookiesDescription.vue'),
      },
      {
        path: 'configuration',
        name: 'cookiesConfiguration',
        component: () => import('@/components/ShopComponents/defaultGlobalTemplate/Cookies/CookiesConfiguration.vue'),
      },
    ],
  },
  {
    path: '/catalogPagePreview',
    name: 'catalogPagePreview',
    meta: { hidesMenu: true },
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/ProductCatalog/CatalogPagePreview.vue'),
  },
  {
    path: '/shop-selection',
    name: 'shopSelection',
    meta: { screenId: 'S9' },
    component: () => import('@/components/ShopComponents/defaultGlobalTemplate/Shops/ShopSelection.vue'),
  },
  {
    path: '/:address(.*)*',
    name: 'productCatalog-alias',
    meta: { name: 'productCatalog', screenId: 'S1', guard: categoryGuard },
    component: catalog,
  },
]);
