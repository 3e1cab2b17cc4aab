/** The supermarkets of Lundo: what the back office works with. */
import type { CapacityRule, SeedData } from '../collections';
import { uid } from '../dish';
import { offersOf } from '../offers';
import { departments } from '../retail/kitchen';
import { shopsOf } from '../retail/shops';
import { tenant } from '../tenant';
import { dayAfter, openingHours } from '../week';
import { orders } from './orders';
import { categories } from './pages';
import { products } from './products';

/**
 * Bound to tenant 3, so the rule and the voucher need only their own facts.
 */
const { priceRule, voucher } = offersOf(3);
/**
 * These hours hold for all five shops. The seeded orders are picked up between 08:00 and 19:30, so
 * shorter hours here would leave some of them outside opening time.
 */
const shop = shopsOf({ tenantId: 3, name: 'Lundo', telephone: '7010', hours: openingHours('07:00-21:00') });

/** The day after tomorrow is fully booked. */
const capacityRules = (today: string): CapacityRule[] => [
  {
    id: 1,
    tenantId: 3,
    shopId: uid(1),
    name: 'Konfirmationer: ikke flere ordrer',
    dateFilter: [dayAfter(today, 2)],
    weekDayFilter: null,
    // There are more on any day.
    capacityLimit: 20,
    capacityType: 'perDay',
    departmentFilter: null,
    productFilter: null,
  },
];

/**
 * Both arguments should come from the same moment: today is the day that dates are counted from,
 * while now keeps the orders from being created or answered in the future. The capacity rule and
 * the orders both concern uid(1), Strandby. At least 30 orders are made for each day, so the limit
 * of 20 is passed two days ahead, even on a weekday. The date filter '*-12-25,26' covers both days
 * of Christmas in any year. Departments are copied before they get their tenantId, since the other
 * retail tenant starts from the same list.
 */
export const lundo = (now: Date, today: string): SeedData => ({
  tenants: [
    tenant(
      3,
      [
        'displayIngredientsInOrderDayPrint',
        'displayMealCounterPage',
        'displayShopExtraInfoBoxes',
        'dividerBetweenProductsInBasket',
        'orderDepartmentConfirmations',
        'postpaidOrdersEnabled',
        'searchForProductsAndCategories',
        'shopCheckoutDeactivateByRules',
        'voucherEnabled',
      ],
      {
        feedbackEmail: 'kundeservice@lundo.example',
        appUpdateUrls: { appStoreUrl: 'https://lundo.example/ios', playStoreUrl: 'https://lundo.example/android' },
        iOsUpdateBodyText: 'Hent den nyeste version i App Store.',
      },
    ),
  ],
  shops: [
    shop(1, '1303', ['Strandby', 'Havnevej 12', '9970', 'Strandby', [10.4957, 57.4919]]),
    shop(2, '1306', ['Skive', 'Nørregade 8', '7800', 'Skive', [9.0274, 56.5661]]),
    shop(3, '1201', ['Holbæk', 'Ahlgade 40', '4300', 'Holbæk', [11.7125, 55.7167]], { offersHeatableFood: false }),
    shop(4, '1312', ['Ribe', 'Saltgade 15', '6760', 'Ribe', [8.7662, 55.3293]]),
    shop(5, '1320', ['Faaborg', 'Østergade 22', '5600', 'Faaborg', [10.2438, 55.0966]]),
  ],
  products,
  categories,
  departments: departments.map((department) => ({ ...department, tenantId: 3 })),
  pickupRules: [
    {
      id: 1,
      tenantId: 3,
      name: 'Juledagene',
      dateFilter: '*-12-25,26',
      weekDayFilter: null,
      shopFilter: null,
      departmentFilter: null,
      productFilter: null,
      pickupRangeFrom: null,
      pickupRangeTo: null,
      isActive: true,
    },
  ],
  priceRules: [priceRule(1, 'percentDiscount', [504, 505], { discountValue: 10, voucherPattern: ['kaffe'] })],
  vouchers: [voucher('kaffe', 'KAFFE', 'Til kaffen', dayAfter(today, 120))],
  capacityRules: capacityRules(today),
  orders: orders(now, today),
});
