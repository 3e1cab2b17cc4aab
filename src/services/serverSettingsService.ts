import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, path } from './request';

export interface ServerSetting {
  setting: string;
  value: unknown;
}

export const serverSettingsService = Object.freeze({
  find: (): Promise<HttpResponse<ServerSetting[]>> =>
    httpClient.get('/settings', { headers: asAdmin(), expects: 'list' }),

  findOne: (name: string): Promise<HttpResponse<ServerSetting>> =>
    httpClient.get(path`/settings/${name}`, { headers: asAdmin() }),

  set: (name: string, value: unknown, params: Record<string, unknown> = {}): Promise<HttpResponse<ServerSetting>> =>
    httpClient.patch(path`/settings/${name}`, { value }, { params, headers: asAdmin() }),
});

export const monitoringTestService = Object.freeze({
  forceServerCrash: (): Promise<HttpResponse<unknown>> =>
    httpClient.post('/monitoring', { forceServerCrash: 1 }, { headers: asAdmin() }),
});
