import type { CatalogTileItem } from '@/domain/tiles/tileItems';
import type { ProductSelectionData } from '@/domain/records/selection';

/** What the list gives to each of its tiles. */
export interface TileInputs {
  /** The tile changes the customer's part of it in place. */
  item: CatalogTileItem;
  /** Opens the configuration. Give the promise back to the view: it tells the customer when that fails. */
  openMenuDialog: (item: CatalogTileItem) => Promise<void>;
  /** A new menu, which is not in the basket yet. */
  createCompositeSelectedProducts: (item: CatalogTileItem) => ProductSelectionData;
  /** How many units one press on plus or minus changes. */
  getIncreaseDecreaseAmount: (item: CatalogTileItem) => number;
}
