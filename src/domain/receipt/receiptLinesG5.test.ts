/*
 * Follows catalog products and a basket through pricing, order lines and receipt records to the
 * views of web and kiosk. Most expectations look at the texts of a description, because that is
 * where a price moved between a menu and its choices becomes visible. The totals beside them show
 * that moving a price does not change what is paid. The last test skips pricing and hands a
 * discount line straight to the receipt mapping.
 */
import { describe, expect, it, vi } from 'vitest';
import { mapToOrderLinesG5 } from '@/domain/pricing/generation5/orderLineMapper';
import type { ProductRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { catalog, choose, discount, from, group, product } from '@/domain/catalog/testCatalog';
import { mapToReceiptLinesG5 } from './receiptLinesG5';
import { mapToReceiptLineKioskViews, mapToReceiptLineViews } from './receiptLineViews';

/**
 * Vouchers and tags reach the order line mapper separately: the first are the ids in use, the
 * second carry the text to show.
 */
const records = (
  products: ProductRecord[],
  basket: ProductSelectionData[],
  vouchers: string[] = [],
  tags: string[] = [],
) => mapToReceiptLinesG5(mapToOrderLinesG5(catalog(products), basket, { vouchers }, tags));

const included = { includedInMenuPrice: true };
/**
 * The bacon burger costs 5 more than the plain one, which is the surcharge the menu tests look
 * for.
 */
const parts = [product('burger', 40), product('bacon burger', 45), product('fries', 15)];
const menu = (price: number) => ({
  ...product('menu', price),
  groups: [group('main', ['burger', 'bacon burger'], included), group('side', ['fries'], included)],
});
const baconMenu = (quantity: number) =>
  choose('menu', quantity, { groups: [from('main', 'bacon burger'), from('side', 'fries')] });

describe('a menu on the receipt', () => {
  // The burger's 40 and the fries' 15 move up as 55. Bacon at 45 keeps 5 and fries keep nothing,
  // so the total is 55 + 5 = 60.
  it('shows the price of what it includes, and beside the choices only what they cost more', () => {
    const [view] = mapToReceiptLineViews(records([menu(0), ...parts], [baconMenu(1)]));
    expect(view).toMatchObject({ name: 'menu', price: 55, totalPriceAccum: 60, usesMenuPrice: true });
    expect(view!.description.map(({ text }) => text)).toEqual(['á 55,00', 'bacon burger (+5,00)', 'fries']);
  });

  it('has what a discount leaves of its price, and the choices cost what they did beside it', () => {
    // The 10 comes off the 55 that moved up, leaving 45; with the surcharge of 5 that makes 50
    // instead of 60.
    const cheaper = { ...menu(0), discount: discount('simpleDiscountFixedAmount', 10) };
    const [view] = mapToReceiptLineViews(records([cheaper, ...parts], [baconMenu(1)]));
    expect(view).toMatchObject({ price: 45, totalPriceAccum: 50, totalPriceBefore: 60 });
    expect(view!.description.map(({ text }) => text)).toEqual(['á 45,00', 'bacon burger (+5,00)', 'fries']);
  });

  it('keeps a price of its own beside those of its parts, and tells of it once', () => {
    // The spy catches the report and keeps it out of the test output.
    const report = vi.spyOn(console, 'error').mockImplementation(() => undefined);
    // Two lines of the same menu give the same message, which may be reported only once.
    const basket = [baconMenu(1), baconMenu(2)];
    const [view] = mapToReceiptLineViews(records([menu(99), ...parts], basket));
    // Nothing moves up here: 99 + 45 + 15 = 159, and the choices show their full prices.
    expect(view).toMatchObject({ price: 99, totalPriceAccum: 159 });
    expect(view!.description.map(({ text }) => text)).toEqual(['bacon burger (+45,00)', 'fries (+15,00)']);
    expect(report).toHaveBeenCalledOnce();
  });

  it('names its size', () => {
    const size = {
      id: 's',
      name: 'Menu Size',
      appearance: 'switches',
      options: { options: [{ name: 'Medium' }, { name: 'Large' }] },
    };
    const salad = {
      id: 'd',
      name: 'Salad',
      appearance: 'checklist',
      options: { options: [{ name: 'Onion' }, { name: 'Tomato' }, { name: 'Cucumber' }] },
    };
    // Selected values are positions counted from 0. Value 1 is therefore "Large", and [1] keeps
    // the tomato, leaving onion and cucumber unselected. "Medium" is not listed, since
    // configurations with "Menu" in their name are left out of the description.
    const products = [{ ...product('menu', 50), configurations: [size, salad] }];
    const configurations = [
      { configurationId: 's', selectedValue: 1 },
      { configurationId: 'd', selectedValue: [1] },
    ];
    const [view] = mapToReceiptLineViews(records(products, [choose('menu', 1, { configurations })]));
    expect(view!.menuSize).toBe('Large');
    expect(view!.description.map(({ text }) => text)).toEqual(['- Onion (fravalgt)', '- Cucumber (fravalgt)']);
  });
});

it('shows the price of one unit where there are several, after the voucher', () => {
  // The discount applies only with voucher v1, so the id appears here, among the vouchers in use
  // and in the tag.
  const terms = discount('simpleDiscountFixedAmount', 10, {}, ['v1']);
  const basket = [choose('burger', 2, { groups: [from('dips', 'dip')] })];
  const products = [
    { ...product('burger', 40, { discount: terms }), groups: [group('dips', ['dip'])] },
    product('dip', 5),
  ];
  const given = records(products, basket, ['v1'], ['(Voucher, SUMMER, v1, Summer deal)']);
  const [view] = mapToReceiptLineViews(given);
  // Two burgers at 40 and a dip of 5 for each make 90; 10 off each burger leaves 70.
  expect(view).toMatchObject({ name: '2 x burger', totalPriceBefore: 90, totalPriceAccum: 70, showPriceBefore: true });
  expect(view!.description.map(({ text }) => text)).toEqual(['Summer deal', 'á 30,00', 'dip (+5,00)']);
  const [kiosk] = mapToReceiptLineKioskViews(given);
  // The kiosk prices whole lines, 60 for the burgers and 10 for both dips, and leaves the voucher
  // where the record has it.
  expect(kiosk).toMatchObject({ name: '2 x burger', price: '60,00' });
  expect(kiosk!.description.map(({ text, price }) => [text, price])).toEqual([
    [' - dip', '10,00'],
    ['Summer deal', undefined],
  ]);
});

it('charges nothing beside the price of a deal', () => {
  const terms = {
    ...discount('familyDiscount', 0, { label: 'x', applyQuantity: 2, newCombinedPrice: 70 }),
    productPattern: ['burger'],
  };
  // Two burgers would cost 80. The deal's 70 covers both, so neither shows an amount of its own.
  const [view] = mapToReceiptLineViews(records([product('burger', 40, { discount: terms })], [choose('burger', 2)]));
  expect(view).toMatchObject({ type: 'CombinatorLine', totalPriceAccum: 70 });
  expect(view!.description.map(({ text }) => text)).toEqual(['burger', 'burger']);
});

it('names a discount after the membership', () => {
  const names = (tag: string) =>
    mapToReceiptLineViews(
      mapToReceiptLinesG5([{ type: 'Discount', name: 'Total Rabat', tags: [tag], totalPrice: -5, subLines: [] }]),
    ).map(({ name }) => name);
  // "Gold" has no name in the membership table and is shown as the tag itself.
  expect([...names('VorlenPlusForEmployees'), ...names('Gold')]).toEqual(['Medarbejderrabat', 'Gold']);
});
