/*
 * Maps single selections to order lines and checks the shape of the tree, the names and the
 * prices. Most tests build a small catalog, call mapToOrderLinesG1 directly and compare either the
 * outline of the lines or their total. Groups, free choices, configurations and menus each have
 * their own cases, followed by discounts and inactive products. Some selections are frozen first,
 * so that a mapper that writes to its input fails.
 */
import { beforeAll, describe, expect, it } from 'vitest';
import { catalog, choose, discount, from, group, product } from '@/domain/catalog/testCatalog';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { Choice, ConfigurationSelection, ProductSelectionData } from '@/domain/records/selection';
import type { OrderLine } from '@/domain/orderLines/orderLine';
import { useGeneration1 } from '.';
import { mapToOrderLinesG1 } from './orderLineMapper';

beforeAll(useGeneration1);

/**
 * Sold alone these products cost 99, far from their price in a group, so a total that picks the
 * wrong one stands out.
 */
const inGroup = (id: string, price: number, fields: Partial<ProductRecord> = {}) =>
  product(id, 99, { priceStructure: { priceInGroup: price }, ...fields });
const size: ProductConfiguration = {
  id: 'size',
  name: 'Size',
  appearance: 'switches',
  options: {
    options: [
      { id: 0, name: 'Small' },
      { id: 1, name: 'Large', priceModifier: { value: 5 } },
    ],
  },
};
const chosen = (configurationId: string, selectedValue: ConfigurationSelection['selectedValue']) => ({
  configurationId,
  selectedValue,
});
const total = (lines: OrderLine[]): number => lines.reduce((sum, line) => sum + line.getTotalPrice(), 0);
/**
 * Turns a line into nested arrays of type and name, so that a whole tree can be compared at once.
 * Prices are left out and checked separately.
 */
const outline = ({ type, name, subLines }: OrderLine): unknown => [`${type} ${name}`, ...subLines.map(outline)];

/**
 * Freezes the value before its children and stops at primitives and null. Modules run in strict
 * mode, so writing to a frozen object throws instead of being ignored.
 */
const freezeDeep = <T>(value: T): T => {
  if (value && typeof value === 'object') Object.values(Object.freeze(value)).forEach(freezeDeep);
  return value;
};

describe('a product with a further group', () => {
  const built = catalog([
    product('burger', 100, { configurations: [size], groups: [group('dips', ['mayo', 'chili'])] }),
    inGroup('mayo', 10),
    inGroup('chili', 20),
  ]);
  const selection = freezeDeep(
    choose('burger', 1, { configurations: [chosen('size', 1)], groups: [from('dips', 'mayo', 'chili')] }),
  );
  // Runs while the tests are being collected, before the beforeAll hook, so it has to call the
  // mapper itself and not go through the registry.
  const lines = mapToOrderLinesG1(built, selection);

  it('is one line that holds the product, the group and the configuration', () => {
    // The configuration appears twice: below the product, where it is paid, and below the
    // aggregation, where it is only shown.
    expect(lines.map(outline)).toEqual([
      [
        'Aggregation burger',
        ['Product burger', ['Config Size: Large']],
        ['Aggregation dips', ['Product mayo'], ['Product chili']],
        ['Config Size: Large'],
      ],
    ]);
  });

  it('asks for an option once, in the line, in the totals and on the receipt', () => {
    const { getTotalPrice, mapToReceiptLines } = ReceiptMgr();
    // 100 + 5 for the size + 10 + 20 for the dips. Paying the repeated configuration again would
    // give 140.
    expect(total(lines)).toBe(135);
    expect([getTotalPrice(lines), getTotalPrice(lines, { withDiscount: false })]).toEqual([135, 135]);
    expect(mapToReceiptLines(lines).reduce((sum, line) => sum + (line.totalPrice ?? 0), 0)).toBe(135);
  });
});

