/** The dish that is open beside the basket, for what goes on around it. */
import { shallowRef } from 'vue';
import { toOere } from '@/domain/money/amounts';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { StoreGetters } from '@/store/core';

export interface OpenDish {
  /** As it will be in the order, if whoever pays now takes it along unasked. */
  taken: () => ProductSelectionData | undefined;
  /** `formatPrice` writes amounts as the basket does. */
  complete: (formatPrice: (amount: number) => string) => Promise<boolean>;
  giveUp: () => void;
}

const open = shallowRef<OpenDish>();

/** Until it is told to stop. */
export function announceOpenDish(dish: OpenDish): () => void {
  open.value = dish;
  return () => void (open.value = open.value === dish ? undefined : open.value);
}

/** The lines with this one, in its place or at the end. */
export function withLine(lines: ProductSelectionData[], line: ProductSelectionData): ProductSelectionData[] {
  const isIt = ({ productSelectionId }: ProductSelectionData) => productSelectionId === line.productSelectionId;
  return lines.some(isIt) ? lines.map((one) => (isIt(one) ? line : one)) : [...lines, line];
}

/** What the basket costs with this line, and what that is more than without it. */
export function priceWith(
  { selections, totalPrice, totalPriceOf }: Pick<StoreGetters, 'selections' | 'totalPrice' | 'totalPriceOf'>,
  line: ProductSelectionData,
): { total: number; change: number } {
  const total = totalPriceOf(withLine(selections, line));
  return { total, change: toOere(total - totalPrice) / 100 };
}

/** What whoever pays now takes along beside the basket. */
export const takenDish = (): ProductSelectionData | undefined => open.value?.taken();

/** All that whoever pays now pays for. */
export function linesToPay({ selections }: Pick<StoreGetters, 'selections'>): ProductSelectionData[] {
  const taken = takenDish();
  return taken ? withLine(selections, taken) : selections;
}

/** Brings it into the basket, or leads to what it lacks and answers false. Without one there is nothing to do. */
export const completeOpenDish: OpenDish['complete'] = async (formatPrice) =>
  open.value ? open.value.complete(formatPrice) : true;

/** The customer has gone: nobody is asked what becomes of it. */
export const giveUpOpenDish = (): void => open.value?.giveUp();
