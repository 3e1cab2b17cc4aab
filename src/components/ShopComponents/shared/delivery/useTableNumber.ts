import { v4 } from 'uuid';
import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { FieldRule } from '@/components/ui/fieldRule';
import { i18n } from '@/services/i18n';
import { useStore } from '@/store/core';

export interface TableNumber {
  /** What the customer types; an order may go without a table. */
  tableNumber: Ref<string>;
  rules: readonly FieldRule[];
  isValid: ComputedRef<boolean>;
  /** The guest goes back for another dish, and finds the number here again. */
  remember: () => void;
  /** Writes the number into the order that is sent next, and into no later one. */
  keep: () => void;
}

const isTable: FieldRule = (value) =>
  value === '' || /^0?[1-9]$|^[1-9]\d$/.test(value) || i18n.t('common.ordering.tableNumber');

/** Where the guest sits who was here before: they still do in their next try to pay. */
const memory = 'tableOfGuest';
interface Seat {
  number: string;
  since: number;
  /** Another guest's order has another key, and so has the next one. */
  orderKey: string;
}
const longestMs = 15 * 60_000;

export function useTableNumber(): TableNumber {
  const { commit, state } = useStore();
  const keyOfOrder = () => state.cart.persistedData.newCartData.idempotencyKey;

  const seat = JSON.parse(sessionStorage.getItem(memory) ?? 'null') as Seat | null;
  const isThere = seat && seat.orderKey === keyOfOrder() && Date.now() - seat.since < longestMs;
  const tableNumber = ref(isThere ? seat.number : '');

  function remember(): void {
    const { value: number } = tableNumber;
    const orderKey = keyOfOrder() ?? v4();
    commit('SET_CART_IDEMPOTENCY_KEY', orderKey);
    sessionStorage.setItem(memory, JSON.stringify({ number, since: Date.now(), orderKey } satisfies Seat));
  }
  function keep(): void {
    commit('SET_TENANT_SPECIFIC_DATA', { key: 'tableNumber', value: tableNumber.value });
    remember();
  }
  return {
    tableNumber,
    rules: [isTable],
    isValid: computed(() => isTable(tableNumber.value) === true),
    remember,
    keep,
  };
}
