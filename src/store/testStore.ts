/** The real store of a tenant, over a small catalog and a server that answers what the test says. */
import { appconfig } from '@/config/appconfig';
import type { ProductRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { Shop } from '@/domain/records/shop';
import { fakeServer } from '@/services/fakeServer';
import type { SentRequest } from '@/services/fakeServer';
import { session } from '@/services/session';
import { merge, readTexts } from '../../server/texts';
import type { Catalog } from '../../server/texts';
import { buildStore, openBackOffice } from '.';
import type { StartupData } from './contracts/main';
import type { SentOrder } from './contracts/sentOrders';
import type { Store } from './core';
// They load with their first use, and a test that has ended can't answer them.
import './modules/cart/fullDishes';
import './modules/shop/renewShop';

const product = (id: string, price: number, fields: Partial<ProductRecord> = {}): ProductRecord => ({
  id,
  tenantId: appconfig.tenantId,
  name: id,
  price,
  unit: 'stk.',
  isActive: true,
  canBeInRootOfProductSelection: true,
  ...fields,
});

export const startupData = (fields: Partial<StartupData> = {}): StartupData => ({
  productCatalogData: {
    products: [product('burger', 65), product('cola', 20, { heatable: true })],
    categories: [],
  },
  priceRules: [],
  featureToggles: {},
  serverData: {
    tenantSettings: { asapWaitingTime: { minutes: 20, seconds: 0 } },
    imageCDNRoot: '',
    defaultTimeZone: 'Europe/Copenhagen',
    loadedEnvironment: 'p-env',
  },
  ...fields,
});

export const choose = (
  productId: string,
  quantity = 1,
  fields: Partial<ProductSelectionData> = {},
): ProductSelectionData => ({ productSelectionId: `${productId} × ${quantity}`, productId, quantity, ...fields });

export const shopRecord = (id: string, fields: Partial<Shop> = {}): Shop => ({
  id,
  tenantId: 6,
  shopName: `Grillen ${id}`,
  shopNumber: id,
  shopAddress: { street: 'Havnegade 1', zip: '5000', city: 'Odense', country: 'DK' },
  shopIsActive: true,
  shopTimeZone: 'Europe/Copenhagen',
  ...fields,
});

/** An order as it is kept once it was sent. */
export const sentOrder = (fields: Partial<SentOrder> = {}): SentOrder => ({
  extId: '1',
  orderNumber: 'A1',
  sentAt: new Date().toISOString(),
  productSelections: [],
  productIds: [],
  price: 0,
  priceWithReturnableItems: 0,
  receiptLines: [],
  redeemedVouchers: [],
  orderTags: [],
  ...fields,
});

export interface Opened {
  store: Store;
  /** The requests since the store was ready. */
  sent: SentRequest[];
}

/** As after a (re)load of the page: the saved state is restored. The back office is open too. */
export async function openStore(
  /** Texts are laid over those that the shop has. */
  given: Parameters<typeof fakeServer>[0] = {},
  data: StartupData = startupData(),
): Promise<Opened> {
  // A page without the texts of its own language asks for them again some seconds later.
  const { locale } = appconfig.tenantConfig;
  const { [`GET /api/localization/${locale}`]: texts = {}, ...answers } = given;
  const ownTexts = () => merge({ ...readTexts(...new Set(['da', locale])), hello: 'Hej' }, texts as Catalog);
  const sent = fakeServer({
    [`GET /api/localization/${locale}`]: typeof texts === 'object' ? ownTexts() : texts,
    'GET /api/localization/': [{ languageCode: 'da', language: 'Dansk' }],
    'GET /api/pickup-date-time-rules': { data: [] },
    'GET /api/capacity-limit': [],
    'POST /api/clientlogging': {},
    // What customers learn of the order that they wait for.
    'GET /api/orders/1': {},
    'GET /api/product-catalog': data.productCatalogData,
    'GET /api/price-rules': { data: data.priceRules },
    // Read anew, a shop is what the list says of it, else as it was chosen.
    'GET /api/shops/*': async ({ line }: SentRequest) => {
      const list = answers['GET /api/shops'];
      const shops = (typeof list === 'function' ? await (list as () => unknown)() : list) as Shop[] | undefined;
      const listed = shops?.find?.(({ id }) => encodeURIComponent(id) === line.split('/').at(-1));
      return listed ?? store.getters.globalSelectedShop;
    },
    ...answers,
  });
  const store = await buildStore(data);
  await openBackOffice(store);
  session.start(store);
  sent.length = 0;
  return { store, sent };
}
