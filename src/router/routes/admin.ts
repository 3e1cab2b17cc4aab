/*
 * Lists the addresses of the back office and the screen that each one opens. The router imports
 * this table at the first address under /admin and adds the exported rows one by one, so customers
 * don't download it. Screens are imported only when their route is opened. The sign-in pages stand
 * apart from the rest, because the other pages load the admin's details on entry, which makes
 * sense only once somebody has signed in.
 */
import { routeExtras } from '@/platform/navigation';
import { getStore } from '@/store';
import { routeTable } from '../routeTable';
import type { PageRow } from '../routeTable';

/** Strangers sign in first where an address begins so. A page that could be opened under another one doesn't compile. */
type Address = '/admin' | `/admin/${string}`;
/**
 * Adds nothing at run time; it only narrows the type of the rows and passes them to routeTable,
 * which keeps their names as literals. The limit covers a row's own path and alias, not its
 * children. A child's path must therefore be relative, since vue-router takes one with a leading
 * slash as a full address.
 */
const officeTable = <Name extends string>(rows: (PageRow<Name> & { path: Address; alias?: Address | Address[] })[]) =>
  routeTable(rows);

/** The admin's details, where they can be had; without them the page opens too, and its own requests are refused. */
const loadAdminDetails = async (): Promise<void> => (await getStore()).dispatch('cacheAdminDetails');

/**
 * Kept out of the list below, so that entering them doesn't request the details of an admin who
 * isn't known yet.
 */
const signInPages = officeTable([
  {
    path: '/admin/login',
    name: 'adminLogin',
    meta: { isSignIn: true },
    component: () => import('@/components/Admin/AdminLogin/AdminLogin.vue'),
  },
  {
    path: '/admin/adLogin',
    name: 'adminADLogin',
    meta: { isSignIn: true },
    // enterBackOffice knows this route by its name: a signed-in visitor who arrives with "code" in
    // the query is let through here instead of being sent to /admin. Renaming the route means
    // changing that check too.
    component: () => import('@/components/Admin/AdminLogin/AdminADLogin.vue'),
  },
]);

/**
 * The order of the rows doesn't decide which one matches, as vue-router ranks paths by how
 * specific they are. A slash at the end of a path is optional in the address: "/admin/settings"
 * opens "/admin/settings/" too. Names must be unique, because adding a route under a name already
 * taken removes the earlier one.
 */
