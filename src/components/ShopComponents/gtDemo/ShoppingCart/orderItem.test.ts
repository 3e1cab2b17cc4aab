/*
 * Renders single basket lines and compares their paragraphs, in order, with the expected texts.
 * Menus and plain dishes, one or two of each, share the same extras, so that the cases differ only
 * in how the price and size are worded.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { defineComponent, h } from 'vue';
import { formatPrice } from '@/domain/money/formatPrice';
import { openStore, startupData } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import type { BasketEntry } from '../../shared/basket/useBasketLines';
import OrderItem from './OrderItem-gtDemo.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 1, CHANNEL_ALIAS: 'browser' }));
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

const info = { type: 'Info', text: 'á 133,00' };
/**
 * The extra of 12 is what lifts the price of one from 133 to 145.
 */
const dip = { type: 'Product', text: '2 x Dip (+12,00)', indent: 1 };
const shownDip = '2 x Dip (+12,-)';

// Two pieces cost 2 x 145 = 290, and only then is the single price added with "á". Menus carry a
// `totalPrice` of 0, so the sum shown must come from `totalPriceAccum`. The info text "á 133,00"
// appears nowhere, as it would name a second price for one.
it.each([
  ['two menus', { quantity: 2, price: 133, totalPrice: 0, menuSize: 'Large' }, ['290,-', 'Large á 145,-', shownDip]],
  ['one menu', { quantity: 1, price: 133, totalPrice: 0, menuSize: 'Large' }, ['145,-', 'Large', shownDip]],
  ['two dishes', { quantity: 2, price: 133, totalPrice: 266, menuSize: '' }, ['290,-', 'á 145,-', shownDip]],
  ['one dish', { quantity: 1, price: 133, totalPrice: 133, menuSize: '' }, ['145,-', shownDip]],
])('names one price for one of %s', async (_what, line, texts) => {
  const { store } = await openStore({}, startupData());
  const totalPriceAccum = 145 * line.quantity;
  const receiptLine = { ...line, name: 'Dish', description: [info, dip] };
  // Holds just the fields this test supplies, hence the cast by way of unknown.
  const entry = {
    key: 'dish',
    orderLine: { totalPriceAccum, subLines: [] },
    receiptLine: { ...receiptLine, totalPriceAccum },
    product: store.getters.productCatalog!.products[0],
  } as unknown as BasketEntry;
  const { page } = await showScreen(
    defineComponent(() => () => h(OrderItem, { entry, formatPrice, categories: [] })),
    store,
  );
  expect(page.findAll('p').map((paragraph) => paragraph.text())).toEqual(texts);
});
