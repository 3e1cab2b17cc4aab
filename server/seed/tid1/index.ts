/** The demonstration shop, in English, for owners who see the platform for the first time. */
import type { SeedData } from '../collections';
import { uid } from '../dish';
import { ordersOf } from '../fastFood';
import { offersOf } from '../offers';
import { tenant } from '../tenant';
import { dayAfter } from '../week';
import { categories } from './categories';
import { menus } from './menus';
import { products as dishes } from './products';
import { shops } from './shops';

/**
 * The id is the place in this list plus one, so the order has to follow `department` in
 * products.ts: the first name becomes 1 for mains, 'Bar' becomes 4 for drinks. A name put in
 * between would move the dishes after it to another department.
 */
const kitchens = ['Kitchen', 'Menus', 'Sides', 'Bar'].map((name, index) => ({ id: index + 1, name, tenantId: 1 }));
const products = [...menus, ...dishes];
const { priceRule, voucher } = offersOf(1);
/**
 * One id ties three places together: the pattern of price rule 2, the voucher itself and the order
 * that carries it. Dish 208 is named both in that rule and in the order.
 */
const usedUp = 'welcome';
const minute = 60_000;

/**
 * Time comes in as arguments, so the orders and the voucher's end, 90 days after `today`, are
 * reckoned anew at each call. Shops, products and departments are built once at load and handed
 * out as the same arrays, so a caller that changes them changes them for the next call too.
 */
export const demo = (now: Date, today: string): SeedData => ({
  tenants: [
    tenant(1, ['eatInEnabled', 'takeAwayEnabled', 'voucherEnabled'], {
      timers: {
        // So long the language stays that a customer has chosen.
        clearLocalizationCacheAfterMs: 60 * minute,
        clearBasketAfterNoUpdateForMs: 120 * minute,
        resetOrderStateAfterMs: 24 * 60 * minute,
      },
      // What its order page counts down from.
      asapWaitingTime: { minutes: 6, seconds: 0 },
      gameSettings: { tenantHasGame: true, gameUrl: `/stand-in/game/${uid(410)}` },
    }),
  ],
  shops,
  products,
  categories: categories(shops.map(({ id }) => id)),
  departments: kitchens,
  priceRules: [
    priceRule(1, 'simpleDiscountFixedAmount', [202], { discountValue: 10, options: { label: 'Curry for all' } }),
    priceRule(2, 'simpleDiscountFixedAmount', [208], { discountValue: 20, voucherPattern: [usedUp] }),
  ],
  pickupRules: [
    {
      id: 1,
      tenantId: 1,
      name: 'Steak from Thursday to Sunday',
      dateFilter: null,
      weekDayFilter: '1,2,3',
      shopFilter: null,
      departmentFilter: null,
      productFilter: [uid(207)],
      pickupRangeFrom: null,
      pickupRangeTo: null,
      isActive: true,
    },
  ],
  vouchers: [voucher(usedUp, 'WELCOME', 'Welcome', dayAfter(today, 90), 1)],
  orders: ordersOf(
    {
      tenantId: 1,
      products,
      wishes: [101, 102, 201, 202, 203, 204, 206, 301, 302, 401, 421],
      voucher: { id: usedUp, dish: 208 },
      deliveryChoices: [0, 2],
    },
    now,
    today,
  ),
});
