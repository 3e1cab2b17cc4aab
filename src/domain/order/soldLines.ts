/** The lines that the dishes of an order were sold by, and what becomes of them in another number or with other choices. */
import { Generations } from '@/domain/orderLines/generations';
import { allLines } from '@/domain/orderLines/orderLineTree';
import type { PricedOrderLine } from '@/domain/pricing/generation5/pricing';
import type { AnyOrderLine } from '@/domain/pricing/totals';
import type { ConfigurationOption } from '@/domain/records/catalog';
import type { PlainOrderLine } from '@/domain/records/orderLine';
import type { ProductSelectionData } from '@/domain/records/selection';

/** Some brands' offers act on single units. */
export const arePerUnit = (lines: readonly PlainOrderLine[]): boolean =>
  Generations.detectObjectGeneration(lines) === Generations.Generation5;

/** By the id of the dish's selection. */
type SoldLines = ReadonlyMap<string, PlainOrderLine[]>;

export const unitsIn = (lines: readonly PlainOrderLine[]): number =>
  lines.reduce((sum, { quantity = 1 }) => sum + quantity, 0);

export const soldLines = (selections: readonly ProductSelectionData[], lines: readonly PlainOrderLine[]): SoldLines =>
  arePerUnit(lines) ? linesById(lines) : linesByPlace(selections, lines);

/** They stand in the order of the food. What was added to later has a line for each price. */
function linesByPlace(selections: readonly ProductSelectionData[], lines: readonly PlainOrderLine[]): SoldLines {
  let next = 0;
  return new Map(
    selections.map(({ productSelectionId, productId, quantity = 1 }) => {
      const first = next;
      while (lines[next]?.rootProductId === productId && unitsIn(lines.slice(first, next)) < quantity) next += 1;
      return [productSelectionId, lines.slice(first, next)];
    }),
  );
}

/** Offers have taken them apart and written their prices into them: here they are as before. */
function linesById(lines: readonly PlainOrderLine[]): SoldLines {
  const sold = new Map<string, PlainOrderLine[]>();
  const termsOfUnit = (line: PlainOrderLine) => JSON.stringify({ ...line, quantity: 1, totalPrice: 0 });
  const units = lines.flatMap((line) => (line.type === 'CombinatorLine' ? line.subLines : line));
  for (const unit of units.filter(({ type }) => type === 'Product').map(withoutOffers)) {
    const { productSelectionId = '', quantity = 1 } = unit;
    const before = sold.get(productSelectionId) ?? [];
    const last = before.at(-1);
    if (last && termsOfUnit(last) === termsOfUnit(unit))
      Object.assign(last, withUnits(last, last.quantity! + quantity));
    else sold.set(productSelectionId, [...before, unit]);
  }
  return sold;
}

const withoutOffers = (line: PricedOrderLine): PricedOrderLine => {
  const { type, quantity = 1, priceBefore, price = 0 } = line;
  const unitPrice = priceBefore ?? price;
  return {
    ...line,
    ...(type === 'Product' && { price: unitPrice || undefined, totalPrice: unitPrice * quantity }),
    ...{ priceBefore: undefined, totalPriceBefore: undefined, tags2: undefined, virtualId: undefined },
    ...{ aggregatedQuantity: undefined, totalPriceAccum: undefined, totalPriceBeforeAccum: undefined },
    subLines: line.subLines.filter((subLine) => subLine.type !== 'Voucher').map(withoutOffers),
  };
};

/** The units of a line: what belongs to one of them counts for one. */
const withUnits = (line: PlainOrderLine, quantity: number): PlainOrderLine => ({
  ...line,
  quantity,
  totalPrice: (line.price ?? 0) * quantity,
});

/** The same where each line below counts for all units. */
const withUnitsBelow = (line: PlainOrderLine, quantity: number, together: readonly string[]): PlainOrderLine =>
  together.includes(line.productId ?? line.rootProductId ?? '')
    ? line
    : {
        ...line,
        ...(line.quantity && { quantity }),
        subLines: line.subLines.map((subLine) => withUnitsBelow(subLine, quantity, together)),
      };

/** The same dish in another number: what was added last goes first. `together` are products that all units share. */
export function inNumber(
  lines: readonly PlainOrderLine[],
  quantity: number,
  together: readonly string[],
): PlainOrderLine[] {
  const isPerUnit = arePerUnit(lines);
  let left = quantity;
  return lines.flatMap((line, place) => {
    const units = place === lines.length - 1 ? left : Math.min(left, line.quantity ?? 1);
    left -= units;
    if (!units) return [];
    return isPerUnit ? withUnits(line, units) : withUnitsBelow(line, units, together);
  });
}

/** A dish with other choices: what it had before, also each single piece, keeps the price that it had. */
export function withAgreedPrices(lines: readonly AnyOrderLine[], before: PlainOrderLine): PlainOrderLine[] {
  const agreed = allLines([before]);

  function price(line: PlainOrderLine): PlainOrderLine[] {
    const known = agreed.filter(({ type, productId, name }) =>
      line.type === 'Product'
        ? type === 'Product' && productId === line.productId
        : type === 'Config' && name === line.name,
    );
    const priced = { ...line, subLines: line.subLines.flatMap(price) };
    if (line.type === 'Config') {
      const options = known.flatMap(optionsOf);
      const asAgreed = (option: ConfigurationOption) => options.find(({ name }) => name === option.name) ?? option;
      const chosen = optionsOf(line).map(asAgreed);
      const selectedOption = Array.isArray(line.selectedOption) ? chosen : chosen[0];
      return [{ ...priced, ...(selectedOption && { selectedOption }) }];
    }
    let { quantity: left } = line;
    if (line.type !== 'Product' || !left) return [priced];
    const sold: PlainOrderLine[] = [];
    for (const { quantity = 1, price, discount } of [...known, { ...line, quantity: left }]) {
      const units = Math.min(quantity, left);
      const last = sold.at(-1);
      if (last?.price === price) last!.quantity! += units;
      else if (units) sold.push({ ...priced, quantity: units, price, discount });
      left -= units;
    }
    return sold;
  }
  return (lines as PlainOrderLine[]).flatMap(price).map((line) => ({ ...line, discount: before.discount }));
}

const optionsOf = ({ selectedOption }: Pick<PlainOrderLine, 'selectedOption'>): ConfigurationOption[] =>
  [selectedOption ?? []].flat();

/** What was chosen of lists: the menu of another day may have something else in the same place. */
export const chosenOptions = (lines: readonly Pick<PlainOrderLine, 'selectedOption'>[]): string =>
  JSON.stringify(
    allLines(lines as readonly PlainOrderLine[])
      .flatMap(optionsOf)
      .map(({ name }) => name),
  );

/** What it is sold for. */
export const termsOf = (lines: readonly AnyOrderLine[]): string =>
  allLines(lines as readonly PlainOrderLine[])
    .map(({ price, discount, selectedOption }) => JSON.stringify([price, discount, selectedOption]))
    .sort()
    .join();
