import { ref } from 'vue';
import type { Ref } from 'vue';
import { voucherService } from '@/services/voucherService';
import { useStore } from '@/store/core';

export interface CampaignCode {
  /** What stands in the field: at first the employee's number, if one is stored. */
  code: Ref<string>;
  /** What became of the code; nothing before the first try. */
  outcome: Ref<'accepted' | 'refused' | undefined>;
  isChecking: Ref<boolean>;
  apply: () => Promise<void>;
}

/** "2931 123 456 789" -> "2931123456789"; nothing for any other code. */
export function readEmployeeNumber(code: string): string | undefined {
  const trimmed = code.replace(/\s/g, '');
  return /^2931\d{9}$/.test(trimmed) ? trimmed : undefined;
}

/** One field for two kinds of code: the number of an employee, whose discount the server gives, and vouchers. */
export function useCampaignCode(): CampaignCode {
  const { commit, dispatch, getters } = useStore();
  const stored = getters.discount.promoCode ?? '';
  const code = ref(stored);
  const outcome = ref<'accepted' | 'refused' | undefined>(stored ? 'accepted' : undefined);
  const isChecking = ref(false);

  async function redeemVoucher(): Promise<boolean> {
    try {
      const { voucherId } = await voucherService.redeemVoucher(code.value);
      if (voucherId) commit('ADD_VOUCHER_TO_ORDER', voucherId);
      return Boolean(voucherId);
    } catch {
      // The client has reported it.
      return false;
    }
  }

  async function apply(): Promise<void> {
    if (isChecking.value) return;
    isChecking.value = true;
    outcome.value = undefined;
    const employeeNumber = readEmployeeNumber(code.value);
    await dispatch('SET_DISCOUNT_CODE', { promoCode: employeeNumber ?? '' });
    outcome.value = employeeNumber || (await redeemVoucher()) ? 'accepted' : 'refused';
    isChecking.value = false;
  }
  return { code, outcome, isChecking, apply };
}
