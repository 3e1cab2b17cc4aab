import { holdTaps } from '@/components/UtilityComponents/holdTaps';
import type { Category, ProductNode } from '@/domain/catalog/productCatalog';
import { blockProductIds, listedProductIds } from '@/domain/tiles/tileItems';
import { goTo } from '@/platform/navigation';
import { stepsOf } from './wizardSteps';

/** The parameters of a wizard's address. */
export type WizardPlace = Record<'categoryId' | 'productId' | 'type', string>;

/**
 * Where a product is configured: in the first of the categories that lists it, on its first step. Nowhere if no category
 * lists it, or if it has no steps.
 */
export function findWizard(
  product: Pick<ProductNode, 'id' | 'options'> & Partial<ProductNode>,
  categories: readonly Category[],
): WizardPlace | undefined {
  const category = categories.find(({ elements }) =>
    [listedProductIds({ elements }), ...elements.map(blockProductIds)].flat().includes(product.id),
  );
  const [step] = category ? stepsOf(product, category) : [];
  return category && step && { categoryId: String(category.extId), productId: product.id, type: step.toLowerCase() };
}

/** A tile hands over its item, whose last unit may have been begun just now. The basket has its units already. */
export function openWizard(place: WizardPlace, productSelectionId: string, item?: unknown): Promise<void> {
  // A second tap would begin another unit.
  holdTaps();
  return goTo('productDetailsConfiguration', { ...place, productSelectionId }, { item });
}
