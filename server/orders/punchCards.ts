/** Punches for what customers buy, and the gifts that they take for them. */
import type { ProductSelectionData } from '@/domain/records/selection';
import type { Gift, StoredOrder } from '../data';
import type { Storage } from '../storage';

/** One punch for each active rule that the paid order fulfils. */
export function punch(storage: Storage, tenantId: number, order: StoredOrder): void {
  // Punches are kept by customer, so an order without one earns none.
  const customer = order.customer?.id;
  if (!customer) return;
  const punches = storage.records('punches', tenantId);
  const bought = order.productSelections.map(({ productId }) => storage.records('products', tenantId).get(productId));
  for (const rule of storage.records('punchCardRules', tenantId).all()) {
    const { includeProducts, excludeProducts, includeTags, excludeTags, includeDepartments } = rule.productPattern;
    // One fitting product is enough, and neither its quantity nor further fitting products add a
    // punch. Gifts and products that are no longer stored do not count.
    const counts = bought.some((product) => {
      if (!product || isGift(storage, tenantId, product.id)) return false;
      const { id, tags = [], departmentId } = product;
      // A product is named by its id or by any one of its tags. Being excluded either way wins
      // over being included, also over an included department.
      const has = (ids: string[], named: string[]) => ids.includes(id) || tags.some((tag) => named.includes(tag));
      return (
        !has(excludeProducts, excludeTags) &&
        (has(includeProducts, includeTags) || includeDepartments.includes(departmentId ?? NaN))
      );
    });
    // Counted anew for each rule. With a maximum of 10, a customer who holds 9 gets the tenth and
    // then no more; a rule without a maximum goes on forever.
    const held = punches.all().filter((one) => one.customer === customer && one.punchCardRuleId === rule.id).length;
    if (rule.isActive && counts && held < (rule.maxNumberOfPunches ?? Infinity)) {
      punches.create({ customer, punchCardRuleId: rule.id });
    }
  }
}

const isGift = (storage: Storage, tenantId: number, productId: string): boolean =>
  !!storage.records('products', tenantId).get(productId)?.options?.isPrize?.fromPunchCard;

/** Which of the customer's gifts an order uses up, and whether it has more gifts than were earned. */
export function giftsIn(
  storage: Storage,
  tenantId: number,
  selections: ProductSelectionData[],
  customer?: string,
): { used: Gift[]; unearned: boolean } {
  // filter makes a new list, so the splice below takes gifts out of this list and not out of the
  // storage.
  const own = storage
    .records('gifts', tenantId)
    .all()
    .filter((gift) => gift.customer === customer);
  // One entry for each piece: a quantity of 3 asks for three gifts, a missing quantity for one.
  const wanted = selections
    .filter(({ productId }) => isGift(storage, tenantId, productId))
    .flatMap(({ productId, quantity = 1 }) => Array<string>(quantity).fill(productId));
  // Each piece takes the first gift that allows its product and removes it from the list, so no
  // gift serves twice. With three pieces and two gifts, used has two entries and unearned is true.
  const used = wanted.flatMap((productId) => {
    const index = own.findIndex(({ productIds }) => productIds.includes(productId));
    return index < 0 ? [] : own.splice(index, 1);
  });
  return { used, unearned: used.length < wanted.length };
}

/** Whether a basket has gifts that the customer's other orders need. */
export function takesHeldGift(
  storage: Storage,
  tenantId: number,
  selections: ProductSelectionData[],
  others: readonly StoredOrder[],
): boolean {
  // Without other orders the answer is no, even if the basket has more gifts than were earned:
  // that is for giftsIn to tell.
  if (!others.length || !selections.some(({ productId }) => isGift(storage, tenantId, productId))) return false;
  const all = [...others.flatMap(({ productSelections }) => productSelections), ...selections];
  // The customer is read from the first order, so all the others must belong to the same one.
  return giftsIn(storage, tenantId, all, others[0]!.customer?.id).unearned;
}
