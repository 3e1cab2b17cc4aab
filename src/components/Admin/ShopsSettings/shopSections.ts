/** A shop's record, in the order in which staff look for it. */
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import type { Section } from '../kit/form/fields';
import { isFeatureActive } from './shopDraft';
import type { ShopDraft } from './shopDraft';
import VPriorityGroup from './VPriorityGroup.vue';

/**
 * The text is looked up when this is called, so labels follow the language at the moment the
 * sections are built.
 */
const text = (name: NamesIn<'admin.shopsSettings.shopsSettingsMain'>): string =>
  i18n.t(`admin.shopsSettings.shopsSettingsMain.${name}`);
/**
 * Prefix of the two field paths about a closed shop. The message rule and `giveReason` reach the
 * same object through its properties, so renaming it means changing all of these places.
 */
const closing = 'shopOptions.temporarilyClosedOptions';

/**
 * Both lists work on one draft. Rules get the whole of it as their second argument, so a field may
 * be checked against values outside its own path.
 */
export interface ShopSections {
  sale: Section<ShopDraft>[];
  address: Section<ShopDraft>[];
}

/**
 * Labels that depend on the draft, such as `shopIsActive` or `shopIsInactive`, are chosen while
 * this runs, so it has to run again to show a changed state. Rules, `hidden` and `disabled` are
 * functions and are decided later. Numbers in paths are list positions: `shopCoordinates.0` is the
 * longitude, and `shopOptions.deliveryMethods.1.description` belongs to the second entry of that
 * list, which may stand in another order than `extendedDeliveryMethods`.
 */
export const shopSections = (shop: ShopDraft, timeZones: readonly string[]): ShopSections => ({
  sale: [
    {
      title: text('open'),
      fields: [
        { kind: 'switch', path: 'shopIsActive', label: text(shop.shopIsActive ? 'shopIsActive' : 'shopIsInactive') },
        {
          kind: 'switch',
          path: `${closing}.closed`,
          label: text(shop.shopOptions?.temporarilyClosedOptions?.closed ? 'shopIsTempClosed' : 'shopIsNotTempClosed'),
          alarm: true,
          follow: giveReason,
        },
        {
          kind: 'area',
          path: `${closing}.message`,
          label: text('closeMessage'),
          limit: 255,
          rules: [
            (message, { shopOptions }) =>
              !shopOptions?.temporarilyClosedOptions?.closed ||
              !!String(message ?? '').trim() ||
              i18n.t('libraries.utils.required'),
          ],
          hidden: () => isFeatureActive('hideTemporarilyClosedOptionsMsg'),
        },
        { kind: 'switch', path: 'shopOptions.tableServing', label: text('tableServing') },
      ],
    },
    {
      title: text('delivery'),
      fields: [
        {
          kind: 'own',
          component: VPriorityGroup,
          path: 'extendedDeliveryMethods',
          label: text('deliveryMethods'),
          rules: [
            (_, { extendedDeliveryMethods: methods }) =>
              methods.some(({ active }) => active) || 'You must select at least 1 delivery method!',
            // Without words for it, customers are not offered it.
            (_, { extendedDeliveryMethods: methods }) =>
              methods.every(({ active, ASAP, ASAPmessage }) => !active || !ASAP || !!ASAPmessage?.trim()) ||
              text('asapMissing'),
          ],
        },
        ...(shop.shopOptions?.deliveryMethods ?? []).map(({ title }, index) => ({
          kind: 'area' as const,
          path: `shopOptions.deliveryMethods.${index}.description`,
          label: title,
        })),
      ],
    },
  ],
  address: [
    {
      title: text('address'),
      fields: [
        {
          kind: 'text',
          path: 'shopNameAlias',
          label: text('shopNameAlias'),
          limit: 30,
          rules: [
            (alias) => String(alias ?? '').length <= 30 || text('aliasTooLong'),
            // Some brands' customers look for their shop by it.
            (alias) =>
              isFeatureActive('hideShopAlias') || !!String(alias ?? '').trim() || i18n.t('libraries.utils.required'),
          ],
        },
        { kind: 'text', path: 'shopAddress.street', label: text('street') },
        { kind: 'text', path: 'shopAddress.zip', label: text('zip') },
        { kind: 'text', path: 'shopAddress.city', label: text('city') },
        { kind: 'text', path: 'shopAddress.country', label: text('country'), disabled: () => true },
        ...['x', 'y'].map((label, index) => ({
          kind: 'decimal' as const,
          path: `shopCoordinates.${index}`,
          label,
          hint: text(index ? 'latitude' : 'longitude'),
          rules: [isWholePlace],
        })),
        {
          kind: 'select',
          path: 'shopTimeZone',
          label: text('timeZone'),
          choices: timeZones.map((name) => ({ id: name, name })),
          hidden: () => isFeatureActive('shopTimeZone'),
        },
      ],
    },
    {
      title: text('masterData'),
      folded: true,
      fields: [
        { kind: 'text', path: 'shopName', label: text('shopName'), disabled: () => true },
        { kind: 'text', path: 'shopPaymentOptions.merchantNumber', label: text('merchantNumber'), limit: 10 },
        ...(['onlinePosShopId', 'accountingShopId', 'npsShopId'] as const).map((name) => ({
          kind: 'text' as const,
          path: `foreignShopId.${name}`,
          label: text(name),
          // A shop without any `foreignShopId` has no object for these paths to point into, so all
          // three fields are left out together.
          hidden: ({ foreignShopId }: ShopDraft) => !foreignShopId,
          // Of the three, this number can be seen but not edited here.
          disabled: () => name === 'onlinePosShopId',
        })),
        { kind: 'text', path: 'shopOptions.onlinePosHQ.onlinePosHQId', label: text('onlinePosHQId') },
        {
          kind: 'text',
          type: 'password',
          path: 'shopOptions.onlinePosHQ.onlinePosHQToken',
          label: text('onlinePosHQToken'),
        },
      ],
    },
  ],
});

/** A shop that doesn't say why it is closed stays open for its customers. */
function giveReason({ shopOptions }: ShopDraft): void {
  // This is the object with the flag and the message, not the flag itself. If the shop has none,
  // nothing is written.
  const closed = shopOptions?.temporarilyClosedOptions;
  // Changes the draft in place, and only where the message is empty: staff's own words stay. A
  // message of blanks counts as filled here, but the field's rule trims it and refuses it.
  if (closed?.closed) closed.message ||= text('closedText');
}

/**
 * Both numbers or neither: [9.5, null] is refused, [null, null] passes. `toShop` stores null as
 * soon as one is missing, so without this rule a single typed number would be dropped silently.
 * Comparing with null keeps 0 a valid coordinate.
 */
const isWholePlace = (_: unknown, { shopCoordinates: [longitude, latitude] }: ShopDraft): true | string =>
  (longitude === null) === (latitude === null) || text('placeMissing');
