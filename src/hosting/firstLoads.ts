/**
 * The page knows its brand before any script of the application is here. So it asks at once for what every start needs,
 * or a slow phone would wait for one answer after the other.
 */
import { readBrowserInfo, readPlatform } from '@/config/browser';
import type { StartupGlobals, StartupStorage } from '@/config/startupGlobals';
import { clientHeaders } from '@/services/clientHeaders';
import { fetchAhead } from './siteFiles';
import { drawLetters } from './storage';

/** Which files a start fetches, by their addresses. The build works it out and puts it in place of `FIRST_LOADS`. */
export interface FirstLoads {
  /** The script that starts the application. While the site is edited, the page names it itself. */
  entry?: string;
  /** Of the application itself. */
  files: string[];
  /** Of each template: its routes and its frame; then its home page. */
  templates: Record<string, { frame: string[]; home: string[] }>;
  tenants: Record<string, { locale: string; template: string; channels?: Record<string, string>; files: string[] }>;
}

export interface PageOwner {
  tenantId: number;
  channel: string | null;
  path: string;
  traceId: string;
}

const builtPlan = (globalThis as { FIRST_LOADS?: FirstLoads }).FIRST_LOADS;

/** Its largest script is the last to arrive, and the same for every brand: so it goes before everything else. */
export const fetchApplication = (plan = builtPlan): void => plan?.files.forEach(fetchAhead);

export function startFirstLoads(
  owner: PageOwner,
  storage: StartupStorage,
  plan = builtPlan,
): StartupGlobals['FIRST_ANSWERS'] {
  const tenant = plan?.tenants[owner.tenantId];
  if (!tenant) return undefined;
  // Who was here before has the texts.
  const isNew = storage.getItem(`shopState${owner.tenantId}`) === null;
  const answers = askServer(owner, isNew ? ['/localization/', `/localization/${tenant.locale}`] : []);

  const { frame, home } = plan.templates[tenant.channels?.[owner.channel ?? ''] ?? tenant.template]!;
  const ofShop = owner.path.startsWith('/admin') ? [] : [...frame, ...(owner.path === '/' ? home : [])];
  [...tenant.files, ...ofShop].forEach(fetchAhead);
  return answers;
}

/** The application's first script, too, may get lost, and with it whoever could tell of that. */
export async function startApplication(plan = builtPlan): Promise<void> {
  if (!plan?.entry) return;
  await window.fetchFile?.(plan.entry);
  if (document.readyState === 'loading')
    await new Promise((end) => addEventListener('DOMContentLoaded', end, { once: true }));
  await import(/* @vite-ignore */ plan.entry);
}

function askServer({ tenantId, traceId }: PageOwner, texts: string[]): Map<string, Promise<Response>> {
  const headers = clientHeaders({
    tenantId,
    traceId,
    browser: readBrowserInfo(navigator),
    platform: readPlatform(navigator),
  });
  const ofTenant = `tenantId=${tenantId}`;
  const addresses = [
    `/monitoring?${ofTenant}`,
    `/feature-toggles?${ofTenant}`,
    `/price-rules?%24limit=10000&${ofTenant}`,
    `/product-catalog?${ofTenant}`,
    ...texts,
  ];
  return new Map(
    addresses.map((address) => {
      const answer = fetch(`/api${address}`, { headers: { ...headers, 'X-Request-TraceId': `RT-${drawLetters(12)}` } });
      answer.catch(() => undefined); // whoever takes it hears of the failure
      return [`/api${address}`, answer];
    }),
  );
}
