/** An invoice says what an order was when it was made: later changes of the order or the shop don't reach it. */
import { DateTime } from 'luxon';
import { tenantDataFactory } from '@/config/tenants';
import { toOere } from '@/domain/money/amounts';
import type { InvoiceLine, InvoiceSnapshot } from '@/domain/records/invoice';
import type { StoredOrder } from '../data';
import { homeZone } from '../days';
import type { StoredShop } from '../seed/collections';

const danish = (date: string): string => DateTime.fromISO(date, { zone: homeZone }).toFormat('dd.MM.yyyy');

export function describeInvoice(
  { id }: { id: number },
  order: StoredOrder,
  shop: StoredShop,
  feedbackEmail: unknown,
): InvoiceSnapshot {
  const { customerDetails, pickupDate, pickupTime } = order;
  const lines = ((order.receiptLines ?? []) as unknown as (InvoiceLine & { totalPriceAccum?: number })[]).map(
    (line) => ({
      ...line,
      // Some brands' menus and deals have their price in a field of its own.
      type: line.type === 'CombinatorLine' ? 'Product' : line.type,
      totalPrice: line.totalPriceAccum ?? line.totalPrice,
    }),
  );
  const discount = lines.reduce((sum, { totalPrice = 0 }) => sum + toOere(totalPrice), 0) - order.totalAmountCents;
  const kroner = `${(discount / 100).toFixed(2).replace('.', ',')} kr`;
  const isPaid = order.aggregatePaymentStatus !== 'notPaid';
  const settled = order.aggregatePaymentStatus === 'paidOtherPrice' ? ' Prisen er ændret siden.' : '';
  const paid = `Betalt den ${danish(order.paidAt ?? order.createdAt)}.${settled}`;
  const payment = isPaid ? paid : 'Betales, når maden hentes.';
  const { street, zip, city } = shop.shopAddress;
  const { tenantName } = tenantDataFactory(order.tenantId).getTenantData();
  return {
    paymentData: {
      paymentStatus: isPaid ? 'Betalt' : 'Ikke betalt',
      paymentInfo: discount > 0 ? `${payment} Rabatten på ${kroner} er trukket fra.` : payment,
    },
    customerData: {
      name: customerDetails.name ?? '',
      email: customerDetails.email ?? '',
      telephone: customerDetails.telephone ?? '',
    },
    invoiceData: { invoiceDate: danish(new Date().toISOString()), invoiceNumber: 20_000 + id },
    orderData: {
      orderNumber: order.orderNumber,
      norvaneOrderNumber: String(88_000_000 + order.id),
      receiptLines: [
        ...lines.map(({ type, name, description, quantity, price, totalPrice }) => ({
          type,
          name,
          // What has no parts has a text.
          description: Array.isArray(description) ? description.map(({ depth, text }) => ({ depth, text })) : [],
          quantity,
          price,
          totalPrice,
        })),
        ...(discount > 0 ? [{ type: 'Discount', name: 'Rabat', totalPrice: -discount / 100 }] : []),
      ],
      temperatureInfo: order.orderOptions?.mustBeHeated ? 'Maden udleveres varm' : 'Maden udleveres kold',
      pickupDateTime: `${danish(pickupDate)} kl. ${pickupTime.slice(0, 5)}`,
      customerNotes: order.specialNotes,
    },
    shopData: { name: shop.shopName, address: { street, zip, city } },
    footerText: `${tenantName} · Spørgsmål til fakturaen? Skriv til ${String(feedbackEmail)}`,
  };
}
