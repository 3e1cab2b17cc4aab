/** The window that frames the shop on a kiosk. It alone talks to the payment terminal and the receipt printer. */
import { deployment } from '@/config/deployment';
import { deepClone } from '@/domain/values/values';

export type TerminalPaymentStatus = 'Pending' | 'Verified' | 'Cancelled' | 'Failed';

interface Requests {
  CHECK_IF_PRINTER_AVAILABLE: object;
  INITIALIZE_PAYMENT: Record<string, unknown>;
  CHECK_PAYMENT_STATUS: object;
  CANCEL_PAYMENT: object;
}
interface Answers {
  IS_PRINTER_AVAILABLE: { /** JSON with `Response`: "true" or "false", in any letter case. */ status?: unknown };
  PAYMENT_STATUS_RESULT: { status?: TerminalPaymentStatus; /** Why a payment has failed. */ reason?: string };
}

/** Outside a frame nobody is asked. */
export function askKioskHost<Type extends keyof Requests>(type: Type, fields?: Requests[Type]): void {
  if (window.parent === window || !deployment.kioskHostOrigin) return;
  // What is posted must be plain data: the store's records may be reactive.
  window.parent.postMessage(deepClone({ type, ...fields }), deployment.kioskHostOrigin);
}

/** One screen listens at a time: whoever calls this last. */
export function onKioskHostAnswer<Type extends keyof Answers>(type: Type, take: (answer: Answers[Type]) => void): void {
  window.onmessage = ({ data, origin, source }: MessageEvent<{ type?: string; payload?: Answers[Type] } | null>) => {
    if (window.parent === window || source !== window.parent || origin !== deployment.kioskHostOrigin) return;
    if (data?.type === type && data.payload) take(data.payload);
  };
}
