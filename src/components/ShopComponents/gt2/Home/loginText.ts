import { appconfig } from '@/config/appconfig';
import { brandRulesOf } from '@/config/tenants/brandRules/gt2';
import { i18n, missingText } from '@/services/i18n';
import type { NamesIn, TextKey } from '@/services/i18n';

const texts = 'shopComponents.gt2.loginPage';
type OwnName =
  NamesIn<typeof texts> extends infer Name ? (Name extends `${infer Own}.tid${number}` ? Own : never) : never;

/** What the pages on which customers log in say: in the brand's own words, where it has some, else in everybody's. */
export function loginText(name: OwnName | NamesIn<'shopComponents.gt2.loginLandingPage'>): string {
  const own = i18n.t(`${texts}.${name}.tid${appconfig.tenantId}` as TextKey);
  if (own !== missingText) return own;
  const { displayName } = brandRulesOf(appconfig.tenantId);
  return i18n.t(`shopComponents.gt2.loginLandingPage.${name}` as TextKey, { brand: displayName });
}
