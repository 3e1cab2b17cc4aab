/*
 * Checks the configuration wizard from two sides: the pure functions for steps and size texts get
 * plain values, and the rest runs in a mounted wizard with a store, routes and a basket. `open`
 * builds that world from the catalog below and hands back the wizard, the question about extras,
 * the store and readers for address and basket. A test then presses buttons, changes the unit or
 * renews the menu, and compares where the customer stands with what the basket has. Watchers carry
 * a change of menu or basket into the wizard, so promises have to be flushed before the outcome is
 * read.
 */
import { flushPromises } from '@vue/test-utils';
import { beforeEach, expect, it, vi } from 'vitest';
import { defineComponent, h, reactive, watch } from 'vue';
import { useRoute } from 'vue-router';
import { catalog, group, product } from '@/domain/catalog/testCatalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { Store } from '@/store/core';
import { choose, openStore, startupData } from '@/store/testStore';
import { chosenIds } from '../choices/chosen';
import { showScreen } from '../pages/testScreen';
import { createTileItems } from '../tiles/catalogItems';
import ConfigurationWizard from './ConfigurationWizard.vue';
import { sizeName, sizeSurcharge, surchargeOfSize } from './sizeTexts';
import { useConfigurationWizard } from './useConfigurationWizard';
import type { Wizard } from './useConfigurationWizard';
import type { WizardInput } from './useOpenedUnit';
import { NO_THANKS_PRODUCT, useUpsellQuestion } from './useUpsellQuestion';
import type { UpsellQuestion } from './useUpsellQuestion';
import { stepAfter, stepAfterSize, stepBefore, stepsOf } from './wizardSteps';

// `vi.hoisted` runs this before the imports, so modules that read these globals while they load
// find them.
vi.hoisted(() => Object.assign(window, { TENANT_ID: 100, CHANNEL_ALIAS: 'kiosk' }));
// The tests of a file share one window: what an earlier one has stored must not reach the next.
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

// Without choices the step for them is passed over, and with choices it is still passed over where
// the list lacks it. A size that comes last leads nowhere, even if other steps stand before it.
it.each([
  [['SIZE', 'GROUPS_CONFIGS', 'DRINKS'], true, 'GROUPS_CONFIGS'],
  [['SIZE', 'GROUPS_CONFIGS', 'DRINKS'], false, 'DRINKS'],
  [['SIZE', 'DRINKS'], true, 'DRINKS'],
  [['DRINKS', 'SIZE'], true, undefined],
])('of %j, a size leads to a step that follows (dish with choices: %s): %s', (configurationSteps, hasChoices, step) => {
  expect(stepAfterSize(stepsOf({ options: { configurationSteps } }), hasChoices)).toBe(step);
});

it('takes the steps of the category for an empty list, and asks for choices also where nobody has chosen steps', () => {
  // An empty list counts as no list. The category fills in for it, and without a category the
  // groups of the dish alone decide whether there is a step.
  const options = { configurationSteps: [] };
  expect(stepsOf({ options }, { configurationSteps: ['SIZE'] })).toEqual(['SIZE']);
  expect([stepsOf({ options }), stepsOf({ options, groups: [breads as never] })]).toEqual([[], ['GROUPS_CONFIGS']]);
});

it('knows the neighbours of a step, and the way from one that the list lacks', () => {
  // `UNKNOWN` drops out, so `EXTRAS` directly follows `SIZE`. From `DRINKS`, which the list lacks,
  // the way on starts at the first step, and there is no way back.
  const steps = stepsOf({ options: {} }, { configurationSteps: ['SIZE', 'UNKNOWN', 'EXTRAS'] });
  expect([stepAfter(steps, 'SIZE'), stepAfter(steps, 'EXTRAS'), stepAfter(steps, 'DRINKS')]).toEqual([
    'EXTRAS',
    undefined,
    'SIZE',
  ]);
  expect([stepBefore(steps, 'EXTRAS'), stepBefore(steps, 'SIZE'), stepBefore(steps, 'DRINKS')]).toEqual([
    'SIZE',
    undefined,
    undefined,
  ]);
});

/**
 * One bread is required and none is preset, so a burger can be begun without one and is then held
 * up on its step.
 */
const breads = { ...group('breads', ['rye', 'brioche'], { minQuantity: 1 }), appearance: 'radiobuttons' };
/**
 * `fries` is the extra that makes customers be asked, and `onions` one that is merely there. Both
 * `offers` and `others` therefore have something to show.
 */
