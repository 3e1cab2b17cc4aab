import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import type { ProductSelectionData } from '@/domain/records/selection';
import { sendFbPixel } from '@/services/utils/tracking';
import { useStore } from '@/store/core';

/** Begins a menu of its own. It lives in the tile until the configuration puts it into the basket. */
export function useMenuTile(
  item: () => CatalogTileItem,
  createMenu: (item: CatalogTileItem) => ProductSelectionData,
): { beginMenu: () => void } {
  const { getters } = useStore();
  return {
    beginMenu() {
      const menu = createMenu(item());
      item().productSelections = [...item().productSelections, menu];
      sendFbPixel('AddToCart', getters.orderMgrObject?.getTotalPrice([menu]) ?? 0, [menu.productId]);
    },
  };
}
