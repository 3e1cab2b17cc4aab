import { tenantIds } from '@/config/tenants/tenantIds';
import { ProductMgr } from '@/domain/catalog/productMgr';
import type { ProductSelectionData } from '@/domain/records/selection';
import { afterAll, afterEach, beforeAll, describe, expect, it, vi } from 'vitest';
import { dayOf, homeZone, momentOf } from '../days';
import { createOrderDomain } from '../orders/domain';
import type { Doc } from '../query';
import { openStorage } from '../storage';
import type { SeedData } from './collections';
import { uid } from './dish';
import type { Dish } from './dish';
import { guestOf } from './orders';
import { seed } from '.';

/** Noon in Denmark, whatever the day. */
const noon = (day: string): Date => momentOf(day, '12:00');

const collections = ['shops', 'products', 'categories', 'departments', 'priceRules', 'pickupRules'] as const;

const storage = openStorage(':memory:');
const domain = createOrderDomain(storage);
const today = '2027-01-13';
let data: SeedData;

beforeAll(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: noon(today) });
  data = seed(new Date());
  for (const tenantId of tenantIds) {
    for (const name of collections) {
      const records = (data[name] ?? []) as (Doc & { tenantId: number })[];
      storage.records(name, tenantId).reseed(records.filter((record) => record.tenantId === tenantId));
    }
  }
});
afterEach(() => void vi.setSystemTime(noon(today)));
afterAll(() => {
  storage.close();
  vi.useRealTimers();
});

const dishesOf = (tenantId: number): Dish[] => data.products.filter((dish) => dish.tenantId === tenantId);

function order(tenantId: number, productSelections: ProductSelectionData[], pickupTime = '12:30') {
  return {
    tenantId,
    shopId: uid(1),
    pickupDate: dayOf(new Date()),
    pickupTime,
    pickupTimeZone: homeZone,
    paymentStatus: 'prepaid',
    customerDetails: { name: 'Mette Sørensen', email: 'mette@example.com', telephone: '20102030' },
    productSelections,
    orderOptions: {},
  };
}

describe.each(tenantIds)('the menu of tenant %i', (tenantId) => {
  const shop = () => storage.records('shops', tenantId).get(uid(1))!;

  it('opens, and refers only to dishes that exist', () => {
    const catalog = ProductMgr.createEnrichedProductCatalog(
      structuredClone({ products: dishesOf(tenantId), categories: [], departments: [] }),
      data.priceRules ?? [],
      uid(1),
      homeZone,
      homeZone,
      dayOf(new Date()),
    );
    expect(catalog.mapperWithDisabled.getPendingSubscriptions()).toEqual([]);
    const pages = domain.of(tenantId, shop()).catalog.getCategories();
    const listed = pages.flatMap(({ elements = [] }) =>
      elements.flatMap(({ props, items = [] }) => [...(props?.products ?? []), ...items.map(({ id }) => id)]),
    );
    const known = new Set(dishesOf(tenantId).map(({ id }) => id));
    expect(listed.length).toBeGreaterThan(2);
    expect(listed.filter((id) => id && !known.has(id))).toEqual([]);
  });

  it('has a price for every dish, with whatever is chosen', () => {
    const guest = guestOf(dishesOf(tenantId));
    const free = dishesOf(tenantId)
      .filter((dish) => dish.canBeInRootOfProductSelection && dish.isActive)
      .filter(({ id }) =>
        [0, 1, 2].some((choice) => {
          const selection = guest(Number(id.slice(-12)), 1, (sides) => choice % sides);
          const content = { productSelections: [selection], orderOptions: {}, redeemedVouchers: null, orderTags: [] };
          return !(domain.price(tenantId, shop(), content).totalAmountCents > 0);
        }),
      );
    expect(free.filter(({ options }) => !options?.['isPrize']).map(({ name }) => name)).toEqual([]);
  });
});

describe('a guest at noon', () => {
  const brands: [brand: string, tenantId: number, dish: number, menu: number][] = [
    ['Brixo', 6, 201, 101],
    ['Vorlen', 100, 207, 107],
  ];
  // Every weekday, the holidays, both changes of the clock, and the day that most years lack.
  const days = ['2027-03-01', '2027-03-02', '2027-03-03', '2027-03-04', '2027-03-05', '2027-03-06', '2027-03-07'];
  const holidays = ['2027-12-24', '2027-12-25', '2028-01-01', '2028-04-16'];
  const rareDays = ['2027-03-28', '2027-10-31', '2027-12-31', '2028-02-29'];

  it.each(brands)('can order a dish and a menu at %s on any day of the year', (_brand, tenantId, dish, menu) => {
    for (const day of [...days, ...holidays, ...rareDays]) {
      vi.setSystemTime(noon(day));
      const guest = guestOf(dishesOf(tenantId));
      const shop = storage.records('shops', tenantId).get(uid(1))!;
      for (const number of [dish, menu]) {
        const sent = order(tenantId, [guest(number, 1, () => 0)]);
        expect(() => domain.validate(tenantId, shop, sent, { isAdmin: false, isEditMode: false }), day).not.toThrow();
      }
    }
  });

  it('pays what the menu says, and the difference for more', () => {
    const price = (tenantId: number, number: number, size: number) => {
      const dishes = dishesOf(tenantId);
      const dish = dishes.find(({ id }) => id === uid(number))!;
      const groups = dish.groups!.filter(({ options }) => {
        const { optionIndex = size } = options.showIfConfigurationOptionSelected ?? {};
        return optionIndex === size;
      });
      const selection: ProductSelectionData = {
        productSelectionId: 'one',
        productId: dish.id,
        quantity: 1,
        configurations: [{ configurationId: dish.configurations![0]!.id, selectedValue: size }],
        groups: groups.map(({ id, options }) => ({
          groupId: id,
          selectedProducts: options.defaultSelected ? [options.defaultSelected] : [],
        })),
      };
      const content = { productSelections: [selection], orderOptions: {}, redeemedVouchers: null, orderTags: [] };
      return domain.price(tenantId, storage.records('shops', tenantId).get(uid(1)), content).totalAmountCents / 100;
    };
    expect([price(6, 101, 0), price(6, 101, 1)]).toEqual([109, 124]);
    // With the deposit for the bottle.
    expect([price(100, 107, 0), price(100, 107, 1)]).toEqual([119 + 3, 126 + 3]);
  });
});

