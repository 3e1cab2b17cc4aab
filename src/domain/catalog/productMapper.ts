/*
 * Holds the lookup tables for one view of the catalog and answers searches by id, by name, by
 * group membership and by home page. The tables start empty; each ProductNode that carries its own
 * record registers itself at the end of its constructor, and GroupNode reports which product
 * offers which. A reference may be built before the product it points to, so its callback is
 * parked here and run during the registration of that product. Lookups see just what has been
 * registered so far, and those that must find something throw a domain error instead of returning
 * undefined.
 */
import { errorFactory } from '@/domain/errors/appError';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { ProductRecord } from '@/domain/records/catalog';
import type { Category } from './category';
import type { ProductNode } from './productNode';

/** Without prototype, so that a product named "constructor" matches only itself. Whole numbers are listed first. */
type Registry<T> = Record<string, T>;
const createRegistry = <T>(): Registry<T> => Object.create(null) as Registry<T>;

/**
 * The list for a key is created with its first value, so a missing key means that nothing was ever
 * appended.
 */
const append = <T>(registry: Registry<T[]>, key: string, value: T): void => {
  (registry[key] ??= []).push(value);
};

/**
 * Makes names comparable without regard to case; a product without a name is filed under the empty
 * key.
 */
const nameKey = (name?: string): string => (name ?? '').toLowerCase();

export interface HomePageQuery {
  shopId?: string | null;
  channel?: string;
}

/** Finds the products and categories of one view of the catalog. */
export class ProductMapper {
  readonly productMap = createRegistry<ProductNode>();
  readonly productNameMap = createRegistry<string>();
  /**
   * Unlike productNameMap, which keeps the last id for a name, this one collects all of them:
   * "Cola" as a1 and "cola" as a2 give cola: [a1, a2].
   */
  readonly productNameDuplicateMap = createRegistry<string[]>();
  readonly productSeoOptimizedNameToIdMap = createRegistry<string>();
  readonly categoryMap = createRegistry<Category>();
  /** Who waits for a product that is not registered yet. */
  readonly initSubscriberMap = createRegistry<((product: ProductRecord) => void)[]>();
  readonly correspondingRootProducts = createRegistry<string[]>();

  /** Hands over the product's record: at once, or as soon as the product is registered. */
  resolveProduct(id: string, callback: (product: ProductRecord) => void): void {
    const known = this.productMap[id];
    if (known) callback(known.node);
    else append(this.initSubscriberMap, id, callback);
  }

  registerProduct(product: ProductNode): void {
    const { id, name } = product;
    typeCheck.string.orFail(id, 'productId');
    // Checked before the first write, so a refused duplicate leaves the registries as they were.
    if (this.productMap[id]) throw errorFactory.ProductIsDuplicatedError(id);
    // Must precede the callbacks below: the one from ProductNode calls getProduct with this same
    // id and would throw if the product were not stored yet.
    this.productMap[id] = product;
    this.productNameMap[nameKey(name)] = id;
    append(this.productNameDuplicateMap, nameKey(name), id);
    this.productSeoOptimizedNameToIdMap[product.seoOptimizedName ?? ''] = id;

    const waiting = this.initSubscriberMap[id] ?? [];
    // Removed so that getPendingSubscriptions lists just the ids still waiting.
    delete this.initSubscriberMap[id];
    for (const callback of waiting) callback(product.node);
  }

  registerCorrespondingRootProductRelationship(productId: string, rootProductId: string): void {
    typeCheck.string.orFail(productId, 'productId');
    typeCheck.string.orFail(rootProductId, 'rootProductId');
    append(this.correspondingRootProducts, productId, rootProductId);
  }

  registerCategory(category: Category): void {
    const { extId } = category;
    if (this.categoryMap[extId]) throw errorFactory.CategoryIsDuplicatedError().addData({ categoryId: extId });
    this.categoryMap[extId] = category;
  }

  getProduct(productId: string): ProductNode {
    const product = this.productMap[productId];
    if (!product) throw errorFactory.ProductIsUndefinedError().addData({ productId });
    return product;
  }

  getProductIdByName(name: string): string {
    return findId(this.productNameMap, name);
  }

  getProductIdBySeoOptimizedName(name: string): string {
    return findId(this.productSeoOptimizedNameToIdMap, name);
  }

  /** The one product whose groups offer this product. */
  getCorrespondingRootProduct(productId: string): string | undefined {
    const roots = this.correspondingRootProducts[productId] ?? [];
    // The count is of registered pairs, and with more than one there is no single answer to give.
    if (roots.length > 1) throw errorFactory.ProductBelongsToMultipleRootProducts().addData({ productId });
    return roots[0];
  }

  getDuplicateProducts(): { name: string; ids: string[] }[] {
    return Object.entries(this.productNameDuplicateMap)
      .filter(([, ids]) => ids.length > 1)
      .map(([name, ids]) => ({ name, ids }));
  }

  getCategory(extId: string | number): Category {
    const category = this.categoryMap[extId];
    if (!category) throw errorFactory.CategoryIsUndefinedError().addData({ categoryId: extId });
    return category;
  }

  removeCategory(extId: string | number): void {
    // Called for its check alone: an unknown id throws here, where delete would pass over it
    // silently.
    this.getCategory(extId);
    delete this.categoryMap[extId];
  }

  /** A page for the channel beats a general one, and one for the shop beats one for no shop. */
  getHomePageCategory({ shopId, channel }: HomePageQuery = {}): Category | undefined {
    // Of equal candidates the first in this order wins, and whole-number ids come first,
    // ascending: ids registered as 12, "a", 3 are tried as 3, 12, "a".
    const home = Object.values(this.categoryMap).filter(({ isHomeCategory }) => isHomeCategory === true);
    const ofChannel = home.filter(({ isSpecificForChannels: channels }) => includes(channels, channel));
    const candidates = ofChannel.length ? ofChannel : home;
    // Each step narrows the choice just when something remains. With page 1 general, page 2 for
    // channel "web" and page 3 for "web" and shop "north", a query for "web" and "north" gives 3,
    // while "web" and "south" finds no page for its shop and falls back to 2.
    const ofShop = shopId ? candidates.filter(({ isSpecificForShops: shops }) => includes(shops, shopId)) : candidates;
    return ofShop[0] ?? candidates[0];
  }

  /** For callers outside: ids that are referred to, but belong to no product of the view. */
  getPendingSubscriptions(): string[] {
    return Object.keys(this.initSubscriberMap);
  }
}

const includes = (list: string[] | undefined, value?: string | null): boolean =>
  Array.isArray(list) && (list as unknown[]).includes(value);

const findId = (registry: Registry<string>, searched: string): string => {
  const name = nameKey(searched);
  const id = registry[name];
  // The error carries the lowercased name, not the text as the caller wrote it.
  if (id === undefined) throw errorFactory.ProductIsUndefinedError().addData({ name });
  return id;
};
