/** Makes orders as guests send them: with choices that the shop accepts, and all that a day in a shop brings. */
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { ProductNode } from '@/domain/catalog/productCatalog';
import { boundsOf, hasBoxes, isNeeded, optionsOf } from '@/domain/catalog/questions';
import type { Choice, ConfigurationSelection, GroupSelection, ProductSelectionData } from '@/domain/records/selection';
import { createFromProduct } from '@/domain/selections/createSelection';
import { createCompositeSelectedProducts } from '@/domain/selections/menuSelection';
import type { SeedOrder } from './collections';
import { uid } from './dish';
import type { Dish } from './dish';

/** What the shops' staff did to an order is kept with it. */
export interface PastOrder extends SeedOrder {
  deletedAt?: string;
  deleteData?: unknown;
  rejectData?: unknown;
  redeemedVouchers?: string[];
}

/** A whole number from 0 up to, but not including, `sides`. */
export type Dice = (sides: number) => number;

/** Throws the same numbers for the same word, so that a day keeps its orders however often it is made. */
export function diceFor(word: string): Dice {
  let state = [...word].reduce((sum, letter) => Math.imul(sum ^ letter.charCodeAt(0), 0x01000193), 0x811c9dc5);
  return (sides) => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) % sides;
  };
}

export const oneIn = <T>(list: readonly T[], dice: Dice): T => list[dice(list.length)]!;

/** Chooses a dish by its number, with everything that has to be chosen with it. */
export type Guest = (number: number, quantity: number, dice: Dice) => ProductSelectionData;

export function guestOf(products: Dish[]): Guest {
  const catalog = new ProductCatalog({ products: structuredClone(products), categories: [] });
  return (number, quantity, dice) => {
    const product = catalog.getProduct(uid(number), { includeDisabled: true });
    if (product.options?.useProductsInGroup) return withChoices(createFromProduct(product), product, dice);
    const selection = createCompositeSelectedProducts(product, catalog);
    return withChoices({ ...selection, quantity: Math.max(quantity, product.minQuantity ?? 1) }, product, dice);
  };
}

type Chosen = Pick<ProductSelectionData, 'groups' | 'configurations'>;

const withChoices = <T extends Chosen>(selection: T, product: ProductNode, dice: Dice): T => ({
  ...selection,
  ...(selection.groups && { groups: selection.groups.map((entry) => choose(entry, product, dice)) }),
  ...(selection.configurations && {
    configurations: selection.configurations.map((entry) => configure(entry, product, dice)),
  }),
});

function choose(entry: GroupSelection, product: ProductNode, dice: Dice): GroupSelection {
  const group = product.groups?.find(({ id }) => id === entry.groupId);
  const offered = group?.products.filter(({ isActive }) => isActive) ?? [];
  if (!group || !offered.length) return entry;
  const least = boundsOf(group).minQuantity || 1;
  const some = (count: number): ProductNode[] => {
    const first = dice(offered.length);
    return [...offered.slice(first), ...offered.slice(0, first)].slice(0, count);
  };
  const chosen = (): Choice[] => {
    switch (group.appearance) {
      case 'single':
        return entry.selectedProducts.map((choice) =>
          typeof choice === 'string' ? choice : withChoices(choice, offered[0]!, dice),
        );
      case 'radiobuttons':
        return some(1).map(({ id }) => id);
      case 'amount': {
        const kinds = isNeeded(group) ? 2 + dice(3) : dice(4) ? 0 : least;
        return some(kinds).map(({ id }) => ({ productId: id, quantity: Math.ceil(least / kinds) }));
      }
      default:
        return some(isNeeded(group) || !dice(4) ? least : 0).map(({ id }) => id);
    }
  };
  return { ...entry, selectedProducts: chosen() };
}

const greetings = ['Tillykke, Alma! 8 år i dag', 'Hurra for Villads', 'Kæmpe kram fra os alle', 'Fars fødselsdag'];

function configure(entry: ConfigurationSelection, product: ProductNode, dice: Dice): ConfigurationSelection {
  const configuration = product.configurations?.find(({ id }) => id === entry.configurationId);
  if (!configuration) return entry;
  const options = optionsOf(configuration);
  if (configuration.appearance === 'textarea') return { ...entry, selectedValue: oneIn(greetings, dice) };
  // A menu keeps its size: the groups that it has belong to it.
  if (configuration.options.appearanceType === 'tile' || !options.length) return entry;
  if (!hasBoxes(configuration)) return { ...entry, selectedValue: dice(options.length) };
  const leftOut = dice(options.length * 3);
  return { ...entry, selectedValue: options.map((_, position) => position).filter((one) => one !== leftOut) };
}
