/** What makes Vorlen's food cheaper, and when it can be fetched. */
import type { PickupDateTimeRule, PriceRule } from '@/domain/records/rules';
import type { SeedData } from '../collections';
import { uid } from '../dish';
import { offersOf } from '../offers';
import { dayAfter, everyDay } from '../week';

/**
 * Both makers are bound to tenant 100 here, so the rules and vouchers below never name their
 * tenant themselves.
 */
const { priceRule, voucher } = offersOf(100);

/** A share off the whole order, up to an amount; members get it. */
const forMembers = (id: number, label: string, discountPct: number, discountMax: number): PriceRule =>
  priceRule(id, 'globalDiscountWithMax', [], { options: { label, discountPct, discountMax, priority: 10 } });

/**
 * A voucherPattern holds voucher ids, the lower-case first argument of the voucher calls below, so
 * an id must be changed in both places. The amounts come in two scales: discountValue on a
 * percentDiscount is in whole percent (100 makes the dish free), while discountPct for members is
 * a share of one. With 0.3 and a cap of 150, the Basic rule stops growing at an order of 500;
 * Premium reaches its 750 at 1500.
 */
export const priceRules: PriceRule[] = [
  priceRule(1, 'familyDiscount', [217, 219], {
    options: { label: 'To små for 99', applyQuantity: 2, newCombinedPrice: 99, priority: 1 },
  }),
  priceRule(2, 'simpleDiscountFixedAmount', [4021], { discountValue: 10, options: { label: 'Grønt til alle' } }),
  priceRule(3, 'percentDiscount', [3009, 3011], { weekDay: [1, 2, 3, 4], discountValue: 20 }),
  priceRule(4, 'simpleDiscountFixedAmount', [203, 215], { discountValue: 23, voucherPattern: ['kylling', 'sommer'] }),
  priceRule(5, 'percentDiscount', [4005, 4006], {
    discountValue: 50,
    shopPattern: [uid(7)],
    voucherPattern: ['aarhus'],
  }),
  priceRule(6, 'percentDiscount', [3015, 4001], { discountValue: 100, voucherPattern: ['gratis', 'foerste'] }),
  forMembers(7, 'VorlenPlusBasic', 0.3, 150),
  forMembers(8, 'VorlenPlusPremium', 0.5, 750),
  forMembers(9, 'VorlenPlusExclusive', 0.5, 750),
  forMembers(10, 'VorlenPlusForEmployees', 0.5, 300),
  priceRule(11, 'globalDiscountWithMax', [], {
    options: { label: 'FreeMeal:Første måltid', discountMax: 100, priority: 20 },
  }),
];

/** The one that an order of yesterday has used up. */
export const usedUp = 'foerste';

/**
 * Dates are counted from today, so the mix is the same whenever the data is seeded: with a today
 * of 2030-06-20, 'sommer' carries 2030-06-06, which is already past.
 */
export const vouchers = (today: string): SeedData['vouchers'] => [
  voucher('kylling', 'KYLLING', 'Kylling til 69', dayAfter(today, 180)),
  voucher('sommer', 'SOMMER', 'Sommerkylling', dayAfter(today, -14)),
  voucher(usedUp, 'FOERSTE', 'Kun til den første', dayAfter(today, 90), 1),
  voucher('aarhus', 'AARHUS', 'Halv pris i Aarhus Ø', dayAfter(today, 90)),
  voucher('gratis', 'GRATIS', 'Kaffe eller kartofler på husets regning', dayAfter(today, 365), 10_000),
  // No price rule knows it.
  voucher('hemmelig', 'HEMMELIG', 'Kommer snart', dayAfter(today, 30)),
];

/**
 * The spread comes last so that a rule states just what it narrows; placed first, the nulls would
 * wipe out its filters.
 */
const pickupRule = (id: number, name: string, rule: Partial<PickupDateTimeRule>): PickupDateTimeRule => ({
  id,
  tenantId: 100,
  name,
  dateFilter: null,
  weekDayFilter: null,
  shopFilter: null,
  departmentFilter: null,
  productFilter: null,
  pickupRangeFrom: null,
  pickupRangeTo: null,
  isActive: true,
  ...rule,
});

/**
 * Weekdays run from 1 for Monday, so the first rule lists each day but 5, Friday. The range of the
 * second repeats the opening hours of shop 8 and should move with them.
 */
export const pickupRules: PickupDateTimeRule[] = [
  pickupRule(1, 'Fredagsburger kun om fredagen', { weekDayFilter: '1,2,3,4,6,7', productFilter: [uid(221)] }),
  pickupRule(2, 'Ringkøbing følger torvet', {
    dateFilter: everyDay,
    shopFilter: [uid(8)],
    pickupRangeFrom: '11:00:00',
    pickupRangeTo: '20:00:00',
  }),
];
