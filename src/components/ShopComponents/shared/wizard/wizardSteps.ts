import type { Category, ProductNode } from '@/domain/catalog/productCatalog';
import { isMenu } from '@/domain/tiles/tileItems';
import { CONFIGURATION_STATE_TYPE } from '@/services/utils/steps';

export type WizardStep = keyof typeof CONFIGURATION_STATE_TYPE;

/** Addresses write steps in lower case. */
export const stepNamed = (text: string): WizardStep | undefined =>
  CONFIGURATION_STATE_TYPE[text.toUpperCase() as WizardStep];

type Dish = Pick<ProductNode, 'options'> & Partial<Pick<ProductNode, 'configurations' | 'departmentId' | 'groups'>>;

const everyStep = Object.values(CONFIGURATION_STATE_TYPE);

/**
 * The steps in which a product is configured: its own, else those of its category. Where editors have chosen none for
 * either, what has choices is asked for them all the same: else nobody could buy it.
 */
export function stepsOf(product: Dish, category?: Pick<Category, 'configurationSteps'>): WizardStep[] {
  const { configurations, groups, options } = product;
  const own = options?.configurationSteps;
  const lists = [Array.isArray(own) ? own : [], category?.configurationSteps ?? []];
  const chosen = lists.find((list) => list.length)?.flatMap((name) => stepNamed(name) ?? []);
  if (chosen?.length || !(groups?.length || configurations?.length)) return chosen ?? [];
  return isMenu(product as ProductNode) ? everyStep : ['GROUPS_CONFIGS'];
}

/** Nothing after the last step. From a step that the list lacks, the way leads to its first. */
export const stepAfter = (steps: readonly WizardStep[], step: WizardStep): WizardStep | undefined =>
  steps[steps.indexOf(step) + 1];

export const stepBefore = (steps: readonly WizardStep[], step: WizardStep): WizardStep | undefined =>
  steps[steps.indexOf(step) - 1];

/** A size leads past the step of a dish that has nothing to choose. */
export function stepAfterSize(steps: readonly WizardStep[], hasChoices: boolean): WizardStep | undefined {
  const following = steps.slice(steps.indexOf('SIZE') + 1);
  return following.find((step) => hasChoices || step !== 'GROUPS_CONFIGS');
}
