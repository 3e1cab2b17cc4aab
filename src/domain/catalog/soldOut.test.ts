/*
 * Builds one menu with chosen products switched off and follows what that does to it: which sizes
 * and dishes can still be completed, what a new selection begins with and costs, and what is taken
 * out of a basket made earlier. Each test builds its own catalog through `menuWithout`. That
 * matters because `isSoldOut` remembers its answer by the groups array, so a shared menu would
 * keep the answer of an earlier case. Selections are written with the short helpers of the test
 * catalog and compared as plain data.
 */
import { expect, it } from 'vitest';
import type { ProductGroupOptions } from '@/domain/records/catalog';
import { createFromProduct } from '@/domain/selections/createSelection';
import { listSwitchedOff, withoutSwitchedOff } from '@/domain/selections/switchedOff';
import { getProductPrice } from './productPrice';
import { isSizeSoldOut, isSoldOut } from './soldOut';
import { catalog, choose, from, group, product } from './testCatalog';

/**
 * Makes a group needed: it is sold out once none of its products is left.
 */
const one = { minQuantity: 1, maxQuantity: 1 };
/**
 * Binds a group to one size by the option's index. `isSoldOut` passes over such groups at first
 * and counts them only when it looks at the sizes.
 */
const inSize = (optionIndex: number): ProductGroupOptions => ({
  showIfConfigurationOptionSelected: { configurationId: 'size', optionIndex },
});
/**
 * Index 0 is Medium, which is also the default, and index 1 is Large.
 */
const size = {
  ...{ id: 'size', name: 'Size', appearance: 'switches' },
  options: { defaultSelected: 0, options: [{ name: 'Medium' }, { name: 'Large' }] },
};

/** Burger, side and drink, as staff have left them. */
function menuWithout(...switchedOff: string[]) {
  // `getProductPrice` reads choices as the first generation does, which takes only `priceInGroup`;
  // without it they would all cost 0. `isActive` comes after `fields`, so the list of switched off
  // products decides.
  const sold = (id: string, price: number, fields = {}) =>
    product(id, price, { ...fields, priceStructure: { priceInGroup: price }, isActive: !switchedOff.includes(id) });
  // The groups differ in what they lose. The wrap can't stand in for the burger, as the appearance
  // is 'single'; the lemonade can stand in for the cola; extras have no minimum; and 'two kinds'
  // needs two different products of its three.
  const built = catalog([
    sold('brioche', 0),
    sold('rye', 0),
    sold('burger', 50, { groups: [group('breads', ['brioche', 'rye'], { ...one, defaultSelected: 'brioche' })] }),
    ...['fries', 'large fries', 'cola', 'egg', 'wrap'].map((id) => sold(id, 20)),
    sold('lemonade', 25),
    sold('menu', 0, {
      options: { noMainProduct: true },
      configurations: [size],
      groups: [
        { ...group('main', ['burger', 'wrap'], { ...one, defaultSelected: 'burger' }), appearance: 'single' },
        group('side', ['fries'], { ...one, defaultSelected: 'fries', ...inSize(0) }),
        group('large side', ['large fries'], { ...one, defaultSelected: 'large fries', ...inSize(1) }),
        group('drink', ['cola', 'lemonade'], { ...one, defaultSelected: 'cola' }),
        group('extras', ['egg']),
        group('two kinds', ['cola', 'lemonade', 'egg'], { minQuantity: 2 }),
      ],
    }),
  ]);
  return { built, menu: built.getProduct('menu', { includeDisabled: true }) };
}

// The sizes are told as [Medium, Large]. Without egg and cola only the lemonade is left where 2
// kinds are needed, so the menu is gone though both sizes are sold. Without both breads the burger
// can't be completed, and since the main group depends on it, neither can the menu.
it.each<[left: string, switchedOff: string[], sizesSoldOut: boolean[], isGone: boolean]>([
  ['everything', [], [false, false], false],
  ['the other drink', ['cola'], [false, false], false],
  ['no extras', ['egg'], [false, false], false],
  ['one kind where two are asked for', ['egg', 'cola'], [false, false], true],
  ['the large size', ['fries'], [true, false], false],
  ['no size', ['fries', 'large fries'], [true, true], true],
  ['no burger', ['burger'], [false, false], true],
  ['no bread for the burger', ['brioche', 'rye'], [false, false], true],
])('of a menu with %s, only what is left can be chosen', (_left, switchedOff, sizesSoldOut, isGone) => {
  const { menu } = menuWithout(...switchedOff);
  expect([0, 1].map((index) => isSizeSoldOut(menu, 'size', index))).toEqual(sizesSoldOut);
  expect(isSoldOut(menu)).toBe(isGone);
});

// With the fries gone Medium is sold out, so size 1 is the default and the group 'side' is not
// offered at all. The price follows the same defaults: burger 50, large fries 20 and lemonade 25
// make 95.
it('begins with the first drink and size that are sold, and asks their price', () => {
  const { built, menu } = menuWithout('cola', 'fries');
  const { configurations, groups } = createFromProduct(menu);
  expect(configurations).toEqual([{ configurationId: 'size', selectedValue: 1 }]);
  expect(groups).toMatchObject([
    from('main', 'burger'),
    from('large side', 'large fries'),
    from('drink', 'lemonade'),
    from('extras'),
    from('two kinds'),
  ]);
  expect(getProductPrice(menu, built).basePrice).toBe(95);
});

// The rye goes since there is brioche, and the cola since there is lemonade, but neither is
// replaced. The fries stay, as their group has nothing else.
it('finds what was switched off, however deep it lies, and leaves it out where there is another', () => {
  const { built, menu } = menuWithout('cola', 'rye', 'fries');
  const burger = (...breads: string[]) => ({ productId: 'burger', groups: [from('breads', ...breads)] });
  const ordered = (side: string[], drink: string[], breads: string[]) =>
    choose('menu', 1, { groups: [from('main', burger(...breads)), from('side', ...side), from('drink', ...drink)] });
  const selection = ordered(['fries'], ['cola'], ['rye']);
  expect(listSwitchedOff(built, [selection, choose('egg')]).map(({ id }) => id)).toEqual(['rye', 'fries', 'cola']);
  expect(withoutSwitchedOff(selection, menu)).toEqual(ordered(['fries'], [], []));
  // In the main group a dish that is switched off gives way to the default, which comes with its
  // own default bread.
  const withWrap = choose('menu', 1, { groups: [from('main', 'wrap')] });
  expect(withoutSwitchedOff(withWrap, menuWithout('wrap').menu)).toMatchObject({
    groups: [from('main', burger('brioche'))],
  });
  const sold = ordered([], ['lemonade'], ['brioche']);
  // `toBe` asks for the same object: a selection with nothing to leave out is handed back, not
  // copied.
  expect(withoutSwitchedOff(sold, menu)).toBe(sold);
});
