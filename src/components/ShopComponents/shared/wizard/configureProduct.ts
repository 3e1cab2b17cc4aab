import type { Category } from '@/domain/catalog/productCatalog';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import { openWizard } from './wizardRoute';
import { stepsOf } from './wizardSteps';
import type { WizardStep } from './wizardSteps';

/**
 * Lets the tile begin one more unit and opens it in the wizard, on its first step unless another is wanted. A product
 * without steps can't be configured.
 */
export function configureProduct(
  item: CatalogTileItem,
  category: Category,
  begin: () => void,
  wanted?: WizardStep,
): void {
  const steps = stepsOf(item.product, category);
  const step = steps.find((name) => name === wanted) ?? steps[0];
  if (!step) return;
  begin();
  const place = { categoryId: String(category.extId), productId: item.product.id, type: step.toLowerCase() };
  void openWizard(place, item.productSelections.at(-1)!.productSelectionId, item);
}
