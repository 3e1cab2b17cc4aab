/** What can be edited of the elements of a menu page. Each field knows where its element stands in the page. */
import type { CatalogElement } from '@/domain/records/catalog';
import { i18n } from '@/services/i18n';
import type { NamesIn } from '@/services/i18n';
import type { Field } from '../../kit/form/fields';

export interface ShownElement {
  element: CatalogElement;
  /** From the first element on, also those that are not shown. */
  position: number;
  /** Where it stands in the form's record. */
  path: string;
}
export const textOf = (name: NamesIn<'admin.elementTypes'>): string => i18n.t(`admin.elementTypes.${name}`);

/** A description may be a list of texts: each is edited by itself. */
const description = (value: unknown, path: string, label: string): Field =>
  Array.isArray(value) ? { kind: 'texts', path, label } : { kind: 'text', path, label };

const disabled = (path: string, label: string, isBeta: boolean): Field[] =>
  isBeta ? [{ kind: 'switch', path: `${path}.disabled`, label }] : [];

const kinds: Record<string, (shown: ShownElement, isBeta: boolean) => Field[]> = {
  SectionHeaderElement: ({ element, path }, isBeta) => [
    { kind: 'text', path: `${path}.name`, label: textOf('sectionHeaderElement.name') },
    description(element['description'], `${path}.description`, textOf('sectionHeaderElement.desc')),
    ...disabled(path, textOf('sectionHeaderElement.disabled'), isBeta),
  ],
  StaticInfoBlock: ({ path }, isBeta) => [
    { kind: 'text', path: `${path}.title`, label: textOf('staticInfoBlock.title') },
    { kind: 'area', path: `${path}.description`, label: textOf('staticInfoBlock.desc') },
    ...disabled(path, textOf('staticInfoBlock.disabled'), isBeta),
  ],
  GridBlockElement: (shown, isBeta) => [
    ...(shown.element.items ?? []).flatMap((_item, index) => itemFields(shown, index)),
    ...disabled(shown.path, textOf('gridBlockElement.disabled'), isBeta),
  ],
};

/** Of a tile: only information tiles have texts of their own. */
export function itemFields({ element, path }: ShownElement, index: number): Field[] {
  if (element.items?.[index]?.objType !== 'InfoBlock') return [];
  const item = `${path}.items.${index}`;
  return [
    { kind: 'text', path: `${item}.name`, label: textOf('gridBlockElement.name') },
    { kind: 'area', path: `${item}.description`, label: textOf('gridBlockElement.description') },
  ];
}

export const elementFields = (shown: ShownElement, isBeta: boolean): Field[] =>
  Object.hasOwn(kinds, shown.element.objType) ? kinds[shown.element.objType]!(shown, isBeta) : [];

/** What is switched off is seen in beta mode only; its place in the page counts all the same. */
export const shownElements = (elements: readonly CatalogElement[] | undefined, isBeta: boolean): ShownElement[] =>
  (elements ?? [])
    .map((element, index) => ({ element, position: index + 1, path: `record.elements.${index}` }))
    .filter(({ element }) => isBeta || element['disabled'] !== true);
