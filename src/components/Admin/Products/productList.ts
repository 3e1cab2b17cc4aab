/** The products by department, as the back office lists them. */
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import { byName } from '../kit/list/byName';
import { findWords } from '../kit/list/useRecords';

export interface ListedDepartment {
  id: number;
  name: string;
  products: readonly ProductNode[];
}

/** Holds what is kept off the list. */
export const unlisted = -1;

const isListed = ({ isListedOnAdmin }: ProductNode): boolean => isListedOnAdmin === true;

/** In beta mode the products that no department lists come last. */
export function listDepartments(catalog: ProductCatalog, isBeta: boolean): ListedDepartment[] {
  const all = catalog.getAllProducts({ includeDisabled: true }).sort(byName);
  const departments = catalog.getDepartments().map(({ id, name, productIds }) => {
    const ids = new Set(productIds);
    return { id, name, products: all.filter((product) => ids.has(product.id) && isListed(product)) };
  });
  const others = isBeta ? [{ id: unlisted, name: 'Unlisted', products: all.filter((one) => !isListed(one)) }] : [];
  return [...departments.sort(byName), ...others];
}

/** What a search leaves of the list: departments with something to show. */
export function findProducts(departments: readonly ListedDepartment[], search: string): ListedDepartment[] {
  const matches = findWords(search) ?? (() => true);
  return departments
    .map((department) => ({ ...department, products: department.products.filter(({ name }) => matches(name)) }))
    .filter(({ products }) => products.length);
}
