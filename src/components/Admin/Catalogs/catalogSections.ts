/** A menu page as its editor shows it: sections, each begun by a header. The record keeps one list of elements. */
import type { CatalogElement } from '@/domain/records/catalog';

export interface CatalogSection {
  /** Absent where the page has no headers at all: then one section holds everything. */
  header?: CatalogElement;
  blocks: CatalogElement[];
}

const isHeader = ({ objType }: CatalogElement): boolean => objType === 'SectionHeaderElement';

/** What stands before the first header belongs to no section, and stays as it is. */
export function sectionsOf(elements: readonly CatalogElement[]): CatalogSection[] {
  if (!elements.some(isHeader)) return [{ blocks: [...elements] }];
  const sections: CatalogSection[] = [];
  for (const element of elements) {
    if (isHeader(element)) sections.push({ header: element, blocks: [] });
    else sections.at(-1)?.blocks.push(element);
  }
  return sections;
}

export const newHeader = (): CatalogElement => ({ objType: 'SectionHeaderElement', name: 'Ny-underkategori' });
export const newBlock = (): CatalogElement => ({ items: [], objType: 'GridBlockElement', template: 'T3c' });

export const gridTemplates = ['T1c', 'T2c', 'T3c', 'T4c'];
/** How many tiles stand side by side. */
export const columnsOf = ({ template }: CatalogElement): number =>
  gridTemplates.indexOf(template as string) + 1 || Number(/^T(\d)/.exec(String(template))?.[1]) || 4;

const kioskRows: Record<string, number> = { T2c: 2, T3c: 3 };
/** How many of a block's products stand on the kiosk. Blocks of other templates are not shown there. */
export const shownOnKiosk = ({ template }: CatalogElement): number => kioskRows[String(template)] ?? 0;

/** How many products a block takes. Templates of other brands have no limit. */
export function limitByTemplate({ template }: CatalogElement): number {
  if (!template) return 100;
  return gridTemplates.includes(template as string) ? 2 * (gridTemplates.indexOf(template as string) + 1) : Infinity;
}
