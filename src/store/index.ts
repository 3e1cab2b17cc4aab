import { appconfig } from '@/config/appconfig';
import { isRecord } from '@/domain/values/tree';
import { featureToggleService } from '@/services/featureToggleService';
import { priceRuleService } from '@/services/priceRuleService';
import { getProductCatalogData } from '@/services/productCatalogData';
import { serverDataService } from '@/services/serverDataService';
import { session } from '@/services/session';
import type { StartupData } from './contracts/main';
import { Store } from './core';
import type { AnyModule, ModulesOfEveryStore } from './core';
import type { backOfficeModules } from './modules/backOffice';
import { applicationUser } from './modules/applicationUser';
import { cart } from './modules/cart';
import { localization } from './modules/localization';
import { createMain } from './modules/main';
import { person } from './modules/person';
import { product } from './modules/product';
import { sentOrders } from './modules/sentOrders';
import { shop } from './modules/shop';
import { timezones } from './modules/timezones';
import { userData } from './modules/userData';
import { persistence } from './persistence';
import { isStaffDevice, persistedRecordKey, prepareStorage } from './storageReset';
import { loadTenantStoreModules } from './tenants/tenantStoreSet';
import { warmUpTranslations } from './translationWarmUp';

/** The application's one store; none until `getStore` has built it. */
export let store: Store | undefined;
let building: Promise<Store> | undefined;

/** Builds the store at the first call. A failed load fails it: there is no shop without its catalog. */
export const getStore = (): Promise<Store> =>
  (building ??= start().catch((failure: unknown) => {
    building = undefined;
    throw failure;
  }));

async function start(): Promise<Store> {
  const [productCatalogData, serverData, featureToggles, priceRules] = await Promise.all([
    getProductCatalogData(),
    serverDataService.getServerData(),
    featureToggleService.getFeatureTogglesAsPromise(),
    priceRuleService.findAll(),
  ]);
  store = await buildStore({ productCatalogData, serverData, featureToggles, priceRules: priceRules.data });
  session.start(store);
  await store.dispatch('cacheServerData');
  return store;
}

/** Adds the modules of the back office. They must be there before its first page is. */
export async function openBackOffice(opened?: Store): Promise<void> {
  const [target, { backOfficeModules }] = await Promise.all([opened ?? getStore(), import('./modules/backOffice')]);
  if ('admin' in target.state) return;
  Object.entries<AnyModule>(backOfficeModules).forEach(([name, module]) => target.registerModule(name, module));
}

/** Each tab goes on with its own work. */
const pathsOfTab = [
  'cart.persistedData.*',
  'admin.persistedData.*',
  'orderControlPanel.orderControlPanel.*',
  'product.persistedData.*',
  'localization.persistedData.*',
];
/** One customer, one basket, one sign-in, however many tabs. */
const sharedPaths = [
  'cart.persistedData.newCartData.*',
  'cart.persistedData.newCartData.productSelections.*',
  'cart.persistedData.newCartData.tenantSpecificData.*',
  'cart.persistedData.discount',
  'cart.persistedData.lastUpdateTime',
  'sentOrders.persistedData.*',
  'sentOrders.persistedData.open.*',
  'userData.isPersisted',
  'userData.persistedData',
  'applicationUser.persistedData.*',
  'shop.persistedData.*',
  'person.persistedData.*',
];
/**
 * They belong to their tab alone. Of an order that staff edit or take down, since two of them in one record would become
 * a mixture; and how far a customer has come with the basket that all tabs share.
 */
const fieldsOfTab = [
  ...['orderEditMode', 'orderEditType', 'orderEditOriginalOrder', 'editModeData'].map(
    (field) => `cart.persistedData.${field}`,
  ),
  ...['orderForm', 'orderFormKey'].map((field) => `admin.persistedData.${field}`),
  ...[
    ...['checkoutStep', 'checkoutStepGt3', 'stepsAfterOrders'],
    ...['cartUserDataSubmitted', 'orderSent', 'orderIsPrepaid'],
  ].map((field) => `cart.persistedData.newCartData.${field}`),
];
/** What screens rely on. A record of an earlier version, or one that somebody has changed, must not keep them shut. */
const usableFields: Record<string, (value: unknown) => boolean> = {
  productSelections: (line) =>
    isRecord(line) && typeof line['productId'] === 'string' && Number.isFinite(line['quantity'] ?? 0),
  globalSelectedShop: (chosen) => chosen === null || (isRecord(chosen) && isRecord(chosen['shopAddress'])),
  pendingOrder: (order) => order === null || (isRecord(order) && Array.isArray(order['receiptLines'])),
};
const minute = 60_000;

export async function buildStore(data: StartupData): Promise<Store> {
  const tenant = await loadTenantStoreModules(appconfig.tenantId);
  tenant.prepareDomain();
  const canSave = prepareStorage(data.serverData.tenantSettings);
  if (canSave && appconfig.channelAlias() === 'kiosk') (await import('./tenants/newGuest')).forgetLastGuest();
  const modules: ModulesOfEveryStore<keyof typeof backOfficeModules> = {
    main: createMain(data),
    cart,
    sentOrders,
    userData,
    applicationUser,
    shop,
    product,
    timezones,
    person,
    localization,
  };
  const built = new Store({
    strict: true,
    modules: { ...modules, ...tenant.storeModules },
    plugins: canSave
      ? [
          persistence({
            key: persistedRecordKey,
            paths: pathsOfTab,
            shared: [...sharedPaths, ...tenant.persistedDataPaths.map((path) => `${path}.*`)],
            // The notice goes by itself, but its timer ends with the page.
            neverSaved: [
              'orderControlPanel.orderControlPanel.refundPassword',
              'mainTid100.persistedData.indicateAddToBasket',
              ...fieldsOfTab,
            ],
            fits: usableFields,
            lastMutation: 'RESET_STORE_FOR_NEW_CUSTOMER',
          }),
          persistence({
            // Staff may be in the middle of an edit while the site is updated.
            key: `orderUnderEdit${appconfig.tenantId}`,
            paths: [...fieldsOfTab, 'userData.editModeData'],
            storage: sessionStorage,
            lastMutation: 'RESET_STORE_FOR_NEW_CUSTOMER',
          }),
        ]
      : [],
  });
  // In the shop's pages, too, staff send their token and may be changing an order.
  if (canSave && isStaffDevice()) await openBackOffice(built);
  tenant.tenantStartupActions?.(built);
  signOutWithOtherTabs(built);
  // A kiosk may stand on one page over night.
  setInterval(() => {
    void built.dispatch('renewCurrentDay');
    void built.dispatch('ASK_FULL_AGAIN');
  }, minute);
  await warmUpTranslations(built);
  return built;
}

/** Whoever leaves the shop's computer signs out once: no other tab may save the token again. */
function signOutWithOtherTabs({ commit, getters }: Store): void {
  addEventListener('storage', () => {
    if (getters.jwtToken && !isStaffDevice()) commit('ADMIN_REMOVE_JWT_TOKEN');
  });
}
