/** Tells staff which of the chosen dishes a rule makes no cheaper, and why. */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';
import { isPriced } from '@/domain/catalog/productDiscounts';
import { getBaseAndDiscountPrice } from '@/domain/catalog/productPrice';
import type { PriceRule } from '@/domain/records/rules';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { useStore } from '@/store/core';
import { areDates } from '../kit/form/dates';
import { findObstacles } from './obstacles';
import type { Obstacle, Rule } from './obstacles';
import { toRule } from './priceRule';
import type { PriceRuleDraft } from './priceRule';

const mostNames = 3;

export interface ObstacleTexts {
  /** The names of dishes, as far as they fit into a sentence. */
  namesOf: (productIds: readonly string[]) => string;
  /**
   * Empty while each dish gets cheaper as the rule says, and no newer rule loses one by it. `isTotal`: none of them ever
   * gets cheaper.
   */
  explain: (draft: PriceRuleDraft, edited?: PriceRule) => { text: string; isTotal: boolean };
}

/** `stored` has the rules in the shop's order; `nameOf` says in a word what one of them gives. */
export function useObstacles(stored: () => readonly PriceRule[], nameOf: (rule: PriceRule) => string): ObstacleTexts {
  const { getters } = useStore();
  const text = (name: NamesIn<'admin.priceRules.priceRulesForm'>, params?: Record<string, string | number>) =>
    i18n.t(`admin.priceRules.priceRulesForm.${name}`, params);
  const dishesOf = (ids: readonly string[], catalog?: ProductCatalog) =>
    ids.flatMap((id) => catalog?.mapperWithDisabled.productMap[id] ?? []);

  function namesOf(productIds: readonly string[]): string {
    const all = dishesOf(productIds, getters.productCatalog).map(({ name }) => name);
    const names = all.slice(0, mostNames).join(', ');
    return all.length > mostNames ? text('andOthers', { names, count: all.length - mostNames }) : names;
  }

  function sentenceOf({ reason, rule, isPartial }: Obstacle, productIds: readonly string[]): string {
    const names = namesOf(productIds);
    const why = text(`obstacles.${reason}`, rule ? { names, id: rule.id, rule: nameOf(rule) } : { names });
    return isPartial ? text('onlySometimes', { why }) : why;
  }

  return {
    namesOf,
    explain(draft, edited) {
      const { productCatalog: catalog } = getters;
      const { orderingDatePattern, productPattern } = draft;
      if (!catalog || !areDates(orderingDatePattern)) return { text: '', isTotal: false };
      const rules = stored();
      const place = edited ? rules.findIndex(({ id }) => id === edited.id) : rules.length;
      const rule = toRule(draft);
      const find = (one: Rule, ids: readonly string[], earlier: readonly PriceRule[]) =>
        findObstacles(one, dishesOf(ids, catalog), {
          earlier,
          priceOf: (dish) => getBaseAndDiscountPrice(dish, catalog).basePrice,
          today: catalog.currentDate!,
        });
      const found = find(rule, productPattern, rules.slice(0, place).filter(isPriced));
      const isAlike = (one: Obstacle) => (other: Obstacle) => one.reason === other.reason && one.rule === other.rule;
      const sentences = found
        .filter((one, index) => found.findIndex(isAlike(one)) === index)
        .map((one) =>
          sentenceOf(
            one,
            found.filter(isAlike(one)).map(({ dish }) => dish.id),
          ),
        );
      // Whoever adds a dish to an old rule may end a newer offer.
      const overtaken = rules.slice(place + 1).flatMap((later) => {
        const shared = productPattern.filter((id) => later.productPattern?.includes(id));
        if (!shared.length) return [];
        const lost = find(later, shared, [{ ...later, ...rule }]).filter((one) => one.rule);
        const names = namesOf(lost.map(({ dish }) => dish.id));
        return names ? text('overtakes', { names, id: later.id, rule: nameOf(later) }) : [];
      });
      const isTotal = found.filter(({ isPartial }) => !isPartial).length === productPattern.length;
      return { text: [...sentences, ...overtaken].join(' '), isTotal: isTotal && found.length > 0 };
    },
  };
}
