/*
 * Checks that `faultsOf` and the domain agree on what can be sold. `openShop` fills a fresh
 * storage with one brand's shop and with the dishes that have no faults; the tests then begin each
 * dish as a customer would, complete it, and have the order validated and priced. Other tests look
 * at the sentence that asks for bread, and at the menus of the seed, which must have no faults.
 * The clock stands still at noon on a fixed day, so opening hours and pickup times come out alike
 * on every run.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import type { TenantId } from '@/config/tenants/tenantIds';
import { ProductSelection } from '@/domain/order/productSelection';
import { askedDishes, completed, offeredParts } from '@/domain/selections/askedDishes';
import { lacksOf } from '@/domain/selections/lacks';
import { createCompositeSelectedProducts, createUsual } from '@/domain/selections/menuSelection';
import { homeZone, momentOf } from '../days';
import { createOrderDomain } from '../orders/domain';
import type { Doc } from '../query';
import { seed } from '../seed';
import { uid } from '../seed/dish';
import { openStorage } from '../storage';
import { faultsOf } from './productFaults';

// Only `Date` is faked, so real timers go on working. The orders below are for 12:30, half an hour
// after this noon.
beforeAll(() => void vi.useFakeTimers({ toFake: ['Date'], now: momentOf('2027-01-13', '12:00') }));
afterAll(() => void vi.useRealTimers());

/** A shop that sells what can be stored of the dishes, on a day that every brand can cook for. */
function openShop(tenantId: TenantId) {
  const storage = openStorage(':memory:');
  const { shops } = seed(new Date());
  storage.records('shops', tenantId).reseed(shops!.filter((one) => one.tenantId === tenantId) as unknown as Doc[]);
  // The same check that refuses a product when staff save it decides here what the shop sells.
  const isSold = (product: (typeof offeredParts)[number]) => !faultsOf(product, tenantId).length;
  // Dishes of another `place` are kept for brands 1, 6 and 100 only. A dish counts only if all its
  // products can be stored.
  const dishes = askedDishes
    .filter(({ place }) => place === 'dish' || [1, 6, 100].includes(tenantId))
    .filter(({ products }) => products.every(isSold));
  // Keyed by id, so a product that several dishes share is stored once. The later entry wins: a
  // dish's own version replaces the one among the offered parts.
  const products = new Map([...offeredParts, ...dishes.flatMap((dish) => dish.products)].map((one) => [one.id, one]));
  storage.records('products', tenantId).reseed([...products.values()].map((one) => ({ ...one, tenantId })));
  const shop = storage.records('shops', tenantId).get(uid(1))!;
  return { domain: createOrderDomain(storage), dishes, shop };
}

it.each([1, 3, 6, 100] as const)('brand %i sells every dish that can be stored, once it lacks nothing', (tenantId) => {
  const { domain, dishes, shop } = openShop(tenantId);
  const { catalog } = domain.of(tenantId, shop);
  const order = {
    ...{ tenantId, shopId: shop.id, pickupTimeZone: homeZone, paymentStatus: 'prepaid' as const },
    pickupDate: tenantId === 3 ? '2027-01-20' : '2027-01-13',
    pickupTime: '12:30',
    customerDetails: { name: 'Mette Sørensen', email: 'mette@example.com', telephone: '20102030' },
    orderOptions: {},
  };
  // Guards against a filter that lets almost nothing through, with which the loop would pass
  // without testing much.
  expect(dishes.length).toBeGreaterThan(50);
  for (const { title, products } of dishes) {
    const dish = catalog.getProduct(products[0].id);
    for (const quantity of [1, 3]) {
      const begun = { ...createCompositeSelectedProducts(dish, catalog), quantity };
      const lacks = lacksOf(dish, begun);
      // `validate` must report a problem exactly when `lacksOf` finds something missing. It gets a
      // clone, so that nothing it might change reaches `completed` below.
      expect(ProductSelection.validate(dish, structuredClone(begun)), title).toBe(lacks.length > 0);
      for (const lack of lacks) {
        expect(lack, title).toMatchObject({
          id: 'asked',
          name: expect.stringMatching(/^(asked|only)$/),
          sentence: expect.stringMatching(/^Vælg /),
        });
      }
      const chosen = completed(dish, begun);
      expect(chosen, title).toBeDefined();
      const content = { ...order, productSelections: [chosen!] };
      expect(() => domain.validate(tenantId, shop, content, {}), title).not.toThrow();
      const priced = { ...content, redeemedVouchers: null, orderTags: [] };
      // At least 1000 in cents for each unit, so an order for three must come to 3000 or more: a
      // price that forgets the quantity or the dish itself is likely to show.
      expect(domain.price(tenantId, shop, priced).totalAmountCents, title).toBeGreaterThanOrEqual(quantity * 10_00);
    }
  }
});

// The sentences expected from each brand when the usual choice is made but no bread is chosen. An
// empty list means that the brand lacks nothing then.
it.each([
  [1, []],
  [3, []],
  [6, ['Vælg 1 stk.']],
  [100, ['Vælg 1 stk.']],
] as const)('brand %i asks for bread by the heading alone: %o', (tenantId, sentences) => {
  const { domain, dishes, shop } = openShop(tenantId);
  const { products } = dishes.find(({ title }) => /^dish, .*radiobuttons.*brødtype/.test(title))!;
  const dish = domain.of(tenantId, shop).catalog.getProduct(products[0].id);
  expect(lacksOf(dish, createUsual(dish)).map(({ sentence }) => sentence)).toEqual(sentences);
});

it('has nothing to say against the menus that the brands begin with', () => {
  // Each product is judged under the tenant it belongs to, since the screens, and with them the
  // faults, differ between brands.
  const faults = seed(new Date()).products.flatMap((dish) => faultsOf(dish, dish.tenantId as TenantId));
  expect(faults).toEqual([]);
});
