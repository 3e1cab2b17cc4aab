/*
 * Pins down how a selection is created, changed, validated and mapped to order lines, through the
 * static methods of ProductSelection and a few instances. Small catalogs are built in place, and
 * most cases are tables whose rows hold input and expected result. Two conventions matter when
 * reading them: `validate` answers true for an invalid selection while `validateGroup` and
 * `validateConfig` answer true for a valid part, and validation writes its warnings into the
 * selection it is given. The mapping tests share the generation registry, so their order counts.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { useGeneration1 } from '@/domain/pricing/generation1';
import { registerGeneration } from '@/domain/pricing/registry';
import { catalog, choose, from, group, product } from '@/domain/catalog/testCatalog';
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { ConfigurationSelection, ProductSelectionData } from '@/domain/records/selection';
import { mapSelectedProductsDeep, ProductSelection } from './productSelection';

/**
 * The id doubles as the name. The appearance is a checklist unless a test overrides it, which
 * matters because a missing choice is accepted or refused accordingly in the tests below.
 */
const configuration = (id: string, options: ProductConfiguration['options'] = {}): ProductConfiguration => ({
  id,
  name: id,
  appearance: 'checklist',
  options,
});

describe('a new selection', () => {
  // A fixed clock makes an expiry that counts from now predictable, as in the row that expects NOW
  // + 7.
  const NOW = 1_800_000_000_000;
  // Date alone is faked, so real timers keep running. `void` drops what the call returns, so that
  // the hook itself returns nothing.
  beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: NOW }));
  afterEach(() => void vi.useRealTimers());

  it('holds the default choices, and of conditional groups those of the default option', () => {
    // Called without an argument it names the configuration but no option, which is the broken
    // condition that the last of the three errors needs.
    const condition = (optionIndex?: number) => ({
      showIfConfigurationOptionSelected: { configurationId: 'size', optionIndex },
    });
    const menu = (...groups: ProductRecord['groups'] & object) =>
      product('menu', 50, {
        groups,
        configurations: [
          configuration('size', { defaultSelected: 0 }),
          configuration('extras', { defaultSelectedArray: [1] }),
          configuration('note'),
        ],
      });
    const built = catalog([
      product('x', 5),
      menu(
        group('a', ['x'], { defaultSelected: 'x' }),
        group('b', ['x'], condition(0)),
        group('c', ['x'], condition(1)),
      ),
    ]);
    // Size defaults to option 0, so group b, tied to index 0, is included without a choice of its
    // own, and group c, tied to index 1, is left out. The unconditional group a starts with its
    // default x.
    const selection = ProductSelection.createFromProduct(built.getProduct('menu'));
    expect(selection).toMatchObject({ productId: 'menu', quantity: 0 });
    expect(selection.groups).toMatchObject([from('a', 'x'), from('b')]);
    expect(selection.configurations).toEqual([
      { configurationId: 'size', selectedValue: 0 },
      { configurationId: 'extras', selectedValue: [1] },
      { configurationId: 'note' },
    ]);
    // Returns a function, since `toThrow` has to make the call itself. The given fields replace
    // those of the menu, so each case breaks one link between group and configuration.
    const create = (fields: Partial<ProductRecord>) => () =>
      ProductSelection.createFromProduct({ ...menu(group('b', [], condition())), ...fields });
    // The three cases go one step further each: no configuration at all, then a size without a
    // default, then a size with default 0 but a group that names no option.
    expect(create({ configurations: [] })).toThrow('ConditionalGroupMustHaveParent');
    expect(create({ configurations: [configuration('size')] })).toThrow('ConditionalGroupParentMustHaveSelected');
    expect(create({})).toThrow('ConditionalGroupMustHaveParentIndex');
  });

  it('takes defaults that are no list for none, so that the dish is sold until staff have mended it', () => {
    // The cast puts an object where a list of indexes belongs, as faulty catalog data could.
    const broken = configuration('salad', { options: [{ name: 'Tomato' }], defaultSelectedArray: {} as number[] });
    const burger = catalog([product('burger', 5, { configurations: [broken] })]).getProduct('burger');
    const selection = { ...ProductSelection.createFromProduct(burger), quantity: 1 };
    expect(selection.configurations).toEqual([{ configurationId: 'salad' }]);
    // False means accepted here: the selection has its one unit, and the missing salad choice
    // doesn't block the sale.
    expect(ProductSelection.validate(burger, selection)).toBe(false);
  });

  // The rows show the precedence. A product's own lifetime wins: 5 + 1000 = 1005, although the
  // tenant has 7. Next come the tenant settings, 7 before the 9 of the config, counted from the
  // faked clock. A null setting falls back to the config: 1 + 9 = 10. The creation time is
  // accepted both beside `expiration` and inside it.
  it.each<
    [
      string,
      ProductRecord['options'],
      Parameters<typeof ProductSelection.createFromProduct>[1],
      ProductSelectionData['expiration'],
    ]
  >([
    [
      'of the product',
      { expiration: 1000, type: 'gift' },
      { createdAtTimestamp: 5, expiration: { tenantConfig: { gift: 7 } } },
      { expirationTime: 1005, expirationReason: 'productDefinedExpiration' },
    ],
    [
      'of the server',
      { type: 'gift' },
      { expiration: { tenantSettings: { gift: 7 }, tenantConfig: { gift: 9 } } },
      { expirationTime: NOW + 7, expirationReason: 'tenantDefinedExpiration-gift' },
    ],
    [
      'built in, when the server gives none',
      { type: 'gift' },
      { expiration: { tenantSettings: { gift: null, game: '' }, tenantConfig: { gift: 9 }, createdAtTimestamp: 1 } },
      { expirationTime: 10, expirationReason: 'tenantDefinedExpiration-gift' },
    ],
    ['of another kind', { type: 'cake' }, { expiration: { tenantConfig: { gift: 9 } } }, undefined],
    ['that nobody gives', {}, {}, undefined],
  ])('takes the lifetime %s', (_, options, given, expiration) => {
    // A type that has no lifetime in the table, or a product without a type, leaves `expiration`
    // undefined rather than giving some default.
    expect(ProductSelection.createFromProduct(product('a', 1, { options }), given).expiration).toEqual(expiration);
  });

  it('counts in its groups where the product says so', () => {
    const cakes = ProductSelection.createFromProduct(
      product('cakes', 1, { options: { useProductsInGroup: true }, groups: [group('kinds', ['a'])] }),
    );
    // The key must be absent, not zero, because the number of such a product is the sum over its
    // groups: 2 + 3 = 5 below.
    expect('quantity' in cakes).toBe(false);
    cakes.groups![0]!.selectedProducts = [
      { productId: 'a', quantity: 2 },
      { productId: 'b', quantity: 3 },
    ];
    expect(ProductSelection.extractQuantityFromProductSelection(cakes)).toBe(5);
  });
});

