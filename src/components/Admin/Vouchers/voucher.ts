/** A voucher as its form edits it, and back. */
import type { Voucher } from '@/domain/records/rules';
import { deviceNow } from '@/domain/time/now';
import { TimeBox } from '@/domain/time/timeBox';
import type { VoucherWrite } from '@/services/voucherService';

export type VoucherDraft = Omit<VoucherWrite, 'tenantId'> & {
  /** Whether it can be used a limited number of times. */
  maxNumberOfUsagesSet: boolean;
};

export const toDraft = (voucher?: Voucher): VoucherDraft => ({
  voucherName: voucher?.name ?? '',
  voucherCode: voucher?.voucherCode ?? '',
  expiryDate: (voucher ? TimeBox.fromISO(voucher.expiryDate) : deviceNow()).format('yyyy-MM-dd').exec(),
  isActive: voucher?.isActive ?? true,
  maxNumberOfUsages: voucher?.maxNumberOfUsages ?? null,
  maxNumberOfUsagesSet: typeof voucher?.maxNumberOfUsages === 'number',
});

export const toVoucher = ({ maxNumberOfUsagesSet, ...draft }: VoucherDraft): Omit<VoucherWrite, 'tenantId'> => ({
  ...draft,
  maxNumberOfUsages: maxNumberOfUsagesSet ? draft.maxNumberOfUsages : null,
});
