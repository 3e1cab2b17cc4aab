/** The supermarkets of Lundo: what the back office works with. */
import type { CapacityRule, SeedData, StoredShop } from '../collections';
import { uid } from '../dish';
import { retailPages } from '../retailPages';
import { tenant } from '../tenant';
import { dayAfter, openingHours } from '../week';
import { orders } from './orders';
import { departments, productsOf } from './products';

const shop = (
  number: number,
  shopNumber: string,
  town: string,
  street: string,
  zip: string,
  shopCoordinates: [number, number],
): StoredShop => ({
  id: uid(number),
  extId: uid(number),
  tenantId: 3,
  shopName: `Lundo ${town}`,
  shopNumber,
  shopTelephoneNumber: `7010${shopNumber}`,
  shopAddress: { street, zip, city: town, country: 'DK', smileyAddress: `https://smiley.example/${shopNumber}` },
  shopCoordinates,
  shopIsActive: true,
  shopTimeZone: 'Europe/Copenhagen',
  offersHeatableFood: number !== 3,
  deliveryMethods: ['TAKE_OUT'],
  openingHoursByWeekDay: openingHours('07:00-21:00'),
  shopWorkingHours: null,
  shopOptions: {},
  managerEmails: [],
  updatedAtFromApi: null,
});

/** The day after tomorrow is fully booked. */
const capacityRules = (today: string): CapacityRule[] => [
  {
    id: 1,
    tenantId: 3,
    shopId: uid(1),
    name: 'Konfirmationer: ikke flere ordrer',
    dateFilter: [dayAfter(today, 2)],
    weekDayFilter: null,
    capacityLimit: 25,
    capacityType: 'perDay',
    departmentFilter: null,
    productFilter: null,
  },
];

export const lundo = (now: Date, today: string): Partial<SeedData> => ({
  tenants: [
    tenant(
      3,
      [
        'displayIngredientsInOrderDayPrint',
        'displayMealCounterPage',
        'displayShopExtraInfoBoxes',
        'orderDepartmentConfirmations',
        'postpaidOrdersEnabled',
        'searchForProductsAndCategories',
        'voucherEnabled',
      ],
      { feedbackEmail: 'kundeservice@lundo.example' },
    ),
  ],
  shops: [
    shop(1, '1303', 'Strandby', 'Havnevej 12', '9970', [10.4957, 57.4919]),
    shop(2, '1306', 'Skive', 'Nørregade 8', '7800', [9.0274, 56.5661]),
    shop(3, '1201', 'Holbæk', 'Ahlgade 40', '4300', [11.7125, 55.7167]),
  ],
  products: productsOf(3),
  categories: retailPages(3, 'Lundo'),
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
  priceRules: [
    {
      id: 1,
      tenantId: 3,
      orderingDatePattern: ['*-*-*'],
      productPattern: [504, 505].map(uid),
      productSpecific: true,
      discountType: 'percentDiscount',
      discountValue: 10,
      voucherPattern: ['kaffe'],
      customerPattern: { excludedTags: [] },
      options: {},
    },
  ],
  vouchers: [
    {
      id: 'kaffe',
      voucherId: 'kaffe',
      tenantId: 3,
      name: 'Til kaffen',
      voucherCode: 'KAFFE',
      expiryDate: dayAfter(today, 120),
      isActive: true,
      maxNumberOfUsages: null,
    },
  ],
  capacityRules: capacityRules(today),
  orders: orders(now, today),
});
