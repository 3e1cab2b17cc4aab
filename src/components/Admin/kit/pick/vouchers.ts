/*
 * Shares one voucher list, with `voucherId` as the `id` of each choice.
 */
import { voucherService } from '@/services/voucherService';
import { shareChoices } from './choices';

export const useVoucherChoices = shareChoices(async () =>
  (await voucherService.findAll()).map((voucher) => ({ ...voucher, id: voucher.voucherId })),
);
