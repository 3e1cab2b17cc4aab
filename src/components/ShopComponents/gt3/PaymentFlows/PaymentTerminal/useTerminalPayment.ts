import { onMounted, onScopeDispose, readonly, ref, shallowRef } from 'vue';
import type { Ref } from 'vue';
import type { OrderSendResult } from '@/domain/records/order';
import type { Shop } from '@/domain/records/shop';
import { currentRoute, goTo } from '@/platform/navigation';
import { askKioskHost, onKioskHostAnswer } from '@/platform/kioskHost';
import type { TerminalPaymentStatus } from '@/platform/kioskHost';
import { HttpError } from '@/services/http';
import { i18n, missingText } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { loggerService } from '@/services/loggerService';
import { terminalPriceChecksumService } from '@/services/terminalPriceChecksumService';
import { pushGTMInternal } from '@/services/utils/tracking';
import type { OrderAnswer } from '@/store/contracts/cart';
import type { GlobalError } from '@/store/contracts/main';
import { useStore } from '@/store/core';
import { isExplained } from '@/store/errorTexts';
import { forgetTerminalPayment, isPayingAtTerminal, noteTerminalPayment } from '@/store/tenants/terminalPayment';
import { loadAfresh } from '../../../shared/kiosk/loadAfresh';
import { firstCategoryAddress } from '../../../shared/menus/useCategoryMenu';
import { useTicker } from '../../../shared/orderStatus/useTicker';
import { tellOfSettledOrder } from '../../../shared/payment/tellOfPayment';
import { unsentText } from '../../../shared/payment/useSendingOrder';
import { dealTitle } from '../../../shared/receipt/dealTitle';
import { terminalPaymentRequest } from './terminalPaymentRequest';

export type PaymentTerminalState =
  'paymentProcessNotStarted' | 'paymentProcessStarted' | 'paymentProcessSuccess' | 'paymentProcessError';

export interface TerminalPayment {
  state: Readonly<Ref<PaymentTerminalState>>;
  /** The order, where nothing was left to pay: no receipt is printed that tells its number. */
  settledOrder: Readonly<Ref<OrderAnswer | undefined>>;
  /** Nobody has moved for a long time. */
  cancelForInactivity: () => void;
}

const askEveryMs = 1000;
const successShownMs = 4000;
/** It stands nowhere else, and has to be remembered or written down. */
const numberShownMs = 15_000;
/** After that, a host that was told to cancel is not going to answer. */
const lastAnswerMs = 60_000;
/** A host that knows the payment answers each question at once. */
const firstAnswerMs = 10_000;

const keys = 'shopComponents.gt3.paymentTerminal.paymentTerminal';
const { t } = i18n;

