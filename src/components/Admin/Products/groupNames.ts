/** What the groups of two brands are called: they have no names of their own. */
import { appconfig } from '@/config/appconfig';
import type { GroupNode, ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';

/** By what the customer sees; of check lists, by their place or their kind. */
const groupDisplayNames: Record<number, Record<string, string | Record<string, string>>> = {
  6: { checklist: { 2: 'Side dishes', 3: 'Drinks' } },
  100: {
    single: 'Main',
    radiobuttons: 'Breads',
    amount: 'Dips',
    checklist: { additions: 'Additions', fries: 'Fries', drinks: 'Drinks' },
  },
};
const checklistKeys: Record<number, string> = { 6: 'position', 100: 'groupType' };

export function getGroupName({ name, appearance, options }: GroupNode, { tenantId } = appconfig): string {
  const names = groupDisplayNames[tenantId];
  if (!names) return name;
  const found = Object.hasOwn(names, appearance) ? names[appearance]! : '';
  if (typeof found === 'string') return found;
  const key = String(options?.[checklistKeys[tenantId]!]);
  return Object.hasOwn(found, key) ? found[key]! : '';
}

const groupDepartmentIds: Record<string, number> = {
  Burger: 1,
  Menu: 3,
  Sandwich: 4,
  Dips: 5,
  Drinks: 6,
  Additions: 8,
  Breads: 9,
  Fries: 10,
};

/** All that could be in a group of this name; a main dish is a menu, a sandwich or a burger. */
export const productsByDepartment = (catalog: ProductCatalog, groupName: string): ProductNode[] =>
  (groupName === 'Main' ? ['Menu', 'Sandwich', 'Burger'] : [groupName]).flatMap((name) =>
    Object.hasOwn(groupDepartmentIds, name) ? catalog.getAllProductsByDepartment(groupDepartmentIds[name]!) : [],
  );
