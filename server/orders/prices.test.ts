/** Throws menus, discounts and baskets, and asks every place that shows a price for it. */
import { tenantIds } from '@/config/tenants/tenantIds';
import { getProductPrice, surchargeOfChoice } from '@/domain/catalog/productPrice';
import { ProductMgr } from '@/domain/catalog/productMgr';
import { sumOf, toOere } from '@/domain/money/amounts';
import { Generations } from '@/domain/orderLines/generations';
import { OrderMgr } from '@/domain/order/orderMgr';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { PriceRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { createUsual } from '@/domain/selections/menuSelection';
import { computeTilePrices } from '@/domain/tiles/tilePrices';
import { copyObject } from '@/domain/values/values';
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { homeZone, momentOf } from '../days';
import { seed } from '../seed';
import type { Dish } from '../seed/dish';
import { diceFor, guestOf, oneIn } from '../seed/orders';
import type { Dice } from '../seed/orders';
import { openStorage } from '../storage';
import type { StoredOrder } from '../data';
import { createOrderDomain } from './domain';
import type { Price } from './domain';

/**
 * Tenants of generation 5 get neither bulkDiscount nor twoForOne from rulesFor.
 */
const hasOrderRules = (tenantId: number) => Generations.getGenerationByTenant(tenantId) === 5;
const storage = openStorage(':memory:');
const domain = createOrderDomain(storage);
const today = '2027-01-13';
// Only Date is faked, and it stands still at noon of the day that the catalog is built for, so
// rules that depend on the date act alike on both sides. Real timers go on running.
beforeAll(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: momentOf(today, '12:00') });
  // Menus whose price is told twice are reported.
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});
afterAll(() => {
  storage.close();
  vi.useRealTimers();
});

/** Half kroner, missing prices, free things, menus with a price besides that of their parts: what staff may have typed. */
const withOddPrices = (dishes: Dish[], dice: Dice): Dish[] =>
  structuredClone(dishes).map((dish) => {
    // Throws run from 0 to 11. Up to 7 the index is 0 and the dish keeps its own price in a group;
    // 8, 9, 10 and 11 pick 0, no price, 8.5 and 12.95.
    const inGroup = [dish.priceStructure?.priceInGroup, 0, undefined, 8.5, 12.95][Math.max(0, dice(12) - 7)];
    // One throw in six adds 10.13, so a dish of 50 costs 60.13 and one without a price costs
    // 10.13. Otherwise a missing price stays missing.
    const price = dice(6) ? dish.price : (dish.price ?? 0) + 10.13;
    return { ...dish, price, priceStructure: { ...dish.priceStructure, priceInGroup: inGroup } };
  });

/**
 * Each entry throws the fields in which its kind of rule differs. A discount of 150 percent is
 * worth more than the dish, which puts the check for lines below zero to work. There are just two
 * family labels, so rules of different dishes can share one.
 */
const kinds: ((dice: Dice) => Partial<PriceRule>)[] = [
  (dice) => ({ discountType: 'simpleDiscountFixedAmount', discountValue: oneIn([5, 12.5, 60], dice) }),
  (dice) => ({ discountType: 'percentDiscount', discountValue: oneIn([15, 50, 100, 150], dice) }),
  (dice) => ({
    discountType: 'percentDiscount',
    discountValue: oneIn([25, 100, 100], dice),
    options: { discountBasePriceOnly: true },
  }),
  (dice) => ({
    discountType: 'familyDiscount',
    options: { label: `family ${dice(2)}`, applyQuantity: 2, newCombinedPrice: 49.5, priority: 1 + dice(20) },
  }),
];

/** Nobody can price these for the tenants whose rules act on the whole order. */
const kindsOfGeneration1: typeof kinds = [
  () => ({ discountType: 'bulkDiscount', options: { minQuantityToApply: 2, newUnitPrice: 10 } }),
  () => ({ discountType: 'twoForOne' }),
];

