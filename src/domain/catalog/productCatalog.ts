/*
 * Turns the records of products, pages and departments into linked nodes and answers look-ups on
 * them by id, name or page. Building checks the data, puts parts of menus first and fills the
 * active view at once, while the view of all products is built by the first call that needs it. A
 * look-up picks the mapper of one view, and those by name first find an id and then go through
 * `getProduct`. After that the graph changes only through `updateCategory`, which replaces a page
 * in both views.
 */
import { errorFactory } from '@/domain/errors/appError';
import { typeCheck } from '@/domain/errors/typeCheck';
import type {
  CatalogElement,
  CatalogRecord,
  Department,
  ProductCatalogData,
  ProductRecord,
} from '@/domain/records/catalog';
import type { PriceRule } from '@/domain/records/rules';
import { apm, ApmType } from '@/domain/telemetry/apm';
import { isOn, type Flag } from '@/domain/values/flag';
import { slugify } from '@/domain/values/values';
import { CatalogNode } from './catalogNode';
import { Category } from './category';
import { ProductMapper, type HomePageQuery } from './productMapper';
import { ProductCache, type ProductNode } from './productNode';

export { Category, GridBlockElement, SectionHeaderElement } from './category';
export { ProductMapper, type HomePageQuery } from './productMapper';
export { GroupNode, ProductCache, ProductNode, readPriceInGroup } from './productNode';

/** A product's id, or a record that names it, such as a selection. */
export type ProductKey = string | { productId: string };
/**
 * Callers may pass a plain `true` or `{ includeDisabled: true }`.
 */
type IncludeDisabled = Flag<'includeDisabled'>;

/** The graph of some of the products. */
class CatalogView {
  readonly mapper = new ProductMapper();
  readonly cache: ProductCache;
  readonly products: ProductNode[];
  readonly categories: Category[];

  /**
   * Each view has a mapper and a cache of its own, so a reference in the active view cannot lead
   * to an inactive product: it stays without one.
   */
  constructor(name: string, products: ProductRecord[], categories: CatalogRecord[]) {
    this.cache = new ProductCache(name);
    this.products = products.map((product) => this.cache.add(product, this.mapper));
    this.categories = categories.map((category) => new Category(category, this.mapper, this.cache));
  }
}

/**
 * The menu as a graph with look-ups, in two views: the active products, and all. Look-ups answer from the active view
 * unless `includeDisabled` is true. The data that it is made of stays as it is.
 */
export class ProductCatalog extends CatalogNode {
  readonly mapper: ProductMapper;
  readonly productCache: ProductCache;
  readonly products: ProductNode[];
  /**
   * The pages as they were at the start; a page replaced later is found by `getCategory`, not
   * here.
   */
  readonly categories: Category[];
  /** Made when it is asked for: both views at once would hold up whoever has just chosen a shop. */
  private readonly all: () => CatalogView;
  readonly departments: Department[];
  /** All rules of the tenant, also those of other shops and days. */
  readonly priceRules: PriceRule[];
  readonly selectedShopId: ProductCatalogData['selectedShopId'];
  readonly pickupTimeZone: ProductCatalogData['pickupTimeZone'];
  readonly userTimeZone: ProductCatalogData['userTimeZone'];
  readonly currentDate: ProductCatalogData['currentDate'];

  constructor(data: ProductCatalogData) {
    super();
    const span = apm.startSpan('ProductCatalogConstructor', ApmType.PURE_FUNCTION);
    try {
      typeCheck.object.orFail(data, 'productCatalogData');
      typeCheck.array.orFail(data.products, 'productCatalogData.products');
      typeCheck.array.orFail(data.categories, 'productCatalogData.categories');
      // The name for addresses is added to copies, as the given records must not change. Sorting
      // comes before the views are made, so that both register products in the same order.
      const products = sortPartsFirst(data.products).map((product) => ({
        ...product,
        seoOptimizedName: slugify(product.name),
      }));
      // Disabled pages are dropped before either view is built, so no flag brings them back.
      const categories = data.categories.filter(({ disabled }) => disabled !== true);
      // A product without `isActive` counts as inactive.
      const sold = products.filter(({ isActive }) => isActive === true);
      const active = new CatalogView('active', sold, categories);
      this.mapper = active.mapper;
      this.productCache = active.cache;
      this.products = active.products;
      this.categories = active.categories;
      // Kept after the first use. If building it throws, nothing is kept and the next call tries
      // again, so faulty data of an inactive product shows up here and not in the constructor.
      let all: CatalogView | undefined;
      this.all = () => (all ??= new CatalogView('all', products, categories));
      // Takes the unfiltered data, so departments also list products that are not sold.
      this.departments = listDepartments(data);
      this.priceRules = data.priceRules ?? [];
      this.selectedShopId = data.selectedShopId;
      this.pickupTimeZone = data.pickupTimeZone;
      this.userTimeZone = data.userTimeZone;
      this.currentDate = data.currentDate;
    } finally {
      span.end();
    }
  }

