/*
 * Builds a menu page from its served record, turning the products in its tile blocks into shared
 * nodes. A page creates its elements first, copies everything onto itself and then registers with
 * the mapper. Mapper and cache are handed down unchanged to the blocks, which fetch their products
 * through the cache.
 */
import { errorFactory } from '@/domain/errors/appError';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { CatalogElement, CatalogRecord } from '@/domain/records/catalog';
import { nodeOf } from './catalogNode';
import type { ProductMapper } from './productMapper';
import { ProductNode, type ProductCache } from './productNode';

/** An information block or an empty slot among the tiles. */
type PlainItem = NonNullable<CatalogElement['items']>[number];

export class SectionHeaderElement extends nodeOf<CatalogElement>() {
  constructor(element: CatalogElement) {
    super();
    Object.assign(this, element);
  }
}

/** A block of tiles. */
export class GridBlockElement extends nodeOf<CatalogElement>() {
  declare items: (ProductNode | PlainItem)[];

  /**
   * Items that are already product nodes, information blocks or empty slots stay as they are. The
   * mapped array is a new one, so the served element keeps its own items; a block without items
   * gets an empty list.
   */
  constructor(element: CatalogElement, mapper: ProductMapper, cache: ProductCache) {
    super();
    Object.assign(this, element);
    this.items = (element.items ?? []).map((item) =>
      item instanceof ProductNode || item.objType === 'InfoBlock' || item.objType === 'EmptySlot'
        ? item
        : cache.add(item, mapper),
    );
  }
}

const plainElements = new Set([
  'PromoMenu',
  'InfoSection',
  'TenantSpecificComponent',
  'StaticInfoBlock',
  'ProductCatalogList',
  'DropDownMenuElementReference',
  'FooterDefinition',
  'EmptySlot',
]);

const createElement = (element: CatalogElement, mapper: ProductMapper, cache: ProductCache): CatalogElement => {
  if (element.objType === 'SectionHeaderElement') return new SectionHeaderElement(element);
  if (element.objType === 'GridBlockElement') return new GridBlockElement(element, mapper, cache);
  if (plainElements.has(element.objType)) return element;
  // A new objType must be handled above or named in plainElements, otherwise the whole page fails
  // to build.
  throw errorFactory.CodingError('Should never happen: ').addData({ node: element });
};

/** A page of the menu, with the products that it shows. */
export class Category extends nodeOf<CatalogRecord>() {
  declare elements: CatalogElement[];
  /** The record as served, for the back office's editor. */
  declare rawObject: Omit<CatalogRecord, 'id'>;

  constructor(
    record: CatalogRecord,
    mapper: ProductMapper,
    cache: ProductCache,
    { skipCategoryRegister = false }: { skipCategoryRegister?: boolean } = {},
  ) {
    super();
    typeCheck.object.orFail(record, 'categoryNode');
    typeCheck.object.orFail(mapper, 'mapper');
    typeCheck.object.orFail(cache, 'productCache');
    // A shallow copy, so deleting the id leaves the caller's record intact, and rawObject still
    // holds the served elements rather than the built ones.
    const rawObject: Partial<CatalogRecord> = { ...record };
    delete rawObject.id;
    const elements = (record.elements ?? []).map((element) => createElement(element, mapper, cache));
    Object.assign(this, record, { elements, rawObject });
    // Comes last, so that the mapper receives a page whose elements are in place.
    if (!skipCategoryRegister) mapper.registerCategory(this);
  }
}
