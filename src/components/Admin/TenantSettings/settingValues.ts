/** The tenant's settings as the page shows them, and as they are stored. */
import type { TenantSettings } from '@/domain/records/serverData';
import { copyObject } from '@/domain/values/values';
import type { FormRecord } from '../kit/form/fields';

const join = (list: unknown): string => (Array.isArray(list) ? list.join(',') : String(list ?? ''));
const split = (text: unknown): string[] => String(text ?? '').split(',');

/** A copy with what a tenant has that never set anything. */
export function toShown(settings: TenantSettings): FormRecord {
  const shown = copyObject(settings) as FormRecord;
  return {
    ...shown,
    productImageMinWidth: shown['productImageMinWidth'] || 2000,
    productThumbnailWidth: shown['productThumbnailWidth'] || 288,
    productImageRatios: join(shown['productImageRatios'] ?? '8T5'),
    productThumbnailCreating: join(shown['productThumbnailCreating']),
    productSelectionExpiration: shown['productSelectionExpiration'] ?? {},
    kioskIdleDialogActivationTimeout: shown['kioskIdleDialogActivationTimeout'] || 60_000,
    kioskIdleDialogExpirationTimeout: shown['kioskIdleDialogExpirationTimeout'] || 10,
    seoSettings: { ...shown['seoSettings'], redirectUrls: join(shown['seoSettings']?.redirectUrls) },
    appMonitoringAlarmSettings: {
      ...{ confirmed: {}, captured: {}, norvaneDepositRegistrationSent: {}, norvaneSalesRegistrationSent: {} },
      ...shown['appMonitoringAlarmSettings'],
    },
  };
}

const stored: Record<string, (value: FormRecord) => unknown> = {
  productImageRatios: split,
  productThumbnailCreating: split,
  seoSettings: (settings) => ({ ...settings, redirectUrls: split(settings['redirectUrls']) }),
  // Without an interval the kiosks don't ask.
  deployVersionIntervalTimer: (interval) => interval || null,
};
export const toStored = (name: string, value: unknown): unknown =>
  Object.hasOwn(stored, name) ? stored[name]!(value as FormRecord) : value;

/** One step up or down in the last part of a version; there is none below 0. */
export function stepVersion(version: string, step: 1 | -1): string {
  const parts = version.split('.');
  const last = Number.parseInt(parts.pop()!, 10) || 0;
  return [...parts, Math.max(last + step, 0)].join('.');
}
