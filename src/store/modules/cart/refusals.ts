import { formatPrice } from '@/domain/money/formatPrice';
import type { OrderSendResult } from '@/domain/records/order';
import { HttpError } from '@/services/http';
import { danishOr, i18n } from '@/services/i18n';
import { voucherRefusalKey } from '@/services/voucherRefusal';
import type { CartState } from '../../contracts/cart';
import type { ActionContext } from '../../core';
import { explainHere } from '../main/errorDisplay';
import { errorText } from '../../errorTexts';
import { askAboutToday } from './capacity';
import { explain } from './explain';
import { dropLostDishes } from './lostProducts';
import { tryToRenewPrices } from './newPrices';

type Context = ActionContext<CartState>;

interface Refusal {
  errorCode?: string;
  data?: Partial<OrderSendResult> & { voucherId?: string };
}

export const refusalOf = (failure: unknown): Refusal =>
  (failure instanceof HttpError && (failure.response?.data as Refusal | null)) || {};

const pickupErrors = ['OrderPickupTimeInvalidError', 'OrderPickupDateInvalidError', 'OrderCapacityLimitReachedError'];
/** Another time, or another shop, may do. */
export const isPickupRefused = (failure: unknown): boolean => pickupErrors.includes(refusalOf(failure).errorCode ?? '');

/** What keeps an order from being sent, and can't be mended by trying again, leaves the basket. Always fails. */
export async function explainRefusal(context: Context, failure: unknown): Promise<never> {
  const { errorCode = '', data } = refusalOf(failure);
  if (errorCode === 'VoucherRefused') return dropVoucher(context, failure, data?.voucherId);
  if (errorCode === 'OrderCapacityLimitReachedError') await explainLimit(context, failure);
  else if (isPickupRefused(failure)) await explainStop(context, failure);
  if (dishErrors.includes(errorCode)) await tryToRenewPrices(context);
  // The catalog that we get may be a little older than the server's.
  if (errorCode === 'ProductIsInactive') {
    explain(
      context,
      errorCode,
      danishOr('En ret i din ordre er udsolgt.', 'A dish in your order is sold out.'),
      failure,
    );
  }
  if (errorCode === 'OrderAssortmentRuleBrokenError') {
    explain(
      context,
      errorCode,
      danishOr(
        'Et eller flere af de valgte produkter føres desværre ikke i denne butik.',
        'Something in your order is not sold in this restaurant.',
      ),
      failure,
    );
  }
  throw failure;
}

/** The kitchen may make the others. Until the server has said which dish it is about, its refusal says nothing. */
async function explainLimit(context: Context, failure: unknown): Promise<void> {
  const refusal = refusalOf(failure);
  const { errorCode = '' } = refusal;
  explainHere(refusal);
  await askAboutToday(context, context.getters.selections, { isNew: true });
  dropLostDishes(context);
  context.commit('ADD_GLOBAL_ERROR', { errorCode, text: errorText({ errorCode }) });
}

/** The kitchen may have stopped a dish: its name tells more than the server's word on the day. */
async function explainStop(context: Context, failure: unknown): Promise<void> {
  await context.dispatch('FETCH_AND_CACHE_PICKUP_RULES', { forceRefresh: true }).catch(() => undefined);
  try {
    // At once: a basket on the page follows the rules, too, and then nothing would be left to name here.
    dropLostDishes(context);
    await tryToRenewPrices(context);
  } catch (reason) {
    explainHere(refusalOf(failure));
    throw reason;
  }
}

/**
 * Staff have switched a dish or a part of it off, taken it out of the shop, taken a choice away or added one, since it
 * came into the basket.
 */
const dishErrors = [
  'ConfigurationGroupNotFoundError',
  'OrderAssortmentRuleBrokenError',
  'OrderInvalidProductSelection',
  'ProductCannotBeRootProductSelection',
  'ProductIsInactive',
  'ProductIsUndefinedError',
];

/** Without a name it may be any of them. */
function dropVoucher(context: Context, failure: unknown, id?: string): never {
  const { commit, getters } = context;
  const others = (getters.vouchersRedeemed ?? []).filter((voucher) => id && voucher !== id);
  const isOthers = (tag: string) => !tag.startsWith('(Voucher,') || others.some((voucher) => tag.includes(voucher));
  commit('CLEAR_VOUCHERS_FROM_ORDER');
  for (const voucher of others) commit('ADD_VOUCHER_TO_ORDER', voucher);
  commit('SET_CART_ORDER_TAGS', (getters.cartOrderTags ?? []).filter(isOthers));

  const reason = i18n.t(voucherRefusalKey(failure));
  const friendlyMessage = `${reason} Den er taget af din ordre. Ny pris: ${formatPrice(getters.totalPrice)}`;
  return explain(context, 'VoucherRefused', friendlyMessage, failure);
}