/**
 * Makes one rule for each product and lets it name a second one thrown from the same list, so a
 * dish can fall under several rules at once. A throw of 0 out of 4 ties the rule to the voucher.
 * The thrown kind is spread last, because its options and discountValue must win over the empty
 * ones above it.
 */
const rulesFor = (tenantId: number, products: Dish[], dice: Dice): PriceRule[] =>
  products.map(({ id }, index) => ({
    id: 1000 + index,
    tenantId,
    orderingDatePattern: ['*-*-*'],
    productPattern: [id, oneIn(products, dice).id],
    productSpecific: true,
    discountValue: null,
    voucherPattern: dice(4) ? [] : ['voucher'],
    options: {},
    ...(oneIn(hasOrderRules(tenantId) ? kinds : [...kinds, ...kindsOfGeneration1], dice)(dice) as Pick<
      PriceRule,
      'discountType'
    >),
  }));

/**
 * Gives the same dishes and rules to both sides: to the storage, from which the domain prices as
 * the server does, and to the catalog, from which the manager prices as the basket does. Call it
 * before asking either of them, or they are compared over different menus.
 */
function open(tenantId: number, products: Dish[], priceRules: PriceRule[]) {
  const records = { products, priceRules, categories: [], departments: [] };
  for (const [name, list] of Object.entries(records))
    storage.records(name as 'products', tenantId).reseed(list as never);
  // The catalog works on a clone, so nothing it does to the products reaches the list that the
  // test goes on using.
  const catalog = ProductMgr.createEnrichedProductCatalog(
    structuredClone({ products, categories: [], departments: [] }),
    priceRules,
    null,
    homeZone,
    homeZone,
    today,
  );
  const generation = Generations.getGenerationByTenant(tenantId);
  return { catalog, generation, manager: OrderMgr(catalog, { generation }) };
}

const all = seed(momentOf(today, '12:00'));
const receipts = ReceiptMgr();
const memberships = ['VorlenPlusBasic', 'VorlenPlusPremium'];

