/*
 * Creates a selection for a menu with one drinks group and checks what withUsualChoices adds to
 * it, depending on the group's options.
 */
import { expect, it } from 'vitest';
import { catalog, group, product } from '@/domain/catalog/testCatalog';
import type { ProductGroupOptions } from '@/domain/records/catalog';
import { createFromProduct } from '@/domain/selections/createSelection';
import { productIdOf } from '@/domain/selections/choices';
import { withUsualChoices } from './usualChoices';

it.each<[what: string, options: ProductGroupOptions, chosen: string[]]>([
  ['a drink', {}, ['cola']],
  ['nothing of a hidden group', { isHidden: true }, []],
  ['what a hidden group requires', { isHidden: true, minQuantity: 1 }, ['cola']],
])('a new menu has %s', (_, options, chosen) => {
  // A checklist without allowMultipleSelection counts as part of the menu, so cola, the first on
  // offer, is filled in. A hidden group stays empty unless minQuantity makes it needed.
  const drinks = { ...group('drinks', ['cola', 'water'], options), appearance: 'checklist' };
  const menu = catalog([
    product('menu', 0, { departmentId: 2, groups: [drinks] }),
    product('cola', 20),
    product('water', 15),
  ]).getProduct('menu');
  const { groups } = withUsualChoices(createFromProduct(menu), menu, (one) => one);
  expect(groups?.[0]?.selectedProducts.map(productIdOf)).toEqual(chosen);
});
