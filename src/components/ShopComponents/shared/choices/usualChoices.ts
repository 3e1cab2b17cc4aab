import type { GroupNode, ProductNode } from '@/domain/catalog/productCatalog';
import { isNeeded } from '@/domain/catalog/questions';
import { defaultChoiceOf, defaultOptionOf, isForSale } from '@/domain/catalog/soldOut';
import { isMenu } from '@/domain/tiles/tileItems';
import type { ProductSelectionData } from '@/domain/records/selection';
import { productIdOf } from '@/domain/selections/choices';
import { changeGroupProductSelection, changeMainSelection } from '@/domain/selections/selectionEditor';
import { withoutSwitchedOff } from '@/domain/selections/switchedOff';
import { findChoices } from './chosen';
import { isPartOfMenu, listQuestions } from './productGroupHelper';

/**
 * Chooses for the customer what a dish cannot do without: the usual bread of a new menu, another drink where the chosen
 * one is sold out. A selection that lacks nothing comes back as it is.
 */
export function withUsualChoices(
  selection: ProductSelectionData,
  product: ProductNode,
  /** Leaves the products that can be had now. */
  determineGroup: (group: GroupNode) => GroupNode,
): ProductSelectionData {
  const parts = isMenu(product) ? (product.groups ?? []).filter(isPartOfMenu) : [];
  return [...listQuestions(product), ...parts].reduce(
    (result, group) => {
      const choices = findChoices(result, group.id);
      if (!choices) return result;
      const offered = determineGroup(group)
        .products.filter(isForSale)
        .map(({ id }) => id);
      const [chosen] = choices.map(productIdOf);
      if (chosen && offered.includes(chosen)) return result;
      const byDefault = defaultChoiceOf(group);
      const usual = offered.find((id) => id === byDefault);
      // Of breads without a usual one, the customer has to choose. Nobody pays for what no screen shows, unless it must be.
      const hasOne = isPartOfMenu(group) && (!group.options.isHidden || isNeeded(group));
      const choice = usual ?? (chosen || hasOne ? offered[0] : undefined);
      return choice ? changeGroupProductSelection(result, product, group, choice) : result;
    },
    withoutSwitchedOff(withSoldSize(selection, product), product),
  );
}

/** A size that can't be had any more gives way to the first that can. */
const withSoldSize = (selection: ProductSelectionData, product: ProductNode): ProductSelectionData =>
  (product.configurations ?? []).reduce((result, configuration) => {
    const { id, options } = configuration;
    const chosen = result.configurations?.find(({ configurationId }) => configurationId === id)?.selectedValue;
    if (typeof chosen !== 'number') return result;
    const sold = defaultOptionOf(product, { ...configuration, options: { ...options, defaultSelected: chosen } });
    return sold === chosen ? result : changeMainSelection(result, product, id, sold!);
  }, selection);
