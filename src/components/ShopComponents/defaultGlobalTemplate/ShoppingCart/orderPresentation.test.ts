/*
 * Mounts the presentation of a basket line against a real store and compares its text with prices
 * worked out by hand. The catalog and the price rules come in with the startup data, and the
 * component reads them through the store while the selection is passed as a prop. In edit mode the
 * flow also runs the other way: what is typed into the quantity field changes the selection in the
 * store, which the tests read back after each entry.
 */
import { flushPromises, mount } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { group, product } from '@/domain/catalog/testCatalog';
import { formatPrice } from '@/domain/money/formatPrice';
import type { Order } from '@/domain/records/order';
import type { PriceRule } from '@/domain/records/rules';
import { i18n } from '@/services/i18n';
import { choose, openStore, startupData } from '@/store/testStore';
import OrderPresentation from './OrderPresentation.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 3 }));
beforeEach(() => localStorage.clear());

/**
 * The group asks for one or two kinds of meat. `chosen` takes one, which meets the minimum.
 */
const buffet = product('Buffet', 189, {
  unit: 'kuvert',
  groups: [group('Kød', ['Flæskesteg', 'Oksemørbrad'], { minQuantity: 1, maxQuantity: 2 })],
});
const products = [
  buffet,
  product('Flæskesteg', 0),
  product('Oksemørbrad', 12.5, { unit: 'kuvert', priceStructure: { priceInGroup: 12.5 } }),
];
const chosen = choose('Buffet', 20, {
  groups: [{ groupId: 'Kød', selectedProducts: [{ productId: 'Oksemørbrad', quantity: 1 }] }],
});

const texts = { globalSharedComponents: { shop: { orderPresentation: { a: 'à', pr: 'pr.', emptyOrder: 'Tom' } } } };

it('tells what a dish for twenty people costs, and what each choice adds to it', async () => {
  const { store } = await openStore(
    { 'GET /api/localization/da': texts },
    startupData({ productCatalogData: { products, categories: [] } }),
  );
  const show = (props: object) =>
    mount(OrderPresentation, { props: { formatPrice, ...props }, global: { plugins: [store, i18n] } })
      .text()
      .replace(/\s+/g, ' ');
  // Twenty covers at 189 make 3780. The beef adds its group price of 12.50 once, because its own
  // quantity is 1 and is not multiplied by the twenty, so the total is 3792.50.
  expect(show({ productSelection: chosen, includeSubtotal: true })).toBe(
    '20 x Buffet3780,-à 189,- pr. kuvert1 x Kød - Oksemørbrad12,50à 12,50 pr. kuvert I alt 3792,50',
  );
  // The deposit needs no selection, as it belongs to the order. With neither of the two, the text
  // for an empty order appears.
  expect(show({ heatBox: true })).toContain('1 x Depositum for termokasser200,-');
  expect(show({})).toBe('Tom');
});

it('takes a large number digit by digit, and asks about the dish only below its minimum', async () => {
  const wine = product('Vin', 90, { unit: 'kuvert', minQuantity: 5 });
  const { store } = await openStore({}, startupData({ productCatalogData: { products: [wine], categories: [] } }));
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', choose('Vin', 5));
  // The selection is taken from the store, because that is the entry which the field changes and
  // `quantity` reads.
  const [productSelection] = store.getters.selections;
  const page = mount(OrderPresentation, {
    props: { productSelection, formatPrice, editMode: true },
    global: { plugins: [store, i18n] },
    attachTo: document.body,
  });
  const field = page.get('input');
  const isAsked = () => document.body.textContent.includes('Vil du fjerne dette produkt?');
  const quantity = () => store.getters.selections[0]?.quantity;

  // A 1 may be the first digit of 12. Though below the minimum of 5, it neither changes the
  // quantity nor raises the question while the field has the focus.
  await field.setValue('1');
  expect([quantity(), isAsked()]).toEqual([5, false]);
  await field.setValue('12');
  expect([quantity(), isAsked()]).toEqual([12, false]);
  // An empty field is no answer: on leaving it the last valid quantity, 12, comes back.
  await field.setValue('');
  await field.trigger('blur');
  expect([quantity(), field.element.value]).toEqual([12, '12']);

  const answer = async (text: string) => {
    [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === text)!.click();
    await flushPromises();
  };
  // On leaving the field, 4 is below 5 and the question comes, but the store keeps 12 until it is
  // answered. "Nej" also puts 12 back into the field.
  await field.setValue('4');
  await field.trigger('blur');
  expect([quantity(), isAsked()]).toEqual([12, true]);
  await answer('Nej');
  expect([quantity(), isAsked(), field.element.value]).toEqual([12, false, '12']);
  await field.setValue('0');
  await field.trigger('blur');
  await answer('Ja');
  expect(quantity()).toBeUndefined();
  // The page hangs in `document.body`, where `isAsked` and `answer` search, so it has to be taken
  // out again.
  page.unmount();
});

it('tells staff what a code takes off a dish of the order that they change', async () => {
  const cake = product('Kage', 100, { unit: 'stk.' });
  // The rule applies to single dishes and matches the cake by its name. `fest` adds the code that
  // must be redeemed for it.
  const rule = { id: 1, productSpecific: true, productPattern: ['Kage'], orderingDatePattern: ['*-*-*'], options: {} };
  const fest = { ...rule, discountType: 'percentDiscount', discountValue: 15, voucherPattern: ['fest'] };
  const data = startupData({
    productCatalogData: { products: [cake], categories: [] },
    priceRules: [fest as unknown as PriceRule],
  });
  const { store } = await openStore({}, data);
  const productSelection = choose('Kage', 2);
  const order = {
    ...{ extId: 'order', createdAt: '2027-01-13T12:00:00Z', customerDetails: {}, orderOptions: {} },
    ...{ productSelections: [productSelection], redeemedVouchers: ['fest'] },
  } as unknown as Order;
  const shop = { id: '1', name: 'Odense', address: '' };
  // Nobody enters the code here. It comes with the order, among its redeemed vouchers.
  store.commit('ENABLE_ORDER_EDIT_MODE', { order, shop, editType: 'stepCheckoutInit', checkoutStep: 0 });
  const page = mount(OrderPresentation, {
    props: { productSelection, formatPrice },
    global: { plugins: [store, i18n] },
  });
  // Two cakes cost 200, and 15 percent of that is 30, which leaves 170. The `s` flag lets the
  // pattern run across line breaks.
  expect([page.text(), store.getters.totalPrice]).toEqual([expect.stringMatching(/200,-.*Rabat\s*-30,-/s), 170]);
});
