/** The configuration dialog over a small menu, in the basket of the real store. */
import { enableAutoUnmount, mount } from '@vue/test-utils';
import { afterEach, beforeEach, vi } from 'vitest';
import { getProductPrice } from '@/domain/catalog/productPrice';
import { unitStep } from '@/domain/tiles/tileItems';
import type { ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { Choice, ProductSelectionData } from '@/domain/records/selection';
import { createCompositeSelectedProducts } from '@/domain/selections/menuSelection';
import { copyObject } from '@/domain/values/values';
import { openStore, startupData } from '@/store/testStore';
import ProductCatalogDetails from './ProductCatalogDetails-gt2.vue';

/**
 * The name is the id, so that a test finds a product on the screen by the same word. The price
 * goes to all three places that hold one, and fields come last to replace any of these values.
 */
const product = (id: string, price: number, fields: Partial<ProductRecord> = {}): ProductRecord => ({
  id,
  tenantId: window.TENANT_ID,
  name: id,
  price,
  priceStructure: { priceInGroup: price, defaultPrice: price },
  unit: 'stk.',
  isActive: true,
  ...fields,
});
/**
 * The product ids become references, so each of them needs a record in the list of products below.
 */
const group = (
  id: string,
  appearance: string,
  products: string[],
  options: ProductGroupRecord['options'] = {},
): ProductGroupRecord => ({ id, name: id, appearance, options, products: products.map((id_ref) => ({ id_ref })) });
/**
 * Ties a group to one size when spread into its options: 0 is Small and 1 is Large, the positions
 * in the options of 'Size'.
 */
const inSize = (optionIndex: number) => ({
  showIfConfigurationOptionSelected: { configurationId: 'Size', optionIndex },
});

/**
 * Has one of each way to choose: a single bread, an extra in any amount, additions limited to one,
 * and a filling whose two entries are both ticked at first. That is why tests can untick 'Onions'
 * or 'Salad' straight away.
 */
const burger = {
  groups: [
    group('Bread', 'radiobuttons', ['Brioche', 'Glutenfri'], { description: 'Vælg brødtype' }),
    group('Extras', 'amount', ['Bacon'], { freeQuantity: 1 }),
    group('Additions', 'checklist', ['Egg', 'Fried onions'], { maxQuantity: 1 }),
  ],
  configurations: [
    {
      id: 'Filling',
      name: 'Filling',
      appearance: 'checklist',
      options: { options: [{ name: 'Salad' }, { name: 'Onions' }], defaultSelectedArray: [0, 1] },
    },
  ],
};
/**
 * The fields replace whole properties and are not merged into them. 'Fixed menu' therefore has to
 * repeat noMainProduct beside its own isFixedMenu.
 */
const menuOf = (fields: Partial<ProductRecord>): Partial<ProductRecord> => ({
  departmentId: 2,
  options: { noMainProduct: true },
  groups: [group('Main', 'single', ['Burger'], { defaultSelected: 'Burger' })],
  ...fields,
});
/**
 * Built once for all tests of a file. openDialog gives each store a copy, so that no test changes
 * the catalog of the next.
 */
const data = startupData();
data.productCatalogData.products = [
  product('Burger', 60, burger),
  ...['Brioche', 'Cola', 'Beer', 'Fried onions'].map((id) => product(id, 0)),
  ...['Glutenfri', 'Egg', 'Bacon', 'Milkshake'].map((id) => product(id, 8)),
  product('Iced tea', 4, { canBeInRootOfProductSelection: false }),
  product('Ginger beer', 0, { isActive: false }),
  product('Fixed menu', 0, menuOf({ options: { noMainProduct: true, isFixedMenu: true } })),
  product('Menu', 0, {
    ...menuOf({}),
    groups: [
      // Listed first, so that the main product is not the first choice.
      group('Drinks', 'checklist', ['Cola', 'Milkshake', 'Iced tea', 'Ginger beer'], {
        defaultSelected: 'Cola',
        ...inSize(0),
      }),
      group('Large drinks', 'checklist', ['Beer', 'Milkshake', 'Iced tea'], { defaultSelected: 'Beer', ...inSize(1) }),
      group('Main', 'single', ['Burger'], { defaultSelected: 'Burger' }),
    ],
    configurations: [
      {
        id: 'Size',
        name: 'Size',
        appearance: 'switches',
        options: {
          appearanceType: 'tile',
          defaultSelected: 0,
          options: [
            { id: 0, name: 'Small' },
            { id: 1, name: 'Large', priceModifier: { value: 15 } },
          ],
        },
      },
    ],
  }),
];

/**
 * With the name filled in, 'Add {name}' becomes 'Add Bacon', the text by which a test presses that
 * button.
 */
const texts = { controls: { add: 'Add {name}', more: 'One more', fewer: 'One less' } };

// The dialogs are attached to the document's body, and would stay there for the next test if they
// were not unmounted.
enableAutoUnmount(afterEach);
beforeEach(() => {
  localStorage.clear();
  vi.spyOn(console, 'log').mockImplementation(() => undefined);
});

/**
 * Shortens choices to what a test can write down: a string stays as it is, a product with groups
 * becomes an object of its own, and an amount becomes text such as '2 Bacon'. It and readSelection
 * call each other; the one declared later is there by the time a test runs.
 */
const readChoices = (choices: Choice[]): unknown =>
  choices.map((choice) => {
    if (typeof choice === 'string') return choice;
    return choice.groups ? readSelection(choice) : `${choice.quantity} ${choice.productId}`;
  });
/** Group and configuration ids to what is chosen. */
const readSelection = ({ groups = [], configurations = [] }: Partial<ProductSelectionData>): Record<string, unknown> =>
  Object.fromEntries([
    ...groups.map(({ groupId, selectedProducts }) => [groupId, readChoices(selectedProducts)]),
    ...configurations.map(({ configurationId, selectedValue }) => [configurationId, selectedValue]),
  ]);

/** Opens it for one unit of a product, or for the lines that the basket has. */
export async function openDialog(productId: string, lines?: Partial<ProductSelectionData>[]) {
  const { store } = await openStore({ 'GET /api/localization/da': texts }, copyObject(data));
  const catalog = store.getters.productCatalog!;
  const node = catalog.getProduct(productId, { includeDisabled: true });
  // What the dish has before anybody chooses, such as Cola in the small menu. Every line starts
  // from it.
  const first = createCompositeSelectedProducts(node, catalog);
  const selections = (lines ?? [{}]).map((line, index) => ({ ...first, productSelectionId: `line ${index}`, ...line }));
  // Without lines the dialog still gets one selection, but the basket stays empty. Only this tells
  // a new dish from one that is being changed.
  if (lines) await store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', selections);

  const dialog = mount(ProductCatalogDetails, {
    props: {
      modalComponentShown: true,
      product: { product: node, productPrice: getProductPrice(node, catalog), productSelections: selections },
      // Plays the part of the page around the dialog, which hides it when it asks to be closed.
      // Without this the mask would stay, and tests could not see that the dialog had closed.
      onClose: () => void dialog.setProps({ modalComponentShown: false }),
      list: null,
      getIncreaseDecreaseAmount: unitStep,
    },
    global: { plugins: [store] },
    attachTo: document.body,
  });
  const openGroups = () => Promise.all(dialog.findAll('summary').map((summary) => summary.trigger('click')));
  await openGroups();
  // Clicks the groups again before it looks, because an earlier choice can have brought other
  // ones, as 'Large' does with its drinks. The first label that contains the text is taken, and
  // none at all fails the test.
  async function labelled(text: string) {
    await openGroups();
    return dialog
      .findAll('label')
      .find((label) => label.text().includes(text))!
      .get('input');
  }
  return {
    dialog,
    store,
    /** The choices of each basket line. */
    basket: () => store.getters.selections.map(readSelection),
    // Without a value, setValue ticks a checkbox or a radio button.
    choose: async (text: string) => (await labelled(text)).setValue(),
    untick: async (text: string) => (await labelled(text)).setValue(false),
    // Looks at the aria-label besides the text, so that buttons showing only a sign can be pressed
    // by name too. The first match counts.
    press: (name: string) =>
      dialog
        .findAll('button')
        .find((button) => [button.text(), button.attributes('aria-label')].some((text) => text?.includes(name)))!
        .trigger('click'),
    button: () => dialog.get<HTMLButtonElement>('.order-bar'),
  };
}
