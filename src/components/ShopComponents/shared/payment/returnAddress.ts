import { createNewError } from '@/domain/errors/appError';
import { ownAddress } from '@/services/utils/address';

/** The provider's page, as the server names it. Nothing but a web page may be opened with it. */
export function secureAddress(address: string | undefined): string {
  const { protocol, hostname, href } = new URL(address ?? '', window.location.href);
  if (protocol === 'https:' || (protocol === 'http:' && hostname === 'localhost')) return href;
  throw createNewError('PaymentAddressNotSecure');
}

/** Path and query for our router, when the address is one of our pages to which the provider sends the customer back. */
export function returnPath(address: string, returnPages: readonly string[]): string | undefined {
  const { origin, pathname = '', search } = parseAddress(address) ?? {};
  const isOurs = origin === new URL(ownAddress()).origin && returnPages.includes(pathname);
  return isOurs ? pathname + search : undefined;
}

export function parseAddress(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}
