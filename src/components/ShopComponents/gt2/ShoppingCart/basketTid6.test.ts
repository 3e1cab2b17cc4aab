/*
 * Checks how the basket step of tenant 6 words and prices its lines, changes quantities, takes a
 * campaign code and opens or closes the way to the next step. A selection goes into the store
 * through open, the step is mounted over it, and the tests compare the page's text or the store's
 * getters, often after a click or a submit. The expected amounts follow from the products and
 * price rules set up here, so a change to one of these can move several expectations.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { ProductRecord } from '@/domain/records/catalog';
import type { PriceRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { refused } from '@/services/fakeServer';
import { choose, openStore, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import BasketStep from './_steps/ShoppingCartStepCheckoutInit-gt2.vue';

// Runs ahead of the imports, for modules that read these globals while loading.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'browser' }));

beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

const product = (id: string, price: number, fields: Partial<ProductRecord> = {}): ProductRecord => ({
  id,
  tenantId: 6,
  name: id,
  price,
  unit: 'stk.',
  isActive: true,
  ...fields,
});
/** The first product comes with the menu. */
const offer = (id: string, productIds: string[], optionIndex?: number) => ({
  id,
  name: '',
  appearance: 'checklist',
  options: {
    defaultSelected: productIds[0],
    ...(optionIndex !== undefined && { showIfConfigurationOptionSelected: { configurationId: 'size', optionIndex } }),
  },
  products: productIds.map((id_ref) => ({ id_ref })),
});
/**
 * Mellem, at index 0, is the default. The menu's side group is tied to index 1, Stor.
 */
const size = {
  id: 'size',
  name: 'Størrelse',
  appearance: 'radiobuttons',
  options: { isSizeConfiguration: true, defaultSelected: 0, options: [{ name: 'Mellem' }, { name: 'Stor' }] },
};
/**
 * The menu itself costs 0 and takes its price from the priceInGroup of its parts: burger 50 and
 * fries 25 make 75. Fries are the default side, so rings at 31 show +6, and salad at 20 shows no
 * difference.
 */
const products = [
  product('burger', 60, {
    priceStructure: { priceInGroup: 50 },
    configurations: [
      {
        id: 'filling',
        name: 'Fyld',
        appearance: 'checklist',
        options: { options: [{ name: 'Ost' }, { name: 'Løg' }], defaultSelectedArray: [0, 1] },
      },
    ],
  }),
  product('cola', 20),
  product('slider', 22, { minQuantity: 3 }),
  product('fries', 30, { priceStructure: { priceInGroup: 25 } }),
  product('rings', 40, { priceStructure: { priceInGroup: 31 } }),
  product('salad', 25, { priceStructure: { priceInGroup: 20 } }),
  product('menu', 0, {
    departmentId: 2,
    options: { noMainProduct: true },
    configurations: [size],
    groups: [offer('main', ['burger']), offer('side', ['fries', 'rings', 'salad'], 1)],
  }),
  product('meal', 50, { groups: [offer('drink', ['cola'])] }),
  product('gift', 0, { options: { isPrize: { fromPunchCard: true }, editableOnCheckout: false } }),
];
/**
 * A row holds type, product, amount, vouchers and, where needed, options. Two fries cost 30
 * instead of 60, two meals 80 instead of 100, and three sliders 3 × 15 = 45 instead of 66. The 5
 * off a cola waits for voucher v1.
 */
const priceRules: PriceRule[] = [
  ['twoForOne', 'fries', null, []],
  ['simpleDiscountFixedAmount', 'cola', 5, ['v1']],
  ['simpleDiscountFixedAmount', 'meal', 10, []],
  ['bulkDiscount', 'slider', null, [], { minQuantityToApply: 3, newUnitPrice: 15 }],
].map(([discountType, id, discountValue, voucherPattern, options = {}], index) => ({
  id: index,
  tenantId: 6,
  orderingDatePattern: ['*-*-*'],
  productSpecific: true,
  productPattern: [id as string],
  discountType: discountType as PriceRule['discountType'],
  discountValue: discountValue as number | null,
  voucherPattern: voucherPattern as string[],
  options: options as PriceRule['options'],
}));
async function open(basket: ProductSelectionData[], answers = {}, settings: object = {}) {
  const data = startupData({ priceRules, productCatalogData: { products, categories: [] } });
  // Merged in before the store is opened, which gets its tenant settings from this data.
  Object.assign(data.serverData.tenantSettings, settings);
  const { store, sent } = await openStore(answers, data);
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', basket);
  const screen = await showScreen(BasketStep, store, { props: { decreaseStep: () => undefined } });
  const lines = () => screen.page.findAll('.basket-line').map((line) => line.text().replace(/\s+/g, ' '));
  return { store, sent, lines, ...screen };
}

