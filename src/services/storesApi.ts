/** The retail group's own API, called from the device with a token of the platform's server for each request. */
import { deployment } from '@/config/deployment';
import { createHttpClient } from './http';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { body } from './request';
import { ownAddress } from './utils/address';

export interface RetailStore {
  /** A shop knows it as `kestrupWebApiStoreId`. */
  id: string;
  /** From the position asked about. */
  distance_km: number;
}

export interface Holiday {
  /** "yyyy-MM-dd" */
  date: string;
  name: string;
  nationalHoliday: boolean;
}

const addresses = deployment.retailApi;

const retailClient = (version: keyof typeof addresses) =>
  createHttpClient(addresses[version] || `${ownAddress()}/${version}`, { 'Content-Type': 'application/json' }, 300_000);

/** The token is good for this very path and query, so both are written once. */
async function ask<T>(version: keyof typeof addresses, request: string): Promise<HttpResponse<T>> {
  const params = { path: `/${version}${request}`, method: 'GET' };
  const token = await body(httpClient.get<string>('/norvane-api-provider/', { params }));
  return retailClient(version).get<T>(request, { headers: { Authorization: `JWT ${token}` } });
}

export const storesApi = Object.freeze({
  /** The nearest stores within 100 km, at most 20. `geo` is "latitude,longitude". */
  getShopsWithCoordinates: (brand: string, geo: string): Promise<HttpResponse<RetailStore[]>> =>
    ask('v2', `/stores?brand=${brand}&geo=${geo}&radius=100&per_page=20`),

  /** Both days count, each "yyyy-MM-dd". */
  getHolidays: (startDate: string, endDate: string): Promise<HttpResponse<Holiday[]>> =>
    ask('v1', `/holidays?startDate=${startDate}&endDate=${endDate}`),
});
