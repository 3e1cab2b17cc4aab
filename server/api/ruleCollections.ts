/** The rules and marketing that staff write: what they are made of, and what no shop could live with. */
import { randomUUID } from 'node:crypto';
import { unitOfDiscount } from '@/domain/catalog/discountValue';
import { isDiscountType } from '@/domain/catalog/productDiscounts';
import type { DiscountType } from '@/domain/records/rules';
import { isDatePattern, isWeekdayList } from '@/domain/validation/forms';
import type { Doc } from '../query';
import { Refusal } from '../refusal';
import { isListOf, must, refuseInvalid, texts } from './collections';
import type { Collection, Writing } from './collections';

/**
 * The list is joined with commas for isWeekdayList, which reads a text: [1, 2] becomes “1,2”.
 */
const weekDays = must(
  'must be days from 1 to 7.',
  (value: unknown) => isListOf(value, 'number') && isWeekdayList(`${value as number[]}`),
);

/** Refuses ids of nothing; what a stored rule has already named may stay, since products and shops come and go. */
function checkIds(
  record: Doc,
  field: string,
  collection: 'shops' | 'products' | 'departments',
  errorCode: string,
  writing: Writing,
) {
  const { storage, tenantId, stored } = writing;
  // Ids are compared as texts, so a number in a rule matches the same id stored as a text. Ids
  // from the stored version of the rule are added to those that exist now.
  const known = new Set([
    ...storage
      .records(collection, tenantId)
      .all()
      .map(({ id }) => String(id)),
    ...list(stored?.[field]).map(String),
  ]);
  // A field that is missing or is no list names nothing, and so passes. Otherwise the first
  // unknown id is the one reported.
  const unknown = list(record[field]).find((id) => !known.has(String(id)));
  if (unknown !== undefined) throw new Refusal(400, errorCode, `${field} names nothing known: ${String(unknown)}`);
}
/**
 * Lets callers go through a field without asking first whether it was sent.
 */
const list = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

/**
 * Like the collections after it, this is a description and not a handler. Its fields give the
 * rules for single values, by name or as a test of their own, and check looks at what only several
 * values together can show.
 */
const priceRules: Collection = {
  path: '/price-rules',
  collection: 'priceRules',
  paged: true,
  listFor: 'everybody',
  ids: 'number',
  fields: {
    orderingDatePattern: ['dateFilters'],
    weekDay: [weekDays],
    shopPattern: [texts],
    productPattern: [texts],
    discountType: ['required', must('is no known discount.', isDiscountType)],
    discountValue: ['nonNegativeNumber'],
    voucherPattern: [texts],
    productSpecific: ['boolean'],
    customerPattern: ['object'],
    options: [
      'object',
      must('needs a text as its label.', ({ label }: Doc) => ['string', 'undefined'].includes(typeof label)),
    ],
    priceTags: ['array'],
  },
  check({ discountType, discountValue }) {
    // Only discounts counted in percent have this ceiling: 100 passes, 101 doesn't. A missing
    // value becomes NaN, which is not above 100, so it isn't refused here.
    if (unitOfDiscount[discountType as DiscountType] === 'percent' && Number(discountValue) > 100) {
      refuseInvalid({ discountValue: ["'discountValue' takes off more than the whole price."] });
    }
  },
};