// The columns are minimum, present quantity, wanted quantity, resulting quantity and returned
// flag. Going from 3 to 2 under a minimum of 3 drops to 0 and returns true, while going from 0 to
// 1 jumps up to 3. Asking for 0 outright gives 0 but returns false, so the flag marks a removal
// that the caller did not ask for.
it.each([
  [3, 3, 2, 0, true],
  [3, 0, 1, 3, false],
  [3, 3, 5, 5, false],
  [1, 1, 0, 0, false],
  [null, 2, 1, 1, false],
])('with a minimum of %s, %i units changed to %i are %i', (minQuantity, quantity, wanted, result, isGone) => {
  // The call changes this object in place and returns the flag, so both have to be checked.
  const selection = choose('a', quantity);
  expect(ProductSelection.ChangeQuantity(selection, { minQuantity }, wanted)).toBe(isGone);
  expect(selection.quantity).toBe(result);
});

describe('a group', () => {
  // The group holds x, given as a plain id, and y with 4 units: two products, but more units than
  // that. The rows below turn on this difference. `quantity` is the number of the dish itself.
  const ask = (options: ProductGroupRecord['options'], quantity = 1) => {
    const one = { ...group('g', ['x', 'y'], options), appearance: 'amount' };
    const productSelection = choose('a', quantity, { groups: [from('g', 'x', { productId: 'y', quantity: 4 })] });
    return { group: one, product: product('a', 1, { groups: [one] }), productSelection };
  };

  // Two products meet bounds of 2, but counted per unit y alone exceeds a maximum of 3. Equal
  // bounds are worded as an exact number. With one per unit and 3 units the bounds become 3, and
  // two products are too few.
  it.each<[string, ProductGroupRecord['options'], number, string | null]>([
    ['counts products', { minQuantity: 2, maxQuantity: 2 }, 1, null],
    ['counts units where it says so', { countPerAmount: true, maxQuantity: 3 }, 1, 'Vælg maximum 3 stk.'],
    ['asks for its minimum', { minQuantity: 3, maxQuantity: 4 }, 1, 'Vælg minimum 3 stk.'],
    ['asks for an exact number', { minQuantity: 3, maxQuantity: 3 }, 1, 'Vælg 3 stk.'],
    [
      'may ask for it once for each unit',
      { minQuantity: 1, maxQuantity: 1, groupQuantityPerProductQuantity: true },
      3,
      'Vælg 3 stk.',
    ],
  ])('%s', (_, options, quantity, warning) => {
    const question = ask(options, quantity);
    expect(ProductSelection.validateGroup(question)).toBe(!warning);
    // The warning lands on the chosen group, not on the selection; `?? null` treats an absent
    // warning and a null one alike.
    expect(question.productSelection.groups![0]!.warning ?? null).toBe(warning);
  });

  it('tells its bounds, and when they are reached', () => {
    // Taken off the class and called bare, so these functions must not depend on `this`.
    const { getGroupMinimumQuantityInfo: minimum, getGroupMaximumQuantityInfo: maximum } = ProductSelection;
    // The minimum of 2 is multiplied by the 3 units of the dish, giving 6.
    expect(minimum(ask({ minQuantity: 2, maxQuantity: 2, groupQuantityPerProductQuantity: true }, 3))).toBe(
      'Vælg 6 stk.',
    );
    expect(maximum(ask({ minQuantity: 1, maxQuantity: 2 }))).toBe('Vælg maximum 2 stk.');
    // The custom text is returned even though the group sets no minimum; without either the answer
    // is null.
    expect(minimum(ask({ customWarningMinimum: 'Vælg brød' }))).toBe('Vælg brød');
    expect(minimum(ask({}))).toBeNull();
    // Gives the pair of free quantity reached and maximum reached, for the two chosen products.
    const reached = (options: ProductGroupRecord['options']) => [
      ProductSelection.getFreeQuantityFulfilled(ask(options)),
      ProductSelection.getMaxQuantityFulfilled(ask(options)),
    ];
    expect(reached({ freeQuantity: 2, maxQuantity: 3 })).toEqual([true, false]);
    expect(reached({ freeQuantity: 3, maxQuantity: 2 })).toEqual([false, true]);
    // A bound that isn't set doesn't count as reached.
    expect(reached({})).toEqual([false, false]);
  });

  it('may be missing only where it belongs to an option', () => {
    const { productSelection, ...question } = ask({});
    // The condition is what excuses the absence: the group may be hidden because another size was
    // chosen.
    const conditional = group('g', ['x'], { showIfConfigurationOptionSelected: { configurationId: 'size' } });
    const empty = { ...productSelection, groups: [] };
    expect(ProductSelection.validateGroup({ ...question, group: conditional, productSelection: empty })).toBe(true);
    expect(ProductSelection.validateGroup({ ...question, productSelection: empty })).toBe(false);
    // With no chosen group to carry it, the warning goes on the selection itself.
    expect(empty.warning).toBe('Group g is missing from product selection!');
  });
});

