/** What the phone app's shell offers to the page. It sets `window.phoneBridge` before any script of the page runs. */
export interface PhoneBridge {
  /** "ios" or "android" */
  readonly platformId: string;
  /** The installed app's version, such as "2.3.0". */
  readonly version: string;
  /** True from the moment the document's event "deviceready" has been fired. */
  readonly ready?: boolean;
  openInApp(address: string, options: string): InAppWindow;
  openExternal(address: string): void;
  /** Answers the number of the pressed button, counted from 1; 0 when the question was closed without one. */
  confirm(question: Question): Promise<number>;
  readonly push?: PushPlugin;
  readonly tracking?: TrackingPlugin;
  readonly universalLinks?: UniversalLinkPlugin;
  readonly intents?: IntentPlugin;
}

export interface Question {
  message: string;
  title: string;
  buttons: string[];
}

/** A browser window inside the app. */
export interface InAppWindow {
  onLoadStart(handler: (address: string) => void): void;
  /** A link such as "mobilepay://…", which no page can load. */
  onCustomScheme(handler: (address: string) => void): void;
  onExit(handler: () => void): void;
  close(): void;
}

export interface PushPlugin {
  hasPermission(): Promise<boolean>;
  /** Resolves when the user has answered the system's question. */
  requestPermission(): Promise<boolean>;
  subscribe(topic: string): void;
  unsubscribe(topic: string): void;
  /** `from` names the topic that a message came by, as in "/topics/ios". */
  onMessage(handler: (message: { from?: unknown }) => void): void;
}

/** The system's permission to follow the user over other companies' apps. */
export interface TrackingPlugin {
  request(): Promise<'authorized' | 'denied' | 'restricted' | 'notDetermined'>;
  state(): Promise<{ trackingLimited: boolean }>;
}

export interface UniversalLinkPlugin {
  subscribe(event: string, handler: (link: { url: string }) => void): void;
}

export interface IntentPlugin {
  onIntent(handler: (intent: { data?: string }) => void): void;
}

declare global {
  interface Window {
    phoneBridge?: PhoneBridge;
  }
}
