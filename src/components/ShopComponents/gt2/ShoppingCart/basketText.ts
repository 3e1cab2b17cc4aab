import { appconfig } from '@/config/appconfig';
import { brandRulesOf } from '@/config/tenants/brandRules/gt2';
import { i18n } from '@/services/i18n';

/** Vorlen has some texts of its own. */
const ownKeys: Record<string, string> =
  brandRulesOf(appconfig.tenantId).basket.entries === 'order'
    ? { title: 'title-vorlen-gt2', cartEmpty: 'cartEmptyVorlen', next: 'vorlen-next' }
    : { title: 'title-gt2' };

export const basketText = (key: string): string =>
  i18n.t(`shopComponents.gt2.shoppingCart_steps.shoppingCartStepCheckoutInit.${ownKeys[key] ?? key}`);
