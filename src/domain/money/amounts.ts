/** Sums of money. Amounts are kroner, with decimals. */

/** Half an øre counts as one, also where a binary fraction falls just short of it. */
const roundUpHalves = (oere: number): number => Math.round(oere + 1e-6);

/** Whole øre; nothing where there is no amount. */
export const toOere = (kroner = 0): number => roundUpHalves(100 * kroner);

export const sumOf = <T>(list: readonly T[], amount: (entry: T) => number): number =>
  list.reduce((total, entry) => total + amount(entry), 0);

/** What is left to pay. A reduction larger than the price takes nothing off. */
export const lessAmount = (price: number, amount: number): number => {
  const left = (toOere(price) - toOere(amount)) / 100;
  return left >= 0 ? left : price;
};

/** What is left to pay, in whole øre. Nobody gets more than 100 %. */
export const lessPercent = (price: number, percent: number): number =>
  roundUpHalves((toOere(price) * (100 - Math.min(100, percent))) / 100) / 100;

/** Whole øre, parted in the proportion of the prices. Together the parts are the amount. */
export function spread(oere: number, prices: readonly number[]): number[] {
  const whole = sumOf(prices, Number);
  let reached = 0;
  let given = 0;
  return prices.map((price) => {
    reached += price;
    const part = (whole && Math.round((oere * reached) / whole)) - given;
    given += part;
    return part;
  });
}
