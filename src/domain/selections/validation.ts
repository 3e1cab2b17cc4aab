/** Writes into a selection what it lacks, for callers that read it there. */
import { boundsOf } from '@/domain/catalog/questions';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { ProductConfiguration, ProductRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { findGroupSelection } from './choices';
import type { Bounded, Chosen, GroupQuestion } from './choices';
import {
  describeBound,
  faultOfConfiguration,
  faultOfGroup,
  fewestOf,
  findConfigurationSelection,
  lacksOf,
  tellBound,
  words,
} from './lacks';
import type { Fault } from './lacks';

interface InfoQuestion {
  group: Bounded;
  productSelection: Chosen;
}

/**
 * `tellBound` may give undefined when there is nothing to tell; callers of this function get null
 * instead.
 */
export const getGroupMinimumQuantityInfo = ({ group, productSelection }: InfoQuestion): string | null =>
  tellBound('minQuantity', group, productSelection) ?? null;

export const getGroupMaximumQuantityInfo = ({ group, productSelection }: InfoQuestion): string | null =>
  tellBound('maxQuantity', group, productSelection) ?? null;

/**
 * The keys are the names of the bounds, which double as fault names, so a fault other than
 * `unknown` can be looked up here directly.
 */
const warningTypes = { minQuantity: 'invalidMinQuantity', maxQuantity: 'invalidMaxQuantity' } as const;

/** True when the group is valid. */
export const validateGroup = (question: GroupQuestion<ProductSelectionData>): boolean => {
  const { group, productSelection } = question;
  const selectedGroup = findGroupSelection(productSelection, group.id);
  const fault = faultOfGroup(question);
  // This message goes on the selection as a whole, not on a group entry. A later call for a valid
  // group doesn't clear it; `validate` does so when it starts.
  if (fault === 'unknown') productSelection.warning = `Group ${group.name} is missing from product selection!`;
  else if (selectedGroup) {
    const warningMessage = fault && describeBound(fault, group, productSelection);
    // Written for a valid group too, so a warning from an earlier run disappears and
    // `warningObject` becomes empty.
    selectedGroup.warning = warningMessage;
    selectedGroup.warningObject = fault ? { type: warningTypes[fault], warningMessage } : {};
  }
  return !fault;
};

/** True when the configuration is valid. */
export const validateConfig = ({
  config,
  productSelection,
  product,
}: {
  /**
   * Only the id is read; the rules come from the configuration of that id in `product`.
   */
  config: Pick<ProductConfiguration, 'id'>;
  productSelection: ProductSelectionData;
  product: ProductRecord;
}): boolean => {
  const configuration = product.configurations?.find(({ id }) => id === config.id);
  // Both the product and the selection must know the configuration. If either lacks it, the result
  // is false and the fault check below is not reached.
  const isKnown = configuration && findConfigurationSelection(productSelection, config.id);
  return Boolean(isKnown) && !faultOfConfiguration(configuration!, productSelection);
};

/** True when the selection is INVALID. */
export const validate = (product: ProductRecord, selection: ProductSelectionData): boolean => {
  typeCheck.object.orFail(product, 'product');
  typeCheck.object.orFail(selection, 'selection');
  const fewest = fewestOf(product);
  // A missing quantity counts as the fewest allowed and so passes. With a minimum of 2, a quantity
  // of 1 gets the warning, while undefined is read as 2 and gets none.
  selection.warning = (selection.quantity ?? fewest) < fewest ? words.minQuantity(fewest) : undefined;

  let isWrong = Boolean(selection.warning);
  // This loop runs to its end even after a fault, so each configuration entry gets its warning set
  // or cleared.
  for (const configuration of product.configurations ?? []) {
    const entry = findConfigurationSelection(selection, configuration.id);
    const fault = faultOfConfiguration(configuration, selection);
    if (entry) entry.warning = fault && describeConfiguration(fault, configuration);
    isWrong ||= Boolean(fault);
  }
  const groupIds = (selection.groups ?? []).map(({ groupId }) => groupId);
  // Two entries for the same group make the selection invalid: ids `a`, `a` give a set of 1
  // against a length of 2. No warning is written for this.
  isWrong ||= new Set(groupIds).size < groupIds.length;
  // Once something is wrong, the groups after it keep their warnings.
  isWrong ||= (product.groups ?? []).some((group) => !validateGroup({ group, product, productSelection: selection }));
  // `lacksOf` is consulted only if all the checks before it have passed.
  return isWrong || lacksOf(product, selection).length > 0;
};

function describeConfiguration(fault: Fault, configuration: ProductConfiguration): string | undefined {
  // An unknown configuration gets no text but still makes the selection invalid.
  if (fault === 'unknown') return undefined;
  // An empty custom warning also falls back to the fixed text.
  if (fault === 'unanswered') return configuration.options.customWarning || 'Vælg kagemand eller kagekone';
  // What remains is the name of a bound, which picks both the wording and the number that goes
  // into it.
  return words[fault](boundsOf(configuration)[fault]!);
}
