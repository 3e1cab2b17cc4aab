import type { HttpResponse } from './http';
import { httpClient } from './httpClient';

export const foreignOrderNumberService = Object.freeze({
  /** The order's number in the restaurant's till; empty until the till has given one. */
  findForeignOrderNumber: ({
    queryData,
  }: {
    queryData: { orderNumber: string; tenantId: number };
  }): Promise<HttpResponse<string>> => httpClient.get('/foreignOrderNumber', { params: { ...queryData } }),
});
