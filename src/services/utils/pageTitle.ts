import { appconfig } from '@/config/appconfig';

/** "Butikker Brixo Selvora"; test environments are told by their prefix, as in "d-Butikker …". */
export function getDocumentTitle(prefix?: string): string {
  const environment = appconfig.isProductionEnvironment() ? '' : appconfig.envPrefix();
  const service = appconfig.tenantId === 3 ? 'Ovora' : 'Selvora';
  const title = `${prefix ? `${prefix} ` : ''}${appconfig.tenantConfig.tenantName} ${service}`;
  return environment && environment !== 'p' ? `${environment}-${title}` : title;
}
