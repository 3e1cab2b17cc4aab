/*
 * Looks up the basket's texts by short name, first swapping in a key of the tenant's own where one
 * is listed: under tenant 100 next becomes vorlen-next, while tenant 6 swaps nothing.
 */
import { appconfig } from '@/config/appconfig';
import { rulesByTenant } from '@/config/tenants/brandRules';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';

const texts = 'shopComponents.gt2.shoppingCart_steps.shoppingCartStepCheckoutInit';
type Name = NamesIn<typeof texts>;

/** Some texts are the brand's own. */
const ownNames: Partial<Record<Name, Name>> = rulesByTenant('gt2', {
  6: {},
  100: { 'title-gt2': 'title-vorlen-gt2', cartEmpty: 'cartEmptyVorlen', next: 'vorlen-next' } as const,
})(appconfig.tenantId);

export const basketText = (name: Name): string => i18n.t(`${texts}.${ownNames[name] ?? name}`);
