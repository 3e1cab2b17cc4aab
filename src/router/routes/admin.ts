import type { RouteRecordRaw } from 'vue-router';
import { routeExtras } from '@/platform/navigation';
import { getStore } from '@/store';
import { screensOf } from '../screens';

const screen = screensOf(
  import.meta.glob([
    '@/components/Admin/**/{AdminLogin,AdminADLogin,OrdersMain,OrderGenerate,OrderPreparationPrint,OrderPreparationDayPrint,OrderReceiptPrint}.vue',
    '@/components/Admin/**/{OrderPrintAllSingleOrderWrapper,OrderPrintAllDayOrdersWrapper,OrderFormMain,SettingsMain,ShopSettings}.vue',
    '@/components/Admin/**/{FeatureTogglePage,TenantSettingsMain,OperationsMain,ProductsMain,ProductForm,IngredientsMain,CreateIngredientOverview}.vue',
    '@/components/Admin/**/{IngredientsOverview,ProductsIngredientsMain,AddIngredient,ProductsIngredientsForm,CatalogsMain,CatalogForm}.vue',
    '@/components/Admin/**/{CatalogsMainUIWrapper,CatalogFormUI,demo-data,OrderStatistics,ProductStatistics,ShopOptions,NorvaneOrderPrototype}.vue',
    '@/components/Admin/**/{Export,ProductCounterOverview,ProductMonitoring,ProductMonitoring2,ProductMonitoring3,OrderMonitoring,PrototypePayment}.vue',
    '@/components/Admin/**/{SettingsPrototype,PickupDateTimeRulesMain,PriceRulesMain,MarketingCardsMain,TargetingGroupsMain,PunchCardRulesMain}.vue',
    '@/components/Admin/**/{CapacityRulesShopSelection,VouchersMain,CapacityRulesPrototypeMain,CapacityRulesMain,OrderControlPanel}.vue',
    '@/components/Admin/**/{ShopsSettingsMain,TimePickerMain,ShopInfoMain,LocalizationSettingsMain,EnrichedProductCatalogsMain,SynchronizationsMain}.vue',
  ]),
);

/** The admin's details, where they can be had; without them the page opens too, and its own requests are refused. */
const loadAdminDetails = async (): Promise<void> => (await getStore()).dispatch('cacheAdminDetails');

const signInPages: RouteRecordRaw[] = [
  { path: '/admin/login', name: 'adminLogin', component: screen('AdminLogin') },
  { path: '/admin/adLogin', name: 'adminADLogin', component: screen('AdminADLogin') },
];

