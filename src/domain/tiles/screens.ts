/** What a brand's screens can ask of a product: for the server, and for the forms that staff write it in. */
import type { GlobalTemplateName } from '@/config/tenants/tenantIds';
import { boxes } from '@/domain/catalog/questions';
import type { ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import { isMenu } from './tileItems';

/** The appearances that some screen of the brand has a control for. */
export interface Screens {
  groups: readonly string[];
  /** Of those with something to choose. */
  configurations: readonly string[];
  /** Customers can write a wish. Staff can in any case, in the orders that they take. */
  takeTexts: boolean;
  /** Beside its groups, a menu asks its size alone. Of a group to tick it takes one product, unless several are allowed. */
  isOfMenu: boolean;
}

export function screensOf(
  product: Pick<ProductRecord, 'departmentId'>,
  templates: readonly GlobalTemplateName[],
): Screens {
  const groups = ['amount', 'checklist', 'radiobuttons'];
  if (templates.includes('defaultGlobalTemplate')) {
    const configurations = [...boxes, 'radiobuttons', 'switches', 'dropdown'];
    return { groups, configurations, takeTexts: true, isOfMenu: false };
  }
  return isMenu(product)
    ? { groups: [...groups, 'single'], configurations: ['switches'], takeTexts: false, isOfMenu: true }
    : { groups, configurations: boxes, takeTexts: false, isOfMenu: false };
}

/** The menu is built around the dish in this group, and has no other. */
export function isMainOfMenu(
  { id }: Pick<ProductGroupRecord, 'id'>,
  menu: Pick<ProductRecord, 'departmentId' | 'groups'>,
  templates: readonly GlobalTemplateName[],
): boolean {
  const mains = (menu.groups ?? []).filter(({ appearance }) => appearance === 'single');
  return screensOf(menu, templates).isOfMenu && mains.length === 1 && mains[0]!.id === id;
}

export const mainIsNeeded: readonly [danish: string, english: string] = [
  'Menuen er bygget op om retten i denne gruppe og kan ikke sælges uden den. Skal menuen have en anden ret, så vælg den i gruppen.',
  'The menu is built around the dish in this group, and can’t be sold without it. To give the menu another dish, choose it in the group.',
];
