import { appconfig } from '@/config/appconfig';
import { OrderedSelection } from '@/domain/order/orderedSelection';
import type { ProductSelectionData } from '@/domain/records/selection';
import type { StoreGetters } from '../../core';

/** The lines of dishes that can't be bought any more, or that have lost a part: no screen could show them. */
export function lostLines({
  orderEditMode: includeDisabledProducts,
  productCatalog,
  selections,
}: StoreGetters): ProductSelectionData[] {
  if (!productCatalog) return [];
  const toOrderLines = OrderedSelection.mapToOrderLinesGx(appconfig.tenantConfig.tenantId);
  return selections.filter((selection) => {
    try {
      return !toOrderLines(productCatalog, [selection], false, { includeDisabledProducts }).length;
    } catch {
      return true;
    }
  });
}
