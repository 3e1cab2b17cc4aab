/*
 * Checks which tiles of a category are left after filtering, how the breadcrumb text is made fit
 * for a script element, and how an editor's text falls into paragraphs and lines. The first two
 * tests build a small catalog and read the category back from it, because the filter compares its
 * elements with the raw record.
 */
import { expect, it } from 'vitest';
import { catalog, product } from '@/domain/catalog/testCatalog';
import { descriptionParts } from '../CatalogTemplates/descriptionParts';
import { breadcrumbs, shownElements } from './catalogPage';

it('shows no tile that was switched off or whose product is gone; the next ones move up', () => {
  // Only 'vin' is a plain survivor: 'kage' is switched off on the reference while its product
  // exists, 'slettet' matches no product, and the empty slot has no id but is kept for its type.
  const items = [
    { id_ref: 'kage', disabled: true },
    { id_ref: 'slettet' },
    { id_ref: 'vin' },
    { objType: 'EmptySlot' },
  ];
  const cards = [{ name: 'Fest', routerLink: '/fest/' }];
  const page = catalog([product('kage', 40), product('vin', 90)], {
    categories: [
      {
        id: 1,
        extId: 1,
        name: 'Fest',
        elements: [
          { objType: 'SectionHeaderElement', disabled: true },
          { objType: 'GridBlockElement', template: 'T3a', items },
          { objType: 'InfoSection', items: cards },
        ],
      },
    ],
  }).getCategory(1, { includeDisabled: true });
  const [grid, section, ...others] = shownElements(page);
  expect(grid!.items!.map(({ id, objType }) => id ?? objType)).toEqual(['vin', 'EmptySlot']);
  expect([section!.items, others]).toEqual([cards, []]);
});

it('tells search engines the way, whatever the category is called', () => {
  const [page] = catalog([], {
    categories: [{ id: 1, extId: 7, name: '</script><b>Fest', elements: [] }],
  }).getCategories();
  const text = breadcrumbs(page!, 'https://marvik.example');
  expect(text).not.toContain('<');
  expect(JSON.parse(text)).toMatchObject({
    itemListElement: [
      { position: 1, name: 'Home', item: 'https://marvik.example/' },
      { position: 2, name: '</script><b>Fest', item: 'https://marvik.example/category/7' },
    ],
  });
});

it('reads how editors lay out a text', () => {
  // Double blanks cut "B  b.dk  c" in three, while the single blank in "D e" cuts nothing.
  expect(descriptionParts('A\n\nB  b.dk  c\n\n\n\nC\n\nD e')).toEqual([
    [{ text: 'A', isHeading: false }, { text: 'B' }, { text: 'b.dk', address: 'http://b.dk' }, { text: 'c' }],
    [
      { text: 'C', isHeading: true },
      { text: 'D e', isHeading: false },
    ],
  ]);
});
