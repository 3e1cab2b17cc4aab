import { appconfig } from '@/config/appconfig';
import { createHttpClient } from './http';

export interface RepositoryInfo {
  GIT_COMMIT_SHOP?: string;
  CommitId?: string;
}

/** Which build runs; an empty record where the site doesn't tell. */
export async function getRepositoryInfo(): Promise<RepositoryInfo> {
  const { mobile, browserInfo } = appconfig;
  // A client of its own: this file lies beside the page, and its absence is no failure to report.
  const site = createHttpClient(
    mobile.isMobileApp() ? `${mobile.getBaseUrl().replace(/\/$/, '')}/` : '/',
    {
      'Content-Type': 'application/json',
      'X-Browser-Name': browserInfo.name,
      'X-Browser-Version': browserInfo.version,
      'X-Client-TraceId': appconfig.clientTraceId(),
    },
    300_000,
  );
  for (const file of ['version.json', 'static/version.json']) {
    const found = await site.get<RepositoryInfo | string>(file).catch(() => undefined);
    // A site may answer an address that it doesn't know with its start page.
    if (found && typeof found.data === 'object') return found.data;
  }
  return {};
}
