/** What can be done about an order, and what about it needs a person. */
import { sumOf } from '@/domain/money/amounts';
import type { ControlPanelOrder, NorvaneOrderRecord } from '@/domain/records/controlPanel';

export const dialogActions = ['showPaymentCaps', 'showPaymentFails', 'shopNorvaneReg'] as const;

/** In the order of their buttons: look, put right, and money at the end. */
const orderActions = [
  'viewAsShopManager',
  ...dialogActions,
  'resendInvoice',
  'createNorvaneReg',
  'refundNorvaneReg',
  'duplicateNorvaneReg',
  'revertNorvaneReg',
  'refundPaymentBambora',
] as const;
export type OrderAction = (typeof orderActions)[number];

/** The server leaves a list out, or sends null, where an order has none. */
export const capturesOf = ({ paymentCaptures }: ControlPanelOrder) => paymentCaptures ?? [];
export const registrationsOf = ({ norvaneOrders }: ControlPanelOrder) => norvaneOrders ?? [];

export const isDovraTenant = (tenantId: unknown): boolean => tenantId === 4;

/** The till's custom orders are repeated and reverted by the one that was made last. */
export function getMostRecentCustomNorvaneOrder(order: ControlPanelOrder): NorvaneOrderRecord | undefined {
  const custom = registrationsOf(order).filter(({ type }) => type === 'customOrder');
  return custom.reduce<NorvaneOrderRecord | undefined>(
    (newest, one) => (newest && Date.parse(newest.createdAt) >= Date.parse(one.createdAt) ? newest : one),
    undefined,
  );
}

/** Øre that the customer's cards were charged. */
export const capturedCents = (order: ControlPanelOrder): number =>
  sumOf(capturesOf(order), ({ captureAmountCents }) => Number(captureAmountCents) || 0);

export const canMakeSalesOrder = ({ paymentId, tenantId }: ControlPanelOrder): boolean => !!paymentId && !!tenantId;

export const canMakePaymentRefund = (order: ControlPanelOrder): boolean =>
  !!order.paymentId && order.paymentStatus === 'prepaid' && capturedCents(order) > 0;

export const canHaveInvoice = (order: ControlPanelOrder): boolean =>
  registrationsOf(order).some(({ type }) => type === 'final');

const canRepeat = (order: ControlPanelOrder): boolean =>
  isDovraTenant(order.tenantId) && !!getMostRecentCustomNorvaneOrder(order);

const conditions: Partial<Record<OrderAction, (order: ControlPanelOrder) => boolean>> = {
  resendInvoice: canHaveInvoice,
  createNorvaneReg: canMakeSalesOrder,
  refundNorvaneReg: canMakeSalesOrder,
  duplicateNorvaneReg: canRepeat,
  revertNorvaneReg: canRepeat,
  refundPaymentBambora: canMakePaymentRefund,
};

export const actionsFor = (order: ControlPanelOrder): OrderAction[] =>
  orderActions.filter((action) => conditions[action]?.(order) ?? true);

export interface Problem {
  state: 'overdue' | 'pending';
  /** The name of its text. */
  name: 'paymentFailed' | 'notRefunded' | 'notRegistered';
}

/** Red: a customer's money. Orange: the till has not taken what it was told. */
export function problemOf(order: ControlPanelOrder): Problem | undefined {
  const [captures, registrations] = [capturesOf(order), registrationsOf(order)];
  if (order.failedAt && !captures.length) return { state: 'overdue', name: 'paymentFailed' };
  if ((order.status === 'rejected' || order.deletedAt) && captures.length && !order.refundedAt) {
    return { state: 'overdue', name: 'notRefunded' };
  }
  const isMissing = ({ type }: NorvaneOrderRecord) =>
    !registrations.some((one) => one.type === type && one.insertSuccessful);
  return registrations.some(isMissing) ? { state: 'pending', name: 'notRegistered' } : undefined;
}
