/*
 * Starts the Elastic agent with the tenant's settings, passes its records through cleanAddress,
 * and ties the router's hooks to transactions: beforeEach opens one, kept in `current`, and
 * afterEach or onError ends it. The agent goes to the shared `apm` before the click names are
 * prepared, since these are read from and written through `apm`.
 */
import { init } from '@elastic/apm-rum';
import type { Router } from 'vue-router';
import { appconfig } from '@/config/appconfig';
import type { ApmRumConfig } from '@/config/appconfig';
import { apm } from '@/domain/telemetry/apm';
import { cleanAddress } from '@/domain/telemetry/cleanAddress';
import { prepareApmTransactionNames } from './clickNames';

const longestName = 100;

/** Starts the monitoring agent, and makes each navigation and each click a transaction with a name. */
export function startMonitoring(router: Router, settings: ApmRumConfig): void {
  const { protocol, hostname, port, serviceName, serviceVersion } = settings;
  const { transactionSampleRate, flushInterval, centralConfig } = settings;
  const agent = init({
    serviceName,
    serviceVersion,
    serverUrl: `${protocol}://${hostname}:${port}`,
    environment: `${appconfig.envPrefix()}-env`,
    transactionSampleRate,
    flushInterval,
    centralConfig,
  });
  // The agent writes down the address of each page and request.
  agent.addFilter((records) => JSON.parse(cleanAddress(JSON.stringify(records))) as typeof records);
  agent.setUserContext({ id: appconfig.clientTraceId() });
  // Cut at the end, so that a name given while the transaction ran is covered too.
  agent.observe('transaction:end', (transaction) => {
    if (transaction.type === 'user-interaction') transaction.name = transaction.name.slice(0, longestName);
  });
  apm.setApm(agent, { tenantId: appconfig.tenantId, channel: appconfig.channelAlias() });
  prepareApmTransactionNames();

  let current: ReturnType<typeof agent.startTransaction>;
  router.beforeEach((to) => {
    // The route's pattern, not the address, so that pages differing only in an id share one name.
    // An address without a matching route gives its own path.
    current = agent.startTransaction(to.matched.at(-1)?.path ?? to.path, 'route-change', {
      managed: true,
      canReuse: true,
    });
  });
  // The first navigation may have begun before this hook was added, and then there is nothing to
  // end.
  router.afterEach(() => current?.end());
  // A navigation that throws doesn't reach afterEach, and its transaction would stay open.
  router.onError(() => current?.end());
}
