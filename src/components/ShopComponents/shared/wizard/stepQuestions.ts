/** What the steps of a configuration ask: it depends on the dish, what is chosen of it, and its steps alone. */
import type { GroupNode, ProductNode } from '@/domain/catalog/productCatalog';
import { boundsOf } from '@/domain/catalog/questions';
import { isQuestion } from '@/domain/catalog/soldOut';
import type { ProductSelectionData } from '@/domain/records/selection';
import { choicesAsText, chosenOptions, findChoices } from '../choices/chosen';
import type { OfferedChoices } from '../choices/offeredChoices';
import { dishOf, listOtherGroups } from '../choices/productGroupHelper';
import type { ConfiguredUnit } from '../choices/useConfiguredUnits';
import type { WizardStep } from './wizardSteps';

/** One unit of a product, and what can be had for it now. */
export interface AskedUnit extends Pick<ConfiguredUnit, 'product' | 'selection' | 'lacks'> {
  offered: OfferedChoices;
  deliveryChoice: unknown;
  steps: readonly WizardStep[];
}

/** The step of the extras shows groups whose type is empty. */
const groupTypes: Partial<Record<WizardStep, string>> = { DRINKS: 'drinks', EXTRAS: '' };

const isEmpty = ({ products }: GroupNode): boolean => !products.length;

/** The drinks or extras that belong to the chosen size, each group with what can be had now. */
export function groupsOfStep(
  { product, selection, offered, deliveryChoice }: Omit<AskedUnit, 'steps' | 'lacks'>,
  step: WizardStep,
): GroupNode[] {
  const groupType = groupTypes[step];
  if (groupType === undefined) return [];
  return listOtherGroups(product, selection, { choice: deliveryChoice })
    .filter(({ options }) => options?.['groupType'] === groupType)
    .map(offered);
}

/** Nothing is left of what the step would ask. */
export function isEmptied(unit: Parameters<typeof groupsOfStep>[0], step: WizardStep): boolean {
  const asked = groupsOfStep(unit, step);
  return asked.length > 0 && asked.every(isEmpty);
}

/** For a part of a menu: whether a step of its own shows it. */
export const hasOwnStep = ({ options }: Pick<GroupNode, 'options'>, steps: readonly WizardStep[]): boolean =>
  steps.some((step) => groupTypes[step] !== undefined && groupTypes[step] === options.groupType);

/**
 * What the menu itself asks, and then the dish's own breads, extras and additions. However the food is had: what the dish
 * is sold with can be seen.
 */
export function groupsOfDish({ product, selection, lacks, offered, steps }: AskedUnit): GroupNode[] {
  const groupsOf = (one: ProductNode) => listOtherGroups(one, selection).map(offered);
  /** A menu may have several of something that none of its other steps shows. */
  const isAskedHere = (group: GroupNode): boolean => {
    const { appearance, options } = group;
    const takesSeveral = appearance === 'amount' || (appearance === 'checklist' && options.allowMultipleSelection);
    return Boolean(takesSeveral && boundsOf(group).minQuantity) && !hasOwnStep(group, steps);
  };
  const dish = dishOf(product);
  const ofMenu = dish === product ? [] : groupsOf(product).filter((group) => isQuestion(group) || isAskedHere(group));
  // Where the selection has no place for a group, nothing can be chosen of it.
  const asked = [...ofMenu, ...groupsOf(dish)].filter(({ id }) => findChoices(selection, id));
  return asked.filter((group) => !isEmpty(group) || lacks.some(({ id }) => id === group.id));
}

export const listSizes = ({ configurations = [] }: ProductNode) =>
  configurations.filter(({ options }) => options.appearanceType === 'tile');

/** The ids of the groups and configurations that a step asks for. */
export function askedIn(unit: AskedUnit, step: WizardStep): string[] {
  const { product } = unit;
  const asked = {
    SIZE: () => listSizes(product),
    GROUPS_CONFIGS: () => [...groupsOfDish(unit), ...(dishOf(product).configurations ?? [])],
    DRINKS: () => groupsOfStep(unit, 'DRINKS'),
    EXTRAS: () => groupsOfStep(unit, 'EXTRAS'),
  }[step]();
  return asked.map(({ id }) => id);
}

/**
 * The first step with something that the customer doesn't know of: nobody has asked them yet, or it was chosen anew for
 * them, such as the drink of another size. Extras that nobody has taken can wait.
 */
export function findUnseen(
  unit: AskedUnit,
  /** Where the customer is. They see what it shows, but no size is theirs before they have taken one. */
  current: WizardStep,
  /** What was chosen when the customer last saw the step; nothing if they never did. */
  knownAt: (step: WizardStep) => ProductSelectionData | undefined,
): WizardStep | undefined {
  const coming = unit.steps.slice(unit.steps.indexOf(current) + 1);
  return [...(current === 'SIZE' ? [current] : []), ...coming].find((step) => {
    const known = knownAt(step);
    const asked = askedIn(unit, step);
    if (!known && step !== 'EXTRAS') return asked.length > 0;
    return asked.some((id) => choiceOf(unit.selection, id) !== choiceOf(known, id));
  });
}

const choiceOf = (selection: ProductSelectionData | undefined, id: string): string =>
  choicesAsText(selection ? [findChoices(selection, id) ?? [], chosenOptions(selection, id)] : [[], []]);
