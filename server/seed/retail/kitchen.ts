/** What the dishes of the retail brands have in common: who makes them, of what, and how much of it is included. */
import type { ProductConfiguration, ProductIngredientLink } from '@/domain/records/catalog';
import { cook, onlyInGroups } from '../dish';
import type { Cook, Dish } from '../dish';

export const departments = [
  { id: 1, name: 'Køkken' },
  { id: 3, name: 'Delikatesse' },
  { id: 4, name: 'Bager' },
  { id: 5, name: 'Vin' },
];
export const [kitchen, deli, bakery, wine] = [1, 3, 4, 5] as const;

/** What one portion takes: "240 g Flæskesteg". */
export const made = (departmentId: number, ...parts: string[]): { productIngredients: ProductIngredientLink[] } => ({
  productIngredients: parts.map((part) => {
    const [amount = '', unit = '', ...name] = part.split(' ');
    const category = departments.find(({ id }) => id === departmentId)!;
    return { amount: Number(amount), ingredient: { name: name.join(' '), unit, foodCategory: category } };
  }),
});

/** To be had the day after, for those who order before two o'clock. */
export const soon = { leadTime: 1, leadTimeThreshold: '14:00' };

/** So many kinds that belong to the dish: they cost nothing, and stand below it in every list. */
export const included = (kinds: number) => ({
  minQuantity: kinds,
  maxQuantity: kinds,
  freeQuantity: kinds,
  useInGroupOnly: true,
  displayPrices: false,
});

/** A list of choices stands in place of the options record where buttons or a drop-down menu show it. */
export const plainList = (configuration: ProductConfiguration): ProductConfiguration => ({
  ...configuration,
  options: configuration.options.options as unknown as ProductConfiguration['options'],
});

interface Cooks {
  /** Sold by the head, and served warm. */
  dish: Cook;
  piece: Cook;
  /** Only to be chosen with something else. */
  part: Cook;
  partsOf(department: number, entries: Record<number, string>): Dish[];
}

export function cooksOf(tenantId: number): Cooks {
  const common = { departmentId: kitchen, heatable: false };
  const part = cook(tenantId, { ...common, ...onlyInGroups });
  return {
    dish: cook(tenantId, { ...common, unit: 'kuvert', heatable: true, options: { heatingInstructions: true } }),
    piece: cook(tenantId, common),
    part,
    partsOf: (departmentId, entries) =>
      Object.entries(entries).map(([number, name]) =>
        part(Number(number), name, 0, { departmentId, picture: `${name}.jpg`, ...made(departmentId, `100 g ${name}`) }),
      ),
  };
}

/** Bread has no barcode: its number is typed at the till. */
export const atTheTill = (dish: Dish): Dish =>
  dish.departmentId === bakery ? { ...dish, ean: null, plu: dish.articleNumber } : dish;
