/** Several screens of a shop show the same order, and each may answer it. Whoever is late learns what it has become. */
import type { Order } from '@/domain/records/order';
import { HttpError } from '@/services/http';
import { i18n } from '@/services/i18n';
import { isGone } from '@/services/isGone';
import { isUncertain } from '@/services/isUncertain';
import { orderService } from '@/services/orderService';
import { useStore } from '@/store/core';
import { useAttempt } from '../kit/messages/useAttempt';
import { useNotice } from '../kit/messages/useNotice';

type Work = () => Promise<unknown>;

export interface Answering {
  /** Does it while the order waits. Resolves to whether it has an answer now, be it somebody else's. */
  answer: (order: Order, work: Work) => Promise<boolean>;
  /**
   * The same for a deletion, which an answered order allows too. One whose answer never came may be sent again: its reason
   * may be missing.
   */
  remove: (order: Order, work: Work) => Promise<boolean>;
  /** One after another, without those that were answered meanwhile. The first that fails ends it. */
  answerAll: (orders: readonly Order[], work: (order: Order) => Promise<unknown>) => Promise<void>;
}

type State = Order['status'] | 'deleted';
type Condition = (state: State) => boolean;
const waits: Condition = (state) => state === 'pending';
const stands: Condition = (state) => state !== 'deleted';

/** By external id: perhaps deleted from here, and perhaps without the reason. */
const halfDeleted = new Set<string>();

class TooLate extends Error {
  constructor(readonly state: State) {
    super(`The order is ${state} already`);
  }
}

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
    throw new TooLate(state);
  }

  async function settle({ extId }: Order, isOpen: Condition, work: Work, known?: State): Promise<void> {
    check(extId, isOpen, known ?? (await readState(extId)));
    try {
      await work();
    } catch (failure) {
      // Perhaps somebody else was faster by a moment.
      if (failure instanceof HttpError && failure.response) check(extId, isOpen, await readState(extId));
      throw failure;
    }
  }

  const settleWhile =
    (isOpen: Condition): Answering['answer'] =>
    async (order, work) => {
      let isLate = false;
      const isDone = await attempt(
        () => settle(order, isOpen, work),
        (failure) => {
          isLate = failure instanceof TooLate;
          return failure instanceof TooLate ? i18n.t(`${texts}.${failure.state}`) : undefined;
        },
      );
      return isDone || isLate;
    };

  /** Of many orders a day at a time. One that has been moved to another day is missing. */
  async function readStates(orders: readonly Order[]): Promise<Map<string, State>> {
    const ids = new Set(orders.map(({ extId }) => extId));
    const days = getters.loadedOrders.filter(({ extId }) => ids.has(extId)).map(({ pickupDate }) => pickupDate);
    const answers = await Promise.all([...new Set(days)].map((day) => orderService.findAllByDate(day)));
    return new Map(answers.flatMap(({ data }) => data.data).map(({ extId, status }) => [extId, status]));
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
      let late = 0;
      const isDone = await attempt(async () => {
        const states = await readStates(orders);
        for (const order of orders) {
          try {
            await settle(order, waits, () => work(order), states.get(order.extId));
          } catch (failure) {
            if (!(failure instanceof TooLate)) throw failure;
            late += 1;
          }
        }
      });
      if (isDone && late) void notice.show(i18n.tc(`${texts}.some`, late));
    },
  };
}

const readState = (extId: string): Promise<State> =>
  orderService.findOne(extId).then(
    ({ data }) => data.status,
    (failure: unknown) => {
      if (isGone(failure)) return 'deleted';
      throw failure;
    },
  );
