/**
 * An invoice says what an order was when it was made: later changes of the order or the shop don't reach it, unless it
 * costs something else now.
 */
import { DateTime } from 'luxon';
import { tenantDataFactory } from '@/config/tenants';
import { toOere } from '@/domain/money/amounts';
import type { InvoiceLine, InvoiceSnapshot } from '@/domain/records/invoice';
import type { StoredOrder } from '../data';
import { homeZone } from '../days';
import type { StoredShop } from '../seed/collections';
import type { Storage } from '../storage';
import { without } from '../without';
import type { Capture } from './till';

/**
 * Moments are turned into the shops' time zone before the day is taken, so one shortly before
 * midnight in UTC can fall on the next day.
 */
const danish = (date: string): string => DateTime.fromISO(date, { zone: homeZone }).toFormat('dd.MM.yyyy');

/**
 * Takes øre: 12950 becomes "129,50 kr". Thousands are not set apart.
 */
const kroner = (cents: number): string => `${(cents / 100).toFixed(2).replace('.', ',')} kr`;

/** The money may go back after the invoice was made. Whoever reads it must not take the food for paid. */
export function withRefund(snapshot: InvoiceSnapshot, capture?: Capture): InvoiceSnapshot {
  // Nothing paid back, or no capture at all, gives the same snapshot object back.
  if (!capture?.refundedCents) return snapshot;
  const { amountCents, refundedCents, refundedAt = '' } = capture;
  // A copy, so the snapshot passed in stays as it was. Pass one without a refund sentence, since
  // this adds its own to the text. Of 12000 øre, 5000 paid back reads "Delvist refunderet", and
  // all 12000 "Refunderet".
  return {
    ...snapshot,
    paymentData: {
      paymentStatus: refundedCents < amountCents ? 'Delvist refunderet' : 'Refunderet',
      paymentInfo: `${snapshot.paymentData.paymentInfo} ${kroner(refundedCents)} er betalt tilbage den ${danish(refundedAt)}.`,
    },
  };
}

/** The order has another price. Whoever reads its invoice next gets it made anew. */
export function renewInvoices(storage: Storage, { tenantId, id }: StoredOrder): void {
  const invoices = storage.records('invoices', tenantId);
  // Only the snapshot goes. The record keeps its id, and with it the invoice number that is
  // reckoned from it.
  for (const invoice of invoices.all()) if (invoice.orderId === id) invoices.put(without(invoice, 'snapshot'));
}

/**
 * Builds the whole snapshot from the order and shop as they are now, and stores nothing. Refunds
 * are left to withRefund.
 */
export function describeInvoice(
  { id }: { id: number },
  order: StoredOrder,
  shop: StoredShop,
  feedbackEmail: unknown,
  capture?: Capture,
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
  // Lines are in kroner, the order's total in øre. Lines of 100 and 40 kr with a total of 12600
  // leave 1400: the text names 14,00 kr, and a last line of -14 makes the sum fit. At zero or
  // below, neither appears.
  const discount = lines.reduce((sum, { totalPrice = 0 }) => sum + toOere(totalPrice), 0) - order.totalAmountCents;
  const isPaid = order.aggregatePaymentStatus !== 'notPaid';
  // Matters only where the price has changed after payment; else the amount is not read.
  const { amountCents: paidCents = 0 } = capture ?? {};
  // With 10000 øre paid, a new total of 12000 reads "Delvist betalt", one of 8000 "Betalt". The
  // sentence about settling in the shop comes with both.
  const isOtherPrice = order.aggregatePaymentStatus === 'paidOtherPrice';
  const settled = isOtherPrice ? ` Der er betalt ${kroner(paidCents)}, og forskellen afregnes i butikken.` : '';
  const paid = `Betalt den ${danish(order.paidAt ?? order.createdAt)}.${settled}`;
  const payment = isPaid ? paid : 'Betales, når maden hentes.';
  const { street, zip, city } = shop.shopAddress;
  const { tenantName } = tenantDataFactory(order.tenantId).getTenantData();
  // The invoice date is the day of making, so an invoice that is made anew gets a new date but
  // keeps its number: id 7 gives 20007 each time.
  return {
    paymentData: {
      paymentStatus: !isPaid
        ? 'Ikke betalt'
        : isOtherPrice && paidCents < order.totalAmountCents
          ? 'Delvist betalt'
          : 'Betalt',
      paymentInfo: discount > 0 ? `${payment} Rabatten på ${kroner(discount)} er trukket fra.` : payment,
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
