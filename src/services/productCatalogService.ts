/*
 * Gives access to the product catalog and lets staff edit products, groups, configurations and
 * catalogs. The three editor objects supply insert, update and remove for one address each, and
 * the service exposes them directly or behind methods that reshape the arguments. Most writes
 * resolve to the whole response; createProduct and addCatalog unwrap the new record. No catalog is
 * cached here, so each read is a new request.
 */
import { appconfig } from '@/config/appconfig';
import { ProductCatalog } from '@/domain/catalog/productCatalog';
import type { CatalogRecord, ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { HttpResponse } from './http';
import { httpClient } from './httpClient';
import { getProductCatalogData } from './productCatalogData';
import { asAdmin, body, path } from './request';

type Answer<T = unknown> = Promise<HttpResponse<T>>;

/** The editors' resources: what they send is the editor's record as it stands. */
const editor = <Data extends object>(root: string) => ({
  insert: (data: Data): Answer => httpClient.post(root, data, { headers: asAdmin() }),
  // Only the id goes through path, which encodes it; the root is joined on as it is, since its own
  // slash would become %2F.
  update: (id: string, data: Data): Answer => httpClient.put(root + path`/${id}`, data, { headers: asAdmin() }),
  remove: (id: string): Answer => httpClient.delete(root + path`/${id}`, { headers: asAdmin() }),
});
const products = editor<ProductWrite>('/products');
const groups = editor<Partial<ProductGroupRecord>>('/product-groups');
const configurations = editor<Partial<ProductConfiguration>>('/product-configurations');

/**
 * The open record part lets a product carry fields that ProductRecord doesn't declare.
 */
type ProductWrite = Partial<ProductRecord> & Record<string, unknown>;
type CatalogWrite = { id?: string | number; data?: Partial<CatalogRecord> };

export const productCatalogService = Object.freeze({
  // For callers outside: the catalog without the store.
  getProductCatalogData,
  // Builds a new ProductCatalog on each call, so two callers don't share an instance.
  getProductCatalog: async (): Promise<ProductCatalog> => new ProductCatalog(await getProductCatalogData()),

  // The body is empty: the tenant in the path is all that the server is told.
  refreshProductCatalog: (): Answer =>
    httpClient.put(path`/product-catalog/${appconfig.tenantId}`, {}, { headers: asAdmin() }),

  /** For callers outside. */
  getCatalogByExtId: (id: string | number, extId = true): Answer<CatalogRecord> =>
    httpClient.get(path`/catalog/${id}`, { params: { extId, tenantId: appconfig.tenantId }, headers: asAdmin() }),
  addCatalog: (catalog: CatalogWrite): Promise<CatalogRecord> =>
    body(httpClient.post('/catalog', catalog, { headers: asAdmin() })),
  // The id is needed here, although CatalogWrite leaves it optional, because it makes up the path.
  updateCatalog: (catalog: CatalogWrite): Answer =>
    httpClient.put(path`/catalog/${catalog.id}`, catalog, { headers: asAdmin() }),

  // The editor types its answers as unknown, so the cast states what the server is expected to
  // return; nothing checks it at run time.
  createProduct: async (product: ProductWrite): Promise<ProductRecord> =>
    body(products.insert(product) as Answer<ProductRecord>),
  // The id is used for the path and also stays in the body.
  updateProduct: (product: ProductWrite & { id: string }): Answer => products.update(product.id, product),
  // Same path as updateProduct, but a PATCH instead of a PUT.
  updateProductImages: (product: ProductWrite & { id: string }): Answer =>
    httpClient.patch(path`/products/${product.id}`, product, { headers: asAdmin() }),
  removeProduct: products.remove,

  insertProductGroup: groups.insert,
  updateProductGroup: ({ groupId, groupData }: { groupId: string; groupData: Partial<ProductGroupRecord> }): Answer =>
    groups.update(groupId, groupData),
  removeProductGroup: groups.remove,

  insertProductConfiguration: configurations.insert,
  updateProductConfiguration: (changed: { configId: string; configData: Partial<ProductConfiguration> }): Answer =>
    configurations.update(changed.configId, changed.configData),
  removeProductConfiguration: configurations.remove,

  /** The complete list of the shops in which the product is not sold. */
  updateAssortmentRulesByProduct: ({ productId, shopIds }: { productId: string; shopIds: string[] }): Answer =>
    httpClient.put('/assortment-rules', { productId, shopIds }, { headers: asAdmin() }),
});
