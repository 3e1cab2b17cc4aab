import { i18n, missingText } from '@/services/i18n';
import type { TextKey } from '@/services/i18n';

const frame = 'utilityComponents.modalComponent';

/** What the buttons of dialogs say, by name. */
const labels = {
  ok: 'common.ok',
  cancel: `${frame}.cancel`,
  Ja: 'common.yes',
  Nej: 'common.no',
  close: 'common.close',
  update: `${frame}.update`,
  gem: `${frame}.update`,
  save: `${frame}.save`,
  preview: `${frame}.preview`,
  continue: `${frame}.proceed`,
  delete: `${frame}.switchCase.delete`,
  next: `${frame}.switchCase.next`,
  understood: `${frame}.switchCase.confirm`,
  tryAgain: `${frame}.switchCase.tryAgainPlanSwitching`,
  upgradePlan: `${frame}.switchCase.confirmPlanUpgrade`,
  downgradePlan: `${frame}.switchCase.confirmPlanDowngrade`,
  pauseMembership: `${frame}.switchCase.confirmSubscriptionPause`,
  cancelMembership: `${frame}.switchCase.confirmSubscriptionCancel`,
  keepMembership: `${frame}.switchCase.cancelSubscriptionPause`,
} as const;

export type ButtonName = keyof typeof labels;

/** The translation key for a button's name; none for names that are texts themselves. */
const buttonNameToTranslationKey = (name: string): TextKey | undefined =>
  Object.hasOwn(labels, name) ? labels[name as ButtonName] : undefined;

/** Where the texts could not be had, the name must do: a question without an answer keeps the customer. */
export function labelOf(name: string): string {
  const key = buttonNameToTranslationKey(name);
  const text = key && i18n.t(key);
  return !text || text === missingText ? name : text;
}
