/** A dish is chosen, put into the basket, and changed there. */
import { beforeEach, expect, it, vi } from 'vitest';
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { Order } from '@/domain/records/order';
import type { ProductSelectionData } from '@/domain/records/selection';
import { goTo } from '@/platform/navigation';
import { i18n } from '@/services/i18n';
import { choose, openStore, startupData } from '@/store/testStore';
import { readTexts } from '../../../../../server/texts';
import { settled, showScreen } from '../../shared/pages/testScreen';
import { selectionReceipt } from '../ShoppingCart/selectionReceipt';
import ProductDetailsWrapper from './ProductDetailsWrapper.vue';

// Runs the page of a dish against a store with a small menu and reads the outcome from the basket
// and the text on screen. The tests go through `openDish`, which fills the basket or opens an
// order for editing, then shows the page and hands back helpers to press, tick and read. Changes
// travel through the page's own controls, so a line already in the basket follows them without a
// further press. The tenant is set in a hoisted block because imports are evaluated before
// ordinary statements.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 3, CHANNEL_ALIAS: 'browser' }));

/**
 * `more` is spread last, so it overrides any default. The name doubles as the name in the address,
 * which lets two dishes share one address.
 */
const dish = (id: string, name: string, more: Partial<ProductRecord> = {}): ProductRecord => ({
  ...{ id, name, seoOptimizedName: name, price: 40, unit: 'kuvert', isActive: true },
  ...{ canBeInRootOfProductSelection: true, departmentId: 1 },
  ...more,
});
/**
 * Without `minQuantity` the group is optional; with it, at most one can be chosen. Every group
 * offers the same three products, so a test has to say by place which group it means.
 */
const group = (id: string, minQuantity?: number): ProductGroupRecord => ({
  ...{ id, name: id, appearance: 'radiobuttons', products: ['fisk', 'kød', 'and'].map((id_ref) => ({ id_ref })) },
  options: minQuantity === undefined ? {} : { minQuantity, maxQuantity: 1 },
});
/**
 * Option ids are the places in the list: "Uden løg" is 0 and "Ekstra sovs" is 1.
 */
const wishes = {
  ...{ id: 'wishes', name: 'Ønsker', appearance: 'checklist' },
  options: { options: ['Uden løg', 'Ekstra sovs'].map((name, id) => ({ id, name })), defaultSelectedArray: [] },
} as ProductConfiguration;

/**
 * `replaces` names the list that an older order answered. "Lakrids" has id 1 here.
 */
const icing = {
  ...{ id: 'icing by now', name: 'Glasur', appearance: 'radiobuttons' },
  options: { replaces: 'icing', options: ['Citron', 'Lakrids'].map((name, id) => ({ id, name })) },
} as ProductConfiguration;

/**
 * The new `options` replace those from `group` as a whole. That drops its `maxQuantity` of 1,
 * which would contradict a minimum of 5.
 */
const pieces: ProductGroupRecord = { ...group('Stykker', 5), appearance: 'amount', options: { minQuantity: 5 } };

/**
 * The order matters where names repeat: the inactive "gammel" stands before "vin", and "lille"
 * before "stort", so taking the first dish of a name would open the wrong one.
 */
const products = [
  dish('gammel', 'Vin 12%', { isActive: false }),
  dish('vin', 'Vin 12%', { minQuantity: 3 }),
  dish('bøf', 'Bøf', { configurations: [wishes] }),
  dish('kage', 'Kage', { configurations: [icing] }),
  dish('menu', 'Menu', { groups: [group('Forret', 1), group('Brød'), group('Hovedret', 1)] }),
  dish('smørrebrød', 'Smørrebrød', { groups: [pieces], options: { useProductsInGroup: true, noMainProduct: true } }),
  dish('lille', 'Fad'),
  dish('stort', 'Fad', { configurations: [wishes] }),
  dish('fisk', 'Fisk'),
  dish('kød', 'Kød'),
  dish('and', 'And', { isActive: false }),
];

/**
 * `basket` counts only when no `order` is given. By default one "fisk" lies there, so tests can
 * see that other lines are left alone.
 */
