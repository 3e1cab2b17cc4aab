/** The pages of a retail brand's shop: a front page, a few pages of food, and one that explains. */
import type { CatalogElement, CatalogRecord } from '@/domain/records/catalog';
import type { OfTenant } from './collections';
import { uid } from './dish';

const header = (name: string, description = ''): CatalogElement => ({
  objType: 'SectionHeaderElement',
  name,
  description,
});
const grid = (template: string, ...products: number[]): CatalogElement => ({
  objType: 'GridBlockElement',
  template,
  items: products.map((number) => ({ id_ref: uid(number) })),
});

/** Where each brand's footer sends people who ask about allergens and heating. */
const information: Record<number, { extId: number; component: string }> = {
  2: { extId: 70, component: 'Tid2/Inspiration' },
  3: { extId: 20, component: 'Tid3/Inspiration' },
  5: { extId: 25, component: 'Tid5/Inspiration' },
};

export function retailPages(tenantId: number, brand: string): OfTenant<CatalogRecord>[] {
  const page = (
    extId: number,
    name: string,
    elements: CatalogElement[],
    more: Partial<CatalogRecord> = {},
  ): OfTenant<CatalogRecord> => ({
    id: uid(extId),
    extId,
    tenantId,
    name,
    objType: 'Category',
    menuPosition: extId,
    isActive: true,
    metaTitle: `${name} - ${brand}`,
    elements,
    ...more,
  });
  const { extId, component } = information[tenantId]!;
  return [
    page(
      1,
      'Forside',
      [
        header('Hjemmelavet, men ikke af dig', 'Smørrebrød, kager og lune retter fra butikkens eget køkken.'),
        grid('T3c', 201, 411, 502),
        header('Lige til at sætte på bordet'),
        grid('T4a', 409, 202, 205, 410),
      ],
      { isHomeCategory: true },
    ),
    page(2, 'Fest', [
      header('Fest', 'Til ti gæster eller til hundrede.'),
      grid('T3c', 201, 206, 207),
      grid('T3a', 203, 202, 204),
    ]),
    page(3, 'Smørrebrød', [header('Smørrebrød'), grid('T4b', 411, 412, 413, 409), grid('T3c', 301, 405, 415)]),
    page(4, 'Kager', [header('Kager', 'Bagt samme morgen.'), grid('T5a', 501, 502, 503, 504, 505)]),
    page(extId, 'Inspiration', [{ objType: 'TenantSpecificComponent', component }], { objType: 'Info' }),
  ];
}