const extras = {
  ...group('extras', ['onions']),
  products: [{ id_ref: 'fries', additionalDetails: { upsellProduct: true } }, { id_ref: 'onions' }],
};
/** Nobody can say no to something that is counted. */
const dips = { ...group('dips', []), products: extras.products, appearance: 'amount' };
/**
 * Ties a group to one size: it counts only while that option, by its index, is selected.
 */
const inSize = (optionIndex: number) => ({
  groupType: 'drinks',
  showIfConfigurationOptionSelected: { configurationId: 'size', optionIndex },
});
const sizes = { appearanceType: 'tile', defaultSelected: 0, options: [{ name: 'Mellem' }, { name: 'Stor' }] };
/**
 * The burger has two steps, and its `dips` stand last so that the search for the group to ask
 * about has to pass over them. The menu has a burger inside and a side of its own. The meal swaps
 * its group of drinks with the size: cola or water for index 0, large cola for index 1.
 */
const products = [
  product('fries', 15),
  product('onions', 5),
  product('rye', 0),
  product('brioche', 0),
  product('burger', 50, {
    groups: [breads, extras, dips],
    options: { configurationSteps: ['GROUPS_CONFIGS', 'EXTRAS'] },
  }),
  product('menu', 0, {
    departmentId: 2,
    groups: [
      { ...group('main', ['burger'], { defaultSelected: 'burger' }), appearance: 'single' },
      { ...group('side', ['fries', 'onions'], { minQuantity: 1 }), appearance: 'radiobuttons' },
    ],
    options: { configurationSteps: ['GROUPS_CONFIGS'] },
  }),
  ...['cola', 'water', 'large cola'].map((drink) => product(drink, 20)),
  product('meal', 0, {
    departmentId: 2,
    configurations: [{ id: 'size', name: 'size', appearance: 'switches', options: sizes }],
    groups: [
      { ...group('drink', ['cola', 'water'], { defaultSelected: 'cola', ...inSize(0) }), appearance: 'checklist' },
      { ...group('large', ['large cola'], { defaultSelected: 'large cola', ...inSize(1) }), appearance: 'checklist' },
    ],
    options: { configurationSteps: ['SIZE', 'DRINKS'] },
  }),
].map((one) => ({ ...one, tenantId: 100 }));
/**
 * Without `bread` the required group stays empty, as in a burger that a tile has only begun.
 */
const burger = (id: string, bread?: string): ProductSelectionData => ({
  ...choose('burger', 1),
  productSelectionId: id,
  groups: [
    { groupId: 'breads', selectedProducts: bread ? [bread] : [] },
    { groupId: 'extras', selectedProducts: [] },
    { groupId: 'dips', selectedProducts: [] },
  ],
  configurations: [],
});

/**
 * Water is not the preset drink, so it shows when the preset has taken its place.
 */
const lunch: ProductSelectionData = {
  ...choose('meal', 1),
  productSelectionId: 'lunch',
  configurations: [{ configurationId: 'size', selectedValue: 0 }],
  groups: [{ groupId: 'drink', selectedProducts: ['water'] }],
};

/** The menu is worked out anew at midnight, and whenever the kitchen has used up a dish. */
async function renewMenu({ commit, dispatch }: Store, soldOut?: string): Promise<void> {
  // Without `soldOut` the menu is the same in content but new as an object, which is enough to
  // make the wizard open its unit again.
  const now = products.map((one) => (one.id === soldOut ? { ...one, isActive: false } : one));
  const { productCatalogData } = startupData({ productCatalogData: { products: now, categories: [] } });
  commit('REFRESH_PRODUCT_CATALOG', productCatalogData);
  // Has to follow the commit, as the basket is to be compared with the new menu. The flush
  // afterwards lets the wizard's watchers run.
  await dispatch('REMOVE_LOST_PRODUCTS');
  await flushPromises();
}

const address = '/category/7/burger/configuration';
const meal = '/category/7/meal/configuration';
interface Opening {
  /** Of the burger, if it is no whole address. */
  at: string;
  /**
   * What the basket has before the wizard opens.
   */
  lines: ProductSelectionData[];
  /**
   * A unit that only the tile knows. Without it the wizard has to find its unit in the basket.
   */
  begun?: ProductSelectionData;
}
/**
 * Fills the basket first, then shows the wizard at the address, since the unit is looked up as
 * soon as the wizard is set up. An address without a leading slash is completed to one of the
 * burger: `extras/second` is its step for extras, for the unit `second`.
 */
