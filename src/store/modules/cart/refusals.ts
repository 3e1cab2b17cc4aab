import { formatPrice } from '@/domain/money/formatPrice';
import { ProductSelection } from '@/domain/order/productSelection';
import type { OrderSendResult } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import { productsAndQuantities } from '@/domain/selections/orderProducts';
import { deepClone } from '@/domain/values/values';
import { HttpError } from '@/services/http';
import { danishOr, i18n } from '@/services/i18n';
import { voucherRefusalKey } from '@/services/voucherRefusal';
import type { CartState } from '../../contracts/cart';
import type { ActionContext } from '../../core';
import { isExplained } from '../../errorTexts';
import * as types from '../../types';
import { explain } from './explain';
import { lostLines } from './lostProducts';
import { renewPrices } from './newPrices';

type Context = ActionContext<CartState>;

interface Refusal {
  errorCode?: string;
  data?: Partial<OrderSendResult> & { voucherId?: string; productId?: string };
}

export const refusalOf = (failure: unknown): Refusal =>
  (failure instanceof HttpError && (failure.response?.data as Refusal | null)) || {};

const pickupErrors = [
  'OrderPickupTimeInvalidError',
  'OrderPickupDateInvalidError',
  'OrderAssortmentRuleBrokenError',
  'OrderCapacityLimitReachedError',
];
/** Another time, or another shop, may do. */
export const isPickupRefused = (failure: unknown): boolean => pickupErrors.includes(refusalOf(failure).errorCode ?? '');

/** What keeps an order from being sent, and can't be mended by trying again, leaves the basket. Always fails. */
export async function explainRefusal(context: Context, failure: unknown): Promise<never> {
  const { errorCode = '', data } = refusalOf(failure);
  if (errorCode === 'VoucherRefused') return dropVoucher(context, failure, data?.voucherId);
  if (dishErrors.includes(errorCode)) {
    await renewPrices(context, () => dropLostDishes(context, data?.productId)).catch((reason: unknown) => {
      // Without a fresh catalog, the refusal itself is all there is to say.
      if (isExplained(reason)) throw reason;
    });
  }
  // The catalog that we get may be a little older than the server's.
  if (errorCode === 'ProductIsInactive') {
    explain(
      context,
      errorCode,
      danishOr('En ret i din ordre er udsolgt.', 'A dish in your order is sold out.'),
      failure,
    );
  }
  throw failure;
}

/** Staff have switched a dish or a part of it off, taken a choice away or added one, since it came into the basket. */
const dishErrors = [
  'ConfigurationGroupNotFoundError',
  'OrderInvalidProductSelection',
  'ProductIsInactive',
  'ProductIsUndefinedError',
];

/**
 * Dishes that can't be ordered as they were chosen leave the basket, and the others stay. Fails with a message that names
 * them, if there are any. `soldOutId` is what the server has named.
 */
export function dropLostDishes(context: Context, soldOutId?: string): void {
  const { commit, getters } = context;
  const { productCatalog, selections } = getters;
  const find = (id: string) => productCatalog!.productsWithDisabled.find((product) => product.id === id);
  const nameOf = (id: string) => find(id)?.name ?? danishOr('En ret', 'A dish');
  const isSoldOut = (id: string) => id === soldOutId || find(id)?.isActive === false;

  const soldOut = selections.flatMap((line) => {
    const part = productsAndQuantities([line]).find(({ productId }) => isSoldOut(productId));
    return part ? { line, part: part.productId } : [];
  });
  const gone = lostLines(getters);
  const isIncomplete = (line: ProductSelectionData) =>
    ProductSelection.validate(productCatalog!.getProduct(line, true), deepClone(line));
  const changed = selections.filter(
    (line) => !soldOut.some((one) => one.line === line) && (gone.includes(line) || isIncomplete(line)),
  );
  const lost = [...soldOut.map(({ line }) => line), ...changed];
  if (!lost.length) return;

  for (const { productSelectionId } of lost) {
    commit(types.REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID, { productSelectionId });
  }
  // Whoever lacks a part only can be chosen again.
  const marked = soldOut.filter(({ line, part }) => part === line.productId);
  commit('SET_SOLD_OUT', [...new Set(marked.map(({ part }) => nameOf(part)))]);
  commit(types.CHECKOUT_RESET);
  const news = [
    ...soldOut.map(({ line, part }) => soldOutText(nameOf(line.productId), nameOf(part))),
    ...changed.map(({ productId }) => changedText(nameOf(productId))),
  ];
  const errorCode = soldOut.length ? 'ProductIsInactive' : 'OrderInvalidProductSelection';
  explain(context, errorCode, [...new Set(news)].join(' '));
}

const soldOutText = (dish: string, part: string): string =>
  dish === part
    ? danishOr(
        `${dish} kan ikke længere købes og er taget ud af din kurv.`,
        `${dish} can no longer be bought and has left your basket.`,
      )
    : danishOr(
        `${part} er udsolgt, så ${dish} er taget ud af din kurv. Vælg retten igen, hvis du stadig vil have den.`,
        `${part} is sold out, so ${dish} has left your basket. Please choose it again if you still want it.`,
      );

const changedText = (dish: string): string =>
  danishOr(
    `${dish} er blevet ændret og er taget ud af din kurv. Vælg retten igen, hvis du stadig vil have den.`,
    `${dish} has changed and has left your basket. Please choose it again if you still want it.`,
  );

/** Without a name it may be any of them. */
function dropVoucher(context: Context, failure: unknown, id?: string): never {
  const { commit, getters } = context;
  const others = (getters.vouchersRedeemed ?? []).filter((voucher) => id && voucher !== id);
  const isOthers = (tag: string) => !tag.startsWith('(Voucher,') || others.some((voucher) => tag.includes(voucher));
  commit(types.CLEAR_VOUCHERS_FROM_ORDER);
  for (const voucher of others) commit(types.ADD_VOUCHER_TO_ORDER, voucher);
  commit(types.SET_CART_ORDER_TAGS, (getters.cartOrderTags ?? []).filter(isOthers));

  const reason = i18n.t(voucherRefusalKey(failure));
  const friendlyMessage = `${reason} Den er taget af din ordre. Ny pris: ${formatPrice(getters.totalPrice)}`;
  return explain(context, 'VoucherRefused', friendlyMessage, failure);
}
