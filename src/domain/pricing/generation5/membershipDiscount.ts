/** The discount that members get of an order as a whole. */
import { sumOf, toOere } from '@/domain/money/amounts';
import type { OrderTag } from '@/domain/records/order';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { PriceRule } from '@/domain/records/rules';
import { hasFreeMeal, isFreeMealRule, settingsOf } from './priceRules';

/** The amount that the discount may be taken of. Lines of the excluded names below the top level don't count. */
export const discountBase = (lines: readonly PlainOrderLine[], excludedNames: readonly string[] = []): number =>
  sumOf(lines, (line) => {
    if (line.type !== 'Product') return 0;
    const below = baseBelow(line, excludedNames);
    // The parts of a menu without a price of its own are the menu. The extras of a priced product count once.
    return line.price === undefined ? below * (line.quantity ?? 1) : below + (line.totalPrice ?? 0);
  });

const baseBelow = (parent: PlainOrderLine, excludedNames: readonly string[]): number => {
  let freeUnits = Number(parent.options?.['freeQuantity'] ?? 0);
  const ownAmount = (line: PlainOrderLine): number => {
    if (line.type !== 'Product') return 0;
    if (parent.options?.['freeQuantity']) {
      const { quantity = 1, price = 0 } = line;
      const paid = Math.max(quantity - freeUnits, 0);
      freeUnits = Math.max(freeUnits - quantity, 0);
      return paid * price;
    }
    return excludedNames.includes(line.name ?? '') ? 0 : (line.totalPrice ?? 0);
  };
  return sumOf(parent.subLines, (line) => baseBelow(line, excludedNames) + ownAmount(line));
};

export interface MembershipDiscount {
  /** Kroner, not negative. */
  amount: number;
  tags: string[];
}

/** The best discount for the customer; of equal ones that of the first rule. `freeMeal` is 0 without a free meal. */
export const bestDiscount = (
  rules: readonly PriceRule[],
  base: number,
  freeMeal: number,
  largest = base,
): MembershipDiscount => {
  let best: MembershipDiscount = { amount: 0, tags: [] };
  let highest = 0;
  for (const rule of rules) {
    const { label = '', discountMax, discountPct } = settingsOf(rule);
    const capped = Math.min(base, Number(discountMax) + freeMeal);
    const discount = (capped - freeMeal) * Number(discountPct) + freeMeal;
    if (!(discount > highest)) continue;
    highest = discount;
    best = {
      // Half an øre more to pay, as everywhere.
      amount: -toOere(-Math.min(discount, largest)) / 100,
      tags: [label, ...(capped === base ? [] : ['DiscountCapped']), ...(freeMeal ? ['FreeMeal'] : [])],
    };
  }
  return best;
};

export const discountLine = ({ amount, tags }: MembershipDiscount, generation: 4 | 5): PlainOrderLine[] =>
  amount === 0 ? [] : [{ type: 'Discount', name: 'Total Rabat', tags, totalPrice: -amount, subLines: [], generation }];

/** What a free meal is worth: 100 kroner unless a rule says otherwise; 0 for customers who get none. */
export const freeMealAmount = (rules: readonly PriceRule[], orderTags?: OrderTag[] | null): number => {
  if (!hasFreeMeal(orderTags)) return 0;
  const rule = rules.find(isFreeMealRule);
  return Number((rule && settingsOf(rule).discountMax) ?? 100);
};