async function open({ at, lines, begun }: Opening) {
  const { store } = await openStore({}, startupData({ productCatalogData: { products, categories: [] } }));
  store.commit('ADD_TO_CART', { productSelection: lines.map((line) => ({ ...line, forceNewInCart: true })) });
  const [[item] = []] = createTileItems(
    store.getters,
    [[store.getters.productCatalog!.getProduct('burger')]],
    'product',
  );
  // The wizard searches the item's selections by id when the basket has no such line.
  if (begun) item!.productSelections.push(begun);

  // Both are set while `Host` is set up, which happens within `showScreen`. They can be read only
  // after that.
  let wizard!: Wizard;
  let question!: UpsellQuestion;
  const Host = defineComponent(() => {
    const route = useRoute();
    // The item is handed over only with a begun unit. Otherwise the wizard gets the address alone,
    // as after a reload.
    const input = reactive({ item: begun && item, ...route.params }) as WizardInput;
    // A screen that is left keeps its inputs. What a tile hands over is there on the first step only.
    const follow = (params: object) => Object.assign(input, { item: undefined }, params);
    // Params are followed only while the route is still the wizard's. On the way to the category
    // the last ones stay.
    watch(route, ({ name, params }) => name === 'productDetailsConfiguration' && follow(params));
    wizard = useConfigurationWizard(input);
    question = useUpsellQuestion(wizard);
    const texts = { back: 'Tilbage', next: 'Næste', finish: 'Færdig', steps: 'Trin' };
    return () => h(ConfigurationWizard, { wizard, title: 'Vælg', texts });
  });
  const screen = await showScreen(Host, store, {
    at: at.startsWith('/') ? at : `${address}/${at}`,
    routes: {
      '/category/:categoryId/:productId/configuration/:type/:productSelectionId': 'productDetailsConfiguration',
      '/category/:categoryId': 'defaultProductCatalog',
    },
  });
  // One text for each line: its id and what is chosen in its first group, the bread of a burger or
  // the drink of a meal.
  const basket = () =>
    store.getters.selections.map(
      ({ productSelectionId: id, groups }) => `${id} ${groups![0]!.selectedProducts.join()}`,
    );
  return { ...screen, basket, question, store, wizard };
}

it('asks for the bread, and brings a new burger into the basket after the last step', async () => {
  const {
    address: shown,
    basket,
    page,
    press,
    store,
    wizard,
  } = await open({
    at: 'groups_configs/new',
    lines: [burger('old', 'rye')],
    begun: burger('new'),
  });
  // No bread is chosen yet, so the address stays and the alert names the group.
  await press('Næste');
  expect([shown(), page.get('[role=alert]').text()]).toEqual([
    `${address}/groups_configs/new`,
    'breads: Vælg minimum 1 stk.',
  ]);
  wizard.unit.value.changeGroupProductSelection({ id: 'breads' }, 'brioche');
  // The same unit has to survive a new menu with the brioche in it, as it differs from what was
  // begun.
  await renewMenu(store);
  await press('Næste');
  // The new step takes the focus to its heading, and the basket still has only the old burger:
  // nothing is added before the last step.
  expect([shown(), document.activeElement?.tagName, basket()]).toEqual([`${address}/extras/new`, 'H1', ['old rye']]);
  // By now the item is no longer handed over and the basket does not have the unit. Only what is
  // under way in the wizard can keep it.
  await renewMenu(store);
  await press('Færdig');
  expect([shown(), basket()]).toEqual(['/category/7', ['new brioche', 'old rye']]);
});

it('asks what a menu has to ask itself, before its dish does', async () => {
  // A dish within a menu is a whole selection in place of a product id.
  const main = { ...burger('inner', 'rye'), productId: 'burger' };
  const menu: ProductSelectionData = {
    ...choose('menu', 1),
    productSelectionId: 'lunch',
    groups: [
      { groupId: 'main', selectedProducts: [main] },
      { groupId: 'side', selectedProducts: [] },
    ],
  };
  const { wizard } = await open({ at: '/category/7/menu/configuration/groups_configs/lunch', lines: [menu] });
  // `main` is not among them, as its only dish leaves nothing to choose. The burger's own groups
  // follow the side.
  expect(wizard.dishGroups.value.map(({ id }) => id)).toEqual(['side', 'breads', 'extras', 'dips']);
  await wizard.next();
  expect(wizard.missing.value).toBe('side: Vælg minimum 1 stk.');
  wizard.unit.value.changeGroupProductSelection({ id: 'side' }, 'fries');
  // The reminder goes with the choice itself, without another try to go on.
  expect(wizard.missing.value).toBeUndefined();
});

