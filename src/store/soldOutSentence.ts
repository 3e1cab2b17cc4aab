import { isExcludedFrom } from '@/domain/catalog/soldOut';
import type { ProductRecord } from '@/domain/records/catalog';
import { danishOr } from '@/services/i18n';
import type { BasketShop } from './shopView';

type Missing = readonly Pick<ProductRecord, 'name' | 'assortmentRules'>[];

const listNames = (products: Missing): string =>
  new Intl.ListFormat(danishOr('da', 'en')).format(products.map(({ name }) => name));

/** "Cola og Fanta er udsolgt", or, of what staff have taken out of this shop alone, "Brixo Viby har ikke Cola". */
export function soldOutSentence(products: Missing, { id, shopName }: BasketShop): string {
  const elsewhere = products.filter((product) => isExcludedFrom(id, product));
  const nowhere = products.filter((product) => !elsewhere.includes(product));
  const [out, others] = [nowhere, elsewhere].map(listNames);
  return [
    ...(out ? [danishOr(`${out} er udsolgt`, `${out} ${nowhere.length > 1 ? 'are' : 'is'} sold out`)] : []),
    ...(others
      ? [danishOr(`${shopName ?? 'Butikken'} har ikke ${others}`, `${shopName ?? 'The shop'} doesn’t have ${others}`)]
      : []),
  ].join('. ');
}
