import type { StoreGetters } from '@/store/core';
import { firstCategoryAddress } from './useCategoryMenu';

/**
 * Where whoever wants to order goes. The list of shops begins anew, with an empty basket: who has left a filled one to
 * sign in, or to become a member, goes on with it.
 */
export const orderAddress = ({ cartProducts, globalSelectedShop: shop, productCatalog }: StoreGetters): string =>
  cartProducts.length && shop ? firstCategoryAddress(productCatalog, shop.id) : '/shop-selection';
