/** What a dish asks in its groups and configurations, for all that read them: screens, prices, the basket, the server. */
import type { ConfigurationOption, ProductConfiguration, ProductGroupRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';

type Group = Pick<ProductGroupRecord, 'options'>;
type Configuration = Pick<ProductConfiguration, 'options'>;
type Asked = { options?: (Group | Configuration)['options'] };

export type Bound = 'minQuantity' | 'maxQuantity';

/** How few and how many whoever chooses may take; nothing where there is no such bound. A stored 0 is told as it is. */
export const boundsOf = ({ options }: Asked): Record<Bound, number | undefined> => ({
  minQuantity: options?.minQuantity,
  maxQuantity: options?.maxQuantity,
});

/** How many more must be chosen beside so many. Where several units are asked at once, `least` is that of all of them. */
export const missingOf = (asked: Asked, chosen = 0, least = boundsOf(asked).minQuantity): number =>
  Math.max(0, (least || 0) - chosen);

/** Whether something must be chosen. */
export const isNeeded = (asked: Asked): boolean => missingOf(asked) > 0;

/** How a bound is told. Each language has words for each of them. */
export type Term = Bound | 'exactly';
export function termOf(bound: Bound, asked: Asked): Term {
  const { minQuantity, maxQuantity } = boundsOf(asked);
  return minQuantity === maxQuantity ? 'exactly' : bound;
}

/** What can be chosen in a configuration. Some have the bare list in place of the record. */
export const optionsOf = ({ options }: Configuration): ConfigurationOption[] =>
  Array.isArray(options) ? (options as ConfigurationOption[]) : (options?.options ?? []);

/** The appearances of configurations whose options are ticked. */
export const boxes: readonly string[] = ['checklist', 'checkbox'];
export const hasBoxes = ({ appearance }: Pick<ProductConfiguration, 'appearance'>): boolean =>
  boxes.includes(appearance);

/** A group may belong to one option of a configuration, such as the drinks of the large menu. */
export const conditionOf = ({ options }: Group) => options?.showIfConfigurationOptionSelected;

export function belongsTo(group: Group, configurationId: string, optionIndex: unknown): boolean {
  const condition = conditionOf(group);
  return condition?.configurationId === configurationId && condition.optionIndex === optionIndex;
}

/** Groups of an option that isn't chosen are not offered. */
export function isOffered(
  group: Group,
  { configurations }: Pick<ProductSelectionData, 'configurations'> = {},
): boolean {
  const condition = conditionOf(group);
  const chosen = configurations?.find(({ configurationId }) => configurationId === condition?.configurationId);
  return !condition || belongsTo(group, condition.configurationId, chosen?.selectedValue);
}
