import { errorFactory } from '@/domain/errors/appError';
import { typeCheck } from '@/domain/errors/typeCheck';
import type { GroupEntry, ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import { RuntimeContext, RuntimeFlags } from '@/domain/runtime';
import { nodeOf } from './catalogNode';
import type { ProductMapper } from './productMapper';

/** What a group says of a product that it offers; it holds in that group only. */
type TermsInGroup = Pick<GroupEntry, 'price' | 'priceStructure' | 'additionalDetails'>;

/** The price that a group asks for a product, when it has one of its own. */
export const readPriceInGroup = ({ productPriceInGroup }: GroupEntry): number | undefined => {
  const price = Number.parseFloat(String(productPriceInGroup));
  return Number.isNaN(price) ? undefined : price;
};

const readTerms = (entry: GroupEntry): TermsInGroup | undefined => {
  const price = readPriceInGroup(entry);
  const { additionalDetails } = entry;
  if (price === undefined && !additionalDetails) return undefined;
  return {
    ...(price !== undefined && { price, priceStructure: { priceInGroup: price } }),
    ...(additionalDetails && { additionalDetails }),
  };
};

/** Some have stored a record where a list belongs. It counts as none, so that the dish is sold and can be mended. */
const withReadableDefaults = (record: ProductRecord): ProductRecord => {
  const isReadable = ({ options }: ProductConfiguration) => Array.isArray(options?.defaultSelectedArray ?? []);
  if (!record.configurations || record.configurations.every(isReadable)) return record;
  const configurations = record.configurations.map((one) =>
    isReadable(one) ? one : { ...one, options: { ...one.options, defaultSelectedArray: undefined } },
  );
  return { ...record, configurations };
};

/** A product of the catalog, with every field of its record. Until a reference is resolved, it has none of them. */
export class ProductNode extends nodeOf<Omit<ProductRecord, 'id_ref'> & TermsInGroup>() {
  /** The record that the node shows; of an unresolved reference the reference itself. */
  node: ProductRecord;
  declare groups?: GroupNode[];

  constructor(record: GroupEntry, mapper: ProductMapper, cache: ProductCache, terms?: TermsInGroup) {
    super();
    typeCheck.object.orFail(record, 'productNode');
    typeCheck.object.orFail(mapper, 'productMapper');
    typeCheck.object.orFail(cache, 'productCache');
    if (record instanceof ProductNode) throw new Error('Must be a coding error');
    this.node = record as ProductRecord;
    if (record.id_ref) {
      mapper.resolveProduct(record.id_ref, (product) => {
        this.init(product);
        this.groups = mapper.getProduct(product.id).groups;
        Object.assign(this, terms);
      });
      return;
    }
    typeCheck.string.orFail(record.id, 'productNode.id', record);
    this.init(withReadableDefaults(this.node));
    if (record.groups) this.groups = record.groups.map((group) => new GroupNode(group, mapper, cache, this));
    mapper.registerProduct(this);
  }

  /** Takes the fields of a record. */
  init(record: ProductRecord): void {
    typeCheck.object.orFail(record, 'productNode');
    typeCheck.string.orFail(record.id, 'productNode.id', record);
    Object.assign(this, record);
    this.node = record;
  }

  /** The group records as served, by id. */
  get groupMap(): ReadonlyMap<string, ProductGroupRecord> {
    return new Map(this.node.groups?.map((group) => [group.id, group]));
  }

  isComposite(): boolean {
    return Boolean(this.groups?.length || this.configurations?.length);
  }

  getGroup(groupId: string): ProductGroupRecord {
    const group = this.groupMap.get(groupId);
    if (group) return group;
    throw errorFactory
      .ConfigurationGroupNotFoundError()
      .addData({ productId: this.id, groupId, 'existing groupIds': [...this.groupMap.keys()] });
  }

  getConfig(configurationId: string): ProductConfiguration {
    typeCheck.string.orFail(configurationId, 'configurationId');
    const configuration = this.node.configurations?.find(({ id }) => id === configurationId);
    if (configuration) return configuration;
    throw errorFactory.ConfigurationGroupNotFoundError().addData({ productId: this.id, configurationId });
  }

  // For callers outside: what the fields hold.
  getName(): string {
    return this.name;
  }

  getPrice(): number | undefined {
    return this.price;
  }
}

/** A group of a product, with the products that it offers. */
export class GroupNode extends nodeOf<ProductGroupRecord>() {
  declare products: ProductNode[];

  constructor(group: ProductGroupRecord, mapper: ProductMapper, cache: ProductCache, rootProduct: ProductNode) {
    super();
    typeCheck.object.orFail(group, 'groupNode');
    typeCheck.object.orFail(mapper, 'productMapper');
    typeCheck.object.orFail(cache, 'productCache');
    typeCheck.object.orFail(rootProduct, 'rootProduct');
    Object.assign(this, group);
    this.products = (group.products ?? []).map((entry) => {
      const product = cache.addToGroup(entry, mapper);
      mapper.registerCorrespondingRootProductRelationship((entry.id ?? entry.id_ref)!, rootProduct.id);
      return product;
    });
  }
}

/** Makes the nodes of one view of the catalog. On the web, all places that show a product share its node. */
export class ProductCache {
  readonly name: string;
  private readonly nodes = new Map<string, ProductNode>();

  constructor(name: string) {
    this.name = name;
  }

  add(entry: GroupEntry, mapper: ProductMapper): ProductNode {
    const id = entry.id ?? entry.id_ref;
    if (!nodesAreShared() || !id) return new ProductNode(entry, mapper, this);
    const known = this.nodes.get(id);
    if (known && (known.id || !entry.id)) return known;
    const node = new ProductNode(entry, mapper, this);
    this.nodes.set(id, node);
    return node;
  }

  /** A product with a price or details of its own in a group gets a node of its own, so that no other place shows them. */
  addToGroup(entry: GroupEntry, mapper: ProductMapper): ProductNode {
    const terms = readTerms(entry);
    if (!terms) return this.add(entry, mapper);
    if (entry.id) this.add({ ...entry, productPriceInGroup: undefined, additionalDetails: undefined }, mapper);
    return new ProductNode({ id_ref: entry.id ?? entry.id_ref }, mapper, this, terms);
  }

  clear(): void {
    this.nodes.clear();
  }
}

const nodesAreShared = (): boolean => RuntimeFlags.productCatalogOptimizationToggle && RuntimeContext.isFrontend;