async function openDish(
  name: string,
  featureToggles: Record<string, boolean> = {},
  basket: ProductSelectionData = choose('fisk'),
  query = '',
  order?: Partial<Order>,
) {
  // Ids such as "bøf" are encoded in the request path, so the prepared answers need encoded keys
  // as well.
  const answers = Object.fromEntries(
    products.map(({ id }) => [`GET /api/product/earliest-pickup-date/${encodeURIComponent(id)}`, '2027-01-05T10:00Z']),
  );
  const data = startupData({ featureToggles, productCatalogData: { products, categories: [] } });
  const { store, sent } = await openStore(answers, data);
  i18n.setCatalog('da', readTexts('da'));
  // The basket or the order has to be in the store before the page is shown, because the page
  // looks for its line when it opens the dish.
  if (order) store.commit('ENABLE_ORDER_EDIT_MODE', { ...edit, order: order as Order });
  else await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', basket);
  const screen = await showScreen(ProductDetailsWrapper, store, {
    at: `/product/${encodeURIComponent(name)}${query}`,
    routes: { '/product/:productId': 'productDetails' },
  });
  // `place` counts the labels that contain the text, from 0 down the page. For "Menu", "Fisk" at 0
  // belongs to "Forret" and at 2 to "Hovedret".
  const tick = async (text: string, place = 0) => {
    const labels = [...document.querySelectorAll('label')].filter(({ textContent }) => textContent.includes(text));
    labels[place]!.querySelector('input')!.click();
    await settled();
  };
  const basketNow = () => store.getters.selections.map(({ productId, quantity }) => `${quantity} ${productId}`);
  return { ...screen, store, sent, tick, basketNow, text: () => document.body.textContent };
}

/**
 * Declared below `openDish`, which reads it only when a test runs, after the whole module has been
 * evaluated.
 */
const edit = { shop: { id: '1', name: 'Odense', address: '' }, editType: 'stepCheckoutInit', checkoutStep: 0 };

// The helpers search the whole document, so markup left by one test would be found by the next.
beforeEach(() => {
  vi.stubGlobal('scrollTo', () => undefined);
  Element.prototype.scrollIntoView = () => undefined;
  localStorage.clear();
  document.body.innerHTML = '';
});

it('is sold from its minimum on, and below it only its own line leaves the basket', async () => {
  const { press, basketNow, text } = await openDish('Vin 12%', {}, choose('vin', 6));
  await press('En mere');
  await press('Læg i kurv');
  // The minimum is 3, so the first press gives 3 and not 1. The 6 that lay there stay a line of
  // their own.
  expect(basketNow()).toEqual(['6 vin', '3 vin']);
  document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  await settled();

  // The dish now lies in the basket, so this press changes its line directly.
  await press('En mere');
  expect(basketNow()).toEqual(['6 vin', '4 vin']);
  // From 4 the first press gives 3. The second would give 2, which isn't sold, and since it was
  // pressed and not typed, the line goes.
  await press('En færre');
  await press('En færre');
  expect([basketNow(), text().includes('Mindste antal kuverter er 3')]).toEqual([['6 vin'], true]);
});

it('tells the kitchen what was ticked, and asks the next customer anew', async () => {
  const { press, tick, store, text } = await openDish('Bøf');
  await tick('Uden løg');
  await press('En mere');
  expect(text()).toContain('1 kuverter: 40,-');
  await press('Læg i kurv');
  const bøf = store.getters.selections.find(({ productId }) => productId === 'bøf')!;
  const [line] = selectionReceipt(store.getters, bøf);
  const told = (line!.description || []).map((item) => item.text);
  expect([told.includes('Uden løg'), told.includes('Ekstra sovs')]).toEqual([true, false]);

  await press('Bestil mere');
  // A new selection must not inherit the ticks of the dish just ordered.
  expect(document.querySelectorAll(':checked').length).toBe(0);
  await press('Læg i kurv');
  expect(text()).toContain('Du mangler at vælge antal');
});

// Both dishes are called "Fad", so only the id of the line tells them apart. "Uden løg" shows for
// "stort" alone, which proves that the right one was opened.
it.each(['lille', 'stort'])('changes the line of the basket that was meant, also an old one: %s', async (id) => {
  const line = { ...choose(id, 2), productSelectionId: 'line' };
  const { press, basketNow, text } = await openDish('Fad', {}, line, '?productSelectionId=line');
  await press('En mere');
  expect([basketNow(), text().includes('Uden løg')]).toEqual([[`3 ${id}`], id === 'stort']);
});

it('opens one choice after the other', async () => {
  const { press, tick, basketNow } = await openDish('Menu', { stepByStepSubproductSelection: true });
  const locked = () =>
    [...document.querySelectorAll('.disabled-check h2')].map(({ firstChild }) => firstChild!.textContent!.trim());
  expect(locked()).toEqual(['Brød', 'Hovedret']);
  await tick('Fisk', 0);
  // Groups that need an answer open first. "Brød" is optional and stays locked until "Hovedret" is
  // answered, though it stands before it on the page.
  expect(locked()).toEqual(['Brød']);
  await tick('Kød', 2);
  expect(locked()).toEqual([]);
  await press('En mere');
  await press('Læg i kurv');
  expect(basketNow()).toContain('1 menu');
});

