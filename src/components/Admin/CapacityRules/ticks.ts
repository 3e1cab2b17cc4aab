/** Departments and their dishes: a department is ticked only while all of its dishes are. */
import type { Department } from '@/domain/records/catalog';

export interface Ticks {
  /** Somebody has ticked everything at once, and nothing has been unticked since. */
  isAll: boolean;
  departments: number[];
  products: string[];
}

/**
 * Without `ids` it takes the dishes of every department. The result follows the order of
 * `departments`, and one without `productIds` adds nothing.
 */
const productsOf = (departments: readonly Department[], ids?: readonly number[]): string[] =>
  departments.filter(({ id }) => !ids || ids.includes(id)).flatMap(({ productIds = [] }) => productIds);

const isComplete = ({ departments, products }: Omit<Ticks, 'isAll'>, all: readonly Department[]): boolean =>
  departments.length === all.length && products.length === productsOf(all).length;

/**
 * Taking the tick back empties the lists only while they are complete; after a partial choice it
 * just clears the flag and leaves the ticked dishes alone.
 */
export function tickAll(ticks: Ticks, isAll: boolean, all: readonly Department[]): Ticks {
  if (isAll) return { isAll, departments: all.map(({ id }) => id), products: productsOf(all) };
  return isComplete(ticks, all) ? { isAll, departments: [], products: [] } : { ...ticks, isAll };
}

export function tickProducts(ticks: Ticks, products: string[], all: readonly Department[]): Ticks {
  const chosen = new Set(products);
  // Departments are dropped only when a dish was taken away. Ticking the last missing dish of a
  // department doesn't tick the department itself.
  const isLess = ticks.products.some((id) => !chosen.has(id));
  const isWhole = (id: number) => productsOf(all, [id]).every((product) => chosen.has(product));
  const changed = { products, departments: isLess ? ticks.departments.filter(isWhole) : ticks.departments };
  return { ...changed, isAll: ticks.isAll && isComplete(changed, all) };
}

export function tickDepartments(ticks: Ticks, departments: number[], all: readonly Department[]): Ticks {
  const removed = productsOf(
    all,
    ticks.departments.filter((id) => !departments.includes(id)),
  );
  const chosen = new Set(ticks.products);
  // With dishes a and b both ticked, unticking their department removes both. If only a was
  // ticked, a stays, since it was chosen by itself.
  if (removed.every((id) => chosen.has(id))) removed.forEach((id) => chosen.delete(id));
  if (departments.some((id) => !ticks.departments.includes(id))) {
    // One new department fills up all the chosen ones, so opening a stored rule through `toDraft`
    // also completes its departments.
    productsOf(all, departments).forEach((id) => chosen.add(id));
  }
  const changed = { departments, products: [...chosen] };
  return { ...changed, isAll: ticks.isAll && isComplete(changed, all) };
}

/** A rule holds for what meets both lists: a dish outside the ticked departments would fall through. */
export const departmentsToStore = (
  { departments, products }: Omit<Ticks, 'isAll'>,
  all: readonly Department[],
): number[] => {
  const inside = new Set(productsOf(all, departments));
  // With a and b in the ticked department and c outside it, the result is an empty list, and the
  // dishes alone decide.
  return products.every((id) => inside.has(id)) ? departments : [];
};
