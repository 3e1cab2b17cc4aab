import { createNewError } from '@/domain/errors/appError';
import { formatPrice } from '@/domain/money/formatPrice';
import type { OrderSendResult } from '@/domain/records/order';
import { HttpError } from '@/services/http';
import { i18n } from '@/services/i18n';
import { voucherRefusalKey } from '@/services/voucherRefusal';
import type { CartState } from '../../contracts/cart';
import type { ActionContext } from '../../core';
import * as types from '../../types';

type Context = ActionContext<CartState>;

interface Refusal {
  errorCode?: string;
  data?: Partial<OrderSendResult> & { voucherId?: string };
}

export const refusalOf = (failure: unknown): Refusal =>
  (failure instanceof HttpError && (failure.response?.data as Refusal | null)) || {};

/** What keeps an order from being sent, and can't be mended by trying again, leaves the basket. Always fails. */
export async function explainRefusal(context: Context, failure: unknown): Promise<never> {
  const { errorCode, data } = refusalOf(failure);
  if (errorCode === 'VoucherRefused') return dropVoucher(context, failure, data?.voucherId);
  if (errorCode === 'ProductIsInactive' || errorCode === 'ProductIsUndefinedError') {
    await context.dispatch('refreshProductCatalog').catch(() => undefined);
    await context.dispatch('REMOVE_LOST_PRODUCTS');
    context.commit(types.CHECKOUT_RESET);
  }
  throw failure;
}

/** Without a name it may be any of them. */
async function dropVoucher({ commit, getters }: Context, failure: unknown, id?: string): Promise<never> {
  const others = (getters.vouchersRedeemed ?? []).filter((voucher) => id && voucher !== id);
  const isOthers = (tag: string) => !tag.startsWith('(Voucher,') || others.some((voucher) => tag.includes(voucher));
  commit(types.CLEAR_VOUCHERS_FROM_ORDER);
  for (const voucher of others) commit(types.ADD_VOUCHER_TO_ORDER, voucher);
  commit(types.SET_CART_ORDER_TAGS, (getters.cartOrderTags ?? []).filter(isOthers));

  const reason = i18n.t(voucherRefusalKey(failure));
  const friendlyMessage = `${reason} Den er taget af din ordre. Ny pris: ${formatPrice(getters.totalPrice)}`;
  commit(types.ADD_GLOBAL_ERROR, { friendlyMessage });
  throw Object.assign(createNewError('VoucherRefused', failure), { friendlyMessage });
}
