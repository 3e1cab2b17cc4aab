import { computed, ref } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import type { FieldRule } from '@/components/ui/fieldRule';
import { useStore } from '@/store/core';

export interface TableNumber {
  /** What the customer types; an order may go without a table. */
  tableNumber: Ref<string>;
  rules: readonly FieldRule[];
  isValid: ComputedRef<boolean>;
  /** Writes the number into the order that is sent next, and into no later one. */
  keep: () => void;
}

const isTable: FieldRule = (value) =>
  value === '' || /^0?[1-9]$|^[1-9]\d$/.test(value) || 'Table number must be empty or between 1 and 99';

export function useTableNumber(): TableNumber {
  const { commit } = useStore();
  const tableNumber = ref('');
  return {
    tableNumber,
    rules: [isTable],
    isValid: computed(() => isTable(tableNumber.value) === true),
    keep: () => commit('SET_TENANT_SPECIFIC_DATA', { key: 'tableNumber', value: tableNumber.value }),
  };
}
