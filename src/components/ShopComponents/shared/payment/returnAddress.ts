import { createNewError } from '@/domain/errors/appError';
import { ownAddress } from '@/services/utils/address';

/** A page that only the site it names can have written. Nothing else may be opened for a customer. */
export const isSecurePage = ({ protocol, hostname }: URL): boolean =>
  protocol === 'https:' || (protocol === 'http:' && hostname === 'localhost');

/** The provider's page, as the server names it. */
export function secureAddress(address: string | undefined): string {
  const page = new URL(address ?? '', window.location.href);
  if (isSecurePage(page)) return page.href;
  throw createNewError('PaymentAddressNotSecure');
}

/** Path and query for our router, when the address is one of our pages to which the provider sends the customer back. */
export function returnPath(address: string, returnPages: readonly string[]): string | undefined {
  const { origin, pathname = '', search } = parseAddress(address) ?? {};
  const isOurs = origin === new URL(ownAddress()).origin && returnPages.includes(pathname);
  return isOurs ? pathname + search : undefined;
}

function parseAddress(address: string): URL | undefined {
  try {
    return new URL(address);
  } catch {
    return undefined;
  }
}
