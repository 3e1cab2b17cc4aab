import { computed, ref, watch } from 'vue';
import type { ComputedRef, Ref } from 'vue';
import { isVoucherBeingUsed } from '@/services/voucherRefusal';
import { voucherService } from '@/services/voucherService';
import { useStore } from '@/store/core';
import { takesOff } from './takesOff';

type Refusal = 'refused' | 'beingUsed';

export interface CampaignCode {
  /** What stands in the field: at first the employee's number, if one is stored. */
  code: Ref<string>;
  /** What became of the code; nothing before the first try. One "withoutEffect" is good, but not for this basket. */
  outcome: ComputedRef<'accepted' | 'withoutEffect' | Refusal | undefined>;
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
  const answer = ref<'accepted' | Refusal | { voucherId: string } | undefined>(stored ? 'accepted' : undefined);
  const isChecking = ref(false);

  const outcome = computed(() => {
    if (typeof answer.value !== 'object') return answer.value;
    return takesOff(getters, answer.value.voucherId) ? 'accepted' : 'withoutEffect';
  });
  // A voucher can end before the order is sent, and then leaves it.
  watch(
    () => getters.vouchersRedeemed,
    (redeemed = []) => {
      if (typeof answer.value !== 'object' || redeemed.includes(answer.value.voucherId)) return;
      answer.value = undefined;
      code.value = '';
    },
  );
  // A refusal is told of the code that stands there.
  watch(code, () => void (['refused', 'beingUsed'].includes(outcome.value!) && (answer.value = undefined)));

  async function redeemVoucher(): Promise<{ voucherId: string } | Refusal> {
    try {
      const { voucherId } = await voucherService.redeemVoucher(code.value);
      if (!voucherId) return 'refused';
      commit('ADD_VOUCHER_TO_ORDER', voucherId);
      return { voucherId };
    } catch (failure) {
      // The client has reported it.
      return isVoucherBeingUsed(failure) ? 'beingUsed' : 'refused';
    }
  }

  async function apply(): Promise<void> {
    if (isChecking.value) return;
    isChecking.value = true;
    answer.value = undefined;
    const employeeNumber = readEmployeeNumber(code.value);
    await dispatch('SET_DISCOUNT_CODE', { promoCode: employeeNumber ?? '' });
    answer.value = employeeNumber ? 'accepted' : await redeemVoucher();
    isChecking.value = false;
  }
  return { code, outcome, isChecking, apply };
}
