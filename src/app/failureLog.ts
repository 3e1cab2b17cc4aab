/*
 * Sends an error to the monitoring agent if that is enabled, otherwise to the server's log, and
 * prints it to the console; outside production it first gets a message with a trace id.
 */
import { appconfig } from '@/config/appconfig';
import { apm } from '@/domain/telemetry/apm';
import { clientLoggingService } from '@/services/clientLoggingService';
import { danishOr } from '@/services/i18n';
import type { ReportedError } from './failures';

export function logFailure(error: ReportedError): void {
  if (appconfig.isNonProdZone()) {
    const trace = `ERR-${appconfig.clientTraceId()}`;
    error.friendlyMessage = danishOr(
      `Der skete noget uventet (${trace}). Vi beklager.`,
      `Something unexpected happened (${trace}). We are sorry.`,
    );
  }
  if (apm.isEnabled()) apm.captureError(error);
  else void clientLoggingService.postErrorToServer(error);
  console.log(asJson(error));
}

function asJson(error: ReportedError): string {
  try {
    return JSON.stringify(error);
  } catch (failure) {
    // JSON.stringify throws on circular objects, among others; the console then gets plain text.
    return `Could not stringify object ${String(failure)} ${String(error)}`;
  }
}
