/*
 * Fills a strict store with the large tenant and times three commits to it. The set-up opens the
 * store once, and what one run commits is still there for the next. Two of the measures read
 * getters right after the commit, so that the derived values belong to the time. One counter runs
 * through all three measures and makes each commit differ from the one before.
 */
import type { Order } from '@/domain/records/order';
import type { Shop } from '@/domain/records/shop';
import { Store } from '@/store/core';
import { admin } from '@/store/modules/admin';
import { cart } from '@/store/modules/cart';
import { createMain } from '@/store/modules/main';
import { shop } from '@/store/modules/shop';
import { timezones } from '@/store/modules/timezones';
import { userData } from '@/store/modules/userData';
import { persistence } from '@/store/persistence';
import { useGeneration1 } from '@/domain/pricing/generation1';
import type { BenchData } from '../catalog';
import type { CreateMeasures } from '../measure';

/**
 * Enough of a Storage for reading, writing and removing; a missing key gives null, as in a
 * browser. Each call makes a separate, empty one.
 */
const memory = (): Storage => {
  const texts = new Map<string, string>();
  return {
    getItem: (key: string) => texts.get(key) ?? null,
    setItem: (key: string, text: string) => void texts.set(key, text),
    removeItem: (key: string) => void texts.delete(key),
  } as Storage;
};

function openStore({ catalog, priceRules, pickupRules, shopIds, basket }: BenchData): Store {
  // Set before the store is made; an existing one is kept.
  globalThis.sessionStorage ??= memory();
  // No other tab changes this store.
  globalThis.addEventListener ??= () => undefined;
  useGeneration1();
  const store = new Store({
    strict: true,
    modules: {
      main: createMain({
        productCatalogData: catalog,
        priceRules,
        featureToggles: {},
        serverData: {
          tenantSettings: {},
          imageCDNRoot: '',
          defaultTimeZone: 'Europe/Copenhagen',
          loadedEnvironment: '',
        },
      }),
      cart,
      userData,
      admin,
      shop,
      timezones,
    },
    plugins: [
      persistence({
        key: 'bench',
        paths: [
          ...['', '.newCartData', '.newCartData.productSelections'].map((part) => `cart.persistedData${part}.*`),
          ...['userData.tempData', 'admin.persistedData.*', 'shop.persistedData.*'],
        ],
        storage: memory(),
      }),
    ],
  });
  const shops = shopIds.map((id) => ({ id, shopName: id, shopAddress: {} }) as Shop);
  const orders = Array.from({ length: 300 }, (_, id) => ({ extId: String(id), productSelections: basket }) as Order);
  store.commit('SET_CACHED_SHOPS', shops);
  const stopped = catalog.products.slice(100, 500).map(({ id }) => id);
  // Stops products 100 to 499 every day in all shops. The id -1 cannot meet those of the other
  // rules, which run from 0 to 199.
  const stop = { ...pickupRules[0]!, id: -1, dateFilter: '*-*-*', productFilter: stopped };
  store.commit('SET_CACHED_PICKUP_RULES', [...pickupRules, stop]);
  store.commit('ADMIN_ORDER_SET_ORDERS', orders);
  store.commit('SET_GLOBAL_SELECTED_SHOP', shops[0]!);
  store.commit('ADD_TO_CART', { productSelection: basket });
  return store;
}

const createMeasures: CreateMeasures = (data) => {
  const { commit, getters } = openStore(data);
  const id = data.basket[0]!.productId;
  let change = 0;
  return [
    {
      name: 'commit outside the basket',
      limit: 0.1,
      run: () => commit('USER_DATA_SET', { name: `Customer ${change++}` }),
    },
    {
      name: 'change of the basket, with its lines and total',
      limit: 1,
      run() {
        // Consecutive counts give a different quantity each time, from 1 to 9, and never 0.
        commit('UPDATE_CART_QUANTITY', { id, quantity: 1 + (change++ % 9) });
        return [getters.orderLines, getters.totalPrice];
      },
    },
    {
      name: 'whether the kitchen has stopped a dish since the last minute',
      limit: 1,
      run() {
        // The time given is the counter as text, so it is a new one at each run.
        commit('SET_CURRENT_TIME', String(change++));
        return getters.productCatalog;
      },
    },
  ];
};
export default createMeasures;
