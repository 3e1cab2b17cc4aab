/** The brands' shops, menus, rules and people: what a server that starts afresh has to show. */
import type { TenantId } from '@/config/tenants/tenantIds';
import { dayOf } from '../days';
import type { SeedData } from './collections';
import { ordersOf } from './fastFood';
import { demo } from './tid1';
import { categories as brixoPages } from './tid6/categories';
import { menus as brixoMenus } from './tid6/menus';
import * as brixoPeople from './tid6/people';
import { products as brixoProducts } from './tid6/products';
import * as brixoRules from './tid6/rules';
import { shops as brixoShops } from './tid6/shops';
import { brixo } from './tid6/tenant';
import { categories as vorlenPages } from './tid100/categories';
import * as vorlenMarketing from './tid100/marketing';
import { menus as vorlenMenus } from './tid100/menus';
import * as vorlenPeople from './tid100/people';
import { products as vorlenProducts } from './tid100/products';
import * as vorlenRules from './tid100/rules';
import { shops as vorlenShops } from './tid100/shops';
import { vorlen } from './tid100/tenant';
import { marvik } from './tid2/marvik';
import { lundo } from './tid3/lundo';
import { kestrup } from './tid5/kestrup';

/**
 * Ids count from 1 in the order of the names: Grill is 1, Bar is 4. A name put in the middle would
 * move the ids after it. Both brands below copy the list with their own tenantId, so the same ids
 * occur twice.
 */
const kitchens = ['Grill', 'Menuer', 'Friture', 'Bar'].map((name, index) => ({ id: index + 1, name }));

/**
 * A function rather than a constant, because the shops' data, the vouchers and the orders depend
 * on the day.
 */
const brixoSeed = (now: Date, today: string): SeedData => {
  // One list serves both as the menu and as what ordersOf picks from, so the orders are made from
  // the very dishes that the brand sells.
  const products = [...brixoMenus, ...brixoProducts];
  // Each number in `wishes`, and the voucher's dish, has to be in `products`, since guestOf looks
  // them up there. The id in `usedUp` goes into the redeemedVouchers of one extra order.
  // Collections that this brand lacks, such as plans and benefits, are left out; `together` makes
  // them empty lists.
  return {
    tenants: [brixo],
    shops: brixoShops(today),
    products,
    categories: brixoPages,
    departments: kitchens.map((kitchen) => ({ ...kitchen, tenantId: 6 })),
    priceRules: brixoRules.priceRules,
    pickupRules: brixoRules.pickupRules,
    capacityRules: brixoRules.capacityRules,
    vouchers: brixoRules.vouchers(today),
    punchCardRules: brixoRules.punchCardRules,
    persons: brixoPeople.persons,
    punches: brixoPeople.punches,
    orders: ordersOf(
      {
        tenantId: 6,
        products,
        wishes: [101, 102, 103, 201, 203, 204, 401, 301, 406, 602],
        voucher: { id: brixoRules.usedUp, dish: 101 },
        deliveryChoices: [0, 2],
      },
      now,
      today,
    ),
  };
};

/**
 * Put together like brixoSeed, but with marketing cards, target groups, plans, memberships and
 * benefits, and without punch cards and capacity rules.
 */
const vorlenSeed = (now: Date, today: string): SeedData => {
  const products = [...vorlenMenus, ...vorlenProducts];
  // The pages are made from the ids of the shops, so a shop added to the list reaches them without
  // a change here. The shops themselves don't depend on the day.
  return {
    tenants: [vorlen],
    shops: vorlenShops,
    products,
    categories: vorlenPages(vorlenShops.map(({ id }) => id)),
    departments: kitchens.map((kitchen) => ({ ...kitchen, tenantId: 100 })),
    priceRules: vorlenRules.priceRules,
    pickupRules: vorlenRules.pickupRules,
    vouchers: vorlenRules.vouchers(today),
    marketingCards: vorlenMarketing.marketingCards,
    targetGroups: vorlenMarketing.targetGroups,
    plans: vorlenPeople.plans,
    persons: vorlenPeople.persons,
    memberships: vorlenPeople.memberships(today),
    benefits: vorlenPeople.benefits,
    orders: ordersOf(
      {
        tenantId: 100,
        products,
        wishes: [107, 103, 101, 207, 201, 203, 4001, 3001, 3009, 217],
        voucher: { id: vorlenRules.usedUp, dish: 3015 },
        deliveryChoices: [0, 2],
      },
      now,
      today,
    ),
  };
};

/** All that the brands have of each collection. */
const together = (seeds: SeedData[]): Required<SeedData> => ({
  tenants: seeds.flatMap(({ tenants }) => tenants),
  shops: seeds.flatMap(({ shops }) => shops),
  products: seeds.flatMap(({ products }) => products),
  categories: seeds.flatMap(({ categories }) => categories),
  departments: seeds.flatMap(({ departments = [] }) => departments),
  priceRules: seeds.flatMap(({ priceRules = [] }) => priceRules),
  pickupRules: seeds.flatMap(({ pickupRules = [] }) => pickupRules),
  vouchers: seeds.flatMap(({ vouchers = [] }) => vouchers),
  punchCardRules: seeds.flatMap(({ punchCardRules = [] }) => punchCardRules),
  targetGroups: seeds.flatMap(({ targetGroups = [] }) => targetGroups),
  marketingCards: seeds.flatMap(({ marketingCards = [] }) => marketingCards),
  capacityRules: seeds.flatMap(({ capacityRules = [] }) => capacityRules),
  orders: seeds.flatMap(({ orders = [] }) => orders),
  plans: seeds.flatMap(({ plans = [] }) => plans),
  persons: seeds.flatMap(({ persons = [] }) => persons),
  memberships: seeds.flatMap(({ memberships = [] }) => memberships),
  punches: seeds.flatMap(({ punches = [] }) => punches),
  benefits: seeds.flatMap(({ benefits = [] }) => benefits),
});

/**
 * Records that the brands keep as constants, such as those of kestrup, go into the result without
 * being copied. A caller that changes one will meet the change at the next call.
 */
export function seed(now: Date): SeedData {
  // Worked out once from `now` and handed on, so that the brands agree on which day it is.
  const today = dayOf(now);
  // The Record type makes the compiler ask for a seed for each id that TenantId names, so a new
  // brand can't be forgotten here.
  const seeds: Record<TenantId, SeedData> = {
    1: demo(now, today),
    2: marvik(today),
    3: lundo(now, today),
    5: kestrup,
    6: brixoSeed(now, today),
    100: vorlenSeed(now, today),
  };
  // Whole-number keys come out in rising order, so each collection begins with brand 1 and ends
  // with brand 100. Lists are joined without a check for duplicates: department 1 of brand 6 and
  // department 1 of brand 100 both stay, and differ by tenantId.
  return together(Object.values(seeds));
}
