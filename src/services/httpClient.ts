/** The one client for the platform's server. Who sends credentials gives them with the request. */
import { appconfig } from '@/config/appconfig';
import { generateTraceId } from '@/domain/values/values';
import { createHttpClient, HttpError } from './http';
import { session } from './session';

const { browserInfo, mobile, platform, tenantId } = appconfig;

export const httpClient = createHttpClient(
  mobile.isMobileApp() ? mobile.getServerUrl() : '/api',
  {
    'Content-Type': 'application/json',
    'X-Browser-Name': browserInfo.name,
    'X-Browser-Version': browserInfo.version,
    'X-Client-TraceId': appconfig.clientTraceId(),
    'X-Client-Platform': platform.platformId,
    ...(platform.platformVersion && { 'X-Client-PlatformVersion': platform.platformVersion.trim() }),
    'X-Tenant-Id': String(Number.isFinite(tenantId) ? tenantId : 0),
  },
  300_000,
  {
    onRequest: (config) => void (config.headers['X-Request-TraceId'] = generateTraceId('RT')),
    onFailure(failure, url) {
      // A failing log must not be logged.
      if (url === '/clientlogging') return;
      session.reportGlobalError((failure instanceof HttpError && failure.response?.data) || failure);
    },
  },
);
