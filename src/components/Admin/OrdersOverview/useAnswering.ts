/**
 * Several screens of a shop show the same order, and each may answer or change it. Whoever is late learns what it has
 * become, and answers no order that they haven't seen.
 */
import type { Order } from '@/domain/records/order';
import { HttpError } from '@/services/http';
import { i18n } from '@/services/i18n';
import { isGone } from '@/services/isGone';
import { isUncertain } from '@/services/isUncertain';
import { orderService } from '@/services/orderService';
import { useStore } from '@/store/core';
import { useAttempt } from '../kit/messages/useAttempt';
import { useNotice } from '../kit/messages/useNotice';
import { dayLabel } from './periods';

type Work = () => Promise<unknown>;

export interface Answering {
  /** Does it while the order waits. Resolves to whether it has an answer now, be it somebody else's. */
  answer: (order: Order, work: Work) => Promise<boolean>;
  /**
   * The same for a deletion, which an answered order allows too. One whose answer never came may be sent again: its reason
   * may be missing.
   */
  remove: (order: Order, work: Work) => Promise<boolean>;
  /** One after another, without those that were answered or changed meanwhile. The first that fails ends it. */
  answerAll: (orders: readonly Order[], work: (order: Order) => Promise<unknown>) => Promise<void>;
}

type State = Order['status'] | 'deleted';
type Condition = (state: State) => boolean;
const waits: Condition = (state) => state === 'pending';
const stands: Condition = (state) => state !== 'deleted';

/** By external id: perhaps deleted from here, and perhaps without the reason. */
const halfDeleted = new Set<string>();

class TooLate extends Error {
  constructor(readonly state: Exclude<State, 'pending'>) {
    super(`The order is ${state} already`);
  }
}

/** It still waits, but not as the screen has it. */
class Changed extends Error {
  constructor(
    readonly order: Order,
    readonly isMoved: boolean,
  ) {
    super('The order was changed meanwhile');
  }
}

const isMoved = (shown: Order, { pickupDate, pickupTime }: Order): boolean =>
  shown.pickupDate !== pickupDate || shown.pickupTime.slice(0, 5) !== pickupTime.slice(0, 5);
const isCorrected = (shown: Order, now: Order): boolean =>
  (now.orderHistoryData?.length ?? 0) > (shown.orderHistoryData?.length ?? Infinity);

export function useAnswering(): Answering {
  const { commit, getters } = useStore();
  const attempt = useAttempt();
  const notice = useNotice();
  const texts = 'admin.ordersOverview.alreadyAnswered';

  /** Every view then shows the order as it has become. */
  function check(extId: string, isOpen: Condition, state: State): void {
    if (isOpen(state)) return;
    if (state === 'deleted') commit('ADMIN_ORDER_REMOVE', extId);
    else commit(state === 'confirmed' ? 'ADMIN_ORDER_CONFIRM' : 'ADMIN_ORDER_REJECT', extId);
    throw new TooLate(state as TooLate['state']);
  }

  /** From then on the screen has it, too: whoever presses again has seen it. */
  function refuseChanged(now: Order): void {
    const shown = getters.loadedOrders.find(({ extId }) => extId === now.extId);
    if (!shown || !(isMoved(shown, now) || isCorrected(shown, now))) return;
    const change = new Changed(now, isMoved(shown, now));
    commit('ADMIN_UPSERT_ORDER', now);
    throw change;
  }

  /** `now` is what the server has; nothing when the order is gone. */
  async function settle({ extId }: Order, isOpen: Condition, work: Work, now?: Order): Promise<void> {
    check(extId, isOpen, stateOf(now));
    // Whoever deletes an order need not read it.
    if (now && isOpen === waits) refuseChanged(now);
    try {
      await work();
    } catch (failure) {
      // Perhaps somebody else was faster by a moment.
      if (failure instanceof HttpError && failure.response) check(extId, isOpen, stateOf(await read(extId)));
      throw failure;
    }
  }

  function tell(failure: unknown): string | undefined {
    if (failure instanceof TooLate) return i18n.t(`${texts}.${failure.state}`);
    if (!(failure instanceof Changed)) return undefined;
    const { pickupDate, pickupTime } = failure.order;
    const moment = { day: dayLabel(i18n.t, pickupDate), hour: pickupTime.slice(0, 5) };
    return failure.isMoved ? i18n.t(`${texts}.moved`, moment) : i18n.t(`${texts}.changed`);
  }

  const settleWhile =
    (isOpen: Condition): Answering['answer'] =>
    async (order, work) => {
      let isLate = false;
      const isDone = await attempt(
        async () => settle(order, isOpen, work, await read(order.extId)),
        (failure) => {
          isLate = failure instanceof TooLate;
          return tell(failure);
        },
      );
      return isDone || isLate;
    };

  /** Of many orders a day at a time. One that has been moved to another day is missing. */
  async function readAll(orders: readonly Order[]): Promise<Map<string, Order>> {
    const ids = new Set(orders.map(({ extId }) => extId));
    const days = getters.loadedOrders.filter(({ extId }) => ids.has(extId)).map(({ pickupDate }) => pickupDate);
    const answers = await Promise.all([...new Set(days)].map((day) => orderService.findAllByDate(day)));
    return new Map(answers.flatMap(({ data }) => data.data).map((order) => [order.extId, order]));
  }

  return {
    answer: settleWhile(waits),
    remove: (order, work) =>
      settleWhile((state) => stands(state) || halfDeleted.has(order.extId))(order, async () => {
        try {
          await work();
          halfDeleted.delete(order.extId);
        } catch (failure) {
          if (isUncertain(failure)) halfDeleted.add(order.extId);
          throw failure;
        }
      }),
    async answerAll(orders, work) {
      const left = { some: 0, someChanged: 0 };
      const isDone = await attempt(async () => {
        const known = await readAll(orders);
        for (const order of orders) {
          try {
            await settle(order, waits, () => work(order), known.get(order.extId) ?? (await read(order.extId)));
          } catch (failure) {
            if (failure instanceof TooLate) left.some += 1;
            else if (failure instanceof Changed) left.someChanged += 1;
            else throw failure;
          }
        }
      });
      const news = (['some', 'someChanged'] as const).flatMap((name) =>
        left[name] ? i18n.tc(`${texts}.${name}`, left[name]) : [],
      );
      if (isDone && news.length) void notice.show(news.join(' '));
    },
  };
}

const stateOf = (order?: Order): State => order?.status ?? 'deleted';

const read = (extId: string): Promise<Order | undefined> =>
  orderService.findOne(extId).then(
    ({ data }) => data,
    (failure: unknown) => {
      if (isGone(failure)) return undefined;
      throw failure;
    },
  );
