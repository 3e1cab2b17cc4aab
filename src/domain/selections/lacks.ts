/**
 * What a choice still lacks, or has too much of: the one answer for tiles, dialogs, pages, the basket, the server and
 * staff. The rules are here; `validation.ts` writes into a selection what they say.
 */
import { isAsked } from '@/domain/catalog/askedGroups';
import { boundsOf, conditionOf, hasBoxes, missingOf, termOf } from '@/domain/catalog/questions';
import type { Bound, Term } from '@/domain/catalog/questions';
import { countsUnits } from '@/domain/catalog/soldOut';
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { Choice, ConfigurationSelection, ProductSelectionData } from '@/domain/records/selection';
import { boundPerQuantity, findGroupSelection, getGroupSum, productIdOf } from './choices';
import type { Bounded, Chosen, GroupQuestion } from './choices';

export interface Lack {
  /** The group or configuration that wants another answer; none where the dish is sold in larger numbers only. */
  id?: string;
  name: string;
  /** "Vælg minimum 2 stk." */
  sentence: string;
  /** For whoever tells it in another language. */
  asked?: Asked;
}

/** In the order in which the dish asks. Of a menu, also what its main dish lacks. */
export function lacksOf(product: ProductRecord, selection: ProductSelectionData): Lack[] {
  const fewest = fewestOf(product);
  const isTooFew = selection.quantity !== undefined && selection.quantity < fewest;
  return [
    ...(isTooFew ? [{ name: product.name, sentence: words.minQuantity(fewest) }] : []),
    ...lacksOfChoices(product, selection),
  ];
}

export const fewestOf = ({ minQuantity }: Pick<ProductRecord, 'minQuantity'>): number => minQuantity || 1;

function lacksOfChoices(product: ProductRecord, selection: Chosen): Lack[] {
  const toLack = (asked: Asked, fault: Fault | undefined): Lack[] => {
    // Some groups have a heading in place of a name.
    const name = asked.name || String(asked.options?.['description'] ?? '');
    return fault
      ? [{ id: asked.id, name, sentence: sentenceOf(fault, asked, selection, unitOf(asked, product)), asked }]
      : [];
  };
  return [
    ...(product.configurations ?? []).flatMap((one) => toLack(one, faultOfConfiguration(one, selection))),
    ...(product.groups ?? []).flatMap((group) => [
      ...toLack(group, faultOfGroup({ group, product, productSelection: selection })),
      ...(findGroupSelection(selection, group.id)?.selectedProducts ?? []).flatMap((choice) =>
        lacksOfMainDish(group, choice, selection),
      ),
    ]),
  ];
}

/** What customers aren't asked in a menu is made as usual: all of a main dish that is only named, else some of it. */
function lacksOfMainDish(group: ProductGroupRecord, choice: Choice, menu: Chosen): Lack[] {
  const dish = group.appearance === 'single' && group.products.find(({ id }) => id === productIdOf(choice));
  if (!dish || typeof choice === 'string') return [];
  const asked = {
    ...(dish as ProductRecord),
    groups: dish.groups?.filter((one) => isAsked(one) && findGroupSelection(choice, one.id)),
    configurations: dish.configurations?.filter(({ id }) => findConfigurationSelection(choice, id)),
  };
  return lacksOfChoices(asked, { ...choice, quantity: choice.quantity ?? menu.quantity });
}

export type Asked = ProductGroupRecord | ProductConfiguration;
/** The dish got it after the choice was made. */
type Unknown = 'unknown';
export type Fault = Bound | Unknown | 'unanswered';

const brokenBound = (asked: Asked, sum: number, { minQuantity, maxQuantity } = boundsOf(asked)): Bound | undefined =>
  missingOf(asked, sum, minQuantity) ? 'minQuantity' : sum > (maxQuantity || Infinity) ? 'maxQuantity' : undefined;