describe.each(tenantIds)('tenant %i', (tenantId) => {
  const dishes = all.products.filter((dish) => dish.tenantId === tenantId);
  const sold = dishes.filter((dish) => dish.canBeInRootOfProductSelection && dish.isActive);
  const menus = sold.filter(({ options }) => options?.noMainProduct);
  // Menus are already in sold and come three more times, so they are thrown four times as often as
  // another dish. With 10 dishes sold, 2 of them menus, 8 of the 16 wishes are menus.
  const wishes = [...sold, ...menus, ...menus, ...menus];
  // rulesFor makes product specific rules only; the seed's other rules for the tenant stay in
  // force beside them.
  const globalRules = (all.priceRules ?? []).filter((rule) => rule.tenantId === tenantId && !rule.productSpecific);

  it('asks the same amount in the basket, on the receipt and on the server', () => {
    // Ten menus with twenty baskets each: 200 baskets for every tenant.
    for (let round = 0; round < 10; round++) {
      const dice = diceFor(`${tenantId} baskets ${round}`);
      const products = withOddPrices(dishes, dice);
      const { catalog, manager } = open(tenantId, products, [...rulesFor(tenantId, sold, dice), ...globalRules]);
      const guest = guestOf(products);
      for (let number = 0; number < 20; number++) {
        // One to four lines. The guest is asked for a dish by the number that the last twelve
        // characters of its id make.
        const productSelections = Array.from({ length: 1 + dice(4) }, (_, index) => ({
          ...guest(Number(oneIn(wishes, dice).id.slice(-12)), 1 + dice(3), dice),
          productSelectionId: String(index),
        }));
        // The same word that rulesFor puts into voucherPattern; without it those rules must not
        // count.
        const vouchers = dice(2) ? ['voucher'] : [];
        const orderTags = dice(3) ? [] : [`(Membership, ${oneIn(memberships, dice)})`];
        const order = { productSelections, redeemedVouchers: vouchers, orderTags, orderOptions: {} };
        // No earlier order is passed, so the whole basket is priced from the menu that open has
        // just stored.
        const { receiptLines, totalAmountCents } = domain.price(tenantId, undefined, order);
        const receipt = receipts
          .calculateDiscountsForReceiptLines(receiptLines, { vouchers, productCatalog: catalog })
          .filter(({ type }) => type !== 'Section')
          .map(({ type, name, totalPrice, totalPriceAccum }) => ({
            type,
            name,
            oere: toOere((totalPriceAccum as number | undefined) ?? totalPrice),
          }));
        // The receipt is added up line by line in øre, discounts included, and must come to what
        // the basket asks. Only a Discount line may be negative, so any other one is listed to
        // show up in a failure.
        const found = {
          basket: manager.getTotalPriceCents(productSelections, { vouchers, orderTags }),
          receipt: sumOf(receipt, ({ oere }) => oere),
          belowZero: receipt.filter(({ type, oere }) => type !== 'Discount' && oere < 0),
        };
        const expected = { basket: totalAmountCents, receipt: totalAmountCents, belowZero: [] };
        expect(found, `round ${round}, basket ${number}`).toEqual(expected);
      }
    }
  });

  it('leaves to an order what was agreed, whatever dishes and offers have become since', () => {
    for (let round = 0; round < 6; round++) {
      const dice = diceFor(`${tenantId} changes ${round}`);
      const products = withOddPrices(dishes, dice);
      const rules = [...rulesFor(tenantId, sold, dice), ...globalRules];
      const guest = guestOf(products);
      // The first pass prices each change as if it were a new order. The second pass prices it
      // again as a change to ordered and compares the two.
      const changes = Array.from({ length: 20 }, () => {
        open(tenantId, products, rules);
        const productSelections = Array.from({ length: 2 + dice(3) }, (_, index) => ({
          ...guest(Number(oneIn(wishes, dice).id.slice(-12)), 1 + dice(3), dice),
          productSelectionId: String(index),
        }));
        const orderTags = dice(3) ? [] : [`(Membership, ${oneIn(memberships, dice)})`];
        const order = { productSelections, redeemedVouchers: dice(2) ? ['voucher'] : [], orderTags, orderOptions: {} };
        const ordered = { ...order, ...domain.price(tenantId, undefined, order), createdAt: new Date().toISOString() };
        // Leaves out the first line and takes one piece off the next, though never its last one:
        // quantities 2, 3 and 1 become 2 and 1.
        const fewer = productSelections.slice(1).map((one, index) => ({
          ...one,
          ...(one.quantity && !index && { quantity: Math.max(1, one.quantity - 1) }),
        }));
        // Repeats the first line under an id of its own, so the order grows by a dish that it
        // already has.
        const more = [...productSelections, { ...productSelections[0]!, productSelectionId: 'more' }];
        const [first, ...others] = productSelections;
        // The same dish in the same quantity, with its choices thrown anew. It keeps the id '0',
        // so it takes the place of the first line instead of joining it.
        const otherChoices = guest(Number(first!.productId.slice(-12)), first!.quantity ?? 1, dice);
        const changed = [{ ...otherChoices, productSelectionId: '0' }, ...others];
        const agreed = (selections: ProductSelectionData[]) =>
          domain.price(tenantId, undefined, { ...order, productSelections: selections });
        return { ordered, order, fewer, more, changed, sums: [agreed(fewer), agreed(more), agreed(changed)] };
      });
      changes.forEach(({ ordered, order, fewer, more, changed, sums }, number) => {
        // The change before this one has left the dearer menu without rules in the storage, so the
        // menu of the agreement has to be put back first.
        open(tenantId, products, rules);
        const change = (productSelections: ProductSelectionData[]) =>
          domain.price(tenantId, undefined, { ...order, productSelections }, ordered as unknown as StoredOrder);
        // Here all is the price of the enlarged order and hides the seeded records of the same
        // name.
        const [less, all, other] = sums;
        const seen = ({ receiptLines, totalAmountCents }: Price) => copyObject({ receiptLines, totalAmountCents });
        // While the menu is unchanged, knowing the earlier order must make no difference to lines
        // or total.
        expect(seen(change(more)), `more ${round}/${number}`).toEqual(seen(all!));
        expect(seen(change(changed)), `changed ${round}/${number}`).toEqual(seen(other!));
        // A dish of 50 now costs 107 and one without a price 7, and every rule is gone. Only fewer
        // is asked under this menu, as it holds nothing that was not in the order: it must still
        // cost what it did under the old one.
        const dearer = products.map((dish) => ({ ...dish, price: (dish.price ?? 0) * 2 + 7 }));
        open(tenantId, dearer, []);
        expect(seen(change(fewer)), `fewer ${round}/${number}`).toEqual(seen(less!));
      });
    }
  });

  it('asks what the tiles and the choices say', () => {
    for (let round = 0; round < 6; round++) {
      const dice = diceFor(`${tenantId} tiles ${round}`);
      // Tiles name the deposit beside the price.
      const products = withOddPrices(dishes, dice).map((dish) => ({ ...dish, foreignIds: null }));
      // They tell amounts that everybody gets.
      const rules = rulesFor(tenantId, sold, dice).filter(
        ({ discountType, voucherPattern }) => discountType === 'simpleDiscountFixedAmount' && !voucherPattern?.length,
      );
      // Odd rounds have the fixed discounts, even rounds no rules at all.
      const { catalog, generation, manager } = open(tenantId, products, round % 2 ? rules : []);
      const nodes = sold
        // What consists of nothing but its choices costs nothing before they are made: its tile tells the lowest price.
        .filter(({ options }) => !options?.useProductsInGroup)
        .map(({ id }) => catalog.getProduct(id, { includeDisabled: true }));
      // Generation 5 computes all tiles in one call from the usual selections, the others take
      // each dish's own price. Both ways end in a record by product id, so the loop below need not
      // tell them apart.
      const tiles =
        generation === 5
          ? computeTilePrices(nodes, nodes.map(createUsual), catalog)
          : Object.fromEntries(nodes.map((node) => [node.id, getProductPrice(node, catalog)]));
      const priceOf = (selection: ProductSelectionData) => toOere(manager.getTotalPrice([selection]));
      for (const node of nodes) {
        // The tile must tell what the basket asks for the dish with its usual choices, without
        // voucher or membership.
        const selection = createUsual(node);
        const price = priceOf(selection);
        expect([node.name, toOere(tiles[node.id]!.discountPrice)]).toEqual([node.name, price]);
        // Surcharges are compared only for dishes without a discount.
        if (node.discount) continue;
        for (const { groupId, selectedProducts } of selection.groups ?? []) {
          const group = node.groups!.find(({ id }) => id === groupId)!;
          // With nothing chosen in the group there is no choice to swap, and the difference would
          // not be that of a swap.
          if (!selectedProducts.length) continue;
          const choice = oneIn(group.products, dice);
          const groups = selection.groups!.map((entry) =>
            entry.groupId === groupId ? { ...entry, selectedProducts: [choice.id] } : entry,
          );
          // What the basket asks more after the swap, in øre. From 8900 to 10150 the choice must
          // show 1250; from 8900 to 8400 the difference is -500 and it must show 0, since a
          // cheaper choice is not told as a saving.
          const dearer = priceOf({ ...selection, groups }) - price;
          expect([node.name, choice.name, toOere(surchargeOfChoice(choice, group, generation))]).toEqual([
            node.name,
            choice.name,
            Math.max(0, dearer),
          ]);
        }
      }
    }
  });
});
