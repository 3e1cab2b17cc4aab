/** What the hosting page's start-up scripts leave for the application, once per page load. */
import type { PhoneBridge } from '@/platform/phone/bridge';

/** The browser's local storage, or a stand-in that lives as long as the page where none can be written. */
export type StartupStorage = Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'clear'>;

export interface StartupGlobals {
  phoneBridge?: PhoneBridge;
  MOBILE_APP?: boolean;
  IS_PROD?: boolean;
  IS_PRODF?: () => boolean;
  LOADED_ENVIRONMENT?: string;
  /** Eight letters and digits that the browser keeps. */
  CLIENT_TRACE_ID?: string;
  BETA_MODE?: boolean;
  TENANT_ID?: number;
  CHANNEL_ALIAS?: string | null;
  /** The shop number of a kiosk's stored start address. */
  SHOP_NUMBER?: string;
  INITIAL_URL?: string | null;
  FORCE_WHITE_SCREEN?: boolean;

  DEVAZUZEZU_REDIRECT_URL_KEY?: string;
  DEVAZUZEZU_REDIRECT_URL?: string | null;
  DEVAZUZEZU_OTP_KEY?: string;
  DEVAZUZEZU_OTP?: string | null;
  DEVAZUZEZU_OTP_SAVE_TIME?: string | null;
  LOG_DEVAZUZEZU_OTP?: string | null;

  PAYMENT_PROCESSING_LOGIC_HANDLE_KEY?: string;
  PAYMENT_PROCESSING_LOGIC_HANDLE?: PaymentHandle;

  customStorage?: StartupStorage;
  /** What the page has asked the server for, by address. Each answer can be read once. */
  FIRST_ANSWERS?: Map<string, Promise<Response>> | undefined;

  /** Completes when a file of the site is here. The phone app has its files, and no such function. */
  fetchFile?: (address: string) => Promise<void>;

  getUrlParameter?: (name: string) => string;
  getUrlParameterFromUrl?: (address: string, name: string) => string;
  /** Returns an explanation when the kiosk's start address could not take the shop's number. */
  setShopNumberInInitialUrl?: (shop: unknown) => string | undefined;
  getDevazuZezuOtpNow?: () => string | null;
  removeDevazuzezuOtp?: () => void;

  /** The advertising pixel and the tag manager's list, where the page loaded them. */
  fbq?: (...event: unknown[]) => void;
  dataLayer?: unknown[];
}

/** "terminal" pays at the kiosk's terminal, "virtualTerminal" skips the payment, "web" goes to the provider's page. */
export type PaymentHandle = 'terminal' | 'virtualTerminal' | 'web';

declare global {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  interface Window extends StartupGlobals {}
}
