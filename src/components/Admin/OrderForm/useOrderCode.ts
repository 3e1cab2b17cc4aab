/*
 * Tries what was typed first as an employee's number and, if it is none, as a voucher. One of the
 * two callbacks then hands the result to the form. `apply` guards against a second run and clears
 * the last error before `check` decides. Both work on the refs that are returned, so the outcome
 * is read there, as text in `accepted` or in `errorMessage`.
 */
import { ref } from 'vue';
import type { Ref } from 'vue';
import { readEmployeeNumber } from '@/components/ShopComponents/shared/voucher/useCampaignCode';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import { isVoucherBeingUsed, refusedVoucher, voucherRefusalKey } from '@/services/voucherRefusal';
import { voucherService } from '@/services/voucherService';
import { useStore } from '@/store/core';
import { useConfirm } from '../kit/messages/useConfirm';

export interface OrderCode {
  promoCode: Ref<string>;
  /** What an accepted code has done; from then on it stands. */
  accepted: Ref<string>;
  errorMessage: Ref<string>;
  isChecking: Ref<boolean>;
  apply: () => Promise<void>;
}

/** The customer's code: the number of an employee, or a voucher. */
export function useOrderCode(on: {
  employeeNumber: (employeeNumber: string) => void;
  voucher: (voucherId: string) => void;
}): OrderCode {
  const { dispatch } = useStore();
  const confirm = useConfirm();
  const text = (name: NamesIn<'admin.orderForm.orderFormMain'>) => i18n.t(`admin.orderForm.orderFormMain.${name}`);
  const promoCode = ref('');
  const accepted = ref('');
  const errorMessage = ref('');
  const isChecking = ref(false);

  async function check(): Promise<void> {
    const code = promoCode.value;
    const employeeNumber = readEmployeeNumber(code);
    // Awaited for each code before either callback runs; a code that is no employee's number goes
    // out as an empty `promoCode`.
    await dispatch('SET_DISCOUNT_CODE', { promoCode: employeeNumber ?? '' });
    if (employeeNumber) {
      on.employeeNumber(employeeNumber);
      accepted.value = text('promoCodeValidTitle');
      return;
    }
    // The client has reported a request that fails; here the code is just not taken.
    let reason = text('promoCodeErrorMessage');
    // Both handlers end in a voucher id or undefined, so a refused voucher that the customer
    // claims takes the same way on as a redeemed one.
    const voucherId = await voucherService.redeemVoucher(code).then(
      (voucher) => voucher.voucherId,
      async (failure: unknown) => {
        if (!isVoucherBeingUsed(failure)) return undefined;
        reason = i18n.t(voucherRefusalKey(failure));
        // Whoever could not pay online may order by telephone instead.
        const isOwn = await confirm({ text: text('isOwnCode'), yes: i18n.t('common.yes'), no: i18n.t('common.no') });
        // A no leaves the id undefined, and the refusal's own reason is shown instead of the
        // general one.
        return isOwn ? refusedVoucher(failure) : undefined;
      },
    );
    if (!voucherId) {
      errorMessage.value = reason;
      return;
    }
    on.voucher(voucherId);
    accepted.value = `${text('applyVoucher1')} ${code} ${text('applyVoucher2')}`;
  }

  async function apply(): Promise<void> {
    if (isChecking.value || !promoCode.value) return;
    isChecking.value = true;
    errorMessage.value = '';
    await check();
    isChecking.value = false;
  }
  return { promoCode, accepted, errorMessage, isChecking, apply };
}
