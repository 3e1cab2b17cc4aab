import { afterEach, expect, it } from 'vitest';
import { choose, from } from '@/domain/catalog/testCatalog';
import { askedDishes } from '@/domain/selections/askedDishes';
import { faultOfGroup } from '@/domain/selections/lacks';
import { i18n } from '@/services/i18n';
import { termsOf } from './choiceTerms';

afterEach(() => void (i18n.locale.value = 'da'));

it.each([
  ['da', /^Vælg (minimum )?\d/],
  ['en', /^Choose (at least )?\d/],
])('demands a number in “%s” only where customers can’t go on without', (language, demand) => {
  i18n.locale.value = language;
  for (const { title, products } of askedDishes) {
    const [product] = products;
    for (const group of product.groups ?? []) {
      const productSelection = choose(product.id, 1, { groups: [from(group.id)] });
      const isLacking = faultOfGroup({ group, product, productSelection }) === 'minQuantity';
      expect(demand.test(termsOf(group, productSelection)), title).toBe(isLacking);
    }
  }
});
