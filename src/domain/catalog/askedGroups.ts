import type { ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import { boundsOf } from './questions';
import { isQuestion } from './soldOut';

/** Customers can answer it. */
export const isAsked = ({ appearance, options }: ProductGroupRecord): boolean =>
  !options?.isHidden && ['amount', 'checklist', 'radiobuttons'].includes(appearance);

/** The heading alone asks for bread: many dishes are stored without a minimum. */
export const withAskedBread = (product: ProductRecord): ProductRecord =>
  product.groups ? { ...product, groups: product.groups.map(askForBread) } : product;

const askForBread = (group: ProductGroupRecord): ProductGroupRecord =>
  group.options?.['description'] === 'Vælg brødtype' && !boundsOf(group).minQuantity && isAsked(group)
    ? { ...group, options: { ...group.options, minQuantity: 1, ...(isQuestion(group) && { maxQuantity: 1 }) } }
    : group;
