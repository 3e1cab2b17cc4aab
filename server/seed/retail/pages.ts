/** Short ways to write the pages of the retail brands' shops: blocks of tiles, and what stands between them. */
import type { CatalogElement, CatalogRecord } from '@/domain/records/catalog';
import type { OfTenant } from '../collections';
import { uid } from '../dish';

type Tile = NonNullable<CatalogElement['items']>[number] & Record<string, unknown>;

export const header = (name: string, description = '', more: Record<string, unknown> = {}): CatalogElement => ({
  objType: 'SectionHeaderElement',
  name,
  ...(description && { description }),
  ...more,
});

/** The picture at the top of a page, with its title on it. */
export const hero = (name: string, description: string, more: Record<string, unknown> = {}): CatalogElement =>
  header(name, description, { imageLink: 'hero.svg', hasMobileImage: true, isHeader: true, ...more });

/** Dishes by their numbers, and tiles that tell something. */
export const grid = (template: string, ...items: (number | Tile)[]): CatalogElement => ({
  objType: 'GridBlockElement',
  template,
  items: items.map((item) => (typeof item === 'number' ? { id_ref: uid(item) } : item)),
});

export const info = (name: string, description: string, more: Record<string, unknown> = {}): Tile => ({
  objType: 'InfoBlock',
  name,
  description,
  ...more,
});

export const emptySlot: Tile = { objType: 'EmptySlot' };

/** What stands between the tiles: "InfoSection", "PromoMenu", "StaticInfoBlock". */
export const block = (objType: string, record: Record<string, unknown>): CatalogElement => ({ objType, ...record });

/** Loaded by its name: the brand's own content. */
export const section = (component: string, more: Record<string, unknown> = {}): CatalogElement => ({
  objType: 'TenantSpecificComponent',
  component,
  ...more,
});

type Page = OfTenant<CatalogRecord>;
type MakePage = (extId: number, name: string, elements: CatalogElement[], more?: Partial<CatalogRecord>) => Page;

/** Makes the pages of a brand. They stand in the menu in the order of their numbers, unless they say otherwise. */
export const pagesOf =
  (tenantId: number, brand: string): MakePage =>
  (extId, name, elements, more = {}) => ({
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

/** A menu entry that opens: parts of pages, each by the anchor of its header. */
export const dropDown = (
  page: MakePage,
  extId: number,
  name: string,
  parts: [name: string, extId: number, section?: string][],
  more: Partial<CatalogRecord> = {},
): Page =>
  page(
    extId,
    name,
    parts.map(([part, target, anchor]) => ({
      objType: 'DropDownMenuElementReference',
      name: part,
      extId: target,
      ...(anchor && { section: anchor }),
    })),
    { objType: 'DropdownMenu', ...more },
  );
