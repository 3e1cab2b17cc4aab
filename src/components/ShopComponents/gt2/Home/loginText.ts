import { appconfig } from '@/config/appconfig';
import { brandRulesOf } from '@/config/tenants/brandRules/gt2';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';

type OwnWords = 'createUser' | 'login' | 'next';

/** What the pages on which customers log in say. Brands put some of it in their own words. */
export function loginText(name: OwnWords | NamesIn<'shopComponents.gt2.loginLandingPage'>): string {
  if (name === 'createUser' || name === 'login' || name === 'next')
    return i18n.t(`shopComponents.gt2.loginPage.${name}.tid${appconfig.tenantId}`);
  const { displayName } = brandRulesOf(appconfig.tenantId);
  return i18n.t(`shopComponents.gt2.loginLandingPage.${name}`, { brand: displayName });
}