const pages: RouteRecordRaw[] = [
  { path: '/admin/orders', alias: '/admin', name: 'adminOrders', component: screen('OrdersMain') },
  { path: '/admin/orders/generateOrders', name: 'adminOrderGenerate', component: screen('OrderGenerate') },
  { path: '/admin/orders/:orderId', name: 'adminSingleOrder', component: screen('OrdersMain') },
  {
    path: '/admin/orders/printOrderPreparation/:orderId',
    name: 'printOrderPreparation',
    component: screen('OrderPreparationPrint'),
    props: true,
  },
  {
    path: '/admin/orders/printOrderPreparationDay/:pickupDate',
    name: 'printOrderPreparationDay',
    component: screen('OrderPreparationDayPrint'),
    props: ({ params: { pickupDate } }) => {
      const { autoPrintDialog, departmentFilter } = routeExtras();
      return { pickupDate, autoPrintDialog, departmentFilter };
    },
  },
  {
    path: '/admin/orders/printOrderReceipt/orderId/:orderId',
    name: 'printOrderReceipt',
    component: screen('OrderReceiptPrint'),
    props: true,
  },
  {
    path: '/admin/orders/printAllSingleOrder/orderId/:orderId',
    name: 'printAllSingleOrder',
    component: screen('OrderPrintAllSingleOrderWrapper'),
    props: true,
  },
  {
    path: '/admin/orders/printOrderReceipt/pickupDate/:pickupDate',
    name: 'printAllOrdersReceiptForDate',
    component: screen('OrderReceiptPrint'),
    props: ({ params: { pickupDate } }) => ({ pickupDate, departmentFilter: routeExtras()['departmentFilter'] }),
  },
  {
    path: '/admin/orders/printAllDayOrders/pickupDate/:pickupDate',
    name: 'printAllOrdersForDate',
    component: screen('OrderPrintAllDayOrdersWrapper'),
    props: ({ params: { pickupDate } }) => ({ pickupDate, departmentFilter: routeExtras()['departmentFilter'] }),
  },
  { path: '/admin/newOrder', name: 'adminNewOrder', component: screen('OrderFormMain') },
  { path: '/admin/settings/', name: 'adminSettings', component: screen('SettingsMain') },
  { path: '/admin/shopSettings/', name: 'adminShopSettings', component: screen('ShopSettings') },
  { path: '/admin/featureToggle/', name: 'adminFeatureTogglePage', component: screen('FeatureTogglePage') },
  { path: '/admin/tenantSettings/', name: 'adminTenantSettings', component: screen('TenantSettingsMain') },
  { path: '/admin/operations/', name: 'adminOperations', component: screen('OperationsMain') },
  {
    path: '/admin/products/',
    name: 'adminProducts',
    component: screen('ProductsMain'),
    children: [
      { path: ':productId', name: 'adminProductOverview', component: screen('ProductForm') },
      { path: 'create', name: 'adminProductCreate', component: screen('ProductForm') },
    ],
  },
  {
    path: '/admin/ingredients/',
    name: 'adminIngredients',
    component: screen('IngredientsMain'),
    children: [
      { path: 'create', name: 'adminCreateIngredientOverview', component: screen('CreateIngredientOverview') },
      { path: ':ingredientId', name: 'adminIngredientsOverview', component: screen('IngredientsOverview') },
    ],
  },
  {
    path: '/admin/productsIngredients/',
    name: 'adminProductsIngredients',
    component: screen('ProductsIngredientsMain'),
    children: [
      { path: 'create', name: 'adminCreateProductIngredients', component: screen('AddIngredient') },
      { path: ':productId', name: 'adminProductIngredientsOverview', component: screen('ProductsIngredientsForm') },
    ],
  },
  {
    path: '/admin/catalogPages/',
    name: 'adminCatalogPages',
    component: screen('CatalogsMain'),
    children: [{ path: ':catalogId', name: 'adminCatalogPagesOverview', component: screen('CatalogForm') }],
  },
  {
    path: '/admin/catalogPagesUI/',
    name: 'adminCatalogPagesUI',
    component: screen('CatalogsMainUIWrapper'),
    children: [
      {
        path: ':catalogId',
        name: 'adminCatalogPagesOverview-UI',
        meta: { name: 'adminCatalogPagesOverview' },
        component: screen('CatalogFormUI'),
      },
    ],
  },
  { path: '/admin/demodata/', name: 'adminDemoData', component: screen('demo-data') },
  {
    path: '/admin/orderstatistics2/',
    alias: '/admin/orderstatistics', // the address in the admin menu
    name: 'adminOrderStatistics2',
    component: screen('OrderStatistics'),
  },
  { path: '/admin/productstatistics/', name: 'adminProductStatistics', component: screen('ProductStatistics') },
  { path: '/admin/shopOptions', name: 'adminShopOptions', component: screen('ShopOptions') },
  {
    path: '/admin/prototype/norvaneOrder',
    name: 'adminPrototypeNorvaneOrder',
    component: screen('NorvaneOrderPrototype'),
  },
  { path: '/admin/export', name: 'adminExport', component: screen('Export') },
  {
    path: '/admin/productCounterOverview',
    name: 'productCounterOverview',
    component: screen('ProductCounterOverview'),
  },
  { path: '/admin/productMonitoring', name: 'productMonitoring', component: screen('ProductMonitoring') },
  { path: '/admin/productMonitoring2', name: 'productMonitoring2', component: screen('ProductMonitoring2') },
  { path: '/admin/productMonitoring3', name: 'productMonitoring3', component: screen('ProductMonitoring3') },
  { path: '/admin/orderMonitoring', name: 'orderMonitoring', component: screen('OrderMonitoring') },
  { path: '/admin/prototype/payments', name: 'adminPrototypePayments', component: screen('PrototypePayment') },
  { path: '/admin/devsupport', name: 'adminDevSupport', component: screen('SettingsPrototype') },
  { path: '/admin/pickupRules', name: 'adminPickupDateTimeRules', component: screen('PickupDateTimeRulesMain') },
  { path: '/admin/priceRules', name: 'adminPriceRules', component: screen('PriceRulesMain') },
  { path: '/admin/marketingCards', name: 'adminMarketingCards', component: screen('MarketingCardsMain') },
  { path: '/admin/targetGroups', name: 'adminTargetingGroups', component: screen('TargetingGroupsMain') },
  { path: '/admin/punchCardRules', name: 'adminPunchCardRules', component: screen('PunchCardRulesMain') },
  {
    path: '/admin/pickupRules/:ruleId',
    name: 'adminPickupRulesSingle',
    component: screen('CapacityRulesShopSelection'),
  },
  { path: '/admin/voucherRules', name: 'adminVouchers', component: screen('VouchersMain') },
  { path: '/admin/capacityPrototype', name: 'adminCapacityPrototype', component: screen('CapacityRulesPrototypeMain') },
  { path: '/admin/capacityRules', name: 'adminCapacityRules', component: screen('CapacityRulesMain') },
  { path: '/admin/ordercontrolpanel/', name: 'adminOrderControlPanel', component: screen('OrderControlPanel') },
  { path: '/admin/shops', name: 'adminShopsSettings', component: screen('ShopsSettingsMain') },
  { path: '/admin/timePicker', name: 'adminTimePicker', component: screen('TimePickerMain') },
  { path: '/admin/shopInfo', name: 'adminShopInfo', component: screen('ShopInfoMain') },
  {
    path: '/admin/localizationSettings',
    name: 'adminLocalizationSettings',
    component: screen('LocalizationSettingsMain'),
  },
  { path: '/admin/enrichedCatalog', name: 'enrichedProductCatalogs', component: screen('EnrichedProductCatalogsMain') },
  { path: '/admin/synchronizations', name: 'adminSynchronizations', component: screen('SynchronizationsMain') },
];

export const adminRoutes: RouteRecordRaw[] = [
  ...signInPages,
  ...pages.map((page): RouteRecordRaw => ({ ...page, beforeEnter: loadAdminDetails }) as RouteRecordRaw),
];
