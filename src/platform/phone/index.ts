import type { InAppWindow, IntentPlugin, PushPlugin, Question, TrackingPlugin, UniversalLinkPlugin } from './bridge';

export type * from './bridge';

interface Phone {
  /** Whether the page runs inside the phone app. In a browser everything below does nothing, or the browser's own. */
  readonly present: boolean;
  /** "ios" or "android"; empty in a browser. */
  readonly platformId: string;
  /** The installed app's version; empty in a browser. */
  readonly version: string;
  /** Runs the handler once: at once when the device is ready already, never in a browser. */
  onDeviceReady(handler: () => void): void;
  openInApp(address: string, options?: string): InAppWindow;
  /**
   * Opens a page, an e-mail or a call outside the app; `apps` names the schemes of other apps that may open, such as
   * "maps:". Any other address could run code or read files, and does nothing.
   */
  openExternal(address: string, apps?: readonly string[]): void;
  confirm(question: Question): Promise<number>;
  readonly push?: PushPlugin;
  readonly tracking?: TrackingPlugin;
  readonly universalLinks?: UniversalLinkPlugin;
  readonly intents?: IntentPlugin;
}

const silentWindow: InAppWindow = { onLoadStart() {}, onCustomScheme() {}, onExit() {}, close() {} };
const openTab = (address: string): void => void window.open(address, '_blank', 'noopener');

function mayOpen(address: string, apps: readonly string[]): boolean {
  if (!URL.canParse(address)) return false;
  const { protocol, hostname } = new URL(address);
  return (
    ['https:', 'mailto:', 'tel:', ...apps].includes(protocol) || (protocol === 'http:' && hostname === 'localhost')
  );
}

/** The phone app's shell, or its absence. */
export const phone: Phone = {
  get present() {
    return Boolean(window.phoneBridge);
  },
  get platformId() {
    return window.phoneBridge?.platformId ?? '';
  },
  get version() {
    return window.phoneBridge?.version ?? '';
  },
  onDeviceReady(handler) {
    if (!window.phoneBridge) return;
    if (window.phoneBridge.ready) handler();
    else document.addEventListener('deviceready', () => handler(), { once: true });
  },
  openInApp(address, options = 'location=no,toolbar=no,zoom=no') {
    if (window.phoneBridge) return window.phoneBridge.openInApp(address, options);
    openTab(address);
    return silentWindow;
  },
  openExternal(address, apps = []) {
    if (!mayOpen(address, apps)) return;
    if (window.phoneBridge) window.phoneBridge.openExternal(address);
    else openTab(address);
  },
  confirm: async (question) => (await window.phoneBridge?.confirm(question)) ?? 0,
  get push() {
    return window.phoneBridge?.push;
  },
  get tracking() {
    return window.phoneBridge?.tracking;
  },
  get universalLinks() {
    return window.phoneBridge?.universalLinks;
  },
  get intents() {
    return window.phoneBridge?.intents;
  },
};