export function faultOfGroup({ group, product, productSelection }: GroupQuestion): Bound | Unknown | undefined {
  if (!Array.isArray(group.products)) return undefined;
  const selectedGroup = findGroupSelection(productSelection, group.id);
  if (!selectedGroup) return conditionOf(group) ? undefined : 'unknown';
  const { minQuantity, maxQuantity } = boundsOf(group);
  return brokenBound(group, getGroupSum({ product, selectedGroup, group }), {
    minQuantity: boundPerQuantity(minQuantity, group, productSelection),
    maxQuantity: boundPerQuantity(maxQuantity, group, productSelection),
  });
}

export const findConfigurationSelection = (
  { configurations }: Pick<Chosen, 'configurations'>,
  id: string,
): ConfigurationSelection | undefined => configurations?.find(({ configurationId }) => configurationId === id);

/** A text may be left out, and where boxes are ticked, none is an answer, too. */
export function faultOfConfiguration(configuration: ProductConfiguration, selection: Chosen): Fault | undefined {
  const { options } = configuration;
  if (!Array.isArray(options?.options) || !options.options.length) return undefined;
  const entry = findConfigurationSelection(selection, configuration.id);
  if (!entry) return 'unknown';
  if (entry.selectedValue == null && !hasBoxes(configuration)) return 'unanswered';
  const { quantity } = selection;
  // A selection that counts its units in its groups breaks no bound.
  return quantity ? brokenBound(configuration, countOptions(configuration, entry, quantity)) : undefined;
}

/**
 * How many options each unit of the product has. Amounts stand as marks on the options of the product at hand, for all
 * units together; without any, the selection's value counts.
 */
function countOptions({ options }: ProductConfiguration, entry: ConfigurationSelection, quantity: number): number {
  const marked = (options.options ?? []).reduce((sum, { selected, amount }) => sum + (selected ? 1 : (amount ?? 0)), 0);
  if (marked) return marked / quantity;
  return Array.isArray(entry.selectedValue) ? entry.selectedValue.length : Number(entry.selectedValue != null);
}

export type TermWords = Record<Term, (bound: number, unit?: string) => string>;

export const words = {
  minQuantity: (bound: number, unit = 'stk.') => `Vælg minimum ${Math.trunc(bound)} ${unit}`,
  maxQuantity: (bound: number, unit = 'stk.') => `Vælg maximum ${Math.trunc(bound)} ${unit}`,
  exactly: (bound: number, unit = 'stk.') => `Vælg ${Math.trunc(bound)} ${unit}`,
  unanswered: 'Vælg en mulighed',
  unknown: 'Vælg retten igen',
};

/** Nothing where there is no such bound. */
export function describeBound(
  bound: Bound,
  asked: Bounded,
  selection: Chosen,
  unit?: string,
  language: TermWords = words,
): string | undefined {
  const quantity = boundPerQuantity(boundsOf(asked)[bound], asked, selection);
  return quantity ? language[termOf(bound, asked)](quantity, unit) : undefined;
}

/** Customers may take two of the same where two different ones are asked for. */
export function unitOf({ appearance = '', options = {} }: Bounded, dish: Pick<ProductRecord, 'options'> = {}): string {
  const group = { appearance, options: options as ProductGroupRecord['options'] };
  const isOneEnough = boundsOf(group).minQuantity === 1 && !options.maxQuantity;
  return appearance === 'amount' && !isOneEnough && !countsUnits(group, dish) ? 'slags' : 'stk.';
}

/** In the words of staff, where they have written some. */
export function tellBound(bound: Bound, asked: Bounded, selection: Chosen, unit?: string): string | undefined {
  const { customWarningMinimum, customWarningMaximum } = asked.options ?? {};
  const own = bound === 'minQuantity' ? customWarningMinimum : customWarningMaximum;
  return own ? String(own) : describeBound(bound, asked, selection, unit);
}

function sentenceOf(fault: Fault, asked: Asked, selection: Chosen, unit: string): string {
  if (fault === 'unknown') return words.unknown;
  if (fault === 'unanswered') return String(asked.options?.['customWarning'] || words.unanswered);
  return tellBound(fault, asked, selection, unit)!;
}
