/** How customers find a shop in a list: by the first digits of a post code, or by a piece of its name or address. */
import type { Shop } from '@/domain/records/shop';
import { addressText } from '@/services/utils/shopList';

export type SearchedField = 'shopName' | 'shopNameAlias' | 'street' | 'city' | 'address';

export interface ShopSearchRules {
  readonly searchIn: readonly SearchedField[];
  /**
   * Which "å" of a text also match as "aa": the first one unless given. With "atStart" only a search that begins with
   * it, and "aa" doesn't find "å".
   */
  readonly foldsLetters?: 'first' | 'every' | 'atStart' | 'none';
  /** "8a" is looked for in names and addresses. Unless given, it is a post code that no shop has. */
  readonly postCodesAreNumbers?: boolean;
}

export const byName = (one: Shop, other: Shop): number => one.shopName.localeCompare(other.shopName);

/** Up to four characters that begin like a number look for a post code. */
export const isPostCodeSearch = (text: string, { postCodesAreNumbers }: Partial<ShopSearchRules> = {}): boolean =>
  text.length <= 4 && (postCodesAreNumbers ? /^\d+$/ : /^[+-]?\d/).test(text);

/** All shops, the nearest post codes first: "82" looks around 8200. A number followed by letters is no post code. */
export function searchByPostCode(shops: readonly Shop[], text: string): Shop[] {
  if (!/^[+-]?\d+$/.test(text)) return [];
  const wanted = Number(text.padEnd(4, '0'));
  const distance = ({ shopAddress }: Shop) => Math.abs(wanted - Number(shopAddress.zip));
  return [...shops].sort((one, other) => distance(one) - distance(other) || byName(one, other));
}

/** The shops with the text in one of the fields, in their order; a shop without any of the fields is never found. */
export function searchByText(
  shops: readonly Shop[],
  text: string,
  { searchIn, foldsLetters }: ShopSearchRules,
): Shop[] {
  const plain = (value: string) => normalizeSearchText(value, foldsLetters);
  const wanted = [plain(text)];
  if (foldsLetters === 'atStart') wanted.push(wanted[0]!.replace(/^å/, 'aa'));
  return shops.filter((shop) =>
    searchIn.some((field) => {
      const value = read[field](shop);
      return value != null && wanted.some((one) => plain(value).includes(one));
    }),
  );
}

export function normalizeSearchText(text: string, folds: ShopSearchRules['foldsLetters'] = 'first'): string {
  const lower = text.toLowerCase();
  if (folds === 'none' || folds === 'atStart') return lower;
  return folds === 'every' ? lower.replaceAll('å', 'aa') : lower.replace('å', 'aa');
}

const read: Record<SearchedField, (shop: Shop) => string | null | undefined> = {
  shopName: ({ shopName }) => shopName,
  shopNameAlias: ({ shopNameAlias }) => shopNameAlias,
  street: ({ shopAddress }) => shopAddress.street,
  city: ({ shopAddress }) => shopAddress.city,
  address: ({ shopAddress }) => addressText(shopAddress),
};
