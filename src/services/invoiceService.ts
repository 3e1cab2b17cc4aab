import type { Invoice } from '@/domain/records/invoice';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { asAdmin, body, path } from './request';

export type { Invoice };

interface OfOrder {
  orderId: number;
  tenantId: number;
}

// Listing an order's invoices and mailing one are for staff; a single invoice opens by its unguessable id.
const findAll = ({ queryData }: { queryData: Record<string, unknown> }): Promise<HttpResponse<Invoice[]>> =>
  httpClient.get('/invoices', { params: queryData, headers: asAdmin() });

const create = ({ orderId, tenantId }: OfOrder): Promise<Invoice> =>
  body(httpClient.post('/invoices', { orderId, tenantId }, { headers: asAdmin() }));

export const invoiceService = Object.freeze({
  findAll,
  findOne: (extId: string): Promise<HttpResponse<Invoice>> => httpClient.get(path`/invoices/${extId}`),
  create,

  /** Mails the order's invoice, which is made first where there is none. Tells whether the mail went out. */
  async resendInvoice({ orderId, tenantId }: OfOrder): Promise<boolean> {
    const [found] = (await findAll({ queryData: { orderId, tenantId } })).data;
    const { extId } = found ?? (await create({ orderId, tenantId }));
    const sent = await httpClient.get<{ emailSent: boolean }>(path`/invoices/${extId}`, {
      params: { sendEmail: 1 },
      headers: asAdmin(),
      changes: true,
    });
    return sent.data.emailSent;
  },
});