const pickupRules: Collection = {
  path: '/pickup-date-time-rules',
  collection: 'pickupRules',
  paged: true,
  listFor: 'everybody',
  ids: 'number',
  fields: {
    name: ['string'],
    dateFilter: ['dateFilter'],
    weekDayFilter: ['weekFilter'],
    shopFilter: [texts],
    departmentFilter: ['integers'],
    productFilter: [texts],
    pickupRangeFrom: ['hours'],
    pickupRangeTo: ['hours'],
    createdByName: ['string'],
    createdById: ['string'],
    options: ['object'],
    isActive: ['boolean'],
  },
  added: () => ({ isActive: true, options: {} }),
  check(record, writing) {
    const { storage, tenantId, stored } = writing;
    const { dateFilter, weekDayFilter, pickupRangeFrom: from, pickupRangeTo: to } = record;
    // One of the two is enough, but a rule with neither would not say when it applies.
    if (!dateFilter && !weekDayFilter) throw new Refusal(400, 'PickupRulesInvalidInput', 'The rule names no day');
    // The hours are compared as texts, which gives the right order as long as they have two
    // digits: “09:30” comes before “16:00”. Equal hours are refused, and a rule with only one end
    // isn't compared.
    if (from && to && String(from) >= String(to)) {
      refuseInvalid({ pickupRangeFrom: ['pickupFrom must be before pickupTo.'] });
    }
    // Each field has an error code of its own, so the answer tells which kind of id was wrong.
    checkIds(record, 'shopFilter', 'shops', 'PickupRulesShopUndefined', writing);
    checkIds(record, 'productFilter', 'products', 'PickupRulesProductUndefined', writing);
    // What makes two rules the same. The name, the creator and the options are left out, so a rule
    // that differs only in these is a duplicate.
    const compared = [
      'dateFilter',
      'weekDayFilter',
      'shopFilter',
      'departmentFilter',
      'productFilter',
      'pickupRangeFrom',
      'pickupRangeTo',
    ];
    // Missing fields are written as null, so a field left out equals one that is null. The order
    // within a list counts: [1, 2] and [2, 1] are different contents.
    const contentOf = (rule: Doc) => JSON.stringify(compared.map((field) => rule[field] ?? null));
    // The rule itself is left out, or every change that keeps its content would be refused. For a
    // new rule there is no stored id, so all active ones are compared.
    const others = storage
      .records('pickupRules', tenantId)
      .all()
      .filter(({ id, isActive }) => id !== stored?.['id'] && isActive);
    // Only active rules can clash, so a rule that is switched off may repeat another.
    if (record['isActive'] && others.some((other) => contentOf(other as unknown as Doc) === contentOf(record))) {
      throw new Refusal(400, 'PickupRulesDuplicateRule', 'There is such a rule already');
    }
  },
};

const capacityRules: Collection = {
  path: '/capacity-rules',
  collection: 'capacityRules',
  paged: true,
  listFor: 'staff',
  ids: 'number',
  fields: {
    name: ['string'],
    dateFilter: ['dateFilters'],
    weekDayFilter: [weekDays],
    capacityLimit: ['nonNegativeInteger'],
    capacityType: [must('is perDay or totalRange.', (type: string) => ['perDay', 'totalRange'].includes(type))],
    departmentFilter: ['integers'],
    productFilter: [texts],
    createdByName: ['string'],
    createdById: ['string'],
    shopId: ['string'],
  },
  added: ({ shop }) => ({ shopId: shop.id }),
  // Older records hold one pattern in place of a list.
  toStored: (body) => (typeof body['dateFilter'] === 'string' ? { ...body, dateFilter: [body['dateFilter']] } : body),
  check(record, writing) {
    // A capacity rule holds one shop and not a list, so its id is wrapped in one to go through the
    // same test as the other fields.
    checkIds({ shops: [record['shopId']] }, 'shops', 'shops', 'CapacityRulesShopUndefined', writing);
    checkIds(record, 'departmentFilter', 'departments', 'CapacityRulesDepartmentUndefined', writing);
    checkIds(record, 'productFilter', 'products', 'CapacityRulesProductUndefined', writing);
  },
};

