import { appconfig } from '@/config/appconfig';
import { titleIn } from '@/config/environments';

/** "Butikker Brixo Selvora"; test environments are told by their prefix, as in "d-Butikker …". */
export function getDocumentTitle(prefix?: string): string {
  const environment = appconfig.isProductionEnvironment() ? 'p' : appconfig.envPrefix() || 'x';
  const service = appconfig.tenantId === 3 ? 'Ovora' : 'Selvora';
  return titleIn(environment, `${prefix ? `${prefix} ` : ''}${appconfig.tenantConfig.tenantName} ${service}`);
}
