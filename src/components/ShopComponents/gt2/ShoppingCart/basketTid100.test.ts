/*
 * Mounts the basket step for tenant 100 over a store with fixed products and price rules, then
 * clicks, types and reads the lines, totals and requests that follow. Each test goes through open,
 * which fills the store before the screen is mounted and hands back readers of the current page
 * and basket. Local storage carries the partner's code between the tests and the window functions
 * that read and remove it.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import type { ProductRecord } from '@/domain/records/catalog';
import type { PriceRule } from '@/domain/records/rules';
import type { ProductSelectionData } from '@/domain/records/selection';
import { refused } from '@/services/fakeServer';
import { choose, openStore, shopRecord, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import BasketStep from './_steps/ShoppingCartStepCheckoutInit-gt2.vue';
// These load on demand; loaded ahead, a busy machine keeps no test waiting.
import '../../shared/payment/startPayment';
import './BenefitExpiredDialog.vue';

/**
 * Set before the imports run, for modules that read these globals while loading. Object.assign
 * returns window itself, so a test can still change it later through browser.
 */
const browser = vi.hoisted(() =>
  Object.assign(window, {
    TENANT_ID: 100,
    CHANNEL_ALIAS: 'mobileBrowser',
    // Both functions work on the otp entry of local storage: a test grants the benefit by writing
    // the entry, and sees it withdrawn when the entry is undefined.
    getDevazuZezuOtpNow: () => localStorage.getItem('otp'),
    removeDevazuzezuOtp: () => localStorage.removeItem('otp'),
  }),
);

beforeEach(() => {
  localStorage.clear();
  // This one lives on window, where localStorage.clear() doesn't reach it, so a time set by one
  // test would carry over to the next.
  browser.DEVAZUZEZU_OTP_SAVE_TIME = null;
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});

const product = (id: string, price: number, fields: Partial<ProductRecord> = {}): ProductRecord => ({
  id,
  tenantId: 100,
  name: id,
  price,
  unit: 'stk.',
  isActive: true,
  ...fields,
});
/**
 * Both options are on by default, so a selection of [1] differs from the default and can be
 * recognised when it is copied.
 */
const filling = {
  id: 'filling',
  name: 'Fyld',
  appearance: 'checklist',
  options: { options: [{ name: 'Ost' }, { name: 'Løg' }], defaultSelectedArray: [0, 1] },
};
const products = [product('burger', 65), product('cola', 20), product('wrap', 50, { configurations: [filling] })];

/**
 * The date pattern has a wildcard in each place, so that no expected price depends on the day the
 * tests run.
 */
const priceRule = (id: number, discountType: PriceRule['discountType'], fields: Partial<PriceRule>): PriceRule => ({
  id,
  tenantId: 100,
  orderingDatePattern: ['*-*-*'],
  discountType,
  discountValue: null,
  productSpecific: true,
  ...fields,
});
/**
 * Two burgers cost 99 instead of 130, and a third stays at 65. A cola falls from 20 to 15 once v1
 * is redeemed. The half price counts on no more than 30, so it takes off 15: four colas go from 80
 * to 65, not to 40.
 */
const priceRules = [
  priceRule(1, 'familyDiscount', {
    productPattern: ['burger'],
    options: { label: 'two', applyQuantity: 2, newCombinedPrice: 99, priority: 1 },
  }),
  priceRule(2, 'simpleDiscountFixedAmount', { discountValue: 5, productPattern: ['cola'], voucherPattern: ['v1'] }),
  priceRule(3, 'globalDiscountWithMax', {
    productSpecific: false,
    options: { label: 'VorlenPlusBasic', discountPct: 0.5, discountMax: 30, priority: 10 },
  }),
];

/**
 * Shop, basket, tags and sign-in are in the store before the screen is mounted, because the step
 * acts on them as it opens, for instance by asking for the partner's order without a click.
 */
async function open(basket: ProductSelectionData[], { answers = {}, tags = [] as string[], isSignedIn = false } = {}) {
  const data = startupData({
    priceRules,
    productCatalogData: { products, categories: [] },
    featureToggles: { voucherEnabled: true, enableSubscription: true },
  });
  const { store, sent } = await openStore(answers, data);
  store.commit('SET_GLOBAL_SELECTED_SHOP', shopRecord('1', { tenantId: 100 }));
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', basket);
  store.commit('SET_CART_ORDER_TAGS', tags);
  // Shaped like a JWT: three parts with dots between them, of which the middle one is Base64 JSON
  // that names the subject.
  if (isSignedIn) store.commit('SET_USER_IDP_TOKEN', `a.${btoa('{"sub":"anna"}')}.c`);
  const screen = await showScreen(BasketStep, store, { props: { decreaseStep: () => undefined } });
  // The readers are functions, since page and basket change with each click. Folding the
  // whitespace, non-breaking spaces too, lets one pattern match however the template breaks its
  // lines.
  const lines = () => screen.page.findAll('.basket-line').map((line) => line.text().replace(/\s+/g, ' '));
  const inBasket = () => store.getters.cartProducts.map(({ productId, quantity }) => `${quantity} ${productId}`);
  const next = () => screen.page.get('.sticky-price-footer button').attributes();
  // Compares the end of the request line, so "orders" finds "POST /api/orders".
  const requests = (path: string) => sent.filter(({ line }) => line.endsWith(path));
  return { store, requests, lines, inBasket, next, ...screen };
}

