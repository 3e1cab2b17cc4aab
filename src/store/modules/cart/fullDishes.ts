/** Dishes of which the kitchen makes only so many a day leave the basket once they are used up. */
import type { ProductSelectionData } from '@/domain/records/selection';
import type { CartState } from '../../contracts/cart';
import type { ActionContext, StoreActions } from '../../core';
import { usedUpToday } from '../../stoppedToday';
import { askAboutToday, askAgain, dishesIn } from './capacity';
import { removeLostProducts, tellOfGone } from './lostProducts';

type Context = ActionContext<CartState>;
type About = Parameters<StoreActions['REMOVE_FULL_DISHES']>[0];

function isFull({ getters }: Context): (line: ProductSelectionData) => boolean {
  const full = usedUpToday(getters);
  return (line) => dishesIn([line]).some(({ productId }) => full.includes(productId));
}

/** Asks about dishes that are in the basket, or about to come there. */
export async function removeFullDishes(context: Context, { selections, isNew }: About): Promise<void> {
  await askAboutToday(context, selections, { isNew });
  if (context.getters.selections.some(isFull(context))) removeLostProducts(context);
  else tellOfGone(context, selections.filter(isFull(context)));
}

export async function askFullAgain(context: Context): Promise<void> {
  await askAgain(context);
  if (context.getters.selections.some(isFull(context))) removeLostProducts(context);
}
