/** Staff may order what customers can't have now, and see that it is so. */
import { isForSale, isSizeSoldOut } from '@/domain/catalog/soldOut';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import type { ConfigurationOption, ProductConfiguration } from '@/domain/records/catalog';
import { i18n } from '@/services/i18n';

const marked = (name: string, isSold: boolean): string =>
  isSold ? name : `${name} (${i18n.t('admin.orderForm.orderFormProducts.notForSale')})`;

export const choiceName = (product: ProductNode): string => marked(product.name, isForSale(product));

/** Of a size, something that belongs to it may be sold out. */
export const optionName = (
  product: ProductNode,
  { id }: ProductConfiguration,
  { name }: ConfigurationOption,
  position: number,
): string => marked(name, !isSizeSoldOut(product, id, position));