describe('a configuration', () => {
  const three = [{ name: 'a' }, { name: 'b' }, { name: 'c' }];
  // Selected values are indexes into the options, so 0 is a real choice and undefined is none. Two
  // plain choices satisfy a minimum of 2 even for a quantity of 3, but an option with an amount of
  // 2 falls short of that minimum at a quantity of 2.
  it.each<
    [string, ProductConfiguration['options'], ConfigurationSelection['selectedValue'], number, string | undefined]
  >([
    ['is valid with a choice', { options: three }, 0, 1, undefined],
    ['asks for a choice', { options: three }, undefined, 1, 'Vælg kagemand eller kagekone'],
    ['asks for a choice in its own words', { options: three, customWarning: 'Vælg smag' }, undefined, 1, 'Vælg smag'],
    ['needs none without options', {}, undefined, 1, undefined],
    [
      'reaches its minimum by what is chosen, for any quantity',
      { options: three, minQuantity: 2 },
      [0, 2],
      3,
      undefined,
    ],
    ['asks for its minimum', { options: three, minQuantity: 2 }, [0], 3, 'Vælg minimum 2 stk.'],
    ['refuses more than its maximum', { options: three, maxQuantity: 2 }, [0, 1, 2], 1, 'Vælg maximum 2 stk.'],
    [
      'counts amounts for the whole quantity',
      {
        options: [
          { name: 'a', amount: 2 },
          { name: 'b', selected: true },
        ],
        minQuantity: 2,
      },
      0,
      2,
      'Vælg minimum 2 stk.',
    ],
  ])('%s', (_, options, value, quantity, warning) => {
    const config = { ...configuration('taste', options), appearance: 'switches' };
    const cake = product('cake', 1, { configurations: [config] });
    const productSelection = choose('cake', quantity, {
      configurations: [{ configurationId: 'taste', selectedValue: value }],
    });
    expect(ProductSelection.validateConfig({ config, product: cake, productSelection })).toBe(!warning);
    // The expectations are opposite on purpose, as `validate` is true for an invalid selection.
    // Both calls write to the same selection, and the warning is read after the second.
    expect(ProductSelection.validate(cake, productSelection)).toBe(Boolean(warning));
    expect(productSelection.configurations![0]!.warning).toBe(warning);
  });
});

