/**
 * Whether the kitchen takes one more order: at all, and with these dishes. Screens ask here, and the store keeps each answer
 * with what was asked. The server tells of what it is asked about, and of no other dish.
 */
import { appconfig } from '@/config/appconfig';
import type { ProductSelectionData } from '@/domain/records/selection';
import { productsAndQuantities } from '@/domain/selections/orderProducts';
import { appClock } from '@/domain/time/appClock';
import type { CalendarDate } from '@/domain/time/calendar';
import { shopNow } from '@/domain/time/now';
import { capacityRuleService } from '@/services/capacityRuleService';
import type { CapacityAnswer, CartState } from '../../contracts/cart';
import type { ActionContext, StoreGetters } from '../../core';
import { mayBePaid } from '../../mayBePaid';
import { fullDaysOf, todayAt } from '../../stoppedToday';

type Context = ActionContext<CartState>;
type Lines = readonly ProductSelectionData[];

/** The dishes and everything that was chosen with them, each by itself. */
export function dishesIn(lines: Lines): ProductSelectionData[] {
  const dishes = lines.flatMap(({ productSelectionId, ...line }) =>
    productsAndQuantities([line]).map(({ productId }) => ({ productSelectionId, productId, quantity: 1 })),
  );
  return [...new Map(dishes.map((dish) => [dish.productId, dish])).values()];
}
const idsOf = (lines: Lines): string =>
  dishesIn(lines)
    .map(({ productId }) => productId)
    .sort()
    .join();

const isYoungerThan = (seconds: number, { askedAt }: CapacityAnswer): boolean =>
  askedAt + 1000 * seconds > appClock.realNowTimestamp();

/** `full`: not with these dishes. `over`: whatever it may be. */
export type Room = 'free' | 'full' | 'over';

export function roomToday(getters: StoreGetters, lines: Lines): Room {
  const isFull = (ids: string) => fullDaysOf(getters, ids).includes(todayAt(getters));
  if (isFull('')) return 'over';
  return [idsOf(lines), ...dishesIn(lines).map(({ productId }) => productId)].some(isFull) ? 'full' : 'free';
}

/** Of those that were asked about. */
export const fullDaysFor = (getters: StoreGetters, lines: Lines): readonly CalendarDate[] =>
  fullDaysOf(getters, idsOf(lines));

/** On which days of the pattern the shop takes no such order; without one, today. */
async function askServer(
  getters: StoreGetters,
  { shopId, lines, days }: { shopId: string; lines: Lines; days?: string },
): Promise<CalendarDate[]> {
  const today = todayAt(getters);
  const now = shopNow(getters.shopTimeZone).exec().toJSDate();
  const { isCapacityLimitReached } = capacityRuleService;
  const shops = await isCapacityLimitReached(days ?? [now], lines, { perDate: Boolean(days) });
  const shop = shops.find((one) => one.shopId === shopId);
  if (!days) return shop?.isLimitReached ? [today] : [];
  return Object.entries(shop?.dates ?? {}).flatMap(([day, isFull]) => (isFull ? day : []));
}

/** Which of these dishes no order can have today; `''` where the shop takes none at all. */
async function findFull(getters: StoreGetters, shopId: string, dishes: Lines): Promise<string[]> {
  const isReached = async (about: Lines) => (await askServer(getters, { shopId, lines: about })).length > 0;
  // Mostly one question is enough.
  if (!(await isReached(dishes)) || (await mayBePaid(getters))) return [];
  if (await isReached([])) return [''];
  if (dishes.length === 1) return [idsOf(dishes)];
  const answers = await Promise.all(dishes.map((dish) => isReached([dish])));
  const full = dishes.flatMap(({ productId }, index) => (answers[index] ? productId : []));
  // Each may be had without the others.
  return full.length ? full : [idsOf(dishes)];
}

/**
 * Asks whether today's orders may have these dishes, and if not, which of them. Nobody asks twice in a minute, unless
 * something may have changed. Where food is ordered ahead, the days tell it.
 */
export async function askAboutToday(context: Context, lines: Lines, { isNew = false } = {}): Promise<void> {
  const { commit, getters } = context;
  const { id: shopId } = getters.getShopData;
  if (!shopId || getters.orderEditMode || !appconfig.tenantConfig.allowOrderPickupSameDay) return;
  const known = getters.capacityAnswers.filter((one) => one.shopId === shopId && isYoungerThan(60, one));
  const dishes = dishesIn(lines).filter(({ productId }) => isNew || !known.some((one) => one.dishes === productId));
  if (!dishes.length) return;

  const today = todayAt(getters);
  const questions = [...new Set(['', idsOf(dishes), ...dishes.map(({ productId }) => productId)])];
  const keep = (full: readonly string[]) => {
    const askedAt = appClock.realNowTimestamp();
    const fullDays = (ids: string) => (full.includes(ids) ? [today] : []);
    const answers = questions.map((ids) => ({ shopId, dishes: ids, askedAt, fullDays: fullDays(ids) }));
    commit('KEEP_CAPACITY_ANSWERS', answers);
  };
  // Several screens may ask at once. Until an answer comes, and when it gets lost, the last one holds.
  keep(questions.filter((ids) => fullDaysOf(getters, ids).includes(today)));
  const full = await findFull(getters, shopId, dishes).catch(() => undefined);
  if (full) keep(full);
}

/** The same for the days of a pattern, and the basket as it is. */
export async function findFullDays({ commit, getters }: Context, days: string): Promise<void> {
  const { cartProducts: lines, getShopData } = getters;
  const { id: shopId = '' } = getShopData;
  const full = await askServer(getters, { shopId, lines, days });
  const fullDays = full.length && (await mayBePaid(getters)) ? [] : full;
  const askedAt = appClock.realNowTimestamp();
  commit('KEEP_CAPACITY_ANSWERS', [{ shopId, dishes: idsOf(lines), askedAt, fullDays }]);
}

/** Whoever holds the last place may give it up: what was full a while ago is asked about again. */
export async function askAgain(context: Context): Promise<void> {
  const { capacityAnswers, getShopData, selections, soldOut } = context.getters;
  const isDue = (one: CapacityAnswer) =>
    one.fullDays.length > 0 && one.shopId === getShopData.id && !isYoungerThan(30, one);
  const ids = new Set(capacityAnswers.filter(isDue).flatMap(({ dishes }) => dishes.split(',')));
  const ordered = dishesIn([...soldOut, ...selections]);
  // Where the shop takes no order at all, it is the basket that waits.
  const lines = ids.delete('') ? [...selections] : [];
  for (const productId of ids) {
    const known = ordered.find((dish) => dish.productId === productId);
    lines.push(known ?? { productSelectionId: '', productId, quantity: 1 });
  }
  await askAboutToday(context, lines, { isNew: true });
}
