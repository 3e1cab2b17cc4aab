import { computed } from 'vue';
import type { ComputedRef } from 'vue';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import type { Wizard } from './useConfigurationWizard';

interface WizardWords {
  /** What the step at hand asks. */
  title: ComputedRef<string>;
  buttons: ComputedRef<{ back: string; next: string; finish: string }>;
}

/** Templates name the same texts in the same way, each in its own part of the catalog. */
export function useWizardWords(
  { isOpen, step }: Wizard,
  template: 'gt3' | 'gtDemo',
  /** What is put together on the step of a dish's own choices. */
  dishName: () => string | undefined,
): WizardWords {
  const question = (name: NamesIn<`shopComponents.${typeof template}.detailsTemplates_steps`>) =>
    i18n.t(`shopComponents.${template}.detailsTemplates_steps.${name}`);
  const button = (name: NamesIn<`shopComponents.${typeof template}.detailsTemplates.buttonNavigationConfiguration`>) =>
    i18n.t(`shopComponents.${template}.detailsTemplates.buttonNavigationConfiguration.${name}`);

  const title = computed(() => {
    if (!isOpen.value) return '';
    if (step.value === 'SIZE') return question('detailsSizes.selectSize');
    if (step.value === 'DRINKS') return question('detailsDrinks.selectDrinks');
    if (step.value === 'EXTRAS') return question('detailsExtras.selectExtras');
    return [question('detailsGroups.selectGroups'), dishName()].filter(Boolean).join(' ');
  });
  const buttons = computed(() => ({
    back: button('stepperBack'),
    next: button('stepperNext'),
    finish: button('stepperFinish'),
  }));
  return { title, buttons };
}
