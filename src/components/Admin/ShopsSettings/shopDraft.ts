/** A shop as its form holds it. */
import { appconfig } from '@/config/appconfig';
import { getDeliveryMethodKeys } from '@/domain/delivery/deliveryMethod';
import { listIn } from '@/domain/values/listIn';
import type { DeliveryMethodKey, Shop, ShopDeliveryMethodOption } from '@/domain/records/shop';
import { i18n } from '@/services/i18n';
import { mergeRecords } from '../kit/form/sharedRecord';
import type { Merge } from '../kit/form/sharedRecord';

/** What the brand's back office shows of a shop. */
export const isFeatureActive = (feature: string): boolean =>
  !appconfig.tenantConfig.isFeatureDisabled('shops', feature);

/** One for each delivery method, in the shop's order; the first one is offered first. */
export interface ExtendedDeliveryMethod extends Partial<Pick<ShopDeliveryMethodOption, 'ASAP' | 'ASAPmessage'>> {
  title: DeliveryMethodKey;
  /** The shop allows it. */
  active: boolean;
}

export interface ShopDraft extends Omit<Shop, 'shopCoordinates'> {
  extendedDeliveryMethods: ExtendedDeliveryMethod[];
  shopCoordinates: [longitude: number | null, latitude: number | null];
}

export const methodName = (key: DeliveryMethodKey): string => i18n.t(`common.deliveryMethods.${key}`);

/** Whether customers can choose "as soon as possible", and in which words, is each shop's own matter there. */
const hasAsapTexts = (): boolean => appconfig.tenantId === 100;

export function toDraft(shop: Shop): ShopDraft {
  const allowed = shop.deliveryMethods ?? [];
  const options = shop.shopOptions ?? {};
  const methodOptions = [...listIn(options.deliveryMethods)];
  if (hasAsapTexts()) methodOptions.push(...missingOptions(methodOptions));
  const { onlinePosHQId = '', onlinePosHQToken = '' } = options.onlinePosHQ || {};
  return {
    ...shop,
    shopCoordinates: shop.shopCoordinates ?? [null, null],
    extendedDeliveryMethods: [
      ...allowed.map((title) => ({ title, active: true })),
      ...getDeliveryMethodKeys()
        .filter((title) => !allowed.includes(title))
        .map((title) => ({ title, active: false })),
    ].map((row) => ({ ...row, ...(hasAsapTexts() && asapOf(methodOptions, row.title)) })),
    shopOptions: {
      ...options,
      deliveryMethods: methodOptions,
      // Nobody reads the token: it is replaced, or stays as it is.
      onlinePosHQ: { onlinePosHQId, onlinePosHQToken: '*'.repeat(onlinePosHQToken.length) },
    },
  };
}

export function toShop({ extendedDeliveryMethods, ...draft }: ShopDraft): Shop {
  const [longitude, latitude] = draft.shopCoordinates;
  const { deliveryMethods, onlinePosHQ, ...options } = draft.shopOptions ?? {};
  return {
    ...draft,
    shopCoordinates: longitude === null || latitude === null ? null : [longitude, latitude],
    deliveryMethods: extendedDeliveryMethods.filter(({ active }) => active).map(({ title }) => title),
    shopOptions: {
      ...options,
      deliveryMethods: deliveryMethods?.map((option) => ({ ...option, ...asapOfRow(extendedDeliveryMethods, option) })),
      onlinePosHQ: onlinePosHQ && (onlinePosHQ.onlinePosHQId || onlinePosHQ.onlinePosHQToken) ? onlinePosHQ : false,
    },
  };
}

/** As the server takes it. A token that nobody has replaced stays as it is `stored`. */
export function toSent({ shopPhone, ...shop }: Shop, stored: Shop): Shop {
  const pos = shop.shopOptions?.onlinePosHQ;
  const known = stored.shopOptions?.onlinePosHQ;
  const isMasked = /^\*+$/.test(pos ? pos.onlinePosHQToken : '');
  return {
    ...shop,
    shopTelephoneNumber: shopPhone,
    shopOptions: {
      ...shop.shopOptions,
      onlinePosHQ: pos ? { ...pos, ...(isMasked && known && { onlinePosHQToken: known.onlinePosHQToken }) } : false,
    },
  };
}

/** Of the delivery methods, and of what is said about each. */
export const mergeShops: Merge<ShopDraft> = (before, ours, theirs) =>
  mergeRecords(before, ours, theirs, {
    keyOf(entry) {
      const { ref, title } = entry as Partial<ShopDeliveryMethodOption>;
      return ref ?? title;
    },
    isWhole: (path) => path === 'shopCoordinates',
  });

const missingOptions = (options: readonly ShopDeliveryMethodOption[]): ShopDeliveryMethodOption[] =>
  getDeliveryMethodKeys()
    .filter((key) => !options.some(({ ref }) => ref === key))
    .map((ref) => ({ ref, ASAP: false, title: methodName(ref), ASAPmessage: '', description: '' }));

function asapOf(options: readonly ShopDeliveryMethodOption[], key: DeliveryMethodKey) {
  const { ASAP, ASAPmessage } = options.find(({ ref }) => ref === key)!;
  return { ASAP, ASAPmessage };
}
function asapOfRow(rows: readonly ExtendedDeliveryMethod[], { ref, ASAP, ASAPmessage }: ShopDeliveryMethodOption) {
  const row = rows.find(({ title }) => title === ref);
  return { ASAP: row?.ASAP ?? ASAP, ASAPmessage: row?.ASAPmessage ?? ASAPmessage };
}