it('shows whoever pays the drink that came with a size which they only tried', async () => {
  const { address: shown, basket, wizard } = await open({ at: `${meal}/size/lunch`, lines: [lunch] });
  // Size 1 has another group of drinks, so on the way back to size 0 the water is lost and the
  // drink is one that nobody chose.
  for (const size of [1, 0]) wizard.unit.value.changeMainSelection('size', size);
  // The address is read after `complete` has ended, since the entries are evaluated in order.
  expect([await wizard.complete(), shown()]).toEqual([false, `${meal}/drinks/lunch`]);
  wizard.unit.value.changeGroupProductSelection({ id: 'drink' }, 'water');
  expect([await wizard.complete(), basket()]).toEqual([true, ['lunch water']]);
});

it('shows whoever pays only what took the place of a drink that is sold out', async () => {
  const { address: shown, basket, store, wizard } = await open({ at: `${meal}/size/lunch`, lines: [lunch] });
  await renewMenu(store, 'water');
  expect([await wizard.complete(), shown()]).toEqual([false, `${meal}/drinks/lunch`]);
  // Having been shown the cola once is enough: the second try goes through with nothing changed.
  expect([await wizard.complete(), basket()]).toEqual([true, ['lunch cola']]);
});

it('changes one line of the basket as the others are by then', async () => {
  const lines = [burger('first', 'rye'), burger('second', 'rye'), burger('third', 'rye')];
  const { basket, press, store, wizard } = await open({ at: 'extras/second', lines });
  wizard.unit.value.changeGroupProductSelection({ id: 'breads' }, 'brioche');
  // The lines move up while the wizard is open, so the change must find its line by id and not by
  // position.
  await store.dispatch('REMOVE_FROM_CART_BY_PRODUCT_SELECTION_ID', 'first');
  await press('Færdig');
  expect(basket()).toEqual(['third rye', 'second brioche']);
});

// An untouched unit takes over the line as it is now, with brioche. One with onions added here
// keeps its own choices, rye included, and overwrites the line.
it.each([
  ['as another tab has made it', '', 'brioche', ''],
  ['as it was changed here last', 'onions', 'rye', 'onions'],
])('pays a dish %s', async (_which, extra, bread, extras) => {
  const { store, wizard } = await open({ at: 'groups_configs/old', lines: [burger('old', 'rye')] });
  if (extra) wizard.unit.value.changeGroupProductSelection({ id: 'extras' }, [extra]);
  // The same id stands for the same line, so this changes it as another tab would. The wizard
  // notices by the text of its choices.
  await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', burger('old', 'brioche'));
  await flushPromises();
  expect(await wizard.complete()).toBe(true);
  const [line] = store.getters.selections;
  expect(['breads', 'extras'].map((id) => chosenIds(line!, id).join())).toEqual([bread, extras]);
});

it.each([
  ['from the first step', ({ press }: Awaited<ReturnType<typeof open>>) => press('Tilbage')],
  [
    'once its line is removed beside it',
    ({ store }: Awaited<ReturnType<typeof open>>) => store.dispatch('REMOVE_FROM_CART', 'burger'),
  ],
])('leads back to the category %s', async (_when, leave) => {
  const screen = await open({ at: 'groups_configs/old', lines: [burger('old', 'rye')] });
  // Makes sure that the wizard was open, or being in the category would prove nothing.
  expect(screen.page.text()).toContain('burger');
  await leave(screen);
  // Removing the line does not itself navigate: a watcher in the wizard does so afterwards.
  await flushPromises();
  expect(screen.address()).toBe('/category/7');
});

// Once the rye is sold out, the order no longer has the line, so the state can be neither
// `ordered` nor `changed`. Untouched, the unit is compared with its choices after the loss and is
// `looked at`. With onions, the comparison stays with the choices at opening, and it is `wanted`.
it.each([
  ['as it was ordered', '', 'looked at'],
  ['with an extra by now', 'onions', 'wanted'],
])('takes it for no choice of the customer that a dish has lost its bread: %s', async (_which, extra, state) => {
  const { store, wizard } = await open({ at: 'groups_configs/old', lines: [burger('old', 'rye')] });
  const states = [wizard.state.value];
  if (extra) wizard.unit.value.changeGroupProductSelection({ id: 'extras' }, [extra]);
  states.push(wizard.state.value);
  await renewMenu(store, 'rye');
  // The brioche is still sold, but no bread is preset, so none is put in.
  expect(chosenIds(wizard.unit.value.selection, 'breads')).toEqual([]);
  expect([...states, wizard.state.value]).toEqual(['ordered', extra ? 'changed' : 'ordered', state]);
});

