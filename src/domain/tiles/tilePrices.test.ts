/*
 * Checks the prices that tiles show and the test for when a product's own record is not enough to
 * price it. The first part runs real selections through the pricing rules, the second looks at a
 * dish's default choices alone.
 */
import { expect, it } from 'vitest';
import { useGeneration5 } from '@/domain/pricing/generation5';
import { catalog, choose, discount, from, group, product } from '@/domain/catalog/testCatalog';
import { computeTilePrices, needsSelection } from './tilePrices';

it('prices tiles by the product, and menus by what they hold', () => {
  // Must come before computeTilePrices, which looks generation 5 up in the registry.
  useGeneration5();
  const reduced = (type: Parameters<typeof discount>[0], value: number) => ({ discount: discount(type, value) });
  // A fixed discount of 10 turns 45 into 35, but one of 50 exceeds the price and is ignored.
  // Percent and family discounts leave the tile's price alone. The menus cost 0 themselves, so
  // their order lines decide: the offer's 60 - 5 gives 55.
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

// A default that is missing from its group counts as a possible cost, because its price can't be
// read there.
it.each([
  ['without choices', 45, [], false],
  ['without a price', 0, [], true],
  ['with choices that nobody has to take', 45, [group('extras', ['cheese'])], false],
  ['with a free bun', 45, [group('buns', ['bun'], { defaultSelected: 'bun' })], false],
  ['with cheese unless left out', 45, [group('extras', ['cheese'], { defaultSelected: 'cheese' })], true],
  ['with a bun that is sold out', 45, [group('buns', [], { defaultSelected: 'bun' })], true],
])('looks at the choices of a dish %s only where they may cost', (_dish, price, groups, isAsked) => {
  const built = catalog([product('bun', 0), product('cheese', 5), product('dish', price, { groups })]);
  expect(needsSelection(built.getProduct('dish'))).toBe(isAsked);
});
