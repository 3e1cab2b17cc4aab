import { errorFactory } from '@/domain/errors/appError';
import { lacksPartner } from '@/domain/order/soldInPairs';
import type { Store } from '@/store/core';

/** Before the customer leaves the basket: tells of a dish that is sold in pairs only, and answers whether there is one. */
export async function tellOfSingle({ commit, getters }: Store): Promise<boolean> {
  const { cartProducts, productCatalog, vouchersRedeemed: vouchers } = getters;
  const products = new Set(
    cartProducts.map((selection) => productCatalog?.getProduct(selection, { includeDisabled: true })),
  );
  const single = [...products].find((product) => product && lacksPartner(product, cartProducts, { vouchers }));
  if (!single) return false;
  // The words with which the order would be refused.
  const { errorText } = await import('@/store/errorTexts');
  const { errorCode, data } = errorFactory.TwoForOneOddProductNumberError().addData({ name: single.name });
  commit('ADD_GLOBAL_ERROR', { friendlyMessage: errorText({ errorCode, data })! });
  return true;
}
