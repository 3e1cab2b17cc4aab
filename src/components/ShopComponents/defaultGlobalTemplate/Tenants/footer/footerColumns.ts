/** A footer as data: columns of links, one of which may be the opening hours. Staff write them in the catalog. */
import type { ProductCatalog } from '@/domain/catalog/productCatalog';

export interface FooterEntry {
  name?: string;
  /** A title over the links that follow. */
  header?: string;
  /** An address outside, an e-mail address as "mailto:…", or a page of the shop. */
  link?: string;
  /** On a kiosk the page outside shows in a dialog. */
  openInDialog?: boolean;
  /** What the tag manager calls the page, and its address there. */
  pageView?: readonly [name: string, path: string];
  /** Leaves the shop's page, on every device. */
  inSameWindow?: boolean;
}
export type FooterColumn = FooterEntry[] | { showOpeningHoursColumn?: boolean };

export interface FooterDefinition {
  desktopColumns?: FooterColumn[] | null;
  mobileColumns?: FooterColumn[] | null;
  kioskColumns?: FooterColumn[] | null;
}

export const footerDefinition = (catalog: ProductCatalog | undefined): FooterDefinition | undefined =>
  catalog?.getCategories().find(({ name }) => name === 'Footer')?.elements[0] as FooterDefinition | undefined;

export const isOutside = ({ link = '' }: FooterEntry): boolean => /http|^mailto:/i.test(link);

/** What stands below each other in a column. */
export type FooterLine = FooterEntry | 'openingHours';

const showsHours = (column: FooterColumn): boolean => !Array.isArray(column) && Boolean(column.showOpeningHoursColumn);

/** An entry without a text stands for the opening hours too, in a footer that shows them at all. */
export function readColumns(written?: readonly FooterColumn[] | null): FooterLine[][] {
  const columns = written ?? [];
  const hasHours = columns.some(showsHours);
  if (!hasHours) return columns.filter(Array.isArray).map((column: FooterEntry[]) => column.filter(isNamed));
  return columns.map((column) =>
    Array.isArray(column) ? column.map((entry) => (isNamed(entry) ? entry : 'openingHours')) : ['openingHours'],
  );
}

const isNamed = ({ name, header }: FooterEntry): boolean => Boolean(name || header);
