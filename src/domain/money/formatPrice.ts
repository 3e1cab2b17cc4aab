/** Money as texts. Amounts are decimal kroner. */
import { toOere } from './amounts';

/** 12.5 -> "12,50". Halves go up, also below zero. */
const twoDecimals = (value: number): string => (toOere(value) / 100).toFixed(2).replace('.', ',');

/** Reads "12,5" as 12.5. */
const toNumber = (value: number | string): number =>
  typeof value === 'number' ? value : parseFloat(value.replace(',', '.'));

/** "25,-" for a whole amount, else "12,50"; "" without a value. */
export function formatPrice(value?: number | string | null, minimumDecimals = 0): string {
  if (value == null || value === '') return '';
  if (Number.isInteger(value)) return `${value},-`;
  return twoDecimals(Number(value)) + '0'.repeat(Math.max(0, minimumDecimals - 2));
}

/** Always two decimals: "25,00". Some callers name the decimals, which changes nothing. */
export const formatPriceZero: (value: number | string, decimals?: number) => string = (value) =>
  twoDecimals(Number(value));

/** "25,-" for a whole amount, else "12,50"; also reads an amount given as text. */
export const formatPriceDash = (value: number | string): string => formatPrice(toNumber(value));

/** Ends in ",-" also after decimals: "25,-" and "12,50,-". */
export const formatPriceAlwaysDash = (value: number | string): string => formatPriceDash(value).replace(/(,-)?$/, ',-');

/** For callers outside: the price of one unit of `quantity`, always with two decimals. */
export const formatPriceZeroWithTotalPriceAndQuantity = (
  price: number | string,
  totalPrice?: number | null,
  quantity?: number | null,
): string => twoDecimals(toNumber(totalPrice && quantity ? totalPrice / quantity : price));

export const calculatePercentage = (value: number, percent: number): number => (value * percent) / 100;

/** The price with VAT, always with two decimals. */
export const formatCurrency = (price: number, vatPercent = 0): string =>
  twoDecimals(price + calculatePercentage(price, vatPercent));
