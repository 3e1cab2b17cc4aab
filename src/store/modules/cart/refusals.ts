import { createNewError } from '@/domain/errors/appError';
import { formatPrice } from '@/domain/money/formatPrice';
import { ProductSelection } from '@/domain/order/productSelection';
import type { OrderSendResult } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import { deepClone } from '@/domain/values/values';
import { HttpError } from '@/services/http';
import { danishOr, i18n } from '@/services/i18n';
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
  if (errorCode === 'ProductIsInactive') {
    await context.dispatch('refreshProductCatalog').catch(() => undefined);
    await context.dispatch('REMOVE_LOST_PRODUCTS');
    context.commit(types.CHECKOUT_RESET);
  }
  if (isOfChangedDish(errorCode)) return dropChangedDishes(context, failure);
  throw failure;
}

/** Staff have taken the dish or a choice away, or added a choice, since it came into the basket. */
const isOfChangedDish = (errorCode = ''): boolean =>
  ['ConfigurationGroupNotFoundError', 'OrderInvalidProductSelection', 'ProductIsUndefinedError'].includes(errorCode);

async function dropChangedDishes({ commit, dispatch, getters, state }: Context, failure: unknown): Promise<never> {
  await dispatch('refreshProductCatalog').catch(() => undefined);
  const { productCatalog } = getters;
  const isIncomplete = (selection: ProductSelectionData) =>
    ProductSelection.validate(productCatalog!.getProduct(selection, true), deepClone(selection));
  const lost = await dispatch('REMOVE_LOST_PRODUCTS');
  const incomplete = state.persistedData.newCartData.productSelections.filter(isIncomplete);
  for (const { productSelectionId } of incomplete) {
    commit(types.REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID, { productSelectionId: productSelectionId! });
  }
  const changed = [...lost, ...incomplete];
  if (!changed.length) throw failure;
  commit(types.CHECKOUT_RESET);
  const nameOf = ({ productId }: ProductSelectionData) =>
    productCatalog!.productsWithDisabled.find(({ id }) => id === productId)?.name ?? danishOr('En ret', 'A dish');
  const names = [...new Set(changed.map(nameOf))].join(', ');
  const friendlyMessage = danishOr(
    `${names} er blevet ændret og er taget ud af din kurv. Vælg retten igen, hvis du stadig vil have den.`,
    `${names} has changed and has left your basket. Please choose it again if you still want it.`,
  );
  commit(types.ADD_GLOBAL_ERROR, { friendlyMessage });
  throw Object.assign(createNewError('OrderInvalidProductSelection', failure), { friendlyMessage });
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
