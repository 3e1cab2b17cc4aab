/**
 * What the back office's forms can store of a dish's choices, one kind of record after the other. Tests buy each of them:
 * it is refused when it is stored, or customers can complete the dish, and are told what it still lacks.
 */
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { group, product } from '@/domain/catalog/testCatalog';
import type { ProductConfigurationOptions, ProductGroupOptions, ProductRecord } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { findGroupSelection, productIdOf } from './choices';
import { findConfigurationSelection, lacksOf } from './lacks';
import type { Lack } from './lacks';
import { changeConfigSelection, changeGroupProductSelection, changeMainSelection } from './selectionEditor';

/**
 * What a group offers has no groups or configurations of its own, so a lack found later comes from
 * the record under test and not from its choices.
 */
const part = (id: string): ProductRecord => product(id, 10, { departmentId: 1, priceStructure: { priceInGroup: 10 } });
/** What every group offers. */
export const offeredParts = ['brioche', 'rye', 'wrap'].map(part);
const offered = offeredParts.map(({ id }) => id);

/**
 * The three offered parts set the scale: a minimum of 4 is more than there are different products,
 * so it can be met only where units count. A minimum of 2 with a maximum of 1 leaves no sum that
 * keeps both.
 */
const optionsOfGroups: ProductGroupOptions[] = [
  {},
  { defaultSelected: 'rye' },
  { minQuantity: 1 },
  { minQuantity: 1, defaultSelected: 'rye' },
  { maxQuantity: 1 },
  { minQuantity: 1, maxQuantity: 1, defaultSelected: 'rye' },
  { minQuantity: 2, maxQuantity: 2, freeQuantity: 2 },
  { minQuantity: 2, allowMultipleSelection: true },
  { minQuantity: 4 },
  { minQuantity: 2, maxQuantity: 1 },
  { minQuantity: 1, countPerAmount: true },
  { minQuantity: 4, countPerAmount: true },
  { minQuantity: 1, maxQuantity: 1, groupQuantityPerProductQuantity: true },
  { minQuantity: 1, maxQuantity: 1, countPerAmount: true, groupQuantityPerProductQuantity: true },
  { isHidden: true },
  { minQuantity: 1, isHidden: true },
  { minQuantity: 1, isHidden: true, defaultSelected: 'rye' },
  { minQuantity: 1, useInGroupOnly: true },
  { description: 'Vælg brødtype' },
  { minQuantity: 1, groupType: '' },
  { minQuantity: 2, groupType: 'drinks', allowMultipleSelection: true },
];

/**
 * Each id equals the place in the list, so a default means the same option read either way.
 */
const ingredients = [
  { id: 0, name: 'Salad' },
  { id: 1, name: 'Onions' },
];
/**
 * Typed as unknown because some records don't have the shape of the options, such as an object in
 * place of a list; the cast follows where they are used. A default of 2 points past the two
 * ingredients. An empty list, or none, asks nothing.
 */
const optionsOfConfigurations: unknown[] = [
  {},
  { options: [] },
  { options: {} },
  { options: ingredients },
  { options: ingredients, defaultSelected: 1 },
  { options: ingredients, defaultSelected: 2 },
  { options: ingredients, defaultSelected: '' },
  { options: ingredients, defaultSelectedArray: [0, 1] },
  { options: ingredients, defaultSelectedArray: {} },
  { options: ingredients, defaultSelectedArray: ['0'] },
  { options: ingredients, minQuantity: 1 },
  { options: ingredients, minQuantity: 2 },
  { options: ingredients, maxQuantity: 1, defaultSelectedArray: [0, 1] },
  { options: ingredients, defaultSelected: 0, appearanceType: 'tile' },
  { options: ingredients.map(({ name }) => ({ name })), defaultSelected: 0 },
  { options: ingredients.slice(0, 1) },
];

const upselling = offered.map((id_ref) => ({ id_ref, additionalDetails: { upsellProduct: id_ref !== 'wrap' } }));

/**
 * Exactly one of the two keys is there, so `'groups' in asked` tells the kinds apart.
 */
type Asked = Required<Pick<ProductRecord, 'groups'>> | Required<Pick<ProductRecord, 'configurations'>>;

/**
 * 6 × 21 groups, 3 × 2 special ones and 4 × 16 configurations make 196 records, and so 588 dishes,
 * as each is tried in three places.
 */
const askedRecords: Asked[] = [
  ...['amount', 'checklist', 'radiobuttons', 'switches', 'textarea', 'single'].flatMap((appearance) =>
    optionsOfGroups.map((options) => ({ groups: [{ ...group('asked', offered, options), appearance }] })),
  ),
  ...['amount', 'checklist', 'radiobuttons'].flatMap((appearance) => [
    { groups: [{ ...group('upselling', []), appearance, products: upselling }] },
    { groups: [{ ...group('asked', ['rye'], { minQuantity: 1 }), name: 'only', appearance }] },
  ]),
  ...['checklist', 'radiobuttons', 'switches', 'textarea'].flatMap((appearance) =>
    optionsOfConfigurations.map((options) => ({
      configurations: [{ id: 'asked', name: 'asked', appearance, options: options as ProductConfigurationOptions }],
    })),
  ),
];

export interface AskedDish {
  /** "menu, group asked, checklist {"minQuantity":1}" */
  title: string;
  place: 'dish' | 'dish of a menu' | 'menu';
  /** First the one that is sold; that of a menu's dish stands beside it. */
  products: [ProductRecord, ...ProductRecord[]];
}

