import { phone } from '@/platform/phone';

/** What is used of the router. */
export interface Pusher {
  push: (to: string) => unknown;
}

/** Opens a page of the provider: in the phone app in a window of its own, which closes when it comes back to us. */
export function openProviderPage(address: string, inApp: boolean, baseUrl: string, router?: Pusher): void {
  if (!inApp) {
    location.assign(address);
    return;
  }
  const ownOrigin = new URL(baseUrl).origin;
  const opened = phone.openInApp(address, "location=no,toolbar=no,zoom=no,closebuttoncaption=''");
  opened.onLoadStart((loading) => {
    if (!URL.canParse(loading)) return;
    const { origin, pathname, search, hash } = new URL(loading);
    if (origin !== ownOrigin) return;
    router?.push(pathname + search + hash);
    opened.close();
  });
}
