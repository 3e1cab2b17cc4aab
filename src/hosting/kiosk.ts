/*
 * Keeps the address a kiosk starts from in storage under `INITIAL_URL`, and exchanges the shop
 * number within it. The shop number is read from that address and not stored on its own.
 */
import type { StartupStorage } from '@/config/startupGlobals';
import { getUrlParameterFromUrl } from './address';

interface KioskShop {
  foreignShopId?: { onlinePosShopId?: string | number | null } | null;
}

/** The address that set up this kiosk; opening such an address makes it the kiosk's own. */
export function kioskStartAddress(address: string, storage: StartupStorage): string | null {
  // An address without `kioskInit` leaves the stored one alone; the answer is null until one has
  // been stored.
  if (address.includes('kioskInit')) storage.setItem('INITIAL_URL', address);
  return storage.getItem('INITIAL_URL');
}

export const shopNumberOf = (startAddress: string | null): string =>
  getUrlParameterFromUrl(startAddress ?? '', 'shopNumber');

/** Makes the kiosk start with another shop from its next customer on. Answers why it could not, or nothing. */
export function changeShopNumber(
  startAddress: string | null,
  shop: unknown,
  storage: StartupStorage,
  kioskAddress: string,
): string | undefined {
  const number = (shop as KioskShop | null | undefined)?.foreignShopId?.onlinePosShopId;
  // Zero and an empty text count as no number, too.
  if (!number) {
    return `Could not setup the shopNumber because the selected shop has no foreignShopId.onlinePosShopId: ${JSON.stringify(shop)}`;
  }
  if (!startAddress) {
    const explanation =
      'Could not setup the shopNumber because no InitialUrl has been defined. To define the InitialUrl, you must initialize this kiosk with a URL on the form: ' +
      `${kioskAddress}?tenantId=100&kioskInit=true&channelAlias=kiosk&pplh=terminal&shopNumber=11397   ` +
      '(Please notice that the pplh parameter can be terminal (real payment), virtualTerminal (skip payment) or web (=Bambora))';
    console.log(explanation);
    return explanation;
  }
  // With shop 20, "shopNumber=11397&pplh=web" becomes "shopNumber=20&pplh=web"; `\d*` also fits a
  // parameter whose value is empty.
  const changed = startAddress.includes('shopNumber')
    ? startAddress.replace(/shopNumber=\d*/, `shopNumber=${number}`)
    : `${startAddress}${startAddress.endsWith('&') ? '' : '&'}shopNumber=${number}`;
  // Only storage changes: a caller that holds the old start address must read it again.
  storage.setItem('INITIAL_URL', changed);
  console.log('shopNumber updated in initial url::', changed);
  return undefined;
}
