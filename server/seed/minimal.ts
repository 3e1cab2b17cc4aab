/**
 * The least that starts a shop: for tests of the server. Collections (types in `collections.ts`):
 * tenants, shops, products, categories, departments, priceRules, pickupRules, vouchers, punchCardRules,
 * targetGroups, marketingCards, capacityRules, orders, plans, persons, memberships, benefits.
 */
import { dayOf } from '../days';
import type { SeedData } from './collections';

/**
 * Each name becomes the key of a record of its own in openingHoursByWeekDay, a list of seven that
 * runs from Monday to Sunday.
 */
const days = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];
/**
 * Both brands get the same shops, products and category under the same ids: "shop-1001" and "201"
 * exist twice. A test has to give the tenantId as well to mean one of them.
 */
const tenants = [6, 100];
/**
 * Spread first in each product, so that a product's own fields win: that is how 302 becomes
 * inactive. The departmentId points to the one department that each brand has below.
 */
const product = { isActive: true, canBeInRootOfProductSelection: true, unit: 'stk.', departmentId: 1 };

/**
 * Takes the same argument as the full seed and gives the same type. The records are built anew at
 * each call, so a test that changes them leaves the next one's data alone.
 */
export function seed(now: Date): SeedData {
  // The voucher's expiry date and the order's pickup date both follow the given clock, so a test
  // with a fixed `now` gets fixed dates.
  const today = dayOf(now);
  // Ids are short strings here, not the long form of `uid`, and records refer to each other by
  // them. For brand 6, price rule 1 names product 201 and voucher v1; the punch card rule counts
  // 201, asks for two punches and gives 900; the order has two of 201 at shop-1001. Renaming an id
  // means changing it in each of these places. Brand 100 has none of these rules, but is the one
  // with a benefit.
  return {
    tenants: tenants.map((tenantId) => ({
      id: String(tenantId),
      tenantId,
      tenantSettings: { asapWaitingTime: { minutes: 15, seconds: 0 }, timers: { clearLocalizationCacheAfterMs: 1 } },
      featureToggles: { prepaidOrdersEnabled: { value: true, description: 'Orders can be paid online' } },
    })),
    shops: tenants.flatMap((tenantId) =>
      ['1001', '1002'].map((shopNumber) => ({
        id: `shop-${shopNumber}`,
        extId: `shop-ext-${shopNumber}`,
        tenantId,
        shopName: 'Havnegrillen',
        shopNumber,
        shopAddress: { street: 'Havnegade 1', zip: '5000', city: 'Odense', country: 'DK' },
        shopCoordinates: [10.39, 55.4],
        shopIsActive: true,
        shopPaymentOptions: { merchantNumber: '4711' },
        shopOptions: { onlinePosHQ: { onlinePosHQId: '7', onlinePosHQToken: 'secret' } },
        openingHoursByWeekDay: days.map((day) => ({ [day]: { opens: '10:00', closes: '22:00' } })),
        kestrupWebApiStoreId: `store-${shopNumber}`,
      })),
    ),
    products: tenants.flatMap((tenantId) => [
      { ...product, id: '201', tenantId, name: 'Burger', price: 65 },
      { ...product, id: '301', tenantId, name: 'Cola', price: 20 },
      { ...product, id: '302', tenantId, name: 'Sommeris', price: 20, isActive: false },
      {
        ...product,
        id: '900',
        tenantId,
        name: 'Gratis burger',
        price: 0,
        options: { isPrize: { fromPunchCard: true } },
      },
      { ...product, id: '902', tenantId, name: 'Vundne fritter', price: 0, options: { isPrize: { fromGame: true } } },
    ]),
    categories: tenants.map((tenantId) => ({
      id: '1',
      extId: 100,
      tenantId,
      name: 'Burgere',
      objType: 'Category',
      elements: [{ objType: 'GridBlockElement', items: [{ id_ref: '201' }, { id_ref: '301' }] }],
    })),
    departments: tenants.map((tenantId) => ({ id: 1, tenantId, name: 'Køkken' })),
    priceRules: [
      {
        id: 1,
        tenantId: 6,
        orderingDatePattern: ['*-*-*'],
        productPattern: ['201'],
        discountType: 'simpleDiscountFixedAmount',
        discountValue: 15,
        voucherPattern: ['v1'],
        options: {},
      },
    ],
    vouchers: [
      {
        id: 'v1',
        voucherId: 'v1',
        tenantId: 6,
        name: 'Velkommen',
        voucherCode: 'HEJ15',
        expiryDate: today,
        isActive: true,
        maxNumberOfUsages: 1,
      },
    ],
    punchCardRules: [
      {
        id: 1,
        tenantId: 6,
        isActive: true,
        numberOfPunchesRequiredForGift: 2,
        maxNumberOfPunches: 10,
        productPattern: {
          includeProducts: ['201'],
          excludeProducts: [],
          includeTags: [],
          excludeTags: [],
          includeDepartments: [],
        },
        gifts: [{ giftId: '900' }],
        options: {},
      },
    ],
    orders: [
      {
        tenantId: 6,
        shopId: 'shop-1001',
        status: 'pending',
        pickupDate: today,
        pickupTime: '18:00',
        customerDetails: { name: 'Åse Ærø', email: 'aase@example.com' },
        productSelections: [{ productSelectionId: 'p1', productId: '201', quantity: 2 }],
        messages: [{ sentBy: 'customer', message: 'Uden løg, tak' }],
      },
    ],
    benefits: [{ id: 'otp-1', tenantId: 100, customerRelationId: 'r1', level: 'Employee', freeMeal: true }],
  };
}
