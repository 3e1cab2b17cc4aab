/*
 * Asks the kiosk's host about the printer and keeps the answer in a ref that the screen can read
 * but not change. The request returns nothing; the reply comes later through the registered
 * handler, which updates the ref and logs a missing printer.
 */
import { onScopeDispose, readonly, ref } from 'vue';
import type { Ref } from 'vue';
import { askKioskHost, onKioskHostAnswer } from '@/platform/kioskHost';
import { loggerService } from '@/services/loggerService';

export interface PrinterCheck {
  /** True until the kiosk's host says otherwise. */
  isPrinterAvailable: Readonly<Ref<boolean>>;
  checkIfPrinterAvailable: () => void;
}

/** Without a receipt, customers don't learn their number. */
export function usePrinterCheck(): PrinterCheck {
  const isPrinterAvailable = ref(true);
  let isLeft = false;
  onScopeDispose(() => void (isLeft = true));

  function checkIfPrinterAvailable(): void {
    // Another screen may be waiting for the host by now.
    if (isLeft) return;
    // Registered before the question is asked, so that even an immediate answer finds its handler.
    onKioskHostAnswer('IS_PRINTER_AVAILABLE', ({ status }) => {
      const response = readResponse(status);
      // An unreadable answer keeps the last known state.
      if (response === undefined) return;
      isPrinterAvailable.value = response === 'true';
      if (!isPrinterAvailable.value) void logMissingPrinter();
    });
    askKioskHost('CHECK_IF_PRINTER_AVAILABLE');
  }
  return { isPrinterAvailable: readonly(isPrinterAvailable), checkIfPrinterAvailable };
}

/**
 * Gives the response in lower case, so 'True' becomes 'true', or undefined for broken JSON or a
 * response that isn't text.
 */
function readResponse(status: unknown): string | undefined {
  try {
    const { Response: response } = JSON.parse(String(status)) as { Response?: unknown };
    return typeof response === 'string' ? response.toLowerCase() : undefined;
  } catch {
    return undefined;
  }
}

const logMissingPrinter = () =>
  loggerService
    .logEvent({
      message: '|PAYMENT| *Frontend*: Printer is not available',
      eventName: 'CheckIfPrinterAvailable',
      eventCategory: '',
      eventDomain: '',
      data: { isPrinterAvailable: false },
    })
    .catch(() => undefined);
