/** What a choice still lacks, or has too much of: the one answer for tiles, dialogs, pages, the basket and the server. */
import type { ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import type { Choice, ProductSelectionData } from '@/domain/records/selection';
import { deepClone } from '@/domain/values/values';
import { findGroupSelection, productIdOf } from './choices';
import { validate, validateGroup } from './validation';

export interface Lack {
  /** The group or configuration that wants another answer; none where the dish is sold in larger numbers only. */
  id?: string;
  name: string;
  /** "Vælg minimum 2 stk." */
  sentence: string;
}

/** In the order in which the dish asks. Of a menu, also what its main dish lacks. */
export function lacksOf(product: ProductRecord, selection: ProductSelectionData): Lack[] {
  const checked = deepClone(selection);
  validate(product, checked);
  const groups = product.groups ?? [];
  for (const group of groups) validateGroup({ group, product, productSelection: checked });

  const own = [...(checked.configurations ?? []), ...(checked.groups ?? [])].flatMap((entry): Lack | [] => {
    const id = 'groupId' in entry ? entry.groupId : entry.configurationId;
    const asked = [...groups, ...(product.configurations ?? [])].find((one) => one.id === id);
    return entry.warning ? { id, name: asked?.name ?? '', sentence: entry.warning } : [];
  });
  const ofDishes = groups.flatMap((group) =>
    (findGroupSelection(checked, group.id)?.selectedProducts ?? []).flatMap((choice) =>
      lacksOfMainDish(group, choice, checked),
    ),
  );
  return [...(checked.warning ? [{ name: product.name, sentence: checked.warning }] : []), ...own, ...ofDishes];
}

function lacksOfMainDish(group: ProductGroupRecord, choice: Choice, menu: ProductSelectionData): Lack[] {
  const dish = group.appearance === 'single' && group.products.find(({ id }) => id === productIdOf(choice));
  if (!dish || typeof choice === 'string') return [];
  const quantity = choice.quantity ?? menu.quantity;
  return lacksOf(dish as ProductRecord, { ...choice, quantity } as ProductSelectionData);
}
