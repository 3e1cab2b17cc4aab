import { httpClient } from './httpClient';
import { asAdmin, body } from './request';

export interface LoggerEvent {
  message: string;
  /** These three classify the event: "LogOut", "LogOut", "UserAuth". */
  eventName: string;
  eventCategory: string;
  eventDomain: string;
  data?: Record<string, unknown>;
}

export const loggerService = Object.freeze({
  find: <T = { hits: { hits: { _source: { message: string } }[] } }>({ message }: { message: string }): Promise<T> =>
    body(httpClient.get<T>('/logger', { params: { message }, headers: asAdmin() })),

  logEvent: ({ message, eventName, eventCategory, eventDomain, data }: LoggerEvent): Promise<unknown> =>
    body(
      httpClient.post('/logger', data, {
        params: { message, eventName, eventCategory, eventDomain },
        headers: asAdmin(),
      }),
    ),
});
