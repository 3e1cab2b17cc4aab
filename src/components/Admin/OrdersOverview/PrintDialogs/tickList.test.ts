/*
 * Takes real menus from the seed, lets dice put together a selection of each dish that can stand
 * at the root of an order, and checks the printed list against it. The selection goes through
 * order lines, receipt lines and `linesOf` into the mounted `TickList`, while `wordsOf` reads the
 * same selection straight from the catalog. The two ways meet in `says`, which looks for each word
 * in the printed entries. The line prices must also add up to the order's price.
 */
import { mount } from '@vue/test-utils';
import { expect, it } from 'vitest';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import { ProductSelection } from '@/domain/order/productSelection';
import { useGeneration1 } from '@/domain/pricing/generation1';
import { useGeneration5 } from '@/domain/pricing/generation5';
import { ReceiptMgr } from '@/domain/receipt/receiptMgr';
import type { Order } from '@/domain/records/order';
import type { NestedSelection, ProductSelectionData } from '@/domain/records/selection';
import { seed } from '../../../../../server/seed';
import type { Dish } from '../../../../../server/seed/dish';
import { diceFor, guestOf } from '../../../../../server/seed/orders';
import type { Dice } from '../../../../../server/seed/orders';
import { linesOf } from '../receiptLines';
import TickList from './TickList.vue';

useGeneration1();
useGeneration5();

const { products } = seed(new Date('2027-03-05T12:00:00+01:00'));

/** The same dishes, with groups and options as another menu might have them. */
function rearranged(dishes: Dish[], dice: Dice): Dish[] {
  const one = <T>(value: T) => (dice(2) ? value : undefined);
  return dishes.map((dish) => ({
    ...dish,
    ...(dish.groups && { options: { ...dish.options, noMainProduct: dish.options?.noMainProduct ?? !dice(4) } }),
    groups: dish.groups?.map((group) => {
      const freeQuantity = dice(3);
      // With a `freeQuantity` of 2, `maxQuantity` is either 2 or undefined, and undefined also
      // overwrites a maximum that the group had. Where `one` drops the whole object, the spread
      // adds nothing and the group keeps its own options.
      const options = { freeQuantity, useInGroupOnly: !dice(3), maxQuantity: one(freeQuantity) };
      return { ...group, options: { ...group.options, ...one(options) } };
    }),
  }));
}

type Chosen = ProductSelectionData | NestedSelection;

/** What the kitchen has to read of a selection. */
function wordsOf(catalog: ProductCatalog, { productId, groups = [], configurations = [] }: Chosen): string[] {
  const product = catalog.getProduct(productId, { includeDisabled: true });
  const changes = configurations.flatMap(({ configurationId, selectedValue }) => {
    const { appearance, options } = product.getConfig(configurationId);
    const choices = Array.isArray(options) ? (options as { name: string }[]) : (options.options ?? []);
    if (appearance === 'textarea') return [String(selectedValue)];
    // A single choice is a position in the list: no value counts as 0, the first choice, and a
    // position beyond the end gives no word.
    if (!Array.isArray(selectedValue)) return choices[Number(selectedValue ?? 0)]?.name ?? [];
    // Some lists begin with all that is in the dish, others with no wish at all: what differs has to be read.
    const usual = options.defaultSelectedArray ?? [];
    // With `usual` [0, 1] and ticks [1, 2], choice 0 is read as left out, 1 is passed over and 2
    // is read by its name.
    return choices.flatMap(({ name }, position) => {
      const isTicked = selectedValue.includes(position);
      if (isTicked === usual.includes(position)) return [];
      return isTicked ? name : `- ${name} (fravalgt)`;
    });
  });
  const choices = groups.flatMap(({ selectedProducts }) =>
    selectedProducts.flatMap((choice) =>
      wordsOf(catalog, typeof choice === 'string' ? { productId: choice, quantity: 1 } : choice),
    ),
  );
  return [product.name, ...changes, ...choices];
}

/** "Cola uden Sukker" doesn't say "Cola", but "Cola (inkluderet)" does. */
function says(entry: string, word: string): boolean {
  // `rest` is undefined where the entry lacks the word. Otherwise the word must be followed by the
  // end, a closing bracket or an opening one.
  const [, rest] = entry.split(word);
  return rest !== undefined && /^(\)| \(|$)/.test(rest);
}

it.each([
  ['Demo', 1],
  ['Marvik', 2],
  ['Lundo', 3],
  ['Kestrup', 5],
  ['Brixo', 6],
  ['Vorlen', 100],
])('the kitchen of %s reads every dish, and all that was left out', (_brand, tenantId) => {
  const menu = products.filter((dish) => dish.tenantId === tenantId);
  const isG1 = ![1, 100].includes(tenantId);
  const { getTotalPriceWithoutDiscount, mapToReceiptLines } = ReceiptMgr();
  for (let round = 0; round < 6; round++) {
    const dice = diceFor(`${tenantId}/${round}`);
    // Round 0 keeps the menu as seeded. Tenants 1 and 100 keep it in all six rounds, and only the
    // dice differ.
    const dishes = isG1 && round ? rearranged(menu, dice) : menu;
    const catalog = new ProductCatalog({ products: dishes, categories: [] });
    const guest = guestOf(dishes);
    for (const { id, canBeInRootOfProductSelection } of dishes) {
      if (!canBeInRootOfProductSelection) continue;
      // The last twelve characters of the id have to be digits: "000000000042" becomes 42.
      const selection = guest(Number(id.slice(-12)), 1 + dice(3), dice);
      const toLines = ProductSelection.mapToOrderLinesGx(tenantId);
      const orderLines = toLines(catalog, [selection], { heatBoxes: false }, { includeDisabledProducts: true }, []);
      const lines = linesOf({ receiptLines: mapToReceiptLines(orderLines) as Order['receiptLines'] });
      const sheet = mount(TickList, { props: { lines } })
        .findAll('.what')
        .map((entry) => entry.text());
      const missing = wordsOf(catalog, selection).filter((word) => !sheet.some((entry) => says(entry, word)));
      // `sheet` stands on both sides, so it can't fail the test, but a failure prints the whole
      // list beside the missing words.
      expect({ missing, sheet }).toEqual({ missing: [], sheet });
      const sum = lines.reduce((kroner, { totalPrice = 0 }) => kroner + totalPrice, 0);
      expect(sum).toBeCloseTo(getTotalPriceWithoutDiscount(orderLines));
    }
  }
});
