/*
 * Pins down how order lines of generation 1 are priced, refused and turned into receipt lines, and
 * how a generation is looked up. The helpers build input: `line` makes a real OrderLine, while
 * `config` and `option` give plain fields that its constructor turns into lines below it. Each
 * test builds its own lines, so the tests can run in any order.
 */
import { describe, expect, it } from 'vitest';
import type { ConfigurationOption, ProductIngredientLink } from '@/domain/records/catalog';
import { Generations } from './generations';
import { OrderLine, type OrderLineFields } from './orderLine';

/**
 * The given fields are spread last, so an explicit undefined removes a default; the tests below
 * drop unitType that way.
 */
const line = (fields: Partial<OrderLineFields>): OrderLine =>
  new OrderLine({ type: 'Product', name: 'Burger', unitType: 'stk.', ...fields });
const option = (value?: number): ConfigurationOption => ({ name: 'Large', priceModifier: { value } });
const config = (selectedOption: ConfigurationOption | ConfigurationOption[], fields = {}): OrderLineFields => ({
  type: 'Config',
  name: 'Size',
  selectedOption,
  ...fields,
});

it('tells the generation of a tenant and of a list of lines', () => {
  expect([1, 2, 6, 100, 0].map(Generations.getGenerationByTenant)).toEqual([5, 1, 1, 5, 1]);
  // In turn: no first line, a zero that falls back to 1, two values that aren't integers, and a
  // list where the 5 in front wins over the 1 behind it.
  const lists = [
    [],
    [{ generation: 0 }],
    [{ generation: 2.5 }],
    [{ generation: '5' }],
    [{ generation: 5 }, { generation: 1 }],
  ];
  expect(lists.map(Generations.detectObjectGeneration)).toEqual([1, 1, 1, 1, 5]);
});

describe('the total of a line', () => {
  // Own price times quantity, plus options and lines below. 19.99 is 1999 øre, times 3 is 5997, so
  // 59.97. With an option the sum is 10 x 2 + 5 = 25, not 30; with a dip it is 10 x 2 + 3 x 1 =
  // 23. A missing quantity counts as 0, which leaves only the dip's 3.
  it.each<[string, Partial<OrderLineFields>, number]>([
    ['has no odd fractions', { price: 19.99, quantity: 3 }, 59.97],
    ['counts an option once, whatever the quantity', { price: 10, quantity: 2, subLines: [config(option(5))] }, 25],
    [
      'counts each option of a list',
      { price: 10, quantity: 1, subLines: [config([option(5), option(), option(0.5)])] },
      15.5,
    ],
    [
      'leaves out an option that another line pays',
      { price: 10, quantity: 1, subLines: [config(option(5), { includedInMainPrice: true })] },
      10,
    ],
    ['is nothing where another line pays', { price: 10, quantity: 1, includedInMainPrice: true }, 0],
    [
      'adds the lines below, with their own quantity',
      { price: 10, quantity: 2, subLines: [{ type: 'Product', name: 'Dip', unitType: 'stk.', price: 3, quantity: 1 }] },
      23,
    ],
    [
      'is that of the lines below without a quantity',
      { price: 10, subLines: [{ type: 'Product', name: 'Dip', unitType: 'stk.', price: 3, quantity: 1 }] },
      3,
    ],
  ])('%s', (_, fields, total) => {
    expect(line(fields).getTotalPrice()).toBe(total);
  });
});

it('is not built with a price that nobody could read', () => {
  expect(() => line({ price: 5, unitType: undefined })).toThrow('unitType');
  // Only a price above 0 needs a unit, and the 0 is kept as a price, not dropped as empty.
  expect(line({ price: 0, unitType: undefined }).price).toBe(0);
  // The helper's unitType is forbidden here too, but the price is checked first and so gives the
  // message.
  expect(() => line({ type: 'Config', price: 5 })).toThrow('price');
  // Without clearing unitType, the constructor would fail on that before it got to rootProductId.
  expect(() => line({ type: 'Aggregation', unitType: undefined })).toThrow('rootProductId');
});

describe('a receipt line', () => {
  const ingredient = (name: string, amount: number | string): ProductIngredientLink => ({
    amount,
    ingredient: { name, unit: 'kg' },
  });
  const place = { orderIndex: 2, absoluteRootProductId: 'menu' };

  it('shows a product with its choices and what they cost', () => {
    const burger = line({
      productId: 'burger',
      price: 50,
      quantity: 2,
      subLines: [
        config(option(5)),
        {
          type: 'Aggregation',
          name: '',
          rootProductId: 'burger',
          subLines: [{ type: 'Product', name: 'Dip', unitType: 'stk.', price: 3.5, quantity: 1 }],
        },
      ],
    });
    const receiptLine = burger.getReceiptLine(place);
    // 108.5 is 50 x 2 for the burgers, 5 for the option and 3.5 for the dip; the group itself has
    // no price or quantity.
    expect(receiptLine).toMatchObject({
      type: 'Product',
      orderIndex: 2,
      groupStart: true,
      price: 50,
      totalPrice: 108.5,
      configPriceModifier: 5,
      productConfigurations: [{ name: 'Size' }],
    });
    // The group has no name, so it adds no item: the dip takes its depth 0 and gets changeFont.
    // The 7 is 3.5 times the two burgers.
    expect(receiptLine.description).toMatchObject([
      { text: 'Size', depth: 0, changeFont: false, price: null, unitType: null },
      { text: '1 x Dip', depth: 0, changeFont: true, price: 3.5, totalSublinePrice: 7, unitType: 'stk.' },
    ]);
  });

  it('tells the amount of one ingredient, and lists several', () => {
    const amounts = (...productIngredients: ProductIngredientLink[]) => {
      const { amount, description } = line({ price: 1, quantity: 3, productIngredients }).getReceiptLine(place);
      return { amount, description };
    };
    // 0.115 x 3 is 0.345, rounded to two decimals; the amount may come as text.
    expect(amounts(ingredient('Flour', '0.115'))).toEqual({ amount: '0.35 kg', description: '' });
    expect(amounts(ingredient('Flour', 0.5), ingredient('Sugar', 1))).toEqual({
      amount: '',
      description: [
        { text: 'Flour', amount: '1.5 kg', depth: 0 },
        { text: 'Sugar', amount: '3 kg', depth: 0 },
      ],
    });
    // A link without its ingredient still gives the amount, 2 x 3 = 6, with a warning in place of
    // the unit.
    expect(amounts({ amount: 2 } as ProductIngredientLink).amount).toBe(
      '6, Unknown ingredient - please contact administrator for help!',
    );
  });

  it('is a section for a menu and has a price for a deposit', () => {
    const menu = line({ type: 'Aggregation', name: 'Menu', unitType: undefined, rootProductId: 'menu' });
    expect(menu.getReceiptLine(place)).toMatchObject({ type: 'Section', name: 'Menu' });
    expect(new OrderLine(OrderLine.heatBoxDefinition).getReceiptLine(place)).toMatchObject({
      type: 'ReturnableItem',
      totalPrice: 200,
    });
  });
});