describe('a selection is refused', () => {
  // The group has no bounds, so what counts in these rows is whether it is present exactly once.
  const cake = product('cake', 1, { groups: [group('flags', ['x'])] });
  it.each<[string, ProductRecord, ProductSelectionData, string?]>([
    ['without a unit', cake, choose('cake', 0, { groups: [from('flags')] }), 'Vælg minimum 1 stk.'],
    [
      'below the minimum',
      { ...cake, minQuantity: 4 },
      choose('cake', 3, { groups: [from('flags')] }),
      'Vælg minimum 4 stk.',
    ],
    ['with a group twice', cake, choose('cake', 1, { groups: [from('flags'), from('flags')] })],
    [
      'when it is older than a group of its product',
      cake,
      choose('cake'),
      'Group flags is missing from product selection!',
    ],
    [
      'when it is older than a configuration',
      product('cake', 1, { configurations: [configuration('taste', { options: [{ name: 'sweet' }] })] }),
      choose('cake'),
    ],
  ])('%s', (_, of, selection, warning) => {
    expect(ProductSelection.validate(of, selection)).toBe(true);
    // Rows without a fourth value expect undefined: the selection is refused, yet carries no
    // warning of its own.
    expect(selection.warning).toBe(warning);
  });

  it('and loses its warning once it is right', () => {
    const selection = choose('cake', 1, { groups: [from('flags')], warning: 'old' });
    // False means valid, and the same call must clear the old text, or a corrected dish would
    // still show it.
    expect(ProductSelection.validate(cake, selection)).toBe(false);
    expect(selection.warning).toBeUndefined();
  });
});

