import { markRaw } from 'vue';
import { appconfig } from '@/config/appconfig';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { ProductSelectionData } from '@/domain/records/selection';
import { deepClone } from '@/domain/values/values';
import type { CartData } from '../../contracts/cart';

const listOf = <T>(value: T | T[]): T[] => (Array.isArray(value) ? value : [value]);
const newestFirst = (): boolean => ['kiosk', 'desktopBrowser'].includes(appconfig.channelAlias());

export function addToBasket(basket: CartData, added: ProductSelectionData | ProductSelectionData[]) {
  const { productSelections } = basket;
  for (const selection of listOf(added)) {
    typeCheck.object.orFail(selection, 'productSelection');
    const line = lineOf(productSelections, selection);
    const copy = independentCopy(selection);
    if (line) Object.assign(line, copy);
    else if (newestFirst()) productSelections.unshift(copy);
    else productSelections.push(copy);
    basket.soldOut = basket.soldOut?.filter((dish) => !isChosenAgain(dish, copy));
  }
}

/** From the basket, or from the menu: one without choices is the same wherever it is taken. */
const isChosenAgain = (dish: ProductSelectionData, { productId, productSelectionId }: ProductSelectionData): boolean =>
  dish.productSelectionId === productSelectionId ||
  (dish.productId === productId && !dish.groups?.length && !dish.configurations?.length);

/** The line that the selection changes: its own, else the first of its product unless it asks for a new one. */
function lineOf(lines: ProductSelectionData[], selection: ProductSelectionData): ProductSelectionData | undefined {
  const { productSelectionId: id, productId, forceNewInCart } = selection;
  return (
    (id && lines.find((line) => line.productSelectionId === id)) ||
    (forceNewInCart !== true ? lines.find((line) => line.productId === productId) : undefined)
  );
}

/**
 * Field by field, so that a field that is set to nothing clears the line's. What was chosen is replaced whole, never
 * changed inside: raw, it costs no commit a walk.
 */
const independentCopy = (selection: ProductSelectionData): ProductSelectionData =>
  Object.fromEntries(
    Object.entries(selection).map(([field, value]) => {
      const copy: unknown = deepClone(value);
      return [field, typeof copy === 'object' && copy ? markRaw(copy) : copy];
    }),
  ) as unknown as ProductSelectionData;

export const removeLines = (basket: CartData, unwanted: (line: ProductSelectionData) => boolean): void => {
  basket.productSelections = basket.productSelections.filter((line) => !unwanted(line));
};

export function changeLine(
  { productSelections }: CartData,
  wanted: (line: ProductSelectionData) => boolean,
  fields: Partial<ProductSelectionData> & Record<string, unknown>,
): void {
  const line = productSelections.find(wanted);
  if (line) Object.assign(line, fields);
}
