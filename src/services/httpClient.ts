/** The one client for the platform's server. Who sends credentials gives them with the request. */
import { appconfig } from '@/config/appconfig';
import { generateTraceId } from '@/domain/values/values';
import { clientHeaders } from './clientHeaders';
import { createHttpClient, HttpError } from './http';
import type { Fetch } from './http';
import { i18n } from './i18n';
import { askAgain } from './lostRequests';
import { session } from './session';

const { browserInfo, mobile, platform, tenantId } = appconfig;

/** The hosting page has asked for some answers before this script was here. */
const takeOrFetch: Fetch = (url, init) => {
  const answer = init.method === 'GET' ? window.FIRST_ANSWERS?.get(url) : undefined;
  window.FIRST_ANSWERS?.delete(url);
  return answer ?? fetch(url, init);
};

export const httpClient = createHttpClient(
  mobile.isMobileApp() ? mobile.getServerUrl() : '/api',
  clientHeaders({ tenantId, traceId: appconfig.clientTraceId(), browser: browserInfo, platform }),
  300_000,
  {
    fetch: takeOrFetch,
    askAgain,
    onRequest({ headers }) {
      headers['X-Request-TraceId'] = generateTraceId('RT');
      // What the server says to people, it says in the language of the page.
      headers['Accept-Language'] = i18n.locale.value;
    },
    async onRefusal({ data }, { headers }, url) {
      const isExpired = (data as { code?: unknown } | undefined)?.code === 401;
      // The renewal itself sends these: it asks whether the token is still good, and signs staff in.
      if (!isExpired || ['/shop-admin/logged', '/authentication'].includes(url)) return undefined;
      const token = await session.renewAdminToken?.(headers['Authorization']);
      return token ? { Authorization: token } : undefined;
    },
    onFailure(failure, url) {
      // A failing log must not be logged.
      if (url === '/clientlogging') return;
      session.reportGlobalError((failure instanceof HttpError && failure.response?.data) || failure);
    },
  },
);