const pages = officeTable([
  {
    path: '/admin/orders',
    alias: '/admin',
    name: 'adminOrders',
    // Through the alias this is also the page at plain /admin, where both halves of the global
    // guard send visitors whom they turn away from a closed page. It must not be closed in
    // production itself, or that redirect would lead back to itself.
    component: () => import('@/components/Admin/OrdersOverview/OrdersMain.vue'),
  },
  {
    path: '/admin/orders/generateOrders',
    name: 'adminOrderGenerate',
    // Wins over "/admin/orders/:orderId" below, because a fixed segment ranks above a parameter;
    // "generateOrders" isn't taken for an order's id.
    component: () => import('@/components/Admin/OrderGenerate/OrderGenerate.vue'),
  },
  {
    path: '/admin/orders/:orderId',
    name: 'adminSingleOrder',
    // The same screen as the list of orders. The route passes no props, so the id is to be had
    // only from the route itself.
    component: () => import('@/components/Admin/OrdersOverview/OrdersMain.vue'),
  },
  {
    path: '/admin/orders/printOrderPreparation/:orderId',
    name: 'printOrderPreparation',
    // With props set to true the screen receives orderId as a prop, and as a string, since it
    // comes from the address.
    component: () => import('@/components/Admin/OrdersOverview/PrintDialogs/OrderPreparationPrint.vue'),
    props: true,
  },
  {
    path: '/admin/orders/printOrderPreparationDay/:pickupDate',
    name: 'printOrderPreparationDay',
    component: () => import('@/components/Admin/OrdersOverview/PrintDialogs/OrderPreparationDayPrint.vue'),
    // Joins the date from the address with two values that goTo hands over beside it. After goTo
    // with pickupDate "2027-01-05" and departmentFilter 3, the screen gets both, and
    // autoPrintDialog is undefined.
    props: ({ params: { pickupDate } }) => {
      // Read when the props are worked out for the screen, not when the table loads, so they
      // belong to the navigation that opened the page.
      const { autoPrintDialog, departmentFilter } = routeExtras();
      return { pickupDate, autoPrintDialog, departmentFilter };
    },
  },
  {
    path: '/admin/orders/printOrderReceipt/orderId/:orderId',
    name: 'printOrderReceipt',
    // Prints the receipt of a single order; the same component serves a whole day further down,
    // where it is given a date instead of an id.
    component: () => import('@/components/Admin/OrdersOverview/PrintDialogs/OrderReceiptPrint.vue'),
    props: true,
  },
  {
    path: '/admin/orders/printAllSingleOrder/orderId/:orderId',
    name: 'printAllSingleOrder',
    component: () => import('@/components/Admin/OrdersOverview/PrintDialogs/OrderPrintAllSingleOrderWrapper.vue'),
    props: true,
  },
  {
    path: '/admin/orders/printOrderReceipt/pickupDate/:pickupDate',
    name: 'printAllOrdersReceiptForDate',
    component: () => import('@/components/Admin/OrdersOverview/PrintDialogs/OrderReceiptPrint.vue'),
    // Here orderId is absent and pickupDate present, which is how the shared receipt component can
    // tell a day from a single order. The department comes from the navigation and is not part of
    // the address.
    props: ({ params: { pickupDate } }) => ({ pickupDate, departmentFilter: routeExtras()['departmentFilter'] }),
  },
  {
    path: '/admin/orders/printAllDayOrders/pickupDate/:pickupDate',
    name: 'printAllOrdersForDate',
    component: () => import('@/components/Admin/OrdersOverview/PrintDialogs/OrderPrintAllDayOrdersWrapper.vue'),
    props: ({ params: { pickupDate } }) => ({ pickupDate, departmentFilter: routeExtras()['departmentFilter'] }),
  },
  {
    path: '/admin/newOrder',
    name: 'adminNewOrder',
    component: () => import('@/components/Admin/OrderForm/OrderFormMain.vue'),
  },
  {
    path: '/admin/settings/',
    name: 'adminSettings',
    component: () => import('@/components/Admin/Settings/SettingsMain.vue'),
  },
  {
    path: '/admin/shopSettings/',
    name: 'adminShopSettings',
    component: () => import('@/components/Admin/ShopSettings/ShopSettings.vue'),
  },
  {
    path: '/admin/featureToggle/',
    name: 'adminFeatureTogglePage',
    component: () => import('@/components/Admin/FeatureToggle/FeatureTogglePage.vue'),
  },
  {
    path: '/admin/tenantSettings/',
    name: 'adminTenantSettings',
    component: () => import('@/components/Admin/TenantSettings/TenantSettingsMain.vue'),
  },
  {
    path: '/admin/operations/',
    name: 'adminOperations',
    component: () => import('@/components/Admin/Operations/OperationsMain.vue'),
  },
  {
    path: '/admin/products/',
    name: 'adminProducts',
    // The children are drawn inside this screen, so it has to contain a RouterView. Their paths
    // are joined to the parent's: "create" becomes "/admin/products/create".
    component: () => import('@/components/Admin/Products/ProductsMain.vue'),
    children: [
      {
        path: ':productId',
        name: 'adminProductOverview',
        component: () => import('@/components/Admin/Products/ProductForm.vue'),
      },
      {
        path: 'create',
        name: 'adminProductCreate',
        // The same form as for an existing product, but under this address there is no productId
        // among the parameters.
        component: () => import('@/components/Admin/Products/ProductForm.vue'),
      },
    ],
  },
  {
    path: '/admin/ingredients/',
    name: 'adminIngredients',
    component: () => import('@/components/Admin/Ingredients/IngredientsMain.vue'),
    children: [
      {
        path: 'create',
        name: 'adminCreateIngredientOverview',
        component: () => import('@/components/Admin/Ingredients/CreateIngredientOverview.vue'),
      },
      {
        path: ':ingredientId',
        name: 'adminIngredientsOverview',
        // "create" isn't mistaken for an ingredient's id, although both paths have the same number
        // of segments: the fixed one ranks higher.
        component: () => import('@/components/Admin/Ingredients/IngredientsOverview.vue'),
      },
    ],
  },
  {
    path: '/admin/productsIngredients/',
    name: 'adminProductsIngredients',
    component: () => import('@/components/Admin/Ingredients/ProductsIngredients/ProductsIngredientsMain.vue'),
    children: [
      {
        path: 'create',
        name: 'adminCreateProductIngredients',
        component: () => import('@/components/Admin/Ingredients/ProductsIngredients/AddIngredient.vue'),
      },
      {
        path: ':productId',
        name: 'adminProductIngredientsOverview',
        // The parameter is a product's id here, not an ingredient's as in the table of ingredients
        // above.
        component: () => import('@/components/Admin/Ingredients/ProductsIngredients/ProductsIngredientsForm.vue'),
      },
    ],
  },
  {
    path: '/admin/catalogPages/',
    name: 'adminCatalogPages',
    component: () => import('@/components/Admin/Catalogs/CatalogsMain.vue'),
    children: [
      {
        path: ':catalogId',
        name: 'adminCatalogPagesOverview',
        component: () => import('@/components/Admin/Catalogs/CatalogForm.vue'),
      },
    ],
  },
  {
    path: '/admin/catalogPagesUI/',
    name: 'adminCatalogPagesUI',
    component: () => import('@/components/Admin/Catalogs/CatalogsUI/CatalogsMainUIWrapper.vue'),
    children: [
      {
        path: ':catalogId',
        name: 'adminCatalogPagesOverview-UI',
        meta: { name: 'adminCatalogPagesOverview' },
        // The name needs its own ending to stay unique beside the route of the plain catalog
        // pages; meta carries the name that the two have in common.
        component: () => import('@/components/Admin/Catalogs/CatalogsUI/CatalogFormUI.vue'),
      },
    ],
  },
  {
    path: '/admin/demodata/',
    name: 'adminDemoData',
    component: () => import('@/components/Admin/Prototype/demo-data.vue'),
  },
  {
    path: '/admin/orderstatistics2/',
    alias: '/admin/orderstatistics', // the address in the admin menu
    name: 'adminOrderStatistics2',
    // An alias is no redirect: whichever of the two addresses was opened stays in the address bar,
    // and the route's name is the same for both.
    component: () => import('@/components/Admin/Statistics/OrderStatistics.vue'),
  },
  {
    path: '/admin/productstatistics/',
    name: 'adminProductStatistics',
    component: () => import('@/components/Admin/Statistics/ProductStatistics.vue'),
  },
  {
    path: '/admin/shopOptions',
    name: 'adminShopOptions',
    component: () => import('@/components/Admin/ShopOptions/ShopOptions.vue'),
  },
  {
    path: '/admin/prototype/norvaneOrder',
    name: 'adminPrototypeNorvaneOrder',
    meta: { closedInProduction: true },
    // In production isBarred sends everybody from here to /admin, and it is asked before the
    // sign-in check. A stranger therefore ends at the login page without this address being
    // remembered.
    component: () => import('@/components/Admin/Prototype/NorvaneOrderPrototype.vue'),
  },
  { path: '/admin/export', name: 'adminExport', component: () => import('@/components/Admin/Export/Export.vue') },
  {
    path: '/admin/productCounterOverview',
    name: 'productCounterOverview',
    component: () => import('@/components/Admin/ProductCounter/ProductCounterOverview.vue'),
  },
  {
    path: '/admin/productMonitoring',
    name: 'productMonitoring',
    component: () => import('@/components/Admin/ProductMonitoring/ProductMonitoring.vue'),
  },
  {
    path: '/admin/productMonitoring2',
    name: 'productMonitoring2',
    component: () => import('@/components/Admin/ProductMonitoring/ProductMonitoring2.vue'),
  },
  {
    path: '/admin/productMonitoring3',
    name: 'productMonitoring3',
    component: () => import('@/components/Admin/ProductMonitoring/ProductMonitoring3.vue'),
  },
  {
    path: '/admin/orderMonitoring',
    name: 'orderMonitoring',
    component: () => import('@/components/Admin/OrderMonitoring/OrderMonitoring.vue'),
  },
  {
    path: '/admin/prototype/payments',
    name: 'adminPrototypePayments',
    meta: { closedInProduction: true },
    component: () => import('@/components/Admin/Prototype/PrototypePayment.vue'),
  },
  {
    path: '/admin/devsupport',
    name: 'adminDevSupport',
    meta: { closedInProduction: true },
    // With envPrefix "d" a signed-in admin gets this page; with "p" they land on /admin.
    component: () => import('@/components/Admin/Prototype/SettingsPrototype.vue'),
  },
  {
    path: '/admin/pickupRules',
    name: 'adminPickupDateTimeRules',
    component: () => import('@/components/Admin/PickupDateTimeRules/PickupDateTimeRulesMain.vue'),
  },
  {
    path: '/admin/priceRules',
    name: 'adminPriceRules',
    component: () => import('@/components/Admin/PriceRules/PriceRulesMain.vue'),
  },
  {
    path: '/admin/marketingCards',
    name: 'adminMarketingCards',
    component: () => import('@/components/Admin/MarketingCards/MarketingCardsMain.vue'),
  },
  {
    path: '/admin/targetGroups',
    name: 'adminTargetingGroups',
    component: () => import('@/components/Admin/TargetingGroups/TargetingGroupsMain.vue'),
  },
  {
    path: '/admin/punchCardRules',
    name: 'adminPunchCardRules',
    component: () => import('@/components/Admin/PunchCardRules/PunchCardRulesMain.vue'),
  },
  {
    path: '/admin/pickupRules/:ruleId',
    name: 'adminPickupRulesSingle',
    component: () => import('@/components/Admin/CapacityRules/steps/CapacityRulesShopSelection.vue'),
  },
  {
    path: '/admin/voucherRules',
    name: 'adminVouchers',
    component: () => import('@/components/Admin/Vouchers/VouchersMain.vue'),
  },
  {
    path: '/admin/capacityPrototype',
    name: 'adminCapacityPrototype',
    component: () => import('@/components/Admin/CapacityRulesPrototype/CapacityRulesPrototypeMain.vue'),
  },
  {
    path: '/admin/capacityRules',
    name: 'adminCapacityRules',
    component: () => import('@/components/Admin/CapacityRules/CapacityRulesMain.vue'),
  },
  {
    path: '/admin/ordercontrolpanel/',
    name: 'adminOrderControlPanel',
    component: () => import('@/components/Admin/OrderControlPanel/OrderControlPanel.vue'),
  },
  {
    path: '/admin/shops',
    name: 'adminShopsSettings',
    component: () => import('@/components/Admin/ShopsSettings/ShopsSettingsMain.vue'),
  },
  {
    path: '/admin/timePicker',
    name: 'adminTimePicker',
    component: () => import('@/components/Admin/TimePicker/TimePickerMain.vue'),
  },
  {
    path: '/admin/shopInfo',
    name: 'adminShopInfo',
    component: () => import('@/components/Admin/ShopInfo/ShopInfoMain.vue'),
  },
  {
    path: '/admin/localizationSettings',
    name: 'adminLocalizationSettings',
    component: () => import('@/components/Admin/Localization/LocalizationSettingsMain.vue'),
  },
  {
    path: '/admin/enrichedCatalog',
    name: 'enrichedProductCatalogs',
    component: () => import('@/components/Admin/EnrichedProductCatalogs/EnrichedProductCatalogsMain.vue'),
  },
  {
    path: '/admin/synchronizations',
    name: 'adminSynchronizations',
    component: () => import('@/components/Admin/Synchronizations/SynchronizationsMain.vue'),
  },
]);

/**
 * Copies each row and sets beforeEnter, which would replace one written in the row itself. It runs
 * after the global guard, so a stranger who is sent to sign in doesn't trigger the request. On a
 * row with children it runs when the parent is entered, not when moving from one child to another.
 * The router later appends its wait for the screen's script to this guard, so the details are
 * asked for first.
 */
export const adminRoutes = [...signInPages, ...pages.map((page) => ({ ...page, beforeEnter: loadAdminDetails }))];
