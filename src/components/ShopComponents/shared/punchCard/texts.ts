import type { PunchCardRule } from '@/domain/records/rules';

/** The burger that a full card gives, as customers call it. */
export const giftName = 'Svenden';

/** What the rule says under that key, else the usual text. */
export const optionText = (rule: PunchCardRule | undefined, key: string, otherwise: string): string =>
  (rule?.options?.[key] as string | undefined) || otherwise;
