import { appconfig } from '@/config/appconfig';
import { foreignOrderNumberService } from '@/services/foreignOrderNumberService';
import { useStore } from '@/store/core';
import { useTicker } from './useTicker';

const askEveryMs = 5000;

/** Asks for the number that the restaurant's till gives the pending order, until there is one. */
export function useTillNumber(
  onNumberOrFailure: () => void = () => undefined,
  /** An empty answer is the last one, too: the till has no number, and staff must help. */
  { takesNone = false } = {},
): void {
  const { commit, getters } = useStore();
  let isAnswered = false;
  const ownNumber = () => String(getters.pendingOrder?.orderNumber ?? '');

  async function ask(): Promise<void> {
    const orderNumber = ownNumber();
    try {
      const queryData = { orderNumber, tenantId: appconfig.tenantId };
      const { data } = await foreignOrderNumberService.findForeignOrderNumber({ queryData });
      // An answer without a body says no more than an empty text. A late one must neither number the customer's next order
      // nor take the number away again.
      if (isAnswered || (!data && !takesNone) || orderNumber !== ownNumber()) return;
      isAnswered = true;
      commit('SET_FOREIGN_ORDER_NUMBER', data || '');
      poll.stop();
    } catch {
      // The client has reported it, and the next round asks again.
    }
    onNumberOrFailure();
  }
  const poll = useTicker(ask, askEveryMs);
  poll.start();
}
