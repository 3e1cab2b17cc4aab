import type { StoreGetters } from '@/store/core';
import { firstCategoryAddress } from './useCategoryMenu';

/** Where whoever wants to order goes. Who has left a filled basket to sign in, or to become a member, goes on with it. */
export const orderAddress = ({ cartProducts, globalSelectedShop: shop, productCatalog }: StoreGetters): string =>
  cartProducts.length && shop ? firstCategoryAddress(productCatalog, shop.id) : '/shop-selection';