describe('a deal', () => {
  const threeBurgers = [choose('burger', 3)];

  it('shows what it joins, and the unit that is left over beside it', async () => {
    const { lines } = await open(threeBurgers);
    expect(lines()).toEqual([
      expect.stringMatching(/^Tilbud 2 for 99,- ?99,00 ?burger ?burger ?Fjern$/),
      expect.stringMatching(/^burger ?65,00 ?Fjern ?1$/),
    ]);
  });

  it.each([
    ['Fjern burger & burger', '1 burger'],
    ['Fjern burger', '2 burger'],
  ])('"%s" takes away the units of its own line alone', async (button, left) => {
    // The label names the units on the line, two burgers for the deal and one for the unit left
    // over. Of three burgers, one or two remain.
    const { page, inBasket } = await open(threeBurgers);
    await page.get(`[aria-label="${button}"]`).trigger('click');
    expect(inBasket()).toEqual([left]);
  });
});

describe('the quantity of a line', () => {
  // An id of its own and forceNewInCart keep two wraps apart as separate lines, which the tests
  // below count on.
  const wrap = (id: string, quantity: number, selectedValue: number[]) =>
    choose('wrap', quantity, {
      productSelectionId: id,
      forceNewInCart: true,
      configurations: [{ configurationId: 'filling', selectedValue }],
    });
  // Lines are counted from 0 in the order of the page. The line's own .add is clicked before plus
  // or minus is pressed, so that the press concerns that line.
  const change = async (line: number, button: string, basket: ProductSelectionData[]) => {
    const opened = await open(basket);
    await opened.page.findAll('.basket-line')[line]!.get('.add').trigger('click');
    await opened.press(button);
    return opened;
  };

  it('follows plus and minus', async () => {
    const { inBasket, press } = await change(0, 'En mere', [choose('cola', 1)]);
    expect(inBasket()).toEqual(['2 cola']);
    // From 2 to 1, then to 0, where the line leaves the basket rather than stay with a quantity of
    // 0.
    await press('En færre');
    await press('En færre');
    expect(inBasket()).toEqual([]);
  });

  it('makes one more of a configured product a line of its own, with the same choices', async () => {
    const { store, inBasket } = await change(1, 'En mere', [wrap('a', 1, [0, 1]), wrap('b', 1, [1])]);
    expect(inBasket()).toEqual(['1 wrap', '1 wrap', '1 wrap']);
    // The added wrap comes third and has [1], as the line that was clicked; a copy of the first
    // wrap would have [0, 1].
    expect(store.getters.cartProducts[2]!.configurations![0]!.selectedValue).toEqual([1]);
  });

  it('never adds with a minus', async () => {
    // Minus lowers 3 to 2 within the line, where plus on the same product would have split off a
    // new one.
    const { inBasket } = await change(1, 'En færre', [wrap('a', 1, [0, 1]), wrap('b', 3, [1])]);
    expect(inBasket()).toEqual(['1 wrap', '2 wrap']);
  });
});

describe('a voucher', () => {
  // The notice depends on the server's answer, so the promises are flushed before it is read.
  async function redeem(answer: unknown) {
    const opened = await open([choose('cola', 1)], { answers: { 'GET /api/vouchers-verify': answer } });
    await opened.page.get('input').setValue('SUMMER');
    await opened.page.get('form').trigger('submit');
    await flushPromises();
    return { message: opened.page.find('.notice').text(), ...opened };
  }

  it('lowers the price of its products, and tells from what', async () => {
    const { message, lines, requests, page } = await redeem({
      voucherId: 'v1',
      tags: ['(Voucher, SUMMER, v1, Sommer)'],
    });
    expect(message).toBe('Voucher is active!');
    // The old price stays beside the new one, 20 and 15, and the name Sommer comes from the last
    // part of the voucher's tag.
    expect(lines()[0]).toMatch(/^cola ?20,00 ?15,00 ?Sommer/);
    expect(requests('vouchers-verify')[0]!.query).toMatchObject({ voucherCode: 'SUMMER', shopId: '1' });
    expect(page.get('input').element.value).toBe('');
  });

  it('is asked for where none was typed', async () => {
    const { page, requests } = await open([choose('cola', 1)]);
    await page.get('form').trigger('submit');
    // The empty array shows that nothing was sent; the focus goes to the input instead.
    expect([document.activeElement, requests('vouchers-verify')]).toEqual([page.get('input').element, []]);
  });

  // A successful answer isn't enough: a body without a voucherId is refused as well. In each case
  // the cola still costs 20.
  it.each([
    ['the reason', () => refused(400, { message: 'expired-voucher' }), 'Koden er udløbet.'],
    ['a failure', () => refused(500), 'Koden kan ikke bruges lige nu. Prøv igen om lidt.'],
    ['an answer without a voucher', {}, 'voucher-not-exist'],
  ])('that is refused changes nothing: %s', async (_what, answer, told) => {
    const { message, store } = await redeem(answer);
    expect([message, store.getters.vouchersRedeemed, store.getters.totalPrice]).toEqual([told, [], 20]);
  });
});

