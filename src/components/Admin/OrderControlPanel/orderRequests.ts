/** What of an order is put right by one request, and the question that comes before it. */
import type { ControlPanelOrder } from '@/domain/records/controlPanel';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { invoiceService } from '@/services/invoiceService';
import { norvaneOrderService } from '@/services/norvaneOrderService';
import { getMostRecentCustomNorvaneOrder } from './orderActions';
import type { OrderAction } from './orderActions';

/**
 * Made before anybody has agreed: building it sends nothing, only calling `send` does.
 */
export interface OrderRequest {
  header?: string;
  question: string;
  /** Resolves to what staff are told of its end, if anything. */
  send: () => Promise<string | void>;
}

/**
 * Translated at the call, so a question is in the language that is in use when it is made.
 */
const text = (name: NamesIn<'admin.orderControlPanel.orderControlPanel'>) =>
  i18n.t(`admin.orderControlPanel.orderControlPanel.${name}`);

/** The questions that consist of three texts. */
type Question =
  NamesIn<'admin.orderControlPanel.orderControlPanel'> extends infer Name
    ? Name extends `${infer Stem}Header`
      ? Stem
      : never
    : never;
/**
 * For order A1 this gives the first text, " A1", `between` and the second text. With an empty
 * `between`, the second text follows the number directly.
 */
const asked = (name: Question, { orderNumber }: ControlPanelOrder, between = ' ') => ({
  header: text(`${name}Header`),
  question: `${text(`${name}Text1`)} ${orderNumber}${between}${text(`${name}Text2`)}`,
});

async function resendInvoice({ orderId, tenantId }: ControlPanelOrder): Promise<string> {
  const isSent = await invoiceService.resendInvoice({ orderId, tenantId });
  // An invoice that wasn't sent is an answer like any other, with a text of its own. Only a
  // request that fails rejects, and that is left to the caller.
  return text(`resendInvoiceAlert${isSent ? 'True' : 'False'}`);
}

/** Actions that open a dialog instead have none. */
export function requestFor(name: OrderAction, order: ControlPanelOrder): OrderRequest | undefined {
  // Made for every action, but read only by the two sales registrations. `canMakeSalesOrder`
  // offers those only with a payment id, and the assertion relies on that.
  const payment = { tenantId: order.tenantId, paymentId: order.paymentId! };
  switch (name) {
    case 'createNorvaneReg': {
      // The service's answer is dropped, so `send` resolves to nothing and there is no text to
      // tell.
      const send = async () => void (await norvaneOrderService.createFinalNorvaneOrder(payment));
      return { ...asked('makeSalesDialog', order, ''), send };
    }
    case 'refundNorvaneReg': {
      const send = async () => void (await norvaneOrderService.createFinalRefundNorvaneOrder(payment));
      return { ...asked('makeRefundDialog', order), send };
    }
    case 'resendInvoice': {
      const { header, question } = asked('openResendInvoiceDialog', order);
      return { header, question: `${question}?`, send: () => resendInvoice(order) };
    }
    case 'duplicateNorvaneReg':
      // The method is handed over by itself and later called without its service, so it can't rely
      // on `this`.
      return aboutCustom(order, 'makeDuplicateNorvaneOrder', norvaneOrderService.createDuplicateCustomNorvaneOrder);
    case 'revertNorvaneReg':
      return aboutCustom(
        order,
        'makeRefundFromSalesNorvaneOrder',
        norvaneOrderService.insertRefundCustomOrderFromSales,
      );
    // Besides the dialogs, `viewAsShopManager` and `refundPaymentBambora` end here, so a caller
    // has to handle them in its own way.
    default:
      return undefined;
  }
}

function aboutCustom(
  order: ControlPanelOrder,
  question: Parameters<typeof text>[0],
  send: typeof norvaneOrderService.createDuplicateCustomNorvaneOrder,
): OrderRequest | undefined {
  // Chosen once, when the question is made: the record that staff read about is the one that is
  // sent, whatever is added to the order in the meantime.
  const custom = getMostRecentCustomNorvaneOrder(order);
  if (!custom) return undefined;
  // The tenant is taken from the registration, not from the order around it.
  const { id: norvaneOrderId, tenantId, norvaneOrderNo, norvanePaymentExternalId } = custom;
  return {
    question: `${text(question)} ${norvanePaymentExternalId} (${norvaneOrderNo})?`,
    send: async () => void (await send({ tenantId, norvaneOrderId })),
  };
}
