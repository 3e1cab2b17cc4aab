/*
 * Builds small catalogs from plain records and checks what the look-ups answer: prices inside and
 * outside groups, inactive products, names, home pages and previews of changed pages. The first
 * block runs under both settings of the global switches for shared nodes, and these are set before
 * a catalog is built. The other tests run with the switches off. Errors are told apart by their
 * names, some raised while the catalog is built and others by the look-up.
 */
import { afterEach, describe, expect, it } from 'vitest';
import type { CatalogRecord, ProductRecord } from '@/domain/records/catalog';
import { RuntimeContext, RuntimeFlags } from '@/domain/runtime';
import { catalog, group, product } from './testCatalog';
import { ProductCatalog, type ProductNode } from './productCatalog';

const shareNodes = (shared: boolean) => {
  RuntimeContext.isFrontend = shared;
  RuntimeFlags.productCatalogOptimizationToggle = shared;
};
// The switches are global, so without this a test would pass its setting on to the next one.
afterEach(() => shareNodes(false));

const page = (extId: string | number, fields: Partial<CatalogRecord> = {}): CatalogRecord => ({
  id: `page ${extId}`,
  extId,
  name: String(extId),
  objType: 'Category',
  ...fields,
});
const tiles = (...ids: string[]) => ({ objType: 'GridBlockElement', items: ids.map((id_ref) => ({ id_ref })) });

/**
 * Test modules run in strict mode, where writing to a frozen object throws, so a changed record
 * fails the test by itself. The value must not contain itself, or this would never end.
 */
const freezeDeep = <T>(value: T): T => {
  if (value && typeof value === 'object') Object.values(Object.freeze(value)).forEach(freezeDeep);
  return value;
};

describe.each([{ shared: true }, { shared: false }])('the catalog, with shared nodes: $shared', ({ shared }) => {
  it('asks the price of a group only in that group, whatever the order of the data', () => {
    shareNodes(shared);
    // The group price is a text that is read as far as it is a number: "12.5" gives 12.5, "12,5"
    // stops at the comma and gives 12, and "as sold" gives none, so the normal price of 20 holds.
    const offer = (productPriceInGroup: string, additionalDetails?: { upsellProduct: boolean }) => ({
      ...group('drinks', []),
      products: [{ id_ref: 'cola', productPriceInGroup, additionalDetails }],
    });
    const cola = product('cola', 20);
    const menus = [
      product('cheap', 0, { groups: [offer('12.5')] }),
      product('comma', 0, { groups: [offer('12,5')] }),
      product('normal', 0, { groups: [offer('as sold', { upsellProduct: true })] }),
    ];
    // A menu may come before or after the product that it offers, and the prices must not depend
    // on it.
    for (const products of [
      [cola, ...menus],
      [...menus, cola],
    ]) {
      const built = new ProductCatalog({ products, categories: [page(1, { elements: [tiles('cola', 'cheap')] })] });
      const inGroup = (id: string) => built.getProduct(id).groups![0]!.products[0]!;
      const [colaTile, cheapTile] = built.getCategory(1).elements[0]!.items as ProductNode[];

      expect(built.getProduct('cola').price).toBe(20);
      expect(colaTile!.price).toBe(20);
      expect([inGroup('cheap').price, inGroup('comma').price, inGroup('normal').price]).toEqual([12.5, 12, 20]);
      expect(cheapTile!.groups![0]!.products[0]!.price).toBe(12.5);
      // The details belong to the one offer that has them, and must not reach the same product in
      // another group or on a tile.
      expect(
        [inGroup('normal'), inGroup('cheap'), colaTile!].map(({ additionalDetails }) => additionalDetails),
      ).toEqual([{ upsellProduct: true }, undefined, undefined]);
    }
  });

  it('shows inactive products only to who asks for them', () => {
    shareNodes(shared);
    const built = new ProductCatalog({
      products: [product('menu', 0, { groups: [group('drinks', ['old'])] }), product('old', 5, { isActive: false })],
      categories: [],
    });
    expect(() => built.getProduct('old')).toThrow('ProductIsUndefinedError');
    expect(built.getProduct('old', true).price).toBe(5);
    // The offer stays in the group as a bare reference without an id, so callers have to expect
    // such entries.
    expect(built.getProduct('menu').groups![0]!.products[0]).toMatchObject({ node: { id_ref: 'old' } });
    expect(built.getProduct('menu').groups![0]!.products[0]!.id).toBeUndefined();
    expect(built.getProduct('menu', { includeDisabled: true }).groups![0]!.products[0]!.id).toBe('old');
    // The active view still waits for the product that it was never given.
    expect(built.mapper.getPendingSubscriptions()).toEqual(['old']);
  });

  it('bears a product that is offered in a group of its own', () => {
    shareNodes(shared);
    const built = catalog([product('box', 10, { groups: [group('more', ['box'])] })]);
    expect(built.getProduct('box').groups![0]!.products[0]).toMatchObject({ id: 'box', price: 10 });
  });
});

it('leaves the given records as they are', () => {
  const data = freezeDeep({
    products: [
      product('a', 1, { departmentId: 7, groups: [group('g', ['b'])] }),
      product('b', 2, { isActive: false, departmentId: 7 }),
    ],
    categories: [page(1, { elements: [tiles('a')] })],
    departments: [{ id: 7, name: 'Cakes' }],
  });
  // Inactive products count for a department too, which is why "b" is listed.
  expect(new ProductCatalog(data).getDepartment(7)).toEqual({ id: 7, name: 'Cakes', productIds: ['a', 'b'] });
});

