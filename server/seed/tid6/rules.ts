/** What makes Brixo's food cheaper, and when it can be fetched. */
import type { PickupDateTimeRule, PriceRule, PunchCardRule } from '@/domain/records/rules';
import type { CapacityRule, SeedData } from '../collections';
import { uid } from '../dish';
import { offersOf } from '../offers';
import { dayAfter, everyDay } from '../week';

const everyMenu = [101, 102, 103, 104, 106];

const { priceRule, voucher } = offersOf(6);

/** The first rule that names a product holds, so no product stands in two of them on one day. */
export const priceRules: PriceRule[] = [
  priceRule(1, 'twoForOne', [202]),
  priceRule(2, 'simpleDiscountFixedAmount', [406], { discountValue: 16 }),
  priceRule(3, 'simpleDiscountFixedAmount', [105], { discountValue: 10 }),
  priceRule(4, 'bulkDiscount', [601], { options: { minQuantityToApply: 2, newUnitPrice: 10 } }),
  priceRule(5, 'percentDiscount', [204], {
    weekDay: [1],
    discountValue: 20,
    options: { label: 'Kødfri mandag', discountBasePriceOnly: true },
  }),
  priceRule(6, 'percentDiscount', [602, 603], {
    weekDay: [6, 7],
    discountValue: 25,
    options: { label: 'Weekendsødt' },
  }),
  // Counts only for what the game put into the basket.
  priceRule(7, 'percentDiscount', [902], { discountValue: 100, options: { giftDiscount: true } }),
  priceRule(8, 'simpleDiscountFixedAmount', everyMenu, {
    discountValue: 20,
    voucherPattern: ['velkommen', 'sommer', 'foerste'],
  }),
  priceRule(9, 'percentDiscount', [206, 207, 209], {
    discountValue: 50,
    shopPattern: [uid(1)],
    voucherPattern: ['aarhus'],
  }),
  priceRule(10, 'percentDiscount', [310, 411], { discountValue: 100, voucherPattern: ['gratis'] }),
];

/** The one that an order of yesterday has used up. */
export const usedUp = 'foerste';

export const vouchers = (today: string): SeedData['vouchers'] => [
  voucher('velkommen', 'VELKOMMEN', '20 kr. af din menu', dayAfter(today, 180)),
  voucher('sommer', 'SOMMER', 'Sommerens menu', dayAfter(today, -14)),
  voucher(usedUp, 'FOERSTE', 'Kun til den første', dayAfter(today, 90), 1),
  voucher('aarhus', 'AARHUS', 'Halv pris i Aarhus C', dayAfter(today, 90)),
  voucher('gratis', 'GRATIS', 'Kaffe eller salat på husets regning', dayAfter(today, 365), 10_000),
];

export const punchCardRules: PunchCardRule[] = [
  {
    id: 1,
    tenantId: 6,
    isActive: true,
    numberOfPunchesRequiredForGift: 6,
    maxNumberOfPunches: 12,
    productPattern: {
      includeProducts: [...everyMenu, 107].map(uid),
      excludeProducts: [],
      includeTags: [],
      excludeTags: [],
      includeDepartments: [],
    },
    gifts: [{ giftId: uid(901) }],
    options: {
      completePunchCardTitle: 'Du har samlet 6 stjerner!',
      completePunchCardDescription: 'Din gratis burger venter. Læg den i kurven nu, eller gem den til en anden dag.',
    },
  },
];

const pickupRule = (id: number, name: string, shop: number, hours?: [string, string]): PickupDateTimeRule => ({
  id,
  tenantId: 6,
  name,
  dateFilter: everyDay,
  weekDayFilter: null,
  shopFilter: [uid(shop)],
  departmentFilter: null,
  productFilter: null,
  pickupRangeFrom: hours?.[0] ?? null,
  pickupRangeTo: hours?.[1] ?? null,
  isActive: true,
});

export const pickupRules: PickupDateTimeRule[] = [
  pickupRule(1, 'Frederikshavn åbner senere', 5, ['11:00:00', '21:00:00']),
  // Written as the shop's own switch in the back office writes it, so that the switch can lift it.
  pickupRule(2, 'closeDownShop-1004', 4),
];

/** More than the kitchen in Aarhus can fry. */
export const capacityRules: CapacityRule[] = [
  {
    id: 1,
    tenantId: 6,
    shopId: uid(1),
    name: 'Weekend',
    dateFilter: null,
    weekDayFilter: [5, 6],
    capacityLimit: 200,
    capacityType: 'perDay',
    departmentFilter: null,
    productFilter: null,
  },
];
