/** Which products and departments an order touches. */
import type { ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import type { Department, ProductRecord } from '@/domain/records/catalog';
import type { Choice, ProductSelectionData } from '@/domain/records/selection';

type Selections = readonly ProductSelectionData[];

/** The products at the roots of the selections; a product chosen twice comes twice. */
export const rootProducts = (catalog: ProductCatalog, selections: Selections, includeDisabled = false): ProductNode[] =>
  selections
    .map((selection) => catalog.getProduct(productIdOf(selection), { includeDisabled: true }))
    .filter((product) => includeDisabled || !product.disabled);

/** Callers also hand over products instead of selections. */
export const productIdOf = (selection: { productId?: string; id?: string }): string =>
  (selection.productId ?? selection.id)!;

export const departmentsOf = (products: readonly Pick<ProductRecord, 'departmentId'>[]): number[] => [
  ...new Set(products.map(({ departmentId }) => departmentId as number)),
];

export interface ProductQuantity {
  productId: string;
  quantity?: number;
}

type Chosen = Pick<ProductSelectionData, 'productId' | 'quantity' | 'groups'>;

const choicesOf = ({ groups }: Chosen): Choice[] =>
  (groups ?? []).flatMap(({ selectedProducts }) => selectedProducts ?? []);

/** First the roots, then what was chosen in their groups. */
export const productsAndQuantities = (selections: readonly Chosen[]): ProductQuantity[] => [
  ...selections.map(({ productId, quantity }) => ({ productId, quantity })),
  ...selections.flatMap((selection) =>
    choicesOf(selection).flatMap((choice) =>
      typeof choice === 'string'
        ? { productId: choice, quantity: selection.quantity }
        : productsAndQuantities([choice]),
    ),
  ),
];

/** What was chosen in the groups of the selections, however deep, each once. What has left the catalog is passed over. */
export const chosenParts = (catalog: ProductCatalog, selections: Selections): ProductNode[] => {
  const ids = new Set(productsAndQuantities(selections).slice(selections.length).map(productIdOf));
  return [...ids].flatMap((id) => catalog.mapperWithDisabled.productMap[id] ?? []);
};

const holdsProduct = (selections: readonly Chosen[], isWanted: (productId: string) => boolean): boolean =>
  selections.some(
    (selection) =>
      isWanted(selection.productId) ||
      choicesOf(selection).some((choice) =>
        typeof choice === 'string' ? isWanted(choice) : holdsProduct([choice], isWanted),
      ),
  );

export const isProductInOrder = (selections?: Selections | null, productId?: string | null): boolean =>
  Boolean(selections && productId && holdsProduct(selections, (id) => id === productId));

export const isInTheDepartmentDeep = (selections?: Selections | null, department?: Department | null): boolean =>
  Boolean(selections && department && holdsProduct(selections, (id) => Boolean(department.productIds?.includes(id))));