it('refuses a catalog that holds a product twice', () => {
  expect(() => catalog([product('a', 1), product('a', 2)])).toThrow('ProductIsDuplicatedError');
});

describe('finding products', () => {
  const named = (id: string, name: string): ProductRecord => product(id, 1, { name });
  const built = catalog([
    named('10', 'Rød Pølse'),
    named('9', 'cake'),
    named('a7', 'CAKE'),
    product('part', 1, { name: 'Cake', isPartOfCompositeProduct: true }),
  ]);

  it('finds them by name, in any case, and by the name in addresses; of equal names the last', () => {
    expect(built.getProductByName('caKE').id).toBe('a7');
    expect(built.getProductBySeoOptimizedName('roed-poelse').id).toBe('10');
    expect(built.getProductBySeoNameOrName('RØD PØLSE').id).toBe('10');
    // The part comes first although it is last in the data, because parts of menus are registered
    // before the rest. That leaves "a7" as the last "cake", the one found by name.
    expect(built.getDuplicateProducts()).toEqual([{ name: 'cake', ids: ['part', '9', 'a7'] }]);
  });

  it('knows no product that only an object would know', () => {
    // Every plain object inherits these names, so a look-up in one would find something that is no
    // product.
    for (const name of ['constructor', '__proto__', 'toString']) {
      expect(() => built.getProduct(name)).toThrow('ProductIsUndefinedError');
      expect(() => built.getProductByName(name)).toThrow('ProductIsUndefinedError');
    }
    expect(catalog([named('1', 'constructor')]).getProductByName('Constructor').id).toBe('1');
  });

  it('takes texts and selections as ids, but no number', () => {
    expect(built.getProduct({ productId: '9' }).name).toBe('cake');
    expect(() => built.getProduct(9 as unknown as string)).toThrow('Expected variable productId to be of type string');
  });

  it('lists whole numbers first', () => {
    // JavaScript lists keys that are whole numbers first and in ascending order, so "9" precedes
    // "10"; the others keep the order of registration.
    expect(built.getAllProducts().map(({ id }) => id)).toEqual(['9', '10', 'part', 'a7']);
  });
});

describe('categories', () => {
  const build = (...categories: CatalogRecord[]) =>
    new ProductCatalog({ products: [product('a', 1), product('b', 1)], categories });

  // The page made for the shop goes before the one for the channel, and that before the general
  // one.
  it.each([
    [{ channel: 'kiosk' }, 'kiosk'],
    [{ channel: 'kiosk', shopId: '7' }, 'shop 7'],
    [{ channel: 'kiosk', shopId: '9' }, 'kiosk'],
    [{ channel: 'browser', shopId: '9' }, 'general'],
  ])('gives %o the home page "%s"', (query, name) => {
    const home = (extId: string, fields = {}) => page(extId, { isHomeCategory: true, ...fields });
    const built = build(
      home('general'),
      home('kiosk', { isSpecificForChannels: ['kiosk'] }),
      home('shop 7', { isSpecificForChannels: ['kiosk'], isSpecificForShops: ['7'] }),
    );
    expect(built.getHomePageCategory(query)?.name).toBe(name);
  });

  it('tells where a product is shown', () => {
    const list = { objType: 'ProductCatalogList', props: { products: ['a'] } };
    const built = build(
      page(1, { objType: 'Info', elements: [tiles('a')] }),
      page(2, { elements: [list] }),
      page(3, { elements: [{ objType: 'InfoSection' }, tiles('b', 'a')] }),
    );
    // A tile is needed here, so the list on page 2 does not count, while the next look-up accepts
    // both. Page 1 is left out of both for being an info page.
    expect(built.getCategoryFromProduct(built.getProduct('a'))?.extId).toBe(3);
    expect(built.getAllCategoriesOfProduct('a').map(({ extId }) => extId)).toEqual([2, 3]);
  });

  it('leaves out disabled pages and refuses unknown elements', () => {
    // `includeDisabled` brings back inactive products, but no disabled pages.
    expect(() => build(page(1, { disabled: true })).getCategory(1, { includeDisabled: true })).toThrow(
      'CategoryIsUndefinedError',
    );
    expect(() => build(page(1, { elements: [{ objType: 'Carousel' }] }))).toThrow('CodingError');
  });

  it('previews a changed page, and keeps the old one when the new one is faulty', () => {
    const built = build(page(70, { elements: [tiles('a')] }));
    const [old] = built.getCategories();
    // The page was registered under the number 70 and is replaced under the text "70": both mean
    // the same page.
    built.updateCategory(page('70', { name: 'New' }));
    expect([built.getCategory(70).name, built.getCategory(70, { includeDisabled: true }).name]).toEqual(['New', 'New']);
    expect(built.getCategories()).toEqual([old]);

    expect(() => built.updateCategory(page(70, { elements: [{ objType: 'Carousel' }] }))).toThrow('CodingError');
    expect(built.getCategory(70).name).toBe('New');
    // An update can replace a page but not add one.
    expect(() => built.updateCategory(page(71))).toThrow('CategoryIsUndefinedError');
  });
});
