/** The payment provider's checkout inside our own page. */
export interface EmbeddedCheckout {
  checkoutKey: string;
  /** The provider's number of the payment to complete. */
  paymentId: string;
  /** The id of the empty element that the checkout fills. */
  containerId: string;
  language: string;
  theme: Record<string, string | number | boolean>;
}

export interface CompletedPayment {
  paymentId?: string;
  authorization?: string;
}

/** What the provider's script leaves on the page. */
interface CheckoutLibrary {
  Checkout: new (options: EmbeddedCheckout) => {
    on(event: 'payment-completed', handler: (payment: CompletedPayment) => void): void;
  };
}

declare global {
  interface Window {
    Dibs?: CheckoutLibrary;
  }
}

/** Starts loading the provider's script. An empty address loads nothing. */
export function loadCheckoutScript(address: string | undefined): void {
  if (!address || [...document.scripts].some(({ src }) => src === address)) return;
  const script = document.createElement('script');
  script.src = address;
  // The next call tries once more.
  script.onerror = () => script.remove();
  document.head.append(script);
}

export function openEmbeddedCheckout(
  options: EmbeddedCheckout,
  onCompleted: (payment: CompletedPayment) => void,
): void {
  if (!window.Dibs) throw new Error('Embedded payment library not found!');
  new window.Dibs.Checkout(options).on('payment-completed', onCompleted);
}
