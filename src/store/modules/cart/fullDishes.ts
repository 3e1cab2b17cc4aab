/** Dishes of which the kitchen makes only so many a day. The server tells it of what it is asked about, and of no other. */
import { appconfig } from '@/config/appconfig';
import type { ProductSelectionData } from '@/domain/records/selection';
import { productsAndQuantities } from '@/domain/selections/orderProducts';
import { appClock } from '@/domain/time/appClock';
import { shopNow } from '@/domain/time/now';
import { capacityRuleService } from '@/services/capacityRuleService';
import type { CartState } from '../../contracts/cart';
import type { ActionContext } from '../../core';
import { mayBePaid } from '../../mayBePaid';
import { isFresh, usedUpToday } from '../../stoppedToday';
import { removeLostProducts, tellOfGone } from './lostProducts';

type Context = ActionContext<CartState>;
type Lines = readonly ProductSelectionData[];

/** The dishes and everything that was chosen with them, each by itself. */
function dishesIn(lines: Lines): ProductSelectionData[] {
  const dishes = lines.flatMap(({ productSelectionId, ...line }) =>
    productsAndQuantities([line]).map(({ productId }) => ({ productSelectionId, productId, quantity: 1 })),
  );
  return [...new Map(dishes.map((dish) => [dish.productId, dish])).values()];
}

/**
 * Marks in the menu what is used up of these dishes and their parts. Where food is ordered ahead, the days tell it. Nobody
 * asks twice in a minute, unless something is known to be used up.
 */
export async function findFullDishes(context: Context, lines: Lines, { isAnyFull = false } = {}): Promise<void> {
  const { commit, getters, state } = context;
  const { id: shopId } = getters.getShopData;
  if (!shopId || getters.orderEditMode || !appconfig.tenantConfig.allowOrderPickupSameDay) return;
  const isKnown = ({ productId }: ProductSelectionData) =>
    state.dishLimits.some((one) => one.productId === productId && one.shopId === shopId && isFresh(one));
  const dishes = dishesIn(lines).filter((dish) => isAnyFull || !isKnown(dish));
  if (!dishes.length) return;
  const keep = (full: readonly string[]) => {
    const askedAt = appClock.realNowTimestamp();
    const limits = dishes.map(({ productId }) => ({ shopId, productId, askedAt, isFull: full.includes(productId) }));
    commit('SET_DISH_LIMITS', limits);
  };
  // Several screens may ask at once.
  keep(usedUpToday(getters));

  const now = shopNow(getters.shopTimeZone).exec().toJSDate();
  async function isReached(selections: Lines): Promise<boolean> {
    // Without an answer there is no limit.
    const limits = await capacityRuleService.isCapacityLimitReached([now], selections).catch(() => []);
    return limits.some((limit) => limit.shopId === shopId && limit.isLimitReached);
  }
  // Mostly one question is enough. Where the shop takes no order at all, that is told where the time is chosen.
  const isAny = (isAnyFull || (await isReached(dishes))) && !(await mayBePaid(getters));
  const isOfDishes = isAny && !(await isReached([]));
  const answers = await Promise.all(dishes.map((dish) => isOfDishes && isReached([dish])));
  keep(dishes.flatMap(({ productId }, index) => (answers[index] ? productId : [])));
}

/** Asks about dishes that are in the basket, or about to come there. What is used up leaves it, and the customer is told. */
export async function removeFullDishes(
  context: Context,
  { selections, isAnyFull }: { selections: Lines; isAnyFull?: boolean },
): Promise<void> {
  await findFullDishes(context, selections, { isAnyFull });
  const full = usedUpToday(context.getters);
  const isFull = (line: ProductSelectionData) => dishesIn([line]).some(({ productId }) => full.includes(productId));
  if (context.getters.selections.some(isFull)) removeLostProducts(context);
  else tellOfGone(context, selections.filter(isFull));
}
