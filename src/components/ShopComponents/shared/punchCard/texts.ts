import type { PunchCardRule } from '@/domain/records/rules';
import { i18n } from '@/services/i18n';
import type { NamesIn, Params } from '@/services/i18n';

/** What the rule says under that name, else the brand's usual text. */
export const punchCardText = (
  rule: PunchCardRule | undefined,
  name: NamesIn<'shopComponents.gt2.punchCard'>,
  params?: Params,
): string => (rule?.options?.[name] as string | undefined) || i18n.t(`shopComponents.gt2.punchCard.${name}`, params);
