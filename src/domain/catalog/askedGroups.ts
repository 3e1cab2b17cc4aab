import type { ProductGroupRecord } from '@/domain/records/catalog';

/** Customers can answer it. */
export const isAsked = ({ appearance, options }: ProductGroupRecord): boolean =>
  !options?.isHidden && ['amount', 'checklist', 'radiobuttons'].includes(appearance);

/**
 * The heading alone asks for bread: many dishes are stored without a minimum. The catalog gives them one, so that whoever
 * reads a group of it gets the same answer.
 */
export const withAskedBread = (group: ProductGroupRecord): ProductGroupRecord =>
  group.options?.['description'] === 'Vælg brødtype' && !group.options.minQuantity && isAsked(group)
    ? { ...group, options: { ...group.options, minQuantity: 1 } }
    : group;
