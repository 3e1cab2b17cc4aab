import type { Category, ProductNode } from '@/domain/catalog/productCatalog';
import { CONFIGURATION_STATE_TYPE } from '@/services/utils/steps';

export type WizardStep = keyof typeof CONFIGURATION_STATE_TYPE;

/** Addresses write steps in lower case. */
export const stepNamed = (text: string): WizardStep | undefined =>
  CONFIGURATION_STATE_TYPE[text.toUpperCase() as WizardStep];

/** The steps in which a product is configured: its own, else those of its category. Without any, it has no wizard. */
export function stepsOf(
  { options }: Pick<ProductNode, 'options'>,
  category?: Pick<Category, 'configurationSteps'>,
): WizardStep[] {
  const own = options?.configurationSteps;
  return (Array.isArray(own) ? own : (category?.configurationSteps ?? [])).flatMap((name) => stepNamed(name) ?? []);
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
