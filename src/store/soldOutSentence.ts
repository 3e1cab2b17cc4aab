import { danishOr } from '@/services/i18n';

/** "Cola og Fanta er udsolgt" */
export function soldOutSentence(products: readonly { name: string }[]): string {
  const names = new Intl.ListFormat(danishOr('da', 'en')).format(products.map(({ name }) => name));
  return danishOr(`${names} er udsolgt`, `${names} ${products.length > 1 ? 'are' : 'is'} sold out`);
}