const punchCardRules: Collection = {
  path: '/punch-card-rules',
  collection: 'punchCardRules',
  listFor: 'everybody',
  inForce: true,
  ids: 'number',
  fields: {
    numberOfPunchesRequiredForGift: ['positiveInteger'],
    maxNumberOfPunches: ['positiveInteger'],
    productPattern: ['required', 'object'],
    gifts: ['array'],
    options: ['object'],
    isActive: ['boolean'],
  },
  // Gift ids may come as a plain list, and are stored as objects with texts: [3, 4] becomes giftId
  // '3' and giftId '4'. Such a list takes the place of any gifts in the same body, and giftIds
  // itself is not stored.
  toStored: ({ giftIds, ...body }) =>
    Array.isArray(giftIds) ? { ...body, gifts: giftIds.map((giftId) => ({ giftId: String(giftId) })) } : body,
  // All five lists have to be there, even when empty.
  check({ productPattern }) {
    const parts = ['includeProducts', 'excludeProducts', 'includeTags', 'excludeTags', 'includeDepartments'];
    if (parts.some((part) => !Array.isArray((productPattern as Doc)[part]))) {
      refuseInvalid({ productPattern: [`'productPattern' must hold the lists ${parts.join(', ')}.`] });
    }
  },
};

const vouchers: Collection = {
  path: '/vouchers',
  collection: 'vouchers',
  listFor: 'staff',
  ids: 'random',
  fields: {
    name: ['required', 'string'],
    voucherCode: ['required', 'string'],
    expiryDate: ['required', must('must be a day.', (day: string) => isDatePattern(String(day).slice(0, 10)))],
    isActive: ['boolean'],
    maxNumberOfUsages: ['positiveInteger'],
  },
  added: () => {
    // Made once and used twice, so that id and voucherId are the same.
    const id = randomUUID();
    return { id, voucherId: id, isActive: true, maxNumberOfUsages: null };
  },
  // A body may call the name voucherName. It is stored as name, and wins if both are sent.
  toStored: ({ voucherName, ...body }) => (voucherName === undefined ? body : { ...body, name: voucherName }),
  check({ voucherCode }, { storage, tenantId, stored }) {
    // Spaces around a code and the case of its letters make no difference, so “ Sommer ” is taken
    // if “SOMMER” exists.
    const codeOf = (code: unknown) => String(code).trim().toLowerCase();
    // Inactive and expired vouchers are included, so they keep their codes. The voucher being
    // changed is left out, and may keep its own.
    const others = storage
      .records('vouchers', tenantId)
      .all()
      .filter(({ id }) => id !== stored?.['id']);
    if (others.some((other) => codeOf(other.voucherCode) === codeOf(voucherCode))) {
      refuseInvalid({ voucherCode: [`The code ${String(voucherCode)} is taken.`] });
    }
  },
};

const targetGroups: Collection = {
  path: '/target-groups',
  collection: 'targetGroups',
  listFor: 'everybody',
  ownList: true,
  ids: 'number',
  fields: {
    name: ['required', 'string'],
    isActive: ['boolean'],
    priority: ['number'],
    expressions: [texts],
    options: ['object'],
  },
  // The empty grid gives options the object that its rule asks for.
  added: () => ({ isActive: true, priority: 10, expressions: [], options: { grid: [] } }),
};

const marketingCards: Collection = {
  path: '/marketing-cards',
  collection: 'marketingCards',
  listFor: 'staff',
  ids: 'number',
  fields: {
    name: ['required', 'string'],
    isActive: ['boolean'],
    dateFilter: [
      must(
        'must be dates.',
        (dates: unknown[]) => Array.isArray(dates) && dates.every((date) => date === '' || isDatePattern(date)),
      ),
    ],
    options: ['required', 'object'],
  },
  // An empty text is accepted as a date by the rule above, so this starting value passes when the
  // card is saved again unchanged.
  added: () => ({ isActive: true, dateFilter: [''] }),
};

/**
 * The collections aren't exported one by one, so a new one has to be added here to be seen
 * outside.
 */
export const ruleCollections: readonly Collection[] = [
  priceRules,
  pickupRules,
  capacityRules,
  punchCardRules,
  vouchers,
  targetGroups,
  marketingCards,
];
