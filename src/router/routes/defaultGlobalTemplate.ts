import type { RouteMeta, RouteRecordRaw } from 'vue-router';
import { addressOfAlias, categoryAtAddress } from '@/services/utils/categoryAddress';
import { load404Page } from '@/services/utils/pages';
import { getStore } from '@/store';
import { isTooOld, versionGuard } from '../guards';
import { screensOf } from '../screens';

const screen = screensOf(
  import.meta.glob([
    '@/components/ShopComponents/defaultGlobalTemplate/**/{HomeWrapper,VersionUpdatePage,HandelsbetingelserWrapper,ProductCatalogWrapper}.vue',
    '@/components/ShopComponents/defaultGlobalTemplate/**/{ProductDetailsWrapper,ShoppingCart,ShopList,Payment,OrderMessagesWrapper}.vue',
    '@/components/ShopComponents/defaultGlobalTemplate/**/{CookiesWrapper,CookiesDescription,CookiesConfiguration,CatalogPagePreview,ShopSelection}.vue',
    '@/components/**/{DeveloperSupport,InvoicesWrapper}.vue',
  ]),
);

/** Categories may have an address of their own, so any address that no other route takes may be one. */
const categoryGuard: RouteMeta['guard'] = async (to) => {
  const tooOld = await isTooOld();
  const categories = (await getStore()).getters.productCatalog?.categories ?? [];
  const id = to.params['categoryId'];
  if (id) {
    const alias = categories.find(({ extId }) => String(extId) === id)?.aliasPath;
    // A link may name a part of the page.
    if (alias) return addressOfAlias(alias) + to.fullPath.slice(to.path.length);
  } else {
    const category = categoryAtAddress(categories, to.fullPath);
    if (category) to.params['categoryId'] = String(category.extId);
    else load404Page();
  }
  return tooOld ? '/obsolete-version' : true;
};

const catalog = screen('ProductCatalogWrapper');

export const defaultGlobalTemplateRoutes: RouteRecordRaw[] = [
  { path: '/', name: 'Home', component: screen('HomeWrapper'), beforeEnter: versionGuard },
  { path: '/devSupport', name: 'DeveloperSupport', component: screen('DeveloperSupport') },
  { path: '/obsolete-version', name: 'VersionUpdate', component: screen('VersionUpdatePage') },
  { path: '/handelsbetingelser', name: 'handelsbetingelser', component: screen('HandelsbetingelserWrapper') },
  { path: '/category/:categoryId?', name: 'productCatalog', component: catalog, meta: { guard: categoryGuard } },
  {
    path: '/product/:productId',
    name: 'productDetails',
    component: screen('ProductDetailsWrapper'),
    beforeEnter: versionGuard,
  },
  { path: '/checkout', name: 'checkoutCart', component: screen('ShoppingCart') },
  { path: '/checkout/step/:stepNumber', name: 'checkoutStep', component: screen('ShoppingCart') },
  { path: '/shops', name: 'shops', component: screen('ShopList') },
  { path: '/payment/:action', name: 'payment', component: screen('Payment') },
  { path: '/invoices/:invoiceId', name: 'invoices', component: screen('InvoicesWrapper') },
  { path: '/order-messages/:orderId', name: 'orderMessages', component: screen('OrderMessagesWrapper') },
  {
    path: '/cookies/',
    component: screen('CookiesWrapper'),
    children: [
      { path: '', name: 'cookiesWrapper', component: screen('CookiesDescription') },
      { path: 'configuration', name: 'cookiesConfiguration', component: screen('CookiesConfiguration') },
    ],
  },
  { path: '/catalogPagePreview', name: 'catalogPagePreview', component: screen('CatalogPagePreview') },
  { path: '/shop-selection', name: 'shopSelection', component: screen('ShopSelection') },
  {
    path: '/:address(.*)*',
    name: 'productCatalog-alias',
    component: catalog,
    meta: { name: 'productCatalog', guard: categoryGuard },
  },
];
