import { appconfig } from '@/config/appconfig';
import { cleanAddress } from '@/domain/telemetry/cleanAddress';
import { isObjectOrArray } from '@/domain/values/values';
import { httpClient } from './httpClient';

const clientTraceId = appconfig.clientTraceId();

/** A failure as the server's log keeps it. */
export interface ClientLogEntry extends Record<string, unknown> {
  href?: string;
  clientTraceId?: string;
  errorObject?: Record<string, unknown>;
  STACKTRACE?: unknown;
}

const asRecord = (value: unknown): ClientLogEntry =>
  isObjectOrArray(value) ? (value as ClientLogEntry) : { primitiveValue: String(value) };

/** Every field of its own but the stack, also those that JSON would skip, such as an error's message. */
function ownFields(record: ClientLogEntry): Record<string, unknown> {
  const names = Object.getOwnPropertyNames(record).filter((name) => name !== 'stack');
  return Object.fromEntries(names.map((name) => [name, record[name]]));
}

export const clientLoggingService = Object.freeze({
  /** Never fails. The record given is extended in place: the store reads `errorObject` of it afterwards. */
  async postErrorToServer(error: unknown): Promise<void> {
    try {
      const record = asRecord(error);
      const errorObject = ownFields(record);
      errorObject['traceId'] ??= `ERR-${clientTraceId}`;
      Object.assign(record, { href: cleanAddress(location.href), clientTraceId, errorObject });
      if (record['stack']) record.STACKTRACE = record['stack'];
      console.error(record);
      await httpClient.post('/clientlogging', asRecord(record)).catch((failure: unknown) => {
        console.error('Error while sending log to server.', failure);
      });
    } catch (failure) {
      console.error(failure);
    }
  },
});