it('has nothing to show for a unit that nobody knows any more', async () => {
  // Neither the basket nor a tile has this id, so the wizard shows nothing and the address is
  // replaced by the category's.
  const { address: shown, page } = await open({ at: 'groups_configs/lost', lines: [burger('old', 'rye')] });
  expect([shown(), page.text()]).toEqual(['/category/7', '']);
});

it('asks whether there is to be something extra until the customer takes it or declines', async () => {
  // The rye is there from the start, so only the open question can hold the customer back.
  const {
    address: shown,
    question,
    wizard,
  } = await open({ at: 'groups_configs/new', lines: [], begun: burger('new', 'rye') });
  expect([question.offers.value, question.others.value].flat().map(({ id }) => id)).toEqual(['fries', 'onions']);
  await wizard.next(question.isAnswered);
  expect([question.reminders.value, shown()]).toEqual([1, `${address}/groups_configs/new`]);
  const { answer } = question;
  const extras = () => chosenIds(wizard.unit.value.selection, 'extras');
  answer.value = ['onions'];
  expect([question.reminders.value, extras()]).toEqual([0, ['onions']]);
  // Saying no empties the group, which leaves the same choices as at the beginning. The state is
  // `wanted` all the same, because declining counts as a choice.
  answer.value = [...answer.value, NO_THANKS_PRODUCT.id];
  expect([answer.value, extras(), wizard.state.value]).toEqual([[NO_THANKS_PRODUCT.id], [], 'wanted']);
  // The other way round: "no thanks" is still in the list, but as it was the answer before, the
  // new extra wins.
  answer.value = [...answer.value, 'fries'];
  expect([answer.value, extras()]).toEqual([['fries'], ['fries']]);
  void wizard.next(question.isAnswered);
  await flushPromises();
  expect(shown()).toBe(`${address}/extras/new`);
});

it('remembers that an edited dish is to have nothing extra', async () => {
  // Nobody has answered here. The answer follows from the ordered line, which has no extras.
  const { question } = await open({ at: 'groups_configs/old', lines: [burger('old', 'rye')] });
  expect(question.answer.value).toEqual([NO_THANKS_PRODUCT.id]);
});

// A surcharge may stand in the name, with or without brackets, or in `priceModifier`. It is cut
// off the name, and where there is none it is 0.
it.each([
  [{ name: 'Stor (+7,-)' }, 'Stor', 7],
  [{ name: 'Stor (+7,50)' }, 'Stor', 7.5],
  [{ name: 'Inkl. Egekilde +10,-' }, 'Inkl. Egekilde', 10],
  [{ name: 'Stor', priceModifier: { value: 7 } }, 'Stor', 7],
  [{ name: 'Mellem' }, 'Mellem', 0],
])('reads name and surcharge out of the size %j', (size, name, surcharge) => {
  expect([sizeName(size), sizeSurcharge(size)]).toEqual([name, surcharge]);
});

// With the large fries sold out, the larger size gets `sweet`: 33 - 20 = 13, and not the 7 of its
// name. A name without a surcharge gives 0, whatever the parts cost.
it.each([
  ['Stor (+7,-)', 13],
  ['Stor', 0],
])('tells with the size "%s" what it costs more for what stands in for a sold-out part: %i', (name, surcharge) => {
  const sold = catalog([
    product('fries', 20),
    product('large fries', 27, { isActive: false }),
    product('sweet', 33),
    product('menu', 0, {
      configurations: [
        {
          id: 'size',
          name: 'size',
          appearance: 'switches',
          options: { defaultSelected: 0, options: [{ name: 'Mellem' }, { name }] },
        },
      ],
      groups: [
        group('side', ['fries'], { defaultSelected: 'fries', ...inSize(0) }),
        group('large side', ['large fries', 'sweet'], { defaultSelected: 'large fries', ...inSize(1) }),
      ],
    }),
  ]);
  const menu = sold.getProduct('menu', { includeDisabled: true });
  // Index 0 is the preset size and costs nothing more.
  expect([0, 1].map((index) => surchargeOfSize(menu, menu.configurations![0]!, index))).toEqual([0, surcharge]);
});