  get mapperWithDisabled(): ProductMapper {
    return this.all().mapper;
  }
  get productCacheWithDisabled(): ProductCache {
    return this.all().cache;
  }
  get productsWithDisabled(): ProductNode[] {
    return this.all().products;
  }
  get categoriesWithDisabled(): Category[] {
    return this.all().categories;
  }

  /**
   * Throws for an unknown id and for a key that gives no text, and never returns undefined.
   */
  getProduct(key: ProductKey, includeDisabled: IncludeDisabled = false): ProductNode {
    const productId = typeof key === 'object' && key ? key.productId : key;
    typeCheck.string.orFail(productId, 'productId');
    const product = this.view(includeDisabled).getProduct(productId);
    // A node without an id is a mere reference to a product that the view lacks.
    if (!product.id) throw errorFactory.ProductReferenceError().addData({ product: productId });
    return product;
  }

  getProductByName(name: string, includeDisabled: IncludeDisabled = false): ProductNode {
    return this.getProduct(this.view(includeDisabled).getProductIdByName(name), includeDisabled);
  }

  getProductBySeoOptimizedName(name: string, includeDisabled: IncludeDisabled = false): ProductNode {
    return this.getProduct(this.view(includeDisabled).getProductIdBySeoOptimizedName(name), includeDisabled);
  }

  /**
   * Whatever makes the first look-up fail, the second one is tried, so the error that a caller
   * sees comes from the look-up by name.
   */
  getProductBySeoNameOrName(name: string, includeDisabled: IncludeDisabled = false): ProductNode {
    try {
      return this.getProductBySeoOptimizedName(name, includeDisabled);
    } catch {
      return this.getProductByName(name, includeDisabled);
    }
  }

  /** For callers outside. */
  getProductName(key: ProductKey, includeDisabled: IncludeDisabled = false): string {
    return this.getProduct(key, includeDisabled).name;
  }

  // For callers outside: look-ups as promises. One that fails is raised at the call, so these are no async functions.
  getProductAsync(key: ProductKey, includeDisabled: IncludeDisabled = false): Promise<ProductNode> {
    return Promise.resolve(this.getProduct(key, includeDisabled));
  }

  getProductByNameAsync(name: string, includeDisabled: IncludeDisabled = false): Promise<ProductNode> {
    return Promise.resolve(this.getProductByName(name, includeDisabled));
  }

  getProductBySeoOptimizedNameAsync(name: string, includeDisabled: IncludeDisabled = false): Promise<ProductNode> {
    return Promise.resolve(this.getProductBySeoOptimizedName(name, includeDisabled));
  }

  getProductBySeoNameOrNameAsync(name: string, includeDisabled: IncludeDisabled = false): Promise<ProductNode> {
    return Promise.resolve(this.getProductBySeoNameOrName(name, includeDisabled));
  }

  /**
   * Ids that are whole numbers come first, in ascending order, unlike in `products`, which keeps
   * the order of registration.
   */
  getAllProducts(includeDisabled: IncludeDisabled = false): ProductNode[] {
    return Object.values(this.view(includeDisabled).productMap);
  }

  /**
   * The ids are compared strictly: a department stored as the text "7" is not found by the number
   * 7.
   */
  getAllProductsByDepartment(departmentId: number, includeDisabled: IncludeDisabled = false): ProductNode[] {
    return this.getAllProducts(includeDisabled).filter((product) => product.departmentId === departmentId);
  }

  /** For callers outside: the product in whose groups this one is offered. */
  getCorrespondingRootProduct(productId: string): string | undefined {
    // Answers from the active view alone.
    return this.mapper.getCorrespondingRootProduct(productId);
  }

  /** For callers outside: the names that several products share. */
  getDuplicateProducts(): { name: string; ids: string[] }[] {
    return this.mapper.getDuplicateProducts();
  }

  getCategories(): Category[] {
    return this.categories;
  }

  getCategoriesWithDisabled(): Category[] {
    return this.categoriesWithDisabled;
  }

