/** Products that a customer gets for nothing: for a full punch card, or won in a game. */
import { appconfig } from '@/config/appconfig';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { missingOf } from '@/domain/catalog/questions';
import { priceOfChoice } from '@/domain/catalog/productPrice';
import { isForSale } from '@/domain/catalog/soldOut';
import { createNewError } from '@/domain/errors/appError';
import { Generations } from '@/domain/orderLines/generations';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ProductSelection } from '@/domain/order/productSelection';
import { listSwitchedOff } from '@/domain/selections/switchedOff';
import { appClock } from '@/domain/time/appClock';
import { orderService } from '@/services/orderService';
import type { Store } from '@/store/core';
import { renewSignIn } from '../account/renewSignIn';

/** Also one that is not sold; nothing when it has left the catalog. */
export const findProduct = ({ getters }: Store, productId: string): ProductNode | undefined =>
  getters.productCatalog?.productsWithDisabled.find(({ id }) => id === productId);

export const hasPunchCardGift = (store: Store): boolean =>
  store.getters.cartProducts.some(({ productId }) => findProduct(store, productId)?.options?.isPrize?.fromPunchCard);

/** Nobody is asked about a prize: where something must be chosen and nothing is usual, it has what costs the least. */
const withNeeded = (prize: ProductSelectionData, product: ProductNode): ProductSelectionData => ({
  ...prize,
  groups: prize.groups?.map((entry) => {
    const group = product.groups?.find(({ id }) => id === entry.groupId);
    if (!group) return entry;
    const price = (one: ProductNode) =>
      priceOfChoice(one, group, Generations.getGenerationByTenant(appconfig.tenantId));
    const others = group.products
      .filter((one) => isForSale(one) && !entry.selectedProducts.includes(one.id))
      .sort((one, other) => price(one) - price(other));
    const lacking = missingOf(group, entry.selectedProducts.length);
    return { ...entry, selectedProducts: [...entry.selectedProducts, ...others.slice(0, lacking).map(({ id }) => id)] };
  }),
});

/** Puts one unit into the basket, as a line of its own. */
export async function addPrize(
  { dispatch, getters }: Store,
  productId: string,
  marks: Pick<ProductSelectionData, 'addedByGame'> = {},
): Promise<ProductSelectionData> {
  if (!getters.productCatalog) throw createNewError('There is no catalog to take a prize from.');
  const product = getters.productCatalog.getProduct(productId, { includeDisabled: true });
  const selection = ProductSelection.createFromProduct(product, {
    expiration: {
      tenantSettings: getters.tenantSettings?.productSelectionExpiration ?? null,
      tenantConfig: appconfig.tenantConfig.productSelectionExpiration,
    },
  });
  const prize: ProductSelectionData = {
    ...withNeeded(selection, product),
    ...marks,
    forceNewInCart: true,
  };
  ProductSelection.ChangeQuantity(prize, product, 1);
  await dispatch('ADD_PRODUCT_SELECTION_TO_CART', prize);
  return prize;
}

/** Keeps the prize on the server too, for the customer's next visit or device. */
export const keepPrize = (prize: ProductSelectionData): Promise<unknown> =>
  orderService.createTempOrder({ productSelections: [], auxiliaryProductSelection: [prize], tempOrderOptions: {} });

/** Puts the kept prizes that are still good back into the basket. What is sold out waits until it can be had again. */
export async function restorePrizes(store: Store): Promise<void> {
  await renewSignIn(store);
  const { data } = await orderService.findTempOrder();
  const kept = [data?.auxiliaryProductSelection ?? []].flat();
  const isThere = ({ productSelectionId: id }: ProductSelectionData) =>
    store.getters.selections.some(({ productSelectionId }) => productSelectionId === id);
  // Putting one into the basket begins the checkout anew: the customer may be at its last step by now.
  for (const prize of kept.filter((one) => !isThere(one))) {
    const isGood = Number(prize.expiration?.expirationTime) > appClock.realNowTimestamp();
    const { getShopData: shop, productCatalog: catalog } = store.getters;
    const product = findProduct(store, prize.productId);
    // No page could show a basket with a product that is gone.
    if (!isGood || !product || listSwitchedOff(catalog!, [prize], shop.id).length) continue;
    await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', withNeeded(prize, product));
  }
}
