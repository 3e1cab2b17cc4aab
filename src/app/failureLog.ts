import { appconfig } from '@/config/appconfig';
import { apm } from '@/domain/telemetry/apm';
import { clientLoggingService } from '@/services/clientLoggingService';
import type { ReportedError } from './failures';

export function logFailure(error: ReportedError): void {
  if (appconfig.isNonProdZone()) {
    error.friendlyMessage = `Der skete noget uventet (ERR-${appconfig.clientTraceId()}). Vi beklager.`;
  }
  if (apm.isEnabled()) apm.captureError(error);
  else void clientLoggingService.postErrorToServer(error);
  console.log(asJson(error));
}

function asJson(error: ReportedError): string {
  try {
    return JSON.stringify(error);
  } catch (failure) {
    return `Could not stringify object ${String(failure)} ${String(error)}`;
  }
}