describe('the price of a choice', () => {
  // The group's own price goes before the product's price of 10. It is text with a decimal comma
  // and adds 7 whole kroner, hence 57 below.
  const cola = { id_ref: 'cola', productPriceInGroup: '7,5' };
  const built = catalog([
    product('cheap', 50, { groups: [{ ...group('drink', []), products: [cola] }] }),
    product('plain', 50, { groups: [group('drink', ['cola'])] }),
    inGroup('cola', 10),
  ]);
  const priceOf = (productId: string, choice: Choice = 'cola') =>
    total(mapToOrderLinesG1(built, choose(productId, 1, { groups: [from('drink', choice)] })));

  it('is that of its own group, whatever was mapped before', () => {
    // The plain product is priced before and after the cheap one from the same catalog: a group
    // price that stuck to the shared cola would turn the last 60 into 57.
    expect([priceOf('plain'), priceOf('cheap'), priceOf('plain')]).toEqual([60, 57, 60]);
  });

  it('counts its own quantity, else that of the product', () => {
    // The choice's own 3 units give 50 + 3 × 10. Without a quantity the cola follows the two
    // products: 2 × 50 + 2 × 10.
    expect(priceOf('plain', { productId: 'cola', quantity: 3 })).toBe(80);
    expect(total(mapToOrderLinesG1(built, choose('plain', 2, { groups: [from('drink', 'cola')] })))).toBe(120);
  });
});

describe('a menu of its parts', () => {
  const menu = (fields: Partial<ProductRecord>) => [
    product('menu', 0, { groups: [group('main', ['burger']), group('drink', ['cola'])], ...fields }),
    inGroup('burger', 40, { configurations: [size] }),
    inGroup('cola', 15),
  ];
  const burger = { productId: 'burger', configurations: [chosen('size', 1)] };

  it('follows the quantity of the selection, and changes no choice for it', () => {
    // The burger is a choice with choices of its own and needs the menu's quantity. The mapper has
    // to put that into a copy, since the frozen selection would throw.
    const selection = (quantity: number): ProductSelectionData =>
      freezeDeep(choose('menu', quantity, { groups: [from('main', burger), from('drink', 'cola')] }));
    const built = catalog(menu({ options: { noMainProduct: true } }));
    // One menu is 40 + 5 + 15. For two, the burger and cola double but the size is paid once: 80 +
    // 5 + 30 = 115.
    expect(total(mapToOrderLinesG1(built, selection(1)))).toBe(60);
    expect(total(mapToOrderLinesG1(built, selection(2)))).toBe(115);
  });

  it('can take its main product from a group', () => {
    // The group that supplies the main product is skipped among the other groups, else the burger
    // would be listed and paid twice.
    const built = catalog(menu({ options: { mainProductFromGroupId: 'main' } }));
    const [line] = mapToOrderLinesG1(
      built,
      choose('menu', 1, { groups: [from('main', 'burger'), from('drink', 'cola')] }),
    );
    expect(outline(line!)).toEqual(['Aggregation menu', ['Product burger'], ['Product cola']]);
    // A group that is absent from the selection and one that is there without a choice are
    // different errors.
    expect(() => mapToOrderLinesG1(built, choose('menu', 1, { groups: [from('drink', 'cola')] }))).toThrow(
      'MainProductMissingError',
    );
    expect(() => mapToOrderLinesG1(built, choose('menu', 1, { groups: [from('main')] }))).toThrow('CodingError');
  });
});

describe('free choices', () => {
  const lines = (options: ProductGroupRecord['options'], ...choices: Choice[]) =>
    mapToOrderLinesG1(
      catalog([
        product('cake', 100, { groups: [group('flags', ['a', 'b'], options)] }),
        inGroup('a', 10),
        inGroup('b', 20),
      ]),
      choose('cake', 1, { groups: [from('flags', ...choices)] }),
    );

  it('are the first ones, whatever their quantity', () => {
    const two = (productId: string) => ({ productId, quantity: 2 });
    // The free quantity counts choices, not units: both units of a are free and b costs 2 × 20.
    // Counted by units, one a would be paid and the total would be 150.
    expect(total(lines({ freeQuantity: 1 }, two('a'), two('b')))).toBe(140);
  });

  it('are a part of the product where all are free', () => {
    // As many choices are free as the group allows, so they become Config lines without a price,
    // and the group line takes its type from the first of them.
    const [cake] = lines({ freeQuantity: 2, maxQuantity: 2 }, 'a', 'b');
    expect(outline(cake!)).toEqual([
      'Aggregation cake',
      ['Product cake'],
      ['Config flags', ['Config a'], ['Config b']],
    ]);
    expect(total([cake!])).toBe(100);
  });

  it('stand below the product in a group that belongs to it alone', () => {
    // The choice goes inside the main line, so no aggregation is needed around it. The group's
    // name is put in front because the group offers more than one product.
    expect(lines({ useInGroupOnly: true }, 'b').map(outline)).toEqual([['Product cake', ['Product flags - b']]]);
  });
});