it("takes a signed-in member's discount off the whole, and says where it ends", async () => {
  const subscriptionDetails = { status: 1, statusText: 'active', subscriptionPlanName: 'VorlenPLUS Basic' };
  const { lines, page, requests } = await open([choose('cola', 4)], {
    isSignedIn: true,
    answers: {
      'GET /api/subscriptions/exists': { userIsSubscriptionCustomer: true },
      'GET /api/subscriptions/details': { email: 'anna@example.com', subscriptionDetails },
      'GET /api/target-groups': [],
    },
  });
  // The marketing cards are chosen anew, last of all.
  await vi.waitFor(() => expect(requests('target-groups')).toHaveLength(1), 5000);
  await flushPromises();
  // The discount is a line of its own after the colas, whose own price it leaves alone; the sums
  // below then show 80 - 15 = 65.
  expect(lines().at(-1)).toMatch(/^VorlenPLUS Basic ?-15,00 ?Din rabat gælder/);
  expect(page.get('.sums').text()).toMatch(/Rabat ?15,-.*Subtotal ?65,00/);
});

describe('the benefit of a partner', () => {
  // A time in milliseconds, kept as a string; an hour has 3,600,000 of them.
  const hoursAgo = (hours: number) => `${Date.now() - hours * 3_600_000}`;
  const benefit = ['(Membership, Basic)', '(FirstMeal, false)'];
  const order = { extId: 'o1', orderNumber: '7', orderTags: benefit, payment: { paymentType: 'zeroPayment' } };

  it('comes with an order in preparation, which the customer waits for', async () => {
    localStorage['otp'] = 'code';
    // The request stays open until the test calls answer, so the button can be seen disabled while
    // the order is pending and enabled once it has come.
    let answer: (sent: object) => void = () => undefined;
    const pricing = new Promise((resolve) => (answer = resolve));
    const answers = { 'POST /api/orders': () => pricing };
    const { requests, next, store } = await open([choose('cola', 4)], { answers });
    await vi.waitFor(() => expect(requests('orders')).toHaveLength(1), 5000);
    expect(requests('orders')[0]!.body).toMatchObject({ inPreparation: true, devazuzezuOtp: 'code' });
    expect(next()).toHaveProperty('disabled');
    answer(order);
    await vi.waitFor(() => expect(next()).not.toHaveProperty('disabled'));
    expect(store.getters.totalPrice).toBe(65);
  });

  it('that fails leaves the way on open', async () => {
    localStorage['otp'] = 'code';
    const reported = vi.fn((event: PromiseRejectionEvent | Error) => event);
    // The refusal surfaces as an unhandled rejection. Waiting for it makes sure that the request
    // has failed by the time the button is read.
    process.once('unhandledRejection', reported);
    const { next } = await open([choose('cola', 4)], { answers: { 'POST /api/orders': () => refused(500) } });
    await vi.waitFor(() => expect(reported).toHaveBeenCalled());
    expect(next()).not.toHaveProperty('disabled');
  });

  it('is over after 20 hours: on without it, at the full price', async () => {
    localStorage['otp'] = 'code';
    // The limit itself: at exactly 20 hours the benefit already counts as over.
    browser.DEVAZUZEZU_OTP_SAVE_TIME = hoursAgo(20);
    const { press, store } = await open([choose('cola', 4)], { tags: benefit });
    await press('Fortryd');
    expect([store.getters.totalPrice, localStorage['otp']]).toEqual([80, undefined]);
  });

  it('is over after 20 hours: home, where the partner left no address', async () => {
    localStorage['otp'] = 'code';
    browser.DEVAZUZEZU_OTP_SAVE_TIME = hoursAgo(21);
    const { press, address, router } = await open([choose('cola', 4)]);
    // The customer is moved away from home first, so that ending at "/" shows that the button led
    // there.
    await router.push('/checkout');
    await press('Ja, afbryd');
    expect([address(), localStorage['otp']]).toEqual(['/', undefined]);
  });
});
