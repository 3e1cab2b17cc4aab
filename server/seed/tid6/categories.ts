/** The pages of Brixo's menu. Customers see them one below the other. */
import type { CatalogRecord } from '@/domain/records/catalog';
import { uid } from '../dish';
import type { OfTenant } from '../collections';

/**
 * One number serves as id, external id and place in the menu, so renumbering a category also moves
 * it. Fields in more are spread last and replace the defaults, elements included.
 */
const category = (
  extId: number,
  name: string,
  products: number[],
  more: Partial<CatalogRecord> = {},
): OfTenant<CatalogRecord> => ({
  id: uid(extId),
  extId,
  tenantId: 6,
  name,
  objType: 'Category',
  globalTemplate: 'gt2',
  menuPosition: extId,
  isActive: true,
  channels: ['browser', 'mobileApp'],
  elements: [{ objType: 'ProductCatalogList', props: { products: products.map(uid) } }],
  ...more,
});

/**
 * The lists are ordered by hand and not by number: the large onion rings, 412, follow the normal
 * ones, 405. Iced tea 309 is left out because it is sold in menus only, and 211 is listed although
 * its product is inactive.
 */
export const categories = [
  // Fills itself with whatever is on offer today.
  category(1, 'Deals', [], {
    fillWithProductsFromTags: ['deal'],
    displayDealsHeader: 'Ugens deals gælder til og med søndag',
    noDealsHeader: 'Der er ingen deals lige nu. Kig forbi igen på mandag!',
  }),
  category(2, 'Menuer', [101, 102, 103, 104, 106, 107, 105]),
  category(3, 'Burgere', [201, 202, 203, 204, 206, 207, 208, 209, 210, 205, 211]),
  category(4, 'Tilbehør', [401, 402, 403, 404, 405, 412, 406, 407, 408, 409, 411]),
  category(5, 'Drik', [301, 302, 303, 304, 305, 306, 307, 308, 310, 311]),
  category(6, 'Dip', [501, 502, 503, 504, 505]),
  category(7, 'Dessert', [601, 602, 603], { categoryHeaderText: 'Fordi muren ikke skal være færdig i dag.' }),
];
