/** The menu three times: for phones, for the kiosks in the restaurants, and for desktop browsers. */
import type { CatalogElement, CatalogRecord } from '@/domain/records/catalog';
import type { OfTenant } from '../collections';
import { uid } from '../dish';

/**
 * A page is described once and drawn for each channel. What is left out here is left out of the
 * record too, instead of being stored as undefined.
 */
interface Page {
  name: string;
  icon: string;
  products: number[];
  header?: string;
  /** The steps in which a kiosk asks for the choices. */
  steps?: string[];
  /** How many stand side by side on a kiosk, if not three. */
  columns?: 2 | 3;
}

/**
 * The order counts: a page's place gives its id and its menu position. A page put in front would
 * take over 100, 200 and 300 and push the others on by one.
 */
const pages: Page[] = [
  {
    name: 'Burgere',
    icon: 'burger',
    products: [207, 201, 203, 205, 211, 213, 215, 217, 219, 221, 223],
    steps: ['GROUPS_CONFIGS'],
  },
  {
    name: 'Menuer',
    icon: 'menu',
    products: [107, 103, 101, 109, 117],
    header: 'Vælg selv størrelsen på kartofler og drik.',
    steps: ['SIZE', 'GROUPS_CONFIGS', 'DRINKS', 'EXTRAS'],
    columns: 2,
  },
  { name: 'Grønt', icon: 'salat', products: [209, 225, 4021, 4022], steps: ['GROUPS_CONFIGS'] },
  { name: 'Tilbehør', icon: 'pommes', products: [4001, 4003, 4002, 4004, 4005, 4006, 4007] },
  { name: 'Drikkevarer', icon: 'cola', products: [3001, 3003, 3005, 3007, 3009, 3011, 3013, 3015, 3017, 3019] },
  { name: 'Dip', icon: 'dip', products: [4011, 4012, 4013, 4014] },
];

/**
 * One element holds the whole page, with no header and no rows. `map` also hands `uid` the index,
 * so a second parameter there would receive it.
 */
const list = ({ products }: Page): CatalogElement[] => [
  { objType: 'ProductCatalogList', props: { products: products.map(uid) } },
];

/**
 * Cuts the products into rows under a header. Eleven burgers at three a row make four rows, the
 * last with two; five menus at two a row make three, the last with one, and their template is
 * `T2c`. A page without products would have its header alone.
 */
const rows = ({ name, header, products, columns = 3 }: Page): CatalogElement[] => [
  { objType: 'SectionHeaderElement', name, ...(header && { description: header }) },
  ...Array.from({ length: Math.ceil(products.length / columns) }, (_, row) => ({
    objType: 'GridBlockElement',
    template: `T${columns}c`,
    items: products.slice(row * columns, (row + 1) * columns).map((number) => ({ id_ref: uid(number) })),
  })),
];

/**
 * Six pages from `first` on, so the kiosk has 100 to 105, the desktop 200 to 205 and phones 300 to
 * 305; with more than a hundred pages the ranges would run into each other. Without `shops` the
 * record has no `isSpecificForShops` at all, which is how the pages for phones are made.
 */
const pagesFor = (
  first: number,
  globalTemplate: string,
  channels: string[],
  elementsOf: (page: Page) => CatalogElement[],
  shops?: string[],
): OfTenant<CatalogRecord>[] =>
  pages.map((page, index) => ({
    id: uid(first + index),
    extId: first + index,
    tenantId: 100,
    name: page.name,
    objType: 'Category',
    globalTemplate,
    menuPosition: index + 1,
    isActive: true,
    channels,
    ...(shops && { isSpecificForShops: shops }),
    ...(page.steps && { configurationSteps: page.steps }),
    ...(page.header && { categoryHeaderText: page.header }),
    iconUrl: `kiosk/images/icons/${page.icon}-yellow.svg`,
    inactiveIconUrl: `kiosk/images/icons/${page.icon}-white.svg`,
    elements: elementsOf(page),
  }));

/** Kiosks go back to the first page of all, which has to be 100. */
export const categories = (shopIds: string[]): OfTenant<CatalogRecord>[] => [
  ...pagesFor(100, 'gt3', ['kiosk'], rows, shopIds),
  ...pagesFor(200, 'gt3', ['desktopBrowser'], list, shopIds),
  ...pagesFor(300, 'gt2', ['mobileBrowser', 'mobileApp'], list),
];