describe('a line', () => {
  // Size 1 brings the side group into play. Of the burger's two default fillings [0] keeps Ost
  // alone, which the basket words as "Uden løg".
  const menuWith = (side: string) =>
    choose('menu', 1, {
      groups: [
        {
          groupId: 'main',
          selectedProducts: [
            { productId: 'burger', configurations: [{ configurationId: 'filling', selectedValue: [0] }] },
          ],
        },
        { groupId: 'side', selectedProducts: [side] },
      ],
      configurations: [{ configurationId: 'size', selectedValue: 1 }],
    });

  // A pattern that ends in $ also rules out anything further on the line: the prize has neither
  // Fjern nor a quantity to change. The patterns for the dearer and the cheaper side look at that
  // part alone.
  it.each([
    ['a simple product', choose('cola'), /^cola ?á 20,- ?Fjern ?1$/],
    ['several of it', choose('cola', 2), /^cola ?40,- ?Fjern ?2$/],
    ['a deal', choose('fries', 2), /^fries ?60,- 30,- ?2 for 1 ?Fjern ?2$/],
    ['a price for many', choose('slider', 3), /^slider ?66,- 45,- ?3 for 45 ?Fjern ?3$/],
    [
      'a deal on what has choices',
      choose('meal', 2, { groups: [{ groupId: 'drink', selectedProducts: ['cola'] }] }),
      /^meal ?100,- ?80,- ?á 50,- ?deal/,
    ],
    ['a menu as it comes', menuWith('fries'), /^menu ?á 75,- \(stor\) ?burger ?Uden løg ?fries ?Fjern ?1$/],
    ['a menu with a dearer side', menuWith('rings'), /rings \(\+6,-\)/],
    ['a menu with a cheaper side', menuWith('salad'), /salad ?Fjern/],
    ['a prize, which stays as it is', choose('gift'), /^gift ?á 0,- ?gift ?gratis ?0,-$/],
  ])('shows %s', async (_what, selection, text) => {
    expect((await open([selection])).lines()).toEqual([expect.stringMatching(text)]);
  });

  // With a minQuantity of 3, minus takes 4 to 3 and then removes the line, since 2 can't be sold.
  it('goes when fewer are left than the shop sells', async () => {
    const { store, page, press } = await open([choose('slider', 4)]);
    const quantities = () => store.getters.cartProducts.map(({ quantity }) => quantity);
    await page.get('.add').trigger('click');
    await press('En færre');
    expect(quantities()).toEqual([3]);
    await press('En færre');
    expect(quantities()).toEqual([]);
  });

  // The added meal is a second line of quantity 1, and its two colas must come along as two, not
  // as a single one.
  it('gives one more of the same its counted extras, too', async () => {
    const extras = [{ groupId: 'drink', selectedProducts: [{ productId: 'cola', quantity: 2 }] }];
    const { store, page, press } = await open([choose('meal', 1, { groups: extras })]);
    await page.get('.add').trigger('click');
    await press('En mere');
    const lines = store.getters.cartProducts.map(({ quantity, groups }) => ({ quantity, groups }));
    expect(lines).toEqual(Array(2).fill({ quantity: 1, groups: extras }));
  });

  // Both lines hold the same product, so only their ids tell them apart: plus on the second gives
  // 1 and 3, not 2 and 2.
  it('changes itself, not the first line of its product', async () => {
    const cola = (id: string, quantity: number) =>
      choose('cola', quantity, { productSelectionId: id, forceNewInCart: true });
    const { store, page, press } = await open([cola('a', 1), cola('b', 2)]);
    await page.findAll('.add')[1]!.trigger('click');
    await press('En mere');
    const quantities = () => store.getters.cartProducts.map(({ quantity }) => quantity);
    expect(quantities()).toEqual([1, 3]);
    // Takes the first button that matches, which is in the first line; the line with 3 is left.
    await page.get('.basket-line .text-button').trigger('click');
    expect(quantities()).toEqual([3]);
  });
});

describe('the campaign code', () => {
  async function enter(code: string, answer?: unknown) {
    const opened = await open([choose('cola')], { 'GET /api/vouchers-verify': answer });
    // A code is already in place, so the outcome also tells whether the new entry replaces or
    // clears it.
    await opened.store.dispatch('SET_DISCOUNT_CODE', { promoCode: 'before' });
    await opened.page.get('input').setValue(code);
    await opened.page.get('form').trigger('submit');
    await flushPromises();
    const { discount, totalPrice } = opened.store.getters;
    // The first three words are enough to tell approval from refusal, whatever else the notice
    // says.
    return [opened.page.get('.notice').text().split(' ').slice(0, 3).join(' '), discount.promoCode, totalPrice];
  }

  // The spaces are dropped from the employee's number, and its 13 digits become the promo code
  // without a voucher from the server. With 14 digits the entry is looked up as a voucher and
  // refused. A voucher takes the cola from 20 to 15, and it clears the earlier code, as a refusal
  // does.
  it.each([
    [
      "an employee's number, however it is written",
      ' 2931 123 456 789',
      undefined,
      ['Koden er godkendt', '2931123456789', 20],
    ],
    ['a voucher', 'SUMMER', { voucherId: 'v1' }, ['Koden er godkendt', '', 15]],
    ['a number that is too long', '29311234567890', () => refused(404), ['Koden findes ikke', '', 20]],
    ['an answer without a voucher', 'X', {}, ['Koden findes ikke', '', 20]],
  ])('takes %s', async (_what, code, answer, outcome) => {
    expect(await enter(code, answer)).toEqual(outcome);
  });
});

describe('the way on', () => {
  // Passed to open as tenant settings; the errorText is what the customer is told.
  const refusesFreeOrders = { disableZeroBasketOrders: { isDisabled: true, errorText: 'Køb også noget' } };

  it.each([
    ['is open for what costs something', choose('cola'), 1, null],
    ['is closed for gifts alone, where the shop wants it so', choose('gift'), 0, 'Køb også noget'],
  ])('%s', async (_what, selection, step, message) => {
    const { store, press } = await open([selection], {}, refusesFreeOrders);
    await press('Næste');
    // The cola costs 20 and leads to step 1 without a message. The gift makes a total of 0, so the
    // customer stays on step 0 and gets the shop's text.
    expect([store.getters.getCurrentStep, store.getters.globalErrorMessage]).toEqual([step, message]);
  });
});
