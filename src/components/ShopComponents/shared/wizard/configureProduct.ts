import type { Category } from '@/domain/catalog/productCatalog';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import { openWizard } from './wizardRoute';
import { stepsOf } from './wizardSteps';

/** Lets the tile begin one more unit and opens it in the wizard. A product without steps can't be configured. */
export function configureProduct(item: CatalogTileItem, category: Category, begin: () => void): void {
  const [step] = stepsOf(item.product, category);
  if (!step) return;
  begin();
  const place = { categoryId: String(category.extId), productId: item.product.id, type: step.toLowerCase() };
  void openWizard(place, item.productSelections.at(-1)!.productSelectionId, item);
}
