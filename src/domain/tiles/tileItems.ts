/** What the tiles of a menu show, and how many units each of them counts. */
import type { CatalogElement } from '@/domain/records/catalog';
import type { ProductSelectionData } from '@/domain/records/selection';
import { ChangeQuantity } from '@/domain/selections/choices';
import { copyObject } from '@/domain/values/values';
import type { Category, ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';
import type { ProductPrice } from '@/domain/catalog/productPrice';
import { isExcludedFrom } from '@/domain/catalog/soldOut';

/**
 * One tile. It and the configuration dialog change the customer's part of it in place. A menu may hold a thousand: what
 * a tile doesn't need before it is drawn, or touched, is found out when it is asked for.
 */
export interface CatalogTileItem {
  readonly product: ProductNode;
  readonly productPrice: ProductPrice;
  /** The chosen shop sells it. Something in it may be sold out. */
  readonly isProductEnabled: boolean;
  /** There is something to choose. */
  readonly hasGroupsOrConfigurations: boolean;
  /** False once it is known that nobody can have it today. */
  canBePickedUp: boolean;
  /** Copies of the basket's selections of this product, in their order. */
  productSelections: ProductSelectionData[];
  /** The sum of their quantities. */
  quantity: number;
  /** The tile's plus and minus are open. */
  cartQuantityDialogShown: boolean;
}

export interface TileSources {
  catalog: ProductCatalog;
  /** The basket. */
  selections: readonly ProductSelectionData[];
  /** The chosen shop. */
  shopId?: string;
  priceOf: (product: ProductNode) => ProductPrice;
}

/** The ids of all products that a category lists, in its order. */
export const listedProductIds = ({ elements }: Pick<Category, 'elements'>): string[] =>
  // Some lists hold lists.
  (elements ?? []).flatMap(({ props }) => ((props?.products ?? []) as unknown[]).flat(Infinity) as string[]);

/** The ids of the dishes in a block of tiles. Information blocks, empty slots and dishes that are switched off have none. */
export const blockProductIds = ({ items = [] }: Pick<CatalogElement, 'items'>): string[] =>
  items.flatMap(({ id, isActive }) => (id && isActive ? id : []));

/** The products of a list, inactive ones included. An id may outlive its product: it is passed over and reported. */
export const findProducts = (
  { mapperWithDisabled: { productMap } }: ProductCatalog,
  productIds: readonly string[],
  reportMissing: (productId: string) => void,
): ProductNode[] =>
  productIds.flatMap((id) => {
    const product = productMap[id];
    if (!product) reportMissing(id);
    return product ?? [];
  });

export const buildTileItems = (
  products: readonly ProductNode[],
  { catalog, selections, shopId, priceOf }: TileSources,
): CatalogTileItem[] => {
  const inBasket = selectionsByProduct(selections);
  return products.map((product) => {
    const mainProducts = defaultMainProducts(product, catalog);
    let price: ProductPrice | undefined;
    return {
      product,
      get productPrice() {
        return (price ??= priceOf(product));
      },
      isProductEnabled: isSoldByItself(product) && mainProducts.every(Boolean) && !isExcludedFrom(shopId, product),
      get hasGroupsOrConfigurations() {
        return (isMenu(product) ? mainProducts : [product]).some((one) => one?.isComposite());
      },
      canBePickedUp: true,
      cartQuantityDialogShown: false,
      ...basketPart(inBasket.get(product.id)),
    };
  });
};

/** Makes tiles show the basket as it is now. */
export const updateTileItems = (
  items: readonly CatalogTileItem[],
  selections: readonly ProductSelectionData[],
): void => {
  const inBasket = selectionsByProduct(selections);
  for (const item of items) {
    const own = inBasket.get(item.product.id);
    if (own || item.productSelections.length) Object.assign(item, basketPart(own));
  }
};

const selectionsByProduct = (selections: readonly ProductSelectionData[]): Map<string, ProductSelectionData[]> => {
  const byProduct = new Map<string, ProductSelectionData[]>();
  for (const selection of selections) {
    const others = byProduct.get(selection.productId);
    if (others) others.push(selection);
    else byProduct.set(selection.productId, [selection]);
  }
  return byProduct;
};

const basketPart = (selections?: ProductSelectionData[]) => ({
  productSelections: selections ? copyObject(selections) : [],
  quantity: selections ? sumQuantities(selections) : 0,
});

export const sumQuantities = (selections: readonly ProductSelectionData[]): number =>
  selections.reduce((sum, { quantity = 0 }) => sum + quantity, 0);

/** Some products are sold for some delivery methods only. */
export const isOfferedFor = ({ options }: Pick<ProductNode, 'options'>, deliveryMethod: unknown): boolean =>
  options?.deliveryMethodIndex?.includes(deliveryMethod as number) ?? true;

/** Some things are only sold as a part of others. */
export const isSoldByItself = ({
  canBeInRootOfProductSelection,
  isActive,
}: Pick<ProductNode, 'canBeInRootOfProductSelection' | 'isActive'>): boolean =>
  isActive && canBeInRootOfProductSelection !== false;

export const isMenu = ({ departmentId }: Pick<ProductNode, 'departmentId'>): boolean => departmentId === 2;

/** What a menu is built around, unless the customer chooses otherwise; nothing in place of a product that is gone. */
const defaultMainProducts = (
  { groups = [] }: ProductNode,
  { mapperWithDisabled: { productMap } }: ProductCatalog,
): (ProductNode | undefined)[] =>
  groups.flatMap(({ appearance, options }) =>
    appearance === 'single' && options?.defaultSelected ? [productMap[options.defaultSelected]] : [],
  );

/** How many units one press on plus or minus changes: deals of two are sold in pairs. A single one gets its partner, or goes. */
export const unitStep = ({ product, quantity }: Pick<CatalogTileItem, 'product' | 'quantity'>): 1 | 2 =>
  product.discount?.discountType === 'twoForOne' && quantity % 2 === 0 ? 2 : 1;

/** Adds units to the first selection. */
export const addUnits = (
  selections: readonly ProductSelectionData[],
  product: ProductNode,
  count: number,
): ProductSelectionData[] =>
  selections.map((selection, index) =>
    index === 0 ? withQuantity(selection, product, (selection.quantity ?? 0) + count) : selection,
  );

/** Takes units away, the last ones first. A selection that falls below the product's minimum goes whole. */
export const removeUnits = (
  selections: readonly ProductSelectionData[],
  product: ProductNode,
  count: number,
): ProductSelectionData[] => {
  const last = selections.at(-1);
  if (!last || count <= 0) return [...selections];
  const others = selections.slice(0, -1);
  const { quantity = 1 } = last;
  const reduced = withQuantity(last, product, Math.max(0, quantity - count));
  return reduced.quantity ? [...others, reduced] : removeUnits(others, product, count - quantity);
};

const withQuantity = (
  selection: ProductSelectionData,
  product: ProductNode,
  quantity: number,
): ProductSelectionData => {
  const changed = { ...selection };
  ChangeQuantity(changed, product, quantity);
  return changed;
};