it('asks again on the next day when the dish can be had', async () => {
  const { sent, store } = await openDish('Bøf');
  const asked = () => sent.filter(({ line }) => line.includes('earliest-pickup-date')).length;
  // The first question is asked as the page opens; a change of the current day asks the second.
  expect(asked()).toBe(1);
  store.commit('SET_CURRENT_DAY', '2030-01-01');
  await settled();
  expect(asked()).toBe(2);
});

it('leads to what a dish still lacks, and names it', async () => {
  const { press, tick, basketNow, text } = await openDish('Menu');
  await press('En mere');
  await press('Læg i kurv');
  expect([text().includes('Forret: Vælg 1 stk.'), document.activeElement?.closest('section')?.id]).toEqual([
    true,
    'Forret',
  ]);
  await tick('Fisk', 0);
  await press('Læg i kurv');
  // "Brød" has no minimum and is passed over. The refused dish leaves the basket as it was.
  expect([text().includes('Hovedret: Vælg 1 stk.'), basketNow()]).toEqual([true, ['1 fisk']]);
});

it('leaves in an order what was ordered with a dish, whatever the menu has become', async () => {
  // "and" is no longer active, and "Hovedret" has no answer, though the menu demands one today.
  const before = [
    choose('menu', 3, { productSelectionId: 'line', groups: [{ groupId: 'Forret', selectedProducts: ['and'] }] }),
    choose('fisk'),
  ];
  const order = {
    extId: 'order',
    shopId: '1',
    productSelections: before,
    orderLines: [],
    customerDetails: {},
    orderOptions: {},
  };
  const { press, tick, store } = await openDish('Menu', {}, undefined, '?productSelectionId=line', order);
  const chosen = () => [...document.querySelectorAll(':checked')].map((one) => one.closest('label')!.textContent);
  // Merely opening the dish must not write to the order, or it would read as changed.
  expect([chosen().join(), store.getters.editOrderGetIsOrderChanged]).toEqual([expect.stringMatching(/^And/), false]);

  // The main course is asked since then. Nobody has to answer.
  await press('En mere');
  const groupsNow = () => store.getters.selections[0]!.groups!.map((one) => [one.groupId, ...one.selectedProducts]);
  // The quantity goes from 3 to 4. The unanswered "Hovedret" is kept out of the order, and the
  // other line stays in place.
  expect([groupsNow(), store.getters.selections.map(({ quantity }) => quantity)]).toEqual([
    [['Forret', 'and']],
    [4, 1],
  ]);
  await tick('Kød', 0);
  await tick('Fisk', 2);
  // Once staff answer "Hovedret" it goes into the order, while the untouched "Brød" still stays
  // out.
  expect(groupsNow()).toEqual([
    ['Forret', 'kød'],
    ['Hovedret', 'fisk'],
  ]);
});

it('makes a cake with one answer, also where another list asks by now', async () => {
  const ordered = { configurationId: 'icing', selectedValue: 0 };
  const cake = choose('kage', 1, { productSelectionId: 'line', configurations: [ordered] });
  // The menu no longer knows "Lyserød", so its name is supplied by the line of the order.
  const answer = { type: 'Config', name: 'Glasur: Lyserød', selectedOption: { id: 0, name: 'Lyserød' }, subLines: [] };
  const line = { type: 'Product', productId: 'kage', rootProductId: 'kage', name: 'Kage', quantity: 1, price: 40 };
  const order = {
    ...{ extId: 'order', shopId: '1', productSelections: [cake], customerDetails: {} },
    orderLines: [{ ...line, subLines: [answer] }] as unknown as Order['orderLines'],
  };
  const { tick, store } = await openDish('Kage', {}, undefined, '?productSelectionId=line', order);
  // Lists without an answer may stand in the selection, too; only answered ones count here.
  const answers = () =>
    store.getters.selections[0]!.configurations!.filter(({ selectedValue }) => selectedValue !== undefined);
  await tick('Lakrids');
  // The new answer takes the place of the old one, and ticking the old one does the reverse: a
  // cake never has two.
  expect(answers()).toEqual([{ configurationId: 'icing by now', selectedValue: 1 }]);
  await tick('Lyserød');
  expect(answers()).toEqual([ordered]);
});

it.each([
  ['ordered', '?productSelectionId=line'],
  ['added', ''],
])('lets staff sell as few pieces as they like of a dish that is %s', async (_what, query) => {
  const selectedProducts = [{ productId: 'fisk', quantity: 5 }];
  // The dish has no quantity of its own; its pieces are counted instead.
  const line = choose('smørrebrød', 0, {
    ...{ productSelectionId: 'line', quantity: undefined },
    groups: [{ groupId: 'Stykker', selectedProducts }],
  });
  const order = { extId: 'order', shopId: '1', productSelections: [line], orderLines: [], customerDetails: {} };
  const { press, store, text } = await openDish('Smørrebrød', {}, undefined, query, order);
  await press(query ? 'En færre' : 'En mere');
  expect(text()).not.toMatch(/vælg minimum/i);
  await press(query ? 'Opdater kurv' : 'Læg i kurv');
  const chosen = store.getters.selections.flatMap(({ groups }) => groups!.flatMap((one) => one.selectedProducts));
  // Both 4 pieces and 1 piece are below the customers' minimum of 5, yet staff may sell them.
  expect(chosen).toMatchObject(query ? [{ quantity: 4 }] : [{ quantity: 5 }, { quantity: 1 }]);
});

