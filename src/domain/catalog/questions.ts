/** What a dish asks in its groups and configurations, for all that read them: screens, prices, the basket, the server. */
import type { ConfigurationOption, ProductConfiguration, ProductGroupRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';

type Group = Pick<ProductGroupRecord, 'options'>;
type Configuration = Pick<ProductConfiguration, 'options'>;
type Asked = { options?: (Group | Configuration)['options'] };

/** How many must be chosen in a group or a configuration; nothing where customers may choose none. A stored 0 is told as it is. */
export const leastOf = ({ options }: Asked): number | undefined => options?.minQuantity;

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