describe('a configuration', () => {
  // Gives the name of the first line below the cake and the cake's total in one string. A
  // configuration without a line has no name to read, so those cases are tested separately.
  const describeLine = (
    configuration: Partial<ProductConfiguration>,
    value: ConfigurationSelection['selectedValue'],
  ) => {
    const built = catalog([product('cake', 100, { configurations: [{ ...size, ...configuration }] })]);
    const [cake] = mapToOrderLinesG1(built, choose('cake', 1, { configurations: [chosen('size', value)] }));
    return `${cake!.subLines[0]!.name} ${cake!.getTotalPrice()}`;
  };
  // The options are a bare list here, not an object that holds one, which the type does not allow.
  // Id 1 stands in first place, so a lookup by place would find Huge at 109 instead of Plain at
  // 100.
  const plainList = [
    { id: 1, name: 'Plain' },
    { id: 'xl', name: 'Huge', priceModifier: { value: 9 } },
  ] as never;

  // Switches without a choice fall back to the first option. A check list adds up what is ticked,
  // 0 + 5, and keeps the plain name.
  it.each<[string, Partial<ProductConfiguration>, ConfigurationSelection['selectedValue'], string]>([
    ['switches', {}, 1, 'Size: Large 105'],
    ['switches without a choice', {}, undefined, 'Size: Small 100'],
    ['a check list', { appearance: 'checklist' }, [0, 1], 'Size 105'],
    ['a box that is ticked', { appearance: 'checkbox', options: {} }, true, 'Size 100'],
    ['a text', { appearance: 'textarea', options: {} }, 'Happy birthday', 'Size: Happy birthday 100'],
    ['radio buttons', { appearance: 'radiobuttons' }, 1, 'Size: Large 105'],
    ['a drop-down with a plain list', { appearance: 'dropdown', options: plainList }, 'xl', 'Size: Huge 109'],
    ['a drop-down, by id and not by place,', { appearance: 'dropdown', options: plainList }, 1, 'Size: Plain 100'],
  ])('of %s has a name and a price', (_, configuration, value, expected) => {
    expect(describeLine(configuration, value)).toBe(expected);
  });

  it.each([
    ['checkbox', false],
    ['textarea', ''],
    ['radiobuttons', undefined],
  ])('that was left open has no line: %s', (appearance, value) => {
    const built = catalog([product('cake', 100, { configurations: [{ ...size, appearance, options: {} }] })]);
    const [cake] = mapToOrderLinesG1(built, choose('cake', 1, { configurations: [chosen('size', value)] }));
    expect(cake!.subLines).toEqual([]);
  });

  it('that is gone from the catalog fails with the code that empties the basket', () => {
    // First the configuration itself is unknown to the product, then only the option with id 7;
    // both end in the same error.
    expect(() => describeLine({ id: 'other' }, 1)).toThrow('ConfigurationGroupNotFoundError');
    expect(() => describeLine({}, 7)).toThrow('ConfigurationGroupNotFoundError');
  });
});

it('gives the discount to the product, but not to the same product in a menu', () => {
  const reduced = { discount: discount('percentDiscount', 10), configurations: [size] };
  const built = catalog([product('menu', 50, { groups: [group('main', ['burger'])] }), inGroup('burger', 40, reduced)]);
  // The configuration makes this a nested choice, which goes through the whole mapper again, where
  // a discount could slip in. Small adds nothing to the price.
  const burger = { productId: 'burger', configurations: [chosen('size', 0)] };
  const [alone] = mapToOrderLinesG1(built, choose('burger', 1));
  const [menu] = mapToOrderLinesG1(built, choose('menu', 1, { groups: [from('main', burger)] }));
  expect(alone!.discount?.discountValue).toBe(10);
  // The menu itself is the first line below the aggregation, the burger the second.
  expect(menu!.subLines[1]).toMatchObject({ name: 'burger', price: 40 });
  expect(menu!.subLines[1]!.discount).toBeUndefined();
});

it('finds inactive products for the back office, also within a menu', () => {
  const built = catalog([
    product('menu', 50, { isActive: false, groups: [group('main', ['burger'])] }),
    inGroup('burger', 40, { isActive: false, configurations: [size] }),
  ]);
  const selection = choose('menu', 1, {
    groups: [from('main', { productId: 'burger', configurations: [chosen('size', 0)] })],
  });
  // 50 + 40, as Small is free. The second call fails because of the menu: products chosen in
  // groups are looked up with inactive ones included either way.
  expect(total(mapToOrderLinesG1(built, selection, { includeDisabled: true }))).toBe(90);
  expect(() => mapToOrderLinesG1(built, selection)).toThrow('ProductIsUndefinedError');
});
