/** Whether a selection can be ordered. The warnings are written into the selection, for the screen that shows it. */
import { typeCheck } from '@/domain/errors/typeCheck';
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { ConfigurationSelection, ProductSelectionData } from '@/domain/records/selection';
import { boundPerQuantity, findGroupSelection, getGroupSum, type GroupQuestion } from './choices';

type Bound = 'minQuantity' | 'maxQuantity';

type Bounded = Pick<ProductGroupRecord, 'options'> | Pick<ProductConfiguration, 'options'>;

const chooseAtLeast = (bound: number): string => `Vælg minimum ${Math.trunc(bound)} stk.`;
const chooseAtMost = (bound: number): string => `Vælg maximum ${Math.trunc(bound)} stk.`;
const chooseExactly = (bound: number): string => `Vælg ${Math.trunc(bound)} stk.`;

const describeBound = (bound: Bound, group: Bounded, selection: ProductSelectionData): string | null => {
  const { minQuantity, maxQuantity } = group.options ?? {};
  const quantity = boundPerQuantity(group.options?.[bound], group, selection);
  if (!quantity) return null;
  if (minQuantity === maxQuantity) return chooseExactly(quantity);
  return bound === 'minQuantity' ? chooseAtLeast(quantity) : chooseAtMost(quantity);
};

interface InfoQuestion {
  /** A group, or a configuration, which has the same bounds. */
  group: Bounded;
  productSelection: ProductSelectionData;
}

export const getGroupMinimumQuantityInfo = ({ group, productSelection }: InfoQuestion): string | null =>
  (group.options?.customWarningMinimum as string) || describeBound('minQuantity', group, productSelection);

export const getGroupMaximumQuantityInfo = ({ group, productSelection }: InfoQuestion): string | null =>
  (group.options?.customWarningMaximum as string) || describeBound('maxQuantity', group, productSelection);

/** True when the group is valid. */
export const validateGroup = ({ group, product, productSelection }: GroupQuestion): boolean => {
  if (!Array.isArray(group.products)) return true;
  const selectedGroup = findGroupSelection(productSelection, group.id);
  if (!selectedGroup) {
    if (group.options?.showIfConfigurationOptionSelected) return true;
    productSelection.warning = `Group ${group.name} is missing from product selection!`;
    return false;
  }
  const sum = getGroupSum({ product, selectedGroup, group });
  const { minQuantity, maxQuantity } = group.options ?? {};
  const isBelow = sum < (boundPerQuantity(minQuantity, group, productSelection) || 0);
  const isAbove = sum > (boundPerQuantity(maxQuantity, group, productSelection) || Infinity);
  const warning =
    isBelow || isAbove ? describeBound(isBelow ? 'minQuantity' : 'maxQuantity', group, productSelection) : null;
  selectedGroup.warning = warning ?? undefined;
  selectedGroup.warningObject = warning
    ? { type: isBelow ? 'invalidMinQuantity' : 'invalidMaxQuantity', warningMessage: warning }
    : {};
  return !warning;
};

const hasValue = ({ selectedValue }: Pick<ConfigurationSelection, 'selectedValue'>): boolean => selectedValue != null;

/**
 * Units chosen in a configuration. Amounts stand as marks on the options of the product at hand; without any, the
 * selection's value counts, which holds for each unit of the product.
 */
const countOptions = ({ options }: ProductConfiguration, entry: ConfigurationSelection, quantity: number): number => {
  const marked = (options.options ?? []).reduce((sum, { selected, amount }) => sum + (selected ? 1 : (amount ?? 0)), 0);
  if (marked) return marked;
  return (Array.isArray(entry.selectedValue) ? entry.selectedValue.length : Number(hasValue(entry))) * quantity;
};

/** Which bound the chosen options break. A selection that counts its units in its groups breaks none. */
const findBrokenBound = (
  configuration: ProductConfiguration,
  entry: ConfigurationSelection,
  { quantity }: ProductSelectionData,
): Bound | undefined => {
  if (quantity === undefined) return undefined;
  const { minQuantity, maxQuantity } = configuration.options;
  const sum = countOptions(configuration, entry, quantity);
  if (maxQuantity && sum > maxQuantity * quantity) return 'maxQuantity';
  return minQuantity && sum < minQuantity * quantity ? 'minQuantity' : undefined;
};

const findConfigurationSelection = (
  { configurations }: ProductSelectionData,
  id: string,
): ConfigurationSelection | undefined => configurations?.find(({ configurationId }) => configurationId === id);

/** True when the configuration is valid. */
export const validateConfig = ({
  config,
  productSelection,
  product,
}: {
  config: Pick<ProductConfiguration, 'id'>;
  productSelection: ProductSelectionData;
  product: ProductRecord;
}): boolean => {
  const entry = findConfigurationSelection(productSelection, config.id);
  const configuration = product.configurations?.find(({ id }) => id === config.id);
  if (!entry || !configuration) return false;
  if (!Array.isArray(configuration.options?.options)) return true;
  return hasValue(entry) && !findBrokenBound(configuration, entry, productSelection);
};

const describeConfiguration = (
  configuration: ProductConfiguration,
  entry: ConfigurationSelection,
  selection: ProductSelectionData,
): string | undefined => {
  const { minQuantity = 0, maxQuantity = 0, customWarning } = configuration.options;
  if (!hasValue(entry)) return customWarning || 'Vælg kagemand eller kagekone';
  const broken = findBrokenBound(configuration, entry, selection);
  return broken && (broken === 'minQuantity' ? chooseAtLeast(minQuantity) : chooseAtMost(maxQuantity));
};

/** True when the selection is INVALID. */
export const validate = (product: ProductRecord, selection: ProductSelectionData): boolean => {
  typeCheck.object.orFail(product, 'product');
  typeCheck.object.orFail(selection, 'selection');
  const minimum = product.minQuantity || 1;
  const isTooFew = selection.quantity !== undefined && selection.quantity < minimum;
  selection.warning = isTooFew ? chooseAtLeast(minimum) : undefined;

  let isInvalid = isTooFew;
  for (const configuration of product.configurations ?? []) {
    if (!Array.isArray(configuration.options?.options)) continue;
    // A basket line may be older than a configuration of its product.
    const entry = findConfigurationSelection(selection, configuration.id);
    const warning = entry && describeConfiguration(configuration, entry, selection);
    if (entry) entry.warning = warning;
    isInvalid ||= !entry || Boolean(warning);
  }

  if (!product.groups) return isInvalid;
  const groupIds = (selection.groups ?? []).map(({ groupId }) => groupId);
  isInvalid ||= new Set(groupIds).size < groupIds.length;
  // Once something is wrong, the groups after it keep their warnings.
  return isInvalid || !product.groups.every((group) => validateGroup({ group, product, productSelection: selection }));
};
