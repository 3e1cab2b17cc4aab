/** What the groups of two brands are called: they have no names of their own. */
import { appconfig } from '@/config/appconfig';
import type { TenantId } from '@/config/tenants/tenantIds';
import type { GroupNode, ProductCatalog, ProductNode } from '@/domain/catalog/productCatalog';

interface GroupNames {
  /** By what the customer sees. */
  names: Record<string, string>;
  /** Of check lists, by their place or their kind. */
  checklists: { by: 'position' | 'groupType'; names: Record<string, string> };
}
const groupDisplayNames: Partial<Record<TenantId, GroupNames>> = {
  6: { names: {}, checklists: { by: 'position', names: { 2: 'Side dishes', 3: 'Drinks' } } },
  100: {
    names: { single: 'Main', radiobuttons: 'Breads', amount: 'Dips' },
    checklists: { by: 'groupType', names: { additions: 'Additions', fries: 'Fries', drinks: 'Drinks' } },
  },
};

export function getGroupName({ name, appearance, options }: GroupNode, { tenantId } = appconfig): string {
  const given = groupDisplayNames[tenantId];
  if (!given) return name;
  const isChecklist = appearance === 'checklist';
  const { names } = isChecklist ? given.checklists : given;
  const key = isChecklist ? String(options?.[given.checklists.by]) : appearance;
  return Object.hasOwn(names, key) ? names[key]! : '';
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
