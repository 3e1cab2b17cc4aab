/** Sums of money. Amounts are kroner, with decimals. */

/** Whole øre; nothing where there is no amount. */
export const toOere = (kroner = 0): number => Math.round(100 * kroner);

export const sumOf = <T>(list: readonly T[], amount: (entry: T) => number): number =>
  list.reduce((total, entry) => total + amount(entry), 0);
