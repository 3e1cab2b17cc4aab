/** The global reporter. It stands before anything else is loaded, so this module imports next to nothing at once. */
import { untilReachable } from '@/services/siteConnection';

export interface ReportedError {
  isLogged?: boolean;
  friendlyMessage?: string;
  errorCode?: string;
  [field: string]: unknown;
}

const kioskReloadsAfter = 5000;

export function reportUnhandledRejections(): void {
  window.addEventListener('unhandledrejection', ({ reason }) => void reportFailure(reason));
}

/** Tells of a failure once: the monitoring agent, or else the server's log. Never fails itself. */
export async function reportFailure(reason: unknown): Promise<void> {
  const error = asError(reason);
  if (isPageEmpty()) offerHelp(error);
  if (error.isLogged) return;
  try {
    error.isLogged = true;
    const { logFailure } = await import('./failureLog');
    logFailure(error);
  } catch (second) {
    console.error('Original error: ', error, 'Error happening during error handling: ', second);
  }
}

export const asError = (reason: unknown): ReportedError =>
  (typeof reason === 'object' && reason !== null ? reason : new Error(String(reason))) as ReportedError;

/** Vue leaves a comment where a root could not be drawn. */
const isPageEmpty = (): boolean => document.getElementById('app')?.childElementCount === 0;

export function offerHelp({ errorCode }: ReportedError): void {
  const help = document.getElementById('reloadAppWrapper');
  if (help) help.style.display = 'block';
  // A stored channel that is none would fail at every reload.
  const isStorageAtFault = String(errorCode).startsWith('InvalidChannel');
  for (const id of ['localStorageClearButton', 'badLink']) {
    document.getElementById(id)?.toggleAttribute('hidden', !isStorageAtFault);
  }
  if (window.CHANNEL_ALIAS !== 'kiosk') return;
  // It may start all the same, and a guest begin to order.
  setTimeout(async () => {
    await untilReachable();
    if (!isPageEmpty()) return;
    console.log('The application failed to start and reloads.');
    window.location.reload();
  }, kioskReloadsAfter);
}