describe('mapping to order lines', () => {
  const built = catalog([
    product('soup', 40, { heatable: true }),
    product('cola', 20),
    product('old', 5, { isActive: false }),
  ]);
  // Reduces the lines to their names, which is enough to see which lines were made and in what
  // order.
  const names = (...parameters: Parameters<typeof ProductSelection.mapToOrderLines>) =>
    ProductSelection.mapToOrderLines(...parameters).map(({ name }) => name);

  it('takes the mapper of the generation that the start-up registered', () => {
    const mapG5 = vi.fn(() => []);
    // This has to run before the registration below. The registry outlives the test, so the later
    // tests in this block rely on generation 1 having been registered here.
    expect(() => ProductSelection.mapToOrderLinesGx(6)(built, [choose('cola')])).toThrow(
      'generation 1 are not registered',
    );
    useGeneration1();
    registerGeneration(5, { mapToOrderLines: mapG5 });

    // Tenant 6 maps by generation 1. Heat boxes are asked for, but cola isn't heatable, so a
    // single line comes back.
    expect(ProductSelection.mapToOrderLinesGx(6)(built, [choose('cola')], true)).toMatchObject([
      { name: 'cola', price: 20 },
    ]);
    const tags = ['(Membership, Gold)'];
    ProductSelection.mapToOrderLinesGx(100)(built, [choose('cola')], true, { vouchers: ['v'] }, tags);
    // Tenant 100 maps by generation 5, whose mapper gets the options and tags but not the heat box
    // flag.
    expect(mapG5).toHaveBeenLastCalledWith(built, [choose('cola')], { vouchers: ['v'] }, tags);
    new ProductSelection(choose('cola'), 5).mapToOrderLines(built, false, false, tags);
    // An instance has no options to hand on, so the mapper gets an empty object in their place.
    expect(mapG5).toHaveBeenLastCalledWith(built, [choose('cola')], {}, tags);
    expect(() => new ProductSelection(choose('cola'), 3).mapToOrderLines(built)).toThrow('phased out');
    expect(() => new ProductSelection(choose('cola'), 2).mapToOrderLines(built)).toThrow('NotImplemented');
  });

  it('adds the deposit for heat boxes to hot food, and for the back office to any', () => {
    const deposit = 'Depositum for termokasser';
    // One hot dish among two is enough, and the deposit comes once, after the food.
    expect(names(built, [choose('soup'), choose('cola')], { heatBoxes: true })).toEqual(['soup', 'cola', deposit]);
    expect(names(built, [choose('cola')], { heatBoxes: true })).toEqual(['cola']);
    expect(names(built, [choose('cola')], { heatBoxes: true }, { isAdmin: true })).toEqual(['cola', deposit]);
    expect(names(built, [choose('soup')])).toEqual(['soup']);
  });

  it('finds inactive products only when asked to', () => {
    expect(names(built, [choose('old')], { heatBoxes: false }, { includeDisabledProducts: true })).toEqual(['old']);
    // Without the option the catalog lookup throws instead of leaving the product out.
    expect(() => names(built, [choose('old')])).toThrow('ProductIsUndefinedError');
  });
});

it('transforms the choices of a product, and in a menu those of its main product', () => {
  const built = catalog([
    product('menu', 1, { groups: [{ ...group('main', ['burger']), appearance: 'single' }] }),
    product('burger', 1, { groups: [group('extras', ['bacon'])] }),
    product('bacon', 1),
  ]);
  // 'none' is a marker that the transform below removes, which shows which lists it was applied
  // to.
  const burger = { productId: 'burger', groups: [from('extras', 'bacon', 'none')] };
  const selections = [
    choose('menu', 1, { groups: [from('main', burger)] }),
    choose('burger', 1, { groups: burger.groups }),
    choose('bacon'),
  ];
  const [menu, single, plain] = mapSelectedProductsDeep(built, selections, (choices) =>
    choices.filter((one) => one !== 'none'),
  );
  // The menu's own list keeps the burger; the transform reached the extras inside it.
  expect(menu!.groups).toEqual([from('main', { ...burger, groups: [from('extras', 'bacon')] })]);
  expect(single!.groups).toEqual([from('extras', 'bacon')]);
  // A selection without groups comes back as the same object, not a copy.
  expect(plain).toBe(selections[2]);
  // The input keeps its marker, so the lists were replaced in copies and not edited in place.
  expect(burger.groups).toEqual([from('extras', 'bacon', 'none')]);
});
