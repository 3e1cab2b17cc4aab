/** What was ticked, written or answered about a dish itself, as the lines below it. */
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { hasBoxes, optionsOf } from '@/domain/catalog/questions';
import { errorFactory } from '@/domain/errors/appError';
import type { AgreedLines } from '@/domain/order/agreedLines';
import { OrderLine } from '@/domain/orderLines/orderLine';
import type { ConfigurationOption, ProductConfiguration } from '@/domain/records/catalog';
import type { ConfigurationSelection } from '@/domain/records/selection';

/** What nobody has ticked, written or answered asks nothing of the kitchen. Switches and check lists begin with a choice. */
export const configurationLines = (
  root: ProductNode,
  entries: ConfigurationSelection[] = [],
  agreed?: AgreedLines,
): OrderLine[] =>
  entries.flatMap((entry) => {
    const { configurationId, selectedValue: value } = entry;
    const isLost = !root.configurations?.some(({ id }) => id === configurationId);
    if (agreed && isLost) return agreed.configurationLine(entry) ?? [];
    const isOpen = Array.isArray(value) ? !value.length : value == null || value === '' || value === false;
    const { appearance } = root.getConfig(configurationId);
    if (isOpen && !['checklist', 'switches'].includes(appearance)) return [];
    return agreed?.configurationLine(entry) ?? configurationLine(root, entry);
  });

const configurationLine = (
  root: ProductNode,
  { configurationId, selectedValue }: ConfigurationSelection,
): OrderLine => {
  const configuration = root.getConfig(configurationId);
  return new OrderLine({
    type: 'Config',
    name: nameConfiguration(root, configuration, selectedValue),
    selectedOption: findSelectedOption(configuration, selectedValue),
    subLines: hasBoxes(configuration) ? listChanges(configuration, selectedValue) : [],
  });
};

/** How a dish differs from the one on the menu: what was left out, and what it doesn't have by itself. */
const listChanges = (configuration: ProductConfiguration, value: SelectedValue): OrderLine[] => {
  if (!Array.isArray(value)) return [];
  const { defaultSelectedArray, defaultSelected } = configuration.options;
  const usual = defaultSelectedArray ?? [defaultSelected];
  return optionsOf(configuration).flatMap(({ name }, position) => {
    const isLeftOut = usual.includes(position);
    return isLeftOut === value.includes(position) ? [] : [new OrderLine({ type: 'Config', name, isLeftOut })];
  });
};

type SelectedValue = ConfigurationSelection['selectedValue'];

const findById = (options: ConfigurationOption[], value: SelectedValue): ConfigurationOption | undefined =>
  options.find(({ id }) => id !== undefined && String(id) === String(value));

const nameConfiguration = (root: ProductNode, configuration: ProductConfiguration, value: SelectedValue): string => {
  const { id, name, appearance } = configuration;
  if (hasBoxes(configuration)) return name;
  if (appearance === 'textarea') return `${name}: ${value ?? ''}`;
  const isSwitch = appearance === 'switches';
  const option = findById(optionsOf(configuration), isSwitch ? value || 0 : value);
  // The code by which the customer's basket is emptied with a message: the choice is no longer offered.
  if (isSwitch && !option) {
    throw errorFactory
      .ConfigurationGroupNotFoundError()
      .addData({ productId: root.id, configurationId: id, option: value });
  }
  return option ? `${name}: ${option.name}` : name;
};

/** A list holds positions. A single value is the position of a switch, and of the other controls an option's id. */
export const findSelectedOption = (
  configuration: ProductConfiguration,
  value: SelectedValue,
): ConfigurationOption | ConfigurationOption[] | undefined => {
  const options = optionsOf(configuration);
  if (value === undefined || value === null || !options.length) return undefined;
  if (Array.isArray(value)) return options.filter((_, position) => value.includes(position)).map((one) => ({ ...one }));
  const atPosition = options[Number(value)];
  const option = configuration.appearance === 'switches' ? atPosition : (findById(options, value) ?? atPosition);
  return option && { ...option };
};
