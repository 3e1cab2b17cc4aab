/** One menu for browsers and kiosks, in rows of two and three. */
import type { CatalogRecord } from '@/domain/records/catalog';
import type { OfTenant } from '../collections';
import { uid } from '../dish';

interface Page {
  name: string;
  /** The picture of its button. */
  icon: string;
  rows: number[][];
  steps?: string[];
}

const pages: Page[] = [
  {
    name: 'Mains',
    icon: 'pizza',
    rows: [
      [201, 202],
      [203, 204, 205],
      [206, 207, 208],
    ],
    steps: ['GROUPS_CONFIGS'],
  },
  {
    name: 'Menus',
    icon: 'menu-cheeseburger',
    rows: [[101, 102]],
    steps: ['SIZE', 'GROUPS_CONFIGS', 'DRINKS', 'EXTRAS'],
  },
  {
    name: 'Light',
    icon: 'salad',
    rows: [
      [211, 212],
      [209, 213, 221],
    ],
  },
  {
    name: 'Sides',
    icon: 'fries',
    rows: [
      [401, 402],
      [403, 404, 501],
      [502, 503],
    ],
  },
  {
    name: 'Drinks',
    icon: 'cola',
    rows: [
      [301, 302, 303],
      [304, 305, 306],
    ],
  },
  { name: 'Desserts', icon: 'ice-cream', rows: [[421, 422, 423]] },
];

const rowOf = (numbers: number[]) => ({
  objType: 'GridBlockElement',
  template: `T${numbers.length}c`,
  items: numbers.map((number) => ({ id_ref: uid(number) })),
});

export const categories = (shopIds: string[]): OfTenant<CatalogRecord>[] =>
  pages.map(({ name, icon, rows, steps }, index) => ({
    id: uid(100 + index),
    extId: 100 + index,
    tenantId: 1,
    name,
    objType: 'Category',
    globalTemplate: 'gtDemo',
    menuPosition: index + 1,
    isActive: true,
    channels: ['browser', 'kiosk', 'mobileBrowser', 'mobileApp'],
    isSpecificForShops: shopIds,
    ...(steps && { configurationSteps: steps }),
    iconUrl: `images/menu/${icon}.png`,
    inactiveIconUrl: `images/menu/${icon}.png`,
    elements: [{ objType: 'SectionHeaderElement', name }, ...rows.map(rowOf)],
  }));
