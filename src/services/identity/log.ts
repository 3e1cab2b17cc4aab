import { loggerService } from '../loggerService';

/** Sent on its own: a failed log request stops no sign-in. */
export const logAuthEvent = (message: string, name: string, data: Record<string, unknown> = {}): void =>
  void loggerService
    .logEvent({ message, eventName: name, eventCategory: name, eventDomain: 'UserAuth', data })
    .catch(() => {});
