import { expect, it } from 'vitest';
import { useGeneration5 } from '@/domain/pricing/generation5';
import { catalog, choose, discount, from, group, product } from '@/domain/catalog/testCatalog';
import { computeTilePrices } from './tilePrices';

it('prices tiles by the product, and menus by what they hold', () => {
  useGeneration5();
  const reduced = (type: string, value: number) => ({ discount: discount(type, value) });
  const built = catalog([
    product('fixed', 45, reduced('simpleDiscountFixedAmount', 10)),
    product('too much', 45, reduced('simpleDiscountFixedAmount', 50)),
    product('percent', 45, reduced('percentDiscount', 10)),
    product('family', 45, reduced('familyDiscount', 10)),
    product('menu', 0, { groups: [group('main', ['burger'])] }),
    product('deal', 0, { groups: [group('main', ['offer'])] }),
    product('burger', 60),
    product('offer', 60, reduced('simpleDiscountFixedAmount', 5)),
  ]);
  const tiles = ['fixed', 'too much', 'percent', 'family', 'menu', 'deal'];
  const choices: Record<string, string> = { menu: 'burger', deal: 'offer' };
  const selections = tiles.map((id) => choose(id, 1, choices[id] ? { groups: [from('main', choices[id])] } : {}));
  expect(
    computeTilePrices(
      tiles.map((id) => built.getProduct(id)),
      selections,
      built,
    ),
  ).toEqual({
    fixed: { basePrice: 45, discountPrice: 35 },
    'too much': { basePrice: 45, discountPrice: 45 },
    percent: { basePrice: 45, discountPrice: 45 },
    family: { basePrice: 45, discountPrice: 45 },
    menu: { basePrice: 60, discountPrice: 60 },
    deal: { basePrice: 60, discountPrice: 55 },
  });
});