it('leaves a dish as it was ordered where a change of it can’t be, however it came there', async () => {
  // Places stand for products: `pieces(3, 3)` is three "fisk" and three "kød".
  const pieces = (...quantities: number[]) =>
    quantities.map((quantity, place) => ({ productId: ['fisk', 'kød'][place]!, quantity }));
  const line = choose('smørrebrød', 0, {
    ...{ productSelectionId: 'line', quantity: undefined },
    groups: [{ groupId: 'Stykker', selectedProducts: pieces(3, 3) }],
  });
  const { press, store } = await openDish('Smørrebrød', {}, line, '?productSelectionId=line');
  const piecesNow = () => store.getters.selections.map(({ groups }) => groups![0]!.selectedProducts);
  await press('En færre');
  expect(piecesNow()).toEqual([pieces(2, 3)]);
  await press('En færre');
  // 1 and 3 make 4, below the minimum of 5. The basket returns to the line as it was on opening,
  // not to the last valid 2 and 3.
  expect(piecesNow()).toEqual([pieces(3, 3)]);
  await press('En mere');
  // The page itself still held 1 and 3, so one more gives 2 and 3, which can be sold again.
  expect(piecesNow()).toEqual([pieces(2, 3)]);
});

it('follows whoever takes all pieces off a dish and chooses others', async () => {
  // `forceNewInCart` keeps the two lines of the same dish apart.
  const piecesOf = (id: string, quantity: number): ProductSelectionData =>
    choose('smørrebrød', 0, {
      ...{ productSelectionId: id, quantity: undefined, forceNewInCart: true },
      groups: [{ groupId: 'Stykker', selectedProducts: [{ productId: 'fisk', quantity }] }],
    });
  const { press, store } = await openDish('Smørrebrød', {}, piecesOf('line', 5), '?productSelectionId=line');
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', piecesOf('other', 9));
  const piecesNow = () =>
    store.getters.selections.map(({ groups }) => (groups![0]!.selectedProducts[0] as { quantity: number }).quantity);
  const pressOften = async (name: string, presses: number) => {
    for (let times = 0; times < presses; times += 1) await press(name);
    // A changed line is taken out and added again, so its place may shift; sorting leaves only the
    // quantities to compare.
    return piecesNow().sort();
  };
  expect(await pressOften('En færre', 5)).toEqual([9]);
  // One piece can't be sold alone, so the line comes back with its original 5. Five more presses
  // make 6.
  expect(await pressOften('En mere', 1)).toEqual([5, 9]);
  expect(await pressOften('En mere', 5)).toEqual([6, 9]);
});

it('asks whoever has typed fewer than are sold, and takes a dish off for whoever wants none', async () => {
  const line = { ...choose('vin', 6), productSelectionId: 'line' };
  const { page, basketNow, press, text } = await openDish('Vin 12%', {}, line, '?productSelectionId=line');
  const type = (quantity: string) => page.get('.quantity-field').setValue(quantity);
  await type('2');
  // Not awaited: the question holds up the navigation until it is answered.
  void goTo('/checkout');
  await settled();
  // A typed 2 is taken as a wish for some, unlike a press, so the 6 stay in the basket and leaving
  // is questioned.
  expect([text().includes('Din ændring er ikke gemt'), basketNow()]).toEqual([true, ['6 vin']]);
  await press('Ret valgene');
  await type('4');
  expect(basketNow()).toEqual(['4 vin']);
  // A typed 0 is no shortfall but a removal.
  await type('0');
  expect(basketNow()).toEqual([]);
});

it('takes no telephone number for a quantity', async () => {
  const { page, press, basketNow } = await openDish('Bøf');
  await page.get('.quantity-field').setValue('12345678');
  await press('Læg i kurv');
  // Typed numbers are capped at the largest quantity, so 12345678 becomes 999.
  expect(basketNow()).toContain('999 bøf');
});

it('tells search engines the way to the dish, as text alone', async () => {
  const { page } = await openDish('Bøf');
  const { innerHTML } = page.get('script[type="application/ld+json"]').element;
  // The catalogue has no categories, so the dish comes second. The empty object accepts whatever
  // the first step holds.
  expect(JSON.parse(innerHTML)).toMatchObject({ itemListElement: [{}, { name: 'Bøf' }] });
});
