/** What staff change of the catalog's products. Each write is in the catalog that is read next. */
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { randomUUID } from 'node:crypto';
import { originOf } from '@/domain/catalog/originOf';
import type { ProductConfiguration, ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import { validateInputs } from '@/domain/validation/validateInputs';
import type { RuleObject, Rules } from '@/domain/validation/validateInputs';
import { staffOf, tenantOf } from '../caller';
import type { Context } from '../context';
import type { Doc } from '../query';
import { Refusal, found, friendlyRefusal } from '../refusal';
import type { Records } from '../storage';
import { isListOf, must, refuseInvalid, texts } from './collections';
import { keepPictures } from './images';
import { isCopy, refuseFaults } from './productFaults';

type One<Body = Doc> = { Params: { id: string }; Body: Body };
type Products = Records<ProductRecord>;
/** A group as it is written: its products by their ids, what holds for them in the group beside that. */
type WrittenGroup = Partial<ProductGroupRecord> & {
  subProductIds?: string[];
  subProductData?: Record<
    string,
    Pick<ProductGroupRecord['products'][number], 'productPriceInGroup' | 'additionalDetails'>
  >;
};

/**
 * Arrays are ruled out separately, since their typeof is 'object' as well.
 */
const record = must('must be a record.', (value: unknown) => typeof value === 'object' && !Array.isArray(value));
const list = must('must be a list.', Array.isArray);
/** One that is left out would count as an empty one. */
const wholeList: RuleObject = {
  name: 'custom',
  customValidator: (value, field) => isListOf(value, 'string') || `'${field}' must be a list of texts.`,
};

/** Each field that a product's form writes. What else a body says is dropped; what it lacks stays. */
const productFields: Rules = {
  articleNumber: [],
  name: ['required', 'string'],
  shortName: ['string'],
  displayName: ['string'],
  departmentId: [],
  ean: [],
  plu: [],
  unit: ['string'],
  price: ['nonNegativeNumber'],
  minQuantity: ['nonNegativeNumber'],
  isActive: ['boolean'],
  canBeInRootOfProductSelection: ['boolean'],
  isListedOnAdmin: ['boolean'],
  verifiedForSale: ['boolean'],
  heatable: ['boolean'],
  descriptionTitle: ['string'],
  description: ['string'],
  descriptionShort: ['string'],
  details: ['string'],
  metaKeywords: ['string'],
  metaDescription: ['string'],
  seoArticle: ['string'],
  options: [record],
  UIHint: [record],
  overrides: [list],
  foreignNames: [record],
  foreignIds: [record],
};
/**
 * A new product may bring its pictures along, as a copy does. The PUT of a product takes none; for
 * a stored product they are written by the PATCH.
 */
const copiedFields: Rules = { ...productFields, imageLinks: [texts] };

export function serveProducts(api: FastifyInstance, { storage }: Context): void {
  // staffOf is called for its refusal alone, its result being unused. Handlers begin with this
  // call, so that nobody gets an answer about products before being known as staff.
  const productsOf = (request: FastifyRequest): Products => {
    staffOf(request);
    return storage.records('products', tenantOf(request)) as Products;
  };

  api.post<One>('/products', (request) => {
    // No search for faults is needed here: copiedFields names neither groups nor configurations,
    // so a new product starts without them.
    const products = productsOf(request);
    return products.create(written(request.body, copiedFields));
  });
  api.put<One>('/products/:id', (request) => {
    const products = productsOf(request);
    const stored = found(products.get(request.params.id));
    const changes = written(request.body, productFields, stored);
    // Faults are looked for in the product as it would become, with the stored one beside it for
    // comparison. A change of department can thus be refused because of groups that the body never
    // mentions.
    refuseFaults({ ...stored, ...changes }, stored, tenantOf(request));
    return products.patch(stored.id, changes);
  });
  api.patch<One>('/products/:id', (request) => {
    const products = productsOf(request);
    // This route writes the pictures and nothing else, so other fields in the body have no effect.
    // An empty list takes all pictures away.
    refuseInvalid(validateInputs(request.body, { imageLinks: [wholeList] }));
    keepPictures(storage, tenantOf(request));
    return found(products.patch(request.params.id, { imageLinks: request.body['imageLinks'] as string[] }));
  });
  api.delete<One>('/products/:id', (request) => {
    const products = productsOf(request);
    const { id } = found(products.get(request.params.id));
    // Without this search a group could be left naming a product that is gone. The first product
    // found is the one named in the refusal; there may be others.
    const user = products.all().find((product) => partsOf(product).includes(id));
    if (user)
      throw friendlyRefusal(
        409,
        `Varen kan vælges i “${user.name}”. Tag den ud af gruppen først.`,
        `The product can be chosen in “${user.name}”. Take it out of the group first.`,
      );
    return products.remove(id);
  });

  api.put<One<{ productId: string; shopIds: string[] }>>('/assortment-rules', (request) => {
    const products = productsOf(request);
    const { productId, shopIds } = request.body;
    // Has to come before shopIds is mapped, which would throw on anything but a list.
    refuseInvalid(validateInputs(request.body, { productId: ['required'], shopIds: [wholeList] }));
    // The new list replaces the old one as a whole: one rule for each shop, and none for an empty
    // list.
    const assortmentRules = shopIds.map((shopId) => ({ shopId, productId, tenantId: tenantOf(request) }));
    return found(products.patch(productId, { assortmentRules }));
  });

  servePart<ProductConfiguration>(api, '/product-configurations', 'configurations', productsOf, configurationOf);
  servePart<ProductGroupRecord>(api, '/product-groups', 'groups', productsOf, groupOf);
}

/**
 * Turns a body into the changes to store. The result holds only the listed fields that were sent,
 * plus priceStructure, so patching with it leaves the rest of the product alone.
 */
function written(body: Doc, fields: Rules, stored?: ProductRecord): Partial<ProductRecord> {
  // Presence decides, not value: false, 0, null and an empty text are taken over. A body of name
  // and id gives only the name.
  const given = Object.fromEntries(Object.keys(fields).flatMap((name) => (name in body ? [[name, body[name]]] : [])));
  // Stored values are checked together with the new ones, so a change of price alone doesn't fail
  // for want of the required name.
  refuseInvalid(validateInputs({ ...stored, ...given }, fields));
  const product = given as Partial<ProductRecord>;
  // The code is checked only when it is filled in and differs from the stored one. A product with
  // an old, odd code can therefore still be edited otherwise.
  if (product.ean && product.ean !== stored?.ean && !isEan(product.ean)) {
    throw new Refusal(400, 'ProductInvalidEan', `${product.ean} is no EAN-13`);
  }
  // These two come flat in the body but are stored in priceStructure. The stored structure is
  // spread first, so sending priceInGroup alone keeps defaultPrice.
  const prices = ['priceInGroup', 'defaultPrice'].flatMap((name) => (name in body ? [[name, body[name]]] : []));
  return { ...product, priceStructure: { ...stored?.priceStructure, ...(Object.fromEntries(prices) as object) } };
}

/**
 * Digits count once and three times by turns, the check digit included, and the sum must end in 0.
 * 5701234020106 gives 20 + 3 × 11 = 53 and fails; with 3 as its last digit it would give 50 and
 * pass. The pattern is needed too, since a shorter code can also reach such a sum.
 */
function isEan(code: string): boolean {
  const sum = [...code].reduce((total, digit, index) => total + Number(digit) * (index % 2 ? 3 : 1), 0);
  return /^\d{13}$/.test(code) && sum % 10 === 0;
}

/**
 * The ids of what can be chosen directly in a product, not of what lies deeper. An entry is known
 * by id_ref, and by id where it has none.
 */
const partsOf = ({ groups = [] }: ProductRecord): string[] =>
  groups.flatMap(({ products }) => products.map(({ id, id_ref }) => (id_ref ?? id)!));

/** Groups and configurations stand in their product, and are written one by one. */
function servePart<Part extends ProductConfiguration | ProductGroupRecord>(
  api: FastifyInstance,
  path: string,
  name: 'groups' | 'configurations',
  productsOf: (request: FastifyRequest) => Products,
  toStored: (body: Doc, product: ProductRecord, products: Products) => Omit<Part, 'id'>,
): void {
  const partsIn = (product: ProductRecord) => (product[name] ?? []) as unknown as Part[];
  // Requests to change or delete a part name only the part, so its product is found by searching
  // all of them. This relies on part ids being unique across products, which the random ids of new
  // parts provide.
  const ownerOf = (products: Products, partId: string) =>
    found(products.all().find((product) => partsIn(product).some(({ id }) => id === partId)));
  // Adding, changing and deleting all end here. The whole product is checked with its new list
  // before that list is stored, so a refused write changes nothing. Only adding passes sources.
  function store(request: FastifyRequest, product: ProductRecord, parts: Part[], sources?: ProductRecord[]): void {
    refuseFaults({ ...product, [name]: parts }, product, tenantOf(request), sources);
    productsOf(request).patch(product.id, { [name]: parts });
  }
  /** The products that have it, or what it replaces, already: there under its id. */
  const sourcesOf = (part: Part, products: Products): ProductRecord[] =>
    products.all().flatMap((product) => {
      // A part is a source when the new one copies it or shares its origin. At most one is taken
      // from each product.
      const source = partsIn(product).find((one) => isCopy(part, one) || originOf(one) === originOf(part));
      // The source gets the new part's id in a copied list, so old and new can be compared under
      // one id. The stored product isn't touched.
      const parts = partsIn(product).map((one) => (one === source ? { ...one, id: part.id } : one));
      return source ? { ...product, [name]: parts } : [];
    });

  api.post<One>(path, (request) => {
    const products = productsOf(request);
    const product = found(products.get(String(request.body['productId'])));
    const part = { id: randomUUID(), ...toStored(request.body, product, products) } as Part;
    const parts = partsIn(product);
    // A part that replaces another goes right before the first one with the same origin, so
    // customers are asked in the same order once the old one is deleted. Without such a part the
    // index is -1, and the new one goes to the end.
    const place = parts.findIndex((one) => originOf(one) === originOf(part));
    store(request, product, parts.toSpliced(place < 0 ? parts.length : place, 0, part), sourcesOf(part, products));
    return part;
  });
  api.put<One>(`${path}/:id`, (request) => {
    const products = productsOf(request);
    const { id } = request.params;
    const product = ownerOf(products, id);
    // Unlike a product's PUT, this replaces the part as a whole: optional fields missing from the
    // body fall back to their defaults. Its id and its place in the list stay.
    const changed = { id, ...toStored(request.body, product, products) } as Part;
    store(
      request,
      product,
      partsIn(product).map((part) => (part.id === id ? changed : part)),
    );
    return changed;
  });
  api.delete<One>(`${path}/:id`, (request) => {
    const products = productsOf(request);
    const product = ownerOf(products, request.params.id);
    // Deleting is checked like any other write, since a product can become faulty by losing a
    // part, such as a menu its only “single” group.
    store(
      request,
      product,
      partsIn(product).filter(({ id }) => id !== request.params.id),
    );
    return {};
  });
}

const partFields: Rules = { appearance: ['required', 'string'], options: [record], UIHint: [record] };

function configurationOf(body: Doc): Omit<ProductConfiguration, 'id'> {
  // Some hold a plain list of texts.
  refuseInvalid(validateInputs(body, Array.isArray(body['options']) ? { ...partFields, options: [] } : partFields));
  const { name, appearance, options = {}, UIHint } = body as unknown as ProductConfiguration;
  // Picks the fields by name, so that productId and whatever else the body says isn't stored in
  // the configuration.
  return { name, appearance, options, UIHint };
}

function groupOf(body: Doc, product: ProductRecord, products: Products): Omit<ProductGroupRecord, 'id'> {
  refuseInvalid(validateInputs(body, { ...partFields, subProductIds: ['required', list] }));
  const {
    name = '',
    appearance = '',
    options = {},
    UIHint,
    subProductIds = [],
    subProductData = {},
  } = body as WrittenGroup;
  // Walks down through the groups of a chosen product and tells whether it leads back to the
  // product being written. If 201 offers 301, then adding 201 to 301 goes from 201 to 301 and is
  // refused. The ids already passed on the way are kept in seen, which ends the walk if stored
  // groups form a ring elsewhere. Looking each product up with found also refuses ids that name
  // none.
  const isInside = (id: string, seen: ReadonlySet<string>): boolean => {
    if (id === product.id || seen.has(id)) return id === product.id;
    return partsOf(found(products.get(id))).some((part) => isInside(part, new Set([...seen, id])));
  };
  if (subProductIds.some((id) => isInside(id, new Set()))) {
    throw friendlyRefusal(
      400,
      'En vare kan ikke være et valg i sig selv.',
      'A product can’t be a choice within itself.',
    );
  }
  return {
    name,
    appearance,
    options,
    UIHint,
    productId: product.id,
    products: subProductIds.map((id) => {
      // A product without extras is stored as its id alone. A price of 0 is kept, because only
      // null, undefined and an empty text count as no price, and empty details are left out. For
      // 301 with a price of 12 and details of {}, this gives id_ref '301' and the price.
      const { productPriceInGroup, additionalDetails = {} } = subProductData[id] ?? {};
      return {
        id_ref: id,
        ...(productPriceInGroup != null && productPriceInGroup !== '' && { productPriceInGroup }),
        ...(Object.keys(additionalDetails ?? {}).length && { additionalDetails }),
      };
    }),
  };
}
