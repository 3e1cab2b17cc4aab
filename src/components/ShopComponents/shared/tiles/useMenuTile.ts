import { unitStep } from '@/domain/tiles/tileItems';
import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import type { ProductSelectionData } from '@/domain/records/selection';
import { sendFbPixel } from '@/services/utils/tracking';
import { useStore } from '@/store/core';

/** Begins a menu of its own; of a deal of two, both. It lives in the tile until the configuration puts it into the basket. */
export function useMenuTile(
  item: () => CatalogTileItem,
  createMenu: (item: CatalogTileItem) => ProductSelectionData,
): { beginMenu: () => void } {
  const { getters } = useStore();
  return {
    beginMenu() {
      const { product, productSelections } = item();
      const menus = Array.from({ length: unitStep(item()) }, () => createMenu(item()));
      item().productSelections = [...productSelections, ...menus];
      sendFbPixel('AddToCart', getters.orderMgrObject?.getTotalPrice(menus) ?? 0, [product.id]);
    },
  };
}