  /**
   * Unknown pages throw. The flag decides which products the page's tiles can show, not which
   * pages exist.
   */
  getCategory(extId: string | number, includeDisabled: IncludeDisabled = false): Category {
    return this.view(includeDisabled).getCategory(extId);
  }

  /** For callers outside: replaces what `getCategory` finds; the lists of categories stay. */
  updateCategory(record: CatalogRecord): void {
    // Asking for the second view builds it if no one has needed it yet.
    const views = [
      [this.mapper, this.productCache],
      [this.mapperWithDisabled, this.productCacheWithDisabled],
    ] as const;
    // Throws for an unknown page before anything has changed.
    for (const [mapper] of views) mapper.getCategory(record.extId);
    // Both pages are built before either old one is removed: if the record is faulty, this throws
    // and both views keep what they had. The new pages don't register themselves, because the old
    // ones still hold the same `extId`.
    const built = views.map(([mapper, cache]) => new Category(record, mapper, cache, { skipCategoryRegister: true }));
    views.forEach(([mapper], index) => {
      mapper.removeCategory(record.extId);
      mapper.registerCategory(built[index]!);
    });
  }

  /**
   * Searches the view of all products, so the first call may have to build it, and the page's
   * tiles can show inactive products.
   */
  getHomePageCategory(query: HomePageQuery = {}): Category | undefined {
    return this.mapperWithDisabled.getHomePageCategory(query);
  }

  getDepartments(): Department[] {
    return this.departments;
  }

  // For callers outside: `getDepartments`, given back in other ways.
  getDepartmentsWithCallback(callback: (departments: Department[]) => void): void {
    // Called at once, before this method returns.
    callback(this.departments);
  }

  getDepartmentsAsync(): Promise<Department[]> {
    return Promise.resolve(this.departments);
  }

  /**
   * Gives undefined for an unknown id, where products and pages throw.
   */
  getDepartment(id: number): Department | undefined {
    return this.departments.find((department) => department.id === id);
  }

  getPickupTimeZone(): string | undefined {
    return this.pickupTimeZone;
  }

  /**
   * The first page with a tile of the product; a page that names it only in a product list is
   * passed over.
   */
  getCategoryFromProduct({ id }: { id: string }): Category | undefined {
    return this.menuPages().find(({ elements }) => elements.some((element) => showsTile(element, id)));
  }

  /**
   * An element with `items` is judged by its tiles alone, and `props.products` counts only for one
   * without. An element with neither shows nothing.
   */
  getAllCategoriesOfProduct(productId: string): Category[] {
    return this.menuPages().filter(({ elements }) =>
      elements.some((element) =>
        Array.isArray(element.items) ? showsTile(element, productId) : element.props?.products?.includes(productId),
      ),
    );
  }

  /**
   * The getter is touched only when the flag is on, so ordinary look-ups never build the second
   * view.
   */
  private view(includeDisabled: IncludeDisabled): ProductMapper {
    return isOn(includeDisabled, 'includeDisabled') ? this.mapperWithDisabled : this.mapper;
  }

  /**
   * Other kinds of page, such as "Info", don't count as places where a product is sold.
   */
  private menuPages(): Category[] {
    return this.categories.filter(({ objType }) => objType === 'Category' || objType === 'DropDownMenuElement');
  }
}

/** Parts of menus are registered first: of products with the same name, the last one is found by it. */
const sortPartsFirst = (products: ProductRecord[]): ProductRecord[] => [
  ...products.filter(({ isPartOfCompositeProduct }) => isPartOfCompositeProduct === true),
  ...products.filter(({ isPartOfCompositeProduct }) => isPartOfCompositeProduct !== true),
];

/**
 * Products whose department is missing or unknown are left out. With department 7 and the products
 * "a" and "b" in it, the result is a copy of the department with `productIds` of "a" and "b"; one
 * without products gets an empty list.
 */
const listDepartments = ({ departments = [], products }: ProductCatalogData): Department[] => {
  const productIds = new Map<unknown, string[]>(departments.map(({ id }) => [id, []]));
  for (const { id, departmentId } of products) productIds.get(departmentId)?.push(id);
  return departments.map((department) => ({ ...department, productIds: productIds.get(department.id)! }));
};

/** A tile whose product is not in the view still names it in its reference. */
const showsTile = ({ items }: CatalogElement, productId: string): boolean =>
  Array.isArray(items) &&
  items.some((item) => item && (item.id ?? (item as Partial<ProductNode>).node?.id_ref) === productId);
