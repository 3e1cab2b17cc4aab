import { httpClient } from './httpClient';
import { body, path } from './request';

export interface AppMonitoringAlarm {
  event?: {
    /** An `error` means that the sales registration failed. */
    status?: { norvaneSalesRegistrationSent?: { error?: unknown } };
    /** Below 0: no failure to report. */
    fatal?: { norvaneSalesRegistrationSent?: number };
  };
}

export const appMonitoringAlarmService = Object.freeze({
  findByOrderNumber: ({ orderNumber }: { orderNumber: string }): Promise<AppMonitoringAlarm> =>
    body(httpClient.get(path`/appmonitoring-alarms/${orderNumber}`)),
});
