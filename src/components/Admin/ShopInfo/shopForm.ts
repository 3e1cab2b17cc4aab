/** What the dialogs for a new shop and for an old one have in common: the record, its fields and their rules. */
import type { Shop } from '@/domain/records/shop';
import type { Field } from '../kit/form/fields';

export interface ShopFormRecord extends Omit<Shop, 'shopCoordinates'> {
  shopCoordinates: { longitude: number | null; latitude: number | null };
}

type Test = (text: string) => boolean;
const isGiven: Test = (text) => text.trim() !== '';
const isDigits: Test = (text) => /^\d*$/.test(text);
const hasAtLeast =
  (count: number): Test =>
  (text) =>
    !text || text.length >= count;
const hasAtMost =
  (count: number): Test =>
  (text) =>
    text.length <= count;

/** All that is wrong at once. */
const check = (...tests: [Test, string][]) => {
  const wrongIn = (value: unknown) =>
    tests.filter(([holds]) => !holds(String(value ?? ''))).map(([, message]) => message);
  return (value: unknown): true | string => wrongIn(value).join(' ') || true;
};

const numberRule = check(
  [(text) => hasAtLeast(4)(text) && hasAtMost(5)(text), 'Shop number must be exactly 4 or 5 numbers!'],
  [isGiven, 'Shop number is required!'],
  [isDigits, 'Shop number must contain only numbers!'],
);
const phoneRule = check([isDigits, 'Shop telephone number must contain only numbers.']);

/**
 * Of a new shop, or of the one that is `stored`: that keeps its number, also one that no new shop could have. `shops` are
 * the brand's.
 */
export function shopFields(
  shops: () => readonly Shop[],
  stored?: () => ShopFormRecord | undefined,
): Field<ShopFormRecord>[] {
  const isNew = !stored;
  const [star, full, stop] = isNew ? ['*', '!', '!'] : ['', '', '.'];
  const required = (what: string) => check([isGiven, `Shop ${what} is required${stop}`]);
  const nameRule = check(
    [hasAtMost(25), `Shop name must be at most 25 characters long${full}`],
    [hasAtLeast(4), `Shop name must be at least 4 characters long${full}`],
    [isGiven, `Shop name is required${stop}`],
  );
  const isOwn = (number: unknown) => number === stored?.()?.shopNumber;
  /** Staff sign in with it: each would get the other's orders. */
  const whoseNumber = (number: unknown, { id }: ShopFormRecord) =>
    shops().find((shop) => shop.id !== id && shop.shopNumber === number);
  return [
    {
      kind: 'text',
      path: 'shopNumber',
      label: `Number${star}`,
      rules: [
        (number) => isOwn(number) || numberRule(number),
        (number, shop) => {
          const other = isOwn(number) ? undefined : whoseNumber(number, shop);
          return !other || `${other.shopName} has this shop number!`;
        },
      ],
      refusedText: 'Another shop has this number!',
    },
    { kind: 'text', path: 'shopName', label: `Name${star}`, rules: [nameRule] },
    { kind: 'text', path: 'shopTelephoneNumber', label: 'Telephone number', type: 'tel', rules: [phoneRule] },
    { kind: 'text', path: 'shopAddress.street', label: `Street${star}`, rules: [required('street')] },
    { kind: 'text', path: 'shopAddress.city', label: `City${star}`, rules: [required('city')] },
    { kind: 'text', path: 'shopAddress.zip', label: `Zip${star}`, rules: [required('city zip code')] },
    { kind: 'text', path: 'shopAddress.country', label: `Country${star}`, rules: [required('country')] },
    { kind: 'decimal', path: 'shopCoordinates.longitude', label: `Longitude${star}`, rules: [required('longitude')] },
    { kind: 'decimal', path: 'shopCoordinates.latitude', label: `Latitude${star}`, rules: [required('latitude')] },
    { kind: 'check', path: 'offersHeatableFood', label: `Heatable food${star}` },
  ];
}

/**
 * A number of another system: what is wrong with it is said, and keeps nobody from adding the shop. `findOwner` tells which
 * shop has it already, where that matters.
 */
export const foreignIdField = (
  path: string,
  label: string,
  name: string,
  findOwner?: (number: unknown) => Shop | undefined,
): Field => {
  const rule = check([isGiven, `${name} is required!`], [isDigits, `${name} must contain only numbers!`]);
  return {
    kind: 'text',
    path,
    label: `${label}*`,
    advice: (value) => {
      const answer = rule(value);
      if (answer !== true) return answer;
      const owner = findOwner?.(value);
      return owner && `${owner.shopName} has this ${name}!`;
    },
  };
};

/** The whole shop, so that all that no field shows is sent back as it was stored. */
export function toFormRecord(shop: Shop): ShopFormRecord {
  const [longitude = null, latitude = null] = shop.shopCoordinates ?? [];
  return {
    ...shop,
    shopId: shop.id,
    shopTelephoneNumber: (shop.shopTelephoneNumber ?? '').replace(/\s/g, ''),
    // The server reads it from the number above.
    shopPhone: undefined,
    shopAddress: { smileyAddress: '', ...shop.shopAddress },
    shopCoordinates: { longitude, latitude },
  };
}

export const toShop = ({ shopCoordinates: { longitude, latitude }, ...shop }: ShopFormRecord): Shop => ({
  ...shop,
  shopCoordinates: [longitude!, latitude!],
});
