import { isProductDisabled } from '@/domain/catalog/soldOut';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { i18n } from '@/services/i18n';

/** Staff may order what customers can't have now, and see that it is so. */
export const choiceName = (product: ProductNode): string =>
  isProductDisabled(product)
    ? `${product.name} (${i18n.t('admin.orderForm.orderFormProducts.notForSale')})`
    : product.name;
