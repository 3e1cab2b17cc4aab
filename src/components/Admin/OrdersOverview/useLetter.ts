/*
 * Keeps the message dialog of the open order and sends its text through the store. Each change of
 * order, and each successful send, runs begin, which empties the dialog and builds a new post with
 * its own memory of earlier messages. A failed send keeps both, so another try can be compared
 * with what was there before.
 */
import { reactive, watch } from 'vue';
import type { OrderMessage } from '@/domain/records/order';
import { i18n } from '@/services/i18n';
import { isGone } from '@/services/isGone';
import { orderCorrespondenceService } from '@/services/orderCorrespondenceService';
import { useStore } from '@/store/core';
import { createOnce } from '../kit/form/createOnce';
import { useNotice } from '../kit/messages/useNotice';
import type { SendMessageDialog } from './OrderDetails.vue';
import { allowedStatuses } from './useOpenOrder';
import type { OpenOrder } from './useOpenOrder';

export interface Letter {
  dialog: SendMessageDialog;
  /** One that could not be sent stands as it was written. */
  send: () => Promise<void>;
}

const noMessage = { opened: false, message: '', sendingMessage: false };

/** What staff write to the customer of the open order. */
export function useLetter(
  orderId: () => string | undefined,
  { orderCorrespondence, readMessages }: Pick<OpenOrder, 'orderCorrespondence' | 'readMessages'>,
): Letter {
  const store = useStore();
  const notice = useNotice();
  const texts = 'admin.ordersOverview.ordersDayOverview';
  const dialog = reactive({ ...noMessage, allowedStatuses });
  let post: (message: string) => Promise<unknown>;

  function begin(): void {
    const id = orderId() ?? '';
    let known: OrderMessage[] | undefined;
    // Equal texts are counted, since the same words may have been sent before: with one known and
    // two on the server, 2 > 1 shows that this one arrived.
    const count = (messages: OrderMessage[], text: string) =>
      messages.filter(({ sentBy, message }) => sentBy === 'manager' && message === text).length;
    Object.assign(dialog, noMessage);
    post = createOnce<string, unknown>({
      async find(message) {
        const { data } = await orderCorrespondenceService.findAllByOrder(id);
        return (known && count(data, message) > count(known, message)) || undefined;
      },
      create(message) {
        // Taken before the first sending and kept for later tries; while the messages aren't
        // loaded it stays undefined, and find then reports nothing.
        known ??= orderCorrespondence.value;
        return store.dispatch('sendOrderMessageToCustomer', { orderId: id, message });
      },
    });
  }
  // What was written to one customer must not go to another.
  watch(orderId, begin, { immediate: true });

  async function send(): Promise<void> {
    const id = orderId();
    notice.hide();
    dialog.sendingMessage = true;
    try {
      await post(dialog.message.trim());
    } catch (failure) {
      // Another order is open by now and begin has reset the dialog, so this late result must not
      // touch it.
      if (id !== orderId()) return;
      dialog.sendingMessage = false;
      if (isGone(failure)) store.commit('ADMIN_ORDER_REMOVE', id!);
      return void notice.show(i18n.t(`${texts}.${isGone(failure) ? 'orderDeleted' : 'messageNotSent'}`), 'error');
    }
    if (id !== orderId()) return;
    begin();
    await readMessages();
  }
  return { dialog, send };
}
