/*
 * Runs one menu through listOtherGroups with different sizes and delivery choices, and compares
 * the ids that come back, order included.
 */
import { expect, it } from 'vitest';
import { catalog, choose, group, product } from '@/domain/catalog/testCatalog';
import { listOtherGroups } from './productGroupHelper';

const inSize = (optionIndex: number, deliveryMethodIndex?: number[]) => ({
  showIfConfigurationOptionSelected: { configurationId: 'size', optionIndex, deliveryMethodIndex },
});
/**
 * Compared as texts, '10' would come before '9'; parsed as numbers, drinks at 9 precede dips at
 * 10. Kinds is a tile and secret is hidden, so neither is listed in any case.
 */
const menu = catalog([
  product('menu', 0, {
    groups: [
      // Staff type the positions, so some of them are texts.
      group('dips', [], { position: '10' as never }),
      group('drinks', [], { position: '9' as never, ...inSize(0) }),
      group('large drinks', [], { position: 9, ...inSize(1) }),
      group('beer', [], { position: 1, ...inSize(0, [0, 1]) }),
      group('kinds', [], { appearanceType: 'tile' }),
      group('secret', [], { isHidden: true }),
    ],
  }),
]).getProduct('menu');

// Choice 2 is missing from beer's [0, 1], so beer drops out; without a delivery that list is not
// looked at and beer stays.
it.each([
  ['of the small menu', 0, undefined, ['beer', 'drinks', 'dips']],
  ['of the large menu', 1, undefined, ['large drinks', 'dips']],
  ['that can be taken away', 0, { choice: 2 }, ['drinks', 'dips']],
  ['to be had in the restaurant', 0, { choice: 0 }, ['beer', 'drinks', 'dips']],
])('lists the groups %s by their position', (_, selectedValue, delivery, expected) => {
  const selection = choose('menu', 1, { configurations: [{ configurationId: 'size', selectedValue }] });
  expect(listOtherGroups(menu, selection, delivery).map(({ id }) => id)).toEqual(expected);
});
