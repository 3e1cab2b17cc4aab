/**
 * While a guest pays at the terminal, the kiosk's host may load the page anew. The terminal goes on by itself, so the page
 * must know that the guest is still there.
 */
const key = 'payingAtTerminalSince';
/** As long as a payment may take, also on the provider's page. */
export const longestPaymentMs = 5 * 60_000;

export const noteTerminalPayment = (): void => sessionStorage.setItem(key, String(Date.now()));
export const forgetTerminalPayment = (): void => sessionStorage.removeItem(key);
/** Outside its host's frame a page has no terminal. */
export const isPayingAtTerminal = (): boolean =>
  window.parent !== window && Date.now() - Number(sessionStorage.getItem(key)) < longestPaymentMs;
