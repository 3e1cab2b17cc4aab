/** Records for the tag manager and the advertising pixel. Where a page has neither, nobody reads them. */
import { appconfig } from '@/config/appconfig';
import { cleanAddress } from '@/domain/telemetry/cleanAddress';

/**
 * The address passes through `cleanAddress` before it enters the data layer. `void` drops the new
 * length that `push` returns.
 */
export const pushGTMInternal = (event: string, path_name: string, url: string, page_type?: string): void =>
  void appconfig.googleTagManagerDataLayer.push({ event, path_name, url: cleanAddress(url), page_type });

/**
 * Differs from the internal record in having no `page_type` key at all.
 */
export const pushGTMExternal = (event: string, path_name: string, url: string): void =>
  void appconfig.googleTagManagerDataLayer.push({ event, path_name, url: cleanAddress(url) });

/**
 * These records go into the data layer as they are, so renaming a field here changes what the tag
 * manager receives.
 */
export interface TrackedProduct {
  id: string;
  name: string;
  price: number;
  quantity: number;
  category?: unknown;
}

/**
 * Sends the total as given, not a sum over the products, and always in DKK.
 */
export const ecomTracking = (
  order: { id: string; orderType: string; customerId: string; totalPrice: number },
  products: readonly TrackedProduct[],
): void =>
  void appconfig.googleTagManagerDataLayer.push({
    event: 'ecom_purchase',
    custom_dimensions: { dimension102: order.orderType, dimension87: order.customerId },
    ecommerce: {
      currencyCode: 'DKK',
      purchase: { actionField: { action: 'purchase', id: order.id, revenue: order.totalPrice }, products },
    },
  });

/**
 * Passes on whatever the pixel function returns. The ids go out as one list under a single value
 * for the event.
 */
export const sendFbPixel = (event: string, value: number, contentIds: readonly string[]): unknown =>
  appconfig.fbPixel('track', event, {
    currency: 'DKK',
    value,
    content_ids: contentIds,
    content_type: 'product',
  });
