/** What "ok" and "cancel" say, where labels are translated. */
export interface ModalLabelFlags {
  deleteConfirm?: boolean;
  copyConfirm?: boolean;
  nextConfirm?: boolean;
  confirmOnly?: boolean;
  subscriptionDialogPause?: boolean;
  subscriptionDialogCancel?: boolean;
  devazuzezuConfirm?: boolean;
  subscriptionDialogDowngrade?: boolean;
  subscriptionDialogUpgrade?: boolean;
  subscriptionDialogSwitchingPlansFailed?: boolean;
}

const frame = 'utilityComponents.modalComponent';
/** The first flag that is set decides. */
const okKeys: [flag: keyof ModalLabelFlags, key: string][] = [
  ['deleteConfirm', 'delete'],
  ['copyConfirm', 'copy'],
  ['nextConfirm', 'next'],
  ['confirmOnly', 'confirm'],
  ['subscriptionDialogPause', 'confirmSubscriptionPause'],
  ['subscriptionDialogCancel', 'confirmSubscriptionCancel'],
  ['devazuzezuConfirm', 'devazuzezuConfirm'],
  ['subscriptionDialogDowngrade', 'confirmPlanDowngrade'],
  ['subscriptionDialogUpgrade', 'confirmPlanUpgrade'],
  ['subscriptionDialogSwitchingPlansFailed', 'tryAgainPlanSwitching'],
];
const fixedKeys = new Map([
  ['update', `${frame}.update`],
  ['gem', `${frame}.update`],
  ['save', `${frame}.save`],
  ['preview', `${frame}.preview`],
  ['continue', `${frame}.proceed`],
  ['Ja', 'common.yes'],
  ['Nej', 'common.no'],
]);

/** The translation key for a button's name; none for names that are texts themselves. */
export function buttonNameToTranslationKey(name: string, flags: ModalLabelFlags = {}): string | undefined {
  if (name === 'ok') {
    const key = okKeys.find(([flag]) => flags[flag])?.[1];
    return key ? `${frame}.switchCase.${key}` : 'common.ok';
  }
  if (name === 'cancel') {
    const membership = flags.subscriptionDialogCancel || flags.subscriptionDialogPause;
    return membership ? `${frame}.switchCase.cancelSubscriptionPause` : `${frame}.cancel`;
  }
  return fixedKeys.get(name);
}
