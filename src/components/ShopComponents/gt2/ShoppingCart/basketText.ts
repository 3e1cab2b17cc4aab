import { appconfig } from '@/config/appconfig';
import { rulesByTenant } from '@/config/tenants/brandRules';
import { i18n } from '@/services/i18n';

/** Some texts are the brand's own. */
const ownKeys: Record<string, string> = rulesByTenant('gt2', {
  6: {},
  100: { 'title-gt2': 'title-vorlen-gt2', cartEmpty: 'cartEmptyVorlen', next: 'vorlen-next' },
})(appconfig.tenantId);

export const basketText = (key: string): string =>
  i18n.t(`shopComponents.gt2.shoppingCart_steps.shoppingCartStepCheckoutInit.${ownKeys[key] ?? key}`);