describe('the dishes that pages of the back office know by their numbers', () => {
  const valid = (tenantId: number, selection: object): void => {
    const one = { productSelectionId: 'one', ...selection } as ProductSelectionData;
    const shop = storage.records('shops', tenantId).get(uid(1))!;
    const sent = { ...order(tenantId, [one]), pickupDate: '2027-03-25' };
    domain.validate(tenantId, shop, sent, { isAdmin: false, isEditMode: false });
  };
  const chosen = (groups: Record<number, (number | [number, number])[]>) =>
    Object.entries(groups).map(([number, products]) => ({
      groupId: uid(Number(number)),
      selectedProducts: products.map((one) =>
        typeof one === 'number' ? uid(one) : { productId: uid(one[0]), quantity: one[1] },
      ),
    }));

  it.each([
    [201, 10, { 301: [3003, 3004], 302: [3013], 303: [3020, 3021, 3022, 3024], 306: [450], 304: [3031], 305: [3040] }],
    [301, 2, {}],
    [501, 2, { 10: [5013] }],
    [
      411,
      undefined,
      {
        1: [
          [460, 2],
          [461, 2],
          [463, 2],
        ],
      },
    ],
    [411, undefined, { 1: [[460, 7]] }],
    [409, 10, { 305: [3070, 3071, 3072] }],
    [415, 2, {}],
  ] as [number, number | undefined, Parameters<typeof chosen>[0]][])(
    'can be ordered as they are there: %i',
    (number, quantity, groups) => {
      vi.setSystemTime(noon('2027-03-01'));
      const cake = [
        { configurationId: uid(1), selectedValue: '1' },
        { configurationId: uid(2), selectedValue: 'Mikkel 7 år\nTillykke' },
      ];
      const selection = { productId: uid(number), quantity, groups: chosen(groups) };
      for (const tenantId of [2, 3, 5]) {
        expect(() => valid(tenantId, { ...selection, ...(number === 501 && { configurations: cake }) })).not.toThrow();
      }
    },
  );

  it('include a menu with its burger, sides, drink and dips', () => {
    const [main, ...others] = chosen({
      6790: [207],
      6792: [4003],
      6794: [3003],
      6796: [
        [4012, 2],
        [4011, 1],
      ],
    });
    const burger = {
      productId: uid(207),
      quantity: 1,
      groups: chosen({ 10007: [1008], 10008: [1010, 1017] }),
      configurations: [{ configurationId: uid(50007), selectedValue: [1, 2] }],
    };
    const selection = {
      productSelectionId: 'one',
      productId: uid(107),
      quantity: 1,
      configurations: [{ configurationId: uid(2690), selectedValue: 1 }],
      groups: [{ ...main, selectedProducts: [burger] }, ...others],
    } as ProductSelectionData;
    const shop = storage.records('shops', 100).get(uid(1))!;
    const content = { productSelections: [selection], orderOptions: {}, redeemedVouchers: null, orderTags: [] };
    // 126 for the large menu, 18 for what is on the burger, 24 for the dips, 3 for the deposit.
    expect(domain.price(100, shop, content).totalAmountCents).toBe(171_00);
    expect(() =>
      domain.validate(100, shop, order(100, [selection]), { isAdmin: false, isEditMode: false }),
    ).not.toThrow();
  });
});

describe("the back office's orders", () => {
  it('fill every day of the week before and after, in every state', () => {
    const orders = data.orders!.filter(({ tenantId }) => tenantId === 3);
    const days = new Set(orders.map(({ pickupDate }) => pickupDate));
    expect(days.size).toBe(15);
    for (const day of days) {
      expect(orders.filter(({ pickupDate }) => pickupDate === day).length).toBeGreaterThanOrEqual(30);
    }
    expect(new Set(orders.map(({ status }) => status))).toEqual(new Set(['pending', 'confirmed', 'rejected']));
    expect(orders.filter((one) => 'deletedAt' in one).length).toBeGreaterThan(5);
    expect(orders.every(({ createdAt }) => createdAt! <= new Date().toISOString())).toBe(true);
  });
});
