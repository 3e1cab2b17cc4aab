/*
 * Carries out what support asks for about one order. `act` sorts a press into a log lookup, a
 * dialog, or a request that is confirmed and then sent. Work that goes to a server passes through
 * `run` of the shared `marked`, whose result decides whether the next step follows and whose
 * `loading` turns away a second press. The dialogs read `opened` and `acted`; a refund takes two
 * steps, since `act` only opens its dialog and `makePaymentRefund` then works on the order left in
 * `acted`.
 */
import { computed, ref, shallowRef } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { formatPriceZero } from '@/domain/money/formatPrice';
import type { ControlPanelOrder, NorvaneOrderRecord, PaymentCapture } from '@/domain/records/controlPanel';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { loggerService } from '@/services/loggerService';
import { paymentService } from '@/services/paymentService';
import { useStore } from '@/store/core';
import { useConfirm } from '../kit/messages/useConfirm';
import { useNotice } from '../kit/messages/useNotice';
import { capturedCents, capturesOf, registrationsOf } from './orderActions';
import type { OrderAction } from './orderActions';
import { requestFor } from './orderRequests';
import type { MarkedActions } from './useMarkedActions';

type Copies<T> = ComputedRef<(T & { orderNumber: string })[]>;
export interface OrderActing {
  /** The press of a button: asks and sends, or opens a dialog. */
  act: (name: OrderAction, order: ControlPanelOrder) => Promise<void>;
  /** Only the refund asks all the same: for its code. */
  skipConfirmations: Ref<boolean>;
  /** The action whose dialog is open, and the order that it is about. */
  opened: Ref<OrderAction | undefined>;
  acted: Ref<ControlPanelOrder | undefined>;
  close: () => void;
  /** For the dialogs, which mark what was done with them. */
  paymentCaptures: Copies<PaymentCapture>;
  norvaneOrders: Copies<NorvaneOrderRecord>;
  /** What the event log holds about failed payments. */
  failures: Ref<string>;
  makePaymentRefund: (refundSecretCode: string) => Promise<void>;
}

/** What support does about an order, one thing at a time. */
export function useOrderActing(marked: MarkedActions, onRefund: (order: ControlPanelOrder) => void): OrderActing {
  const { commit } = useStore();
  const confirm = useConfirm();
  const notice = useNotice();
  const text = (name: NamesIn<'admin.orderControlPanel.orderControlPanel'>, params?: Record<string, string>) =>
    i18n.t(`admin.orderControlPanel.orderControlPanel.${name}`, params);
  const { loading, run } = marked;

  const skipConfirmations = ref(false);
  const opened = ref<OrderAction>();
  // Shallow, so that the order handed on to `run` and `onRefund` is the very object that `act` was
  // given, not a deep proxy made here.
  const acted = shallowRef<ControlPanelOrder>();
  const failures = ref('');
  // Clears only the action. `acted` stays, so the lists for the dialogs keep the rows of the last
  // order.
  const close = () => (opened.value = undefined);
  // Gives an empty list until an order has been acted on. The spread makes new rows, so that the
  // order number isn't written into the order's own records.
  const copiesOf = <T extends object>(listOf: (order: ControlPanelOrder) => readonly T[]): Copies<T> =>
    computed(() => {
      const order = acted.value;
      return order ? listOf(order).map((one) => ({ ...one, orderNumber: order.orderNumber })) : [];
    });

  function open(name: OrderAction, order: ControlPanelOrder): void {
    acted.value = order;
    opened.value = name;
  }

  // The messages are put into `failures` before the dialog opens, and if `run` gives nothing
  // truthy it stays closed.
  async function showPaymentFailures(order: ControlPanelOrder): Promise<void> {
    const message = `${text('paymentFailMessage')} ${order.orderNumber}`;
    const lookUp = async () => {
      const { hits } = await loggerService.find({ message });
      const messages = Array.isArray(hits?.hits) ? hits.hits.map(({ _source }) => _source.message) : [];
      // Messages "A" and "B" become "A; B"; without any, the joined text is empty and the standard
      // sentence takes its place.
      failures.value = messages.join('; ') || text('paymentFailDialogText');
    };
    if (await run(lookUp, [order, 'showPaymentFails'])) open('showPaymentFails', order);
  }

  return {
    skipConfirmations,
    opened,
    acted,
    close,
    paymentCaptures: copiesOf(capturesOf),
    norvaneOrders: copiesOf(registrationsOf),
    failures,

    async act(name, order) {
      // The shop's view waits for nothing that runs here.
      if (loading.value && name !== 'viewAsShopManager') return;
      if (name === 'showPaymentFails') return showPaymentFailures(order);
      // Nothing is sent or marked yet: the dialog must first supply the code that
      // `makePaymentRefund` needs.
      if (name === 'refundPaymentBambora') return open(name, order);
      const request = requestFor(name, order);
      // An action without a request is done by its dialog alone, so it is marked as soon as that
      // opens.
      if (!request) {
        marked.mark(order, name);
        return open(name, order);
      }
      const { header, question, send } = request;
      if (!skipConfirmations.value && !(await confirm({ header, text: question }))) return;
      await run(async () => {
        const told = await send();
        if (told) void notice.show(told);
      }, [order, name]);
    },

    async makePaymentRefund(refundSecretCode) {
      const order = acted.value;
      if (!order || loading.value) return;
      // `order` was read beforehand, and the dialog goes away before the answer is known.
      close();
      commit('UPDATE_ORDER_CONTROL_PANEL_DATA', { refundPassword: refundSecretCode });
      const refund = { txnId: order.paymentTxnId, amountCents: capturedCents(order), refundSecretCode };
      // Without a truthy result neither `onRefund` nor the notice may follow, as both say that the
      // money went back.
      if (!(await run(() => paymentService.refundPayment(refund), [order, 'refundPaymentBambora']))) return;
      onRefund(order);
      // The service takes cents and the text whole units: 12500 is shown as 125.
      const amount = formatPriceZero(refund.amountCents / 100);
      void notice.show(text('refundDone', { amount, orderNumber: order.orderNumber }));
    },
  };
}