/** Each record as a dish has it, as the dish in a menu has it, and as a menu has it itself. All fit into one catalog. */
export const askedDishes: readonly AskedDish[] = askedRecords.flatMap((asked, index) => {
  const [kind, [record]] = 'groups' in asked ? ['group', asked.groups] : ['configuration', asked.configurations];
  const title = `${kind} ${record!.name}, ${record!.appearance} ${JSON.stringify(record!.options)}`;
  // The dish is its own default, so a new selection of the menu starts with it. "single" marks the
  // group whose choice is searched for lacks of its own.
  const mainGroup = (id: string) => ({ ...group('main', [id], { defaultSelected: id }), appearance: 'single' });
  const menu = { departmentId: 2, options: { noMainProduct: true } };
  const groups = [mainGroup('rye'), ...('groups' in asked ? asked.groups : [])];
  // The index keeps the ids apart, though nearly all records share the id "asked".
  const dish = { ...part(`dish ${index}`), ...asked };
  // In the last place `groups` has to follow `...asked`, or the record's own groups would replace
  // the main group.
  const places: Record<AskedDish['place'], AskedDish['products']> = {
    dish: [dish],
    'dish of a menu': [product(`menu of dish ${index}`, 0, { ...menu, groups: [mainGroup(dish.id)] }), dish],
    menu: [product(`menu ${index}`, 0, { ...menu, ...asked, groups })],
  };
  return Object.entries(places).map(([place, products]) => ({
    title: `${place}, ${title}`,
    place: place as AskedDish['place'],
    products,
  }));
});

/** As customers do it, who choose one thing more of what is lacking. Nothing where that leads nowhere. */
export function completed(product: ProductNode, selection: ProductSelectionData): ProductSelectionData | undefined {
  // The selection needs its quantity beforehand. One of 0 units lacks units first, and that lack
  // has no id, so no answer is found and the result is undefined. The limit of 50 ends what more
  // choices never cure; a selection is checked before each answer, so 49 answers at most can
  // succeed.
  let chosen: ProductSelectionData | undefined = selection;
  for (let presses = 0; chosen && presses < 50; presses++) {
    const [lack] = lacksOf(product, chosen);
    if (!lack) return chosen;
    chosen = answered(product, chosen, lack);
  }
  return undefined;
}

function answered(
  product: ProductNode,
  selection: ProductSelectionData,
  { id }: Lack,
): ProductSelectionData | undefined {
  // A lack may belong to the main dish of a menu, so its questions and its part of the selection
  // are searched after the product's own.
  const mainDishes = (product.groups ?? []).filter(({ appearance }) => appearance === 'single');
  const dishes = [product, ...mainDishes.flatMap(({ products }) => products)];
  const selections = [selection, ...(selection.groups ?? []).flatMap(({ selectedProducts }) => selectedProducts)];
  // A choice that is only an id holds no answers.
  const chosenIn = selections.flatMap((one) => (typeof one === 'string' ? [] : one));

  const asked = dishes.flatMap(({ groups = [] }) => groups).find((one) => one.id === id);
  // Customers can't answer a hidden group, so it ends without a result.
  if (asked && !asked.options.isHidden) {
    const entry = chosenIn.flatMap((one) => findGroupSelection(one, asked.id) ?? [])[0];
    const chosen = entry?.selectedProducts.map(productIdOf) ?? [];
    const next = asked.products.find((one) => !chosen.includes(one.id))?.id;
    const change = (choice: string | string[], quantity?: number) =>
      changeGroupProductSelection(selection, product, asked, choice, quantity);
    if (asked.appearance === 'radiobuttons' && !chosen.length) return change(next!);
    // A checklist takes the whole new list, the other appearances a single product.
    if (asked.appearance === 'checklist' && next) return change([...chosen, next]);
    if (asked.appearance === 'amount') {
      const first = entry!.selectedProducts[0];
      const units = typeof first === 'object' ? (first.quantity ?? 1) : Number(Boolean(first));
      // Different products come first, then more of the first one. With a minimum of 4 units: one
      // brioche, one rye, one wrap, then two brioche.
      return next ? change(next, 1) : change(chosen[0]!, units + 1);
    }
  }
  const configuration = dishes.flatMap(({ configurations = [] }) => configurations).find((one) => one.id === id);
  const value = chosenIn.flatMap((one) => findConfigurationSelection(one, id!) ?? [])[0]?.selectedValue;
  if (configuration?.appearance === 'checklist') {
    // A single default isn't a list, so ticking starts anew.
    const ticked = Array.isArray(value) ? value : [];
    const { maxQuantity = Infinity, options = [] } = configuration.options;
    const next = options.findIndex((_, place) => !ticked.includes(place));
    // Comes before adding, since another tick would only make it worse: defaults [0, 1] with a
    // maximum of 1 become [1].
    if (ticked.length > maxQuantity) return changeConfigSelection(selection, product, configuration, ticked.slice(1));
    return next < 0 ? undefined : changeConfigSelection(selection, product, configuration, [...ticked, next]);
  }
  // Place 0 is a valid answer, hence the test for null and not for falsy. A question that already
  // has a value gets no other.
  return configuration && value == null ? changeMainSelection(selection, product, configuration.id, 0) : undefined;
}