/** Sends the basket as an order and has the kiosk's host take the payment. Begins when the screen is shown. */
export function useTerminalPayment(shop: Shop): TerminalPayment {
  const store = useStore();
  const { dispatch, getters } = store;
  const state = ref<PaymentTerminalState>('paymentProcessNotStarted');
  const settledOrder = shallowRef<OrderAnswer>();
  /** "Pending" was the host's answer, at least once. */
  let wasPending = false;
  let isLeft = false;
  const poll = useTicker(() => askKioskHost('CHECK_PAYMENT_STATUS'), askEveryMs);
  let giveUp: ReturnType<typeof setTimeout> | undefined;

  async function start(): Promise<void> {
    if (isPayingAtTerminal()) return resume();
    const order = await dispatch('CART_INITIALIZE_TERMINAL_PAYMENT').catch(returnUnsent);
    if (!order) return;
    if (order.settled) return closeSettled(order);
    if (!isLeft) await askForPayment(order).catch(returnUnpaid);
  }

  async function askForPayment(order: OrderSendResult): Promise<void> {
    const { hash: priceHash } = await terminalPriceChecksumService.getChecksum(order);
    if (isLeft) return;
    const request = terminalPaymentRequest({ order, shop, priceHash, dealText: (deal) => dealTitle(keys, deal) });
    state.value = 'paymentProcessStarted';
    askKioskHost('INITIALIZE_PAYMENT', request);
    noteTerminalPayment();
    follow();
  }
  function follow(): void {
    poll.start();
    onKioskHostAnswer('PAYMENT_STATUS_RESULT', ({ status, reason }) => takeStatus(status, reason));
  }

  /** The page was loaded anew while the customer was paying. The terminal has gone on, unless its host began anew, too. */
  function resume(): void {
    state.value = 'paymentProcessStarted';
    follow();
    setTimeout(() => {
      if (wasPending || isLeft || state.value !== 'paymentProcessStarted') return;
      askKioskHost('CANCEL_PAYMENT');
      void fail();
    }, firstAnswerMs);
  }

  /**
   * Nothing is left to pay, and no receipt will tell the number. What came into the basket after the order was sent stays
   * there, to be paid.
   */
  async function closeSettled(order: OrderAnswer): Promise<void> {
    const closed = await dispatch('CLOSE_SETTLED_ORDER', order);
    if (!isLeft && !getters.selections.length) return succeed(order);
    if (!isLeft) await goTo(firstCategoryAddress(getters.productCatalog, shop.id));
    if (closed) tellOfSettledOrder(store, closed);
  }

  async function returnUnsent(failure: unknown): Promise<void> {
    report(failure);
    if (!isLeft) await goTo(firstCategoryAddress(getters.productCatalog, shop.id));
    if (!isExplained(failure)) await dispatch('ADD_GLOBAL_ERROR', { friendlyMessage: unsentText(failure) });
  }
  async function returnUnpaid(failure: unknown): Promise<void> {
    report(failure);
    if (!isLeft) await fail();
  }
  /** The client has reported what the server refused. */
  function report(failure: unknown): void {
    if (!(failure instanceof HttpError)) void dispatch('ADD_GLOBAL_ERROR', failure as GlobalError);
  }

  /** The first final answer counts: later ones belong to questions that were asked before it. */
  function takeStatus(status: TerminalPaymentStatus | undefined, reason?: string): void {
    if (state.value !== 'paymentProcessStarted' || isLeft) return;
    if (status === 'Pending') wasPending = true;
    if (status === 'Verified') {
      track('paymentVerified');
      succeed();
    }
    if (status === 'Cancelled') void fail();
    if (status === 'Failed') {
      track('paymentFailed');
      void fail(reason);
    }
  }

  function succeed(settled?: OrderAnswer): void {
    poll.stop();
    clearTimeout(giveUp);
    settledOrder.value = settled;
    state.value = 'paymentProcessSuccess';
    // Also when the customer has left this screen: the basket is paid for.
    setTimeout(() => void loadAfresh(store), settled ? numberShownMs : successShownMs);
  }

  function fail(reason?: string): Promise<void> {
    poll.stop();
    forgetTerminalPayment();
    state.value = 'paymentProcessError';
    return dispatch('TERMINAL_PAYMENT_FAILED', failureText(reason));
  }

  function cancelForInactivity(): void {
    logCancellation('Payment canceled due to inactivity on checkout page');
    askKioskHost('CANCEL_PAYMENT');
    giveUp ??= setTimeout(() => void loadAfresh(store), lastAnswerMs);
  }

  onMounted(start);
  onScopeDispose(() => {
    isLeft = true;
    clearTimeout(giveUp);
    forgetTerminalPayment();
    if (!wasPending && state.value !== 'paymentProcessStarted') return;
    logCancellation(
      'Payment canceled from frontend due to order status Pending and payment terminal page being destroyed',
    );
    askKioskHost('CANCEL_PAYMENT');
  });
  return { state: readonly(state), settledOrder, cancelForInactivity };
}

function failureText(reason?: string): string {
  const text = t(`${keys}.${(reason || 'defaultError') as NamesIn<typeof keys>}`);
  // The catalog may not know the reason.
  return text === missingText ? t(`${keys}.defaultError`) : text;
}

const track = (event: string) =>
  pushGTMInternal(event, 'Payment terminal page', currentRoute().path, 'payment_terminal_page');

const logCancellation = (what: string) =>
  void loggerService
    .logEvent({
      message: `|PAYMENT| *Frontend*: ${what}`,
      eventName: 'PaymentCanceledFromFrontend',
      eventCategory: 'Payments',
      eventDomain: 'PaymentsDomain',
      data: {},
    })
    .catch(() => undefined);
