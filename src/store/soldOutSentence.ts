import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { isExcludedFrom } from '@/domain/catalog/soldOut';
import type { ProductRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { listSwitchedOff } from '@/domain/selections/switchedOff';
import { isSoldByItself } from '@/domain/tiles/tileItems';
import { danishOr } from '@/services/i18n';
import type { BasketShop } from './shopView';

type Missing = readonly Pick<ProductRecord, 'name' | 'assortmentRules' | 'isActive' | 'isStopped'>[];

/** What keeps a line of the basket from being ordered: parts of it, or the dish itself. */
export function missingIn(catalog: ProductCatalog, line: ProductSelectionData, shopId?: string): ProductNode[] {
  const dish = catalog.mapperWithDisabled.productMap[line.productId];
  const out = listSwitchedOff(catalog, [line], shopId);
  return dish && !isSoldByItself(dish) && !out.includes(dish) ? [dish, ...out] : out;
}

const listNames = (products: Missing): string =>
  new Intl.ListFormat(danishOr('da', 'en')).format(products.map(({ name }) => name));

/**
 * "Cola og Fanta er udsolgt", of what the kitchen has stopped "Cola kan ikke bestilles i dag", or, of what staff have taken
 * out of this shop alone, "Brixo Viby har ikke Cola".
 */
export function soldOutSentence(products: Missing, { id, shopName }: BasketShop): string {
  const elsewhere = products.filter((product) => isExcludedFrom(id, product));
  const today = products.filter((product) => product.isStopped && product.isActive && !elsewhere.includes(product));
  const nowhere = products.filter((product) => !elsewhere.includes(product) && !today.includes(product));
  const [out, stopped, others] = [nowhere, today, elsewhere].map(listNames);
  return [
    ...(out ? [danishOr(`${out} er udsolgt`, `${out} ${nowhere.length > 1 ? 'are' : 'is'} sold out`)] : []),
    ...(stopped ? [danishOr(`${stopped} kan ikke bestilles i dag`, `${stopped} can’t be ordered today`)] : []),
    ...(others
      ? [danishOr(`${shopName ?? 'Butikken'} har ikke ${others}`, `${shopName ?? 'The shop'} doesn’t have ${others}`)]
      : []),
  ].join('. ');
}
