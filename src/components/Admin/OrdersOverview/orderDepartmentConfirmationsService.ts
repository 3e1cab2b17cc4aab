/*
 * Reads, adds and deletes the confirmations of departments over HTTP, each request with the admin
 * headers. Reading and deleting name the tenant in the query, while `create` sends just the three
 * fields of its body.
 */
import { appconfig } from '@/config/appconfig';
import type { HttpResponse } from '@/services/http';
import { httpClient } from '@/services/httpClient';
import { asAdmin } from '@/services/request';

/** One department's yes to an order. */
export interface OrderDepartmentConfirmation {
  id: number;
  /** The order's internal `id`. */
  orderId: number;
  departmentId: number;
  confirmedBy: string;
}

const root = '/order-department-confirmations';

export const orderDepartmentConfirmationsService = Object.freeze({
  findAllForOrderId: (orderId: number): Promise<HttpResponse<OrderDepartmentConfirmation[]>> =>
    httpClient.get(root, { params: { orderId, tenantId: appconfig.tenantId }, headers: asAdmin() }),

  create: ({
    orderId,
    departmentId,
    confirmedBy,
  }: Omit<OrderDepartmentConfirmation, 'id'>): Promise<HttpResponse<unknown>> =>
    httpClient.post(root, { orderId, departmentId, confirmedBy }, { headers: asAdmin() }),

  // Takes the confirmation's own `id`, as `findAllForOrderId` returns it, not that of the order or
  // department.
  deleteById: (id: number): Promise<HttpResponse<unknown>> =>
    httpClient.delete(root, { params: { id, tenantId: appconfig.tenantId }, headers: asAdmin() }),
});
