/** Settings of one deployment that only the back office reads, given to the build as environment variables. */
const settings: Record<string, string | undefined> = import.meta.env;

export const officeDeployment = Object.freeze({
  /** Where real customers of the retail brands order: nobody makes up orders there. */
  productionShopHosts: (settings['VITE_PRODUCTION_SHOP_HOSTS'] ?? 'bestil.marvik.dk,bestil.lundo.dk').split(','),
  /** The saved dashboard of the service that keeps the logs; none without one. */
  logDashboard: settings['VITE_LOG_DASHBOARD'] ?? '',
});
