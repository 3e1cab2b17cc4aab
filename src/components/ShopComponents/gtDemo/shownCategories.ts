import { appconfig } from '@/config/appconfig';
import type { Category, ProductCatalog } from '@/domain/catalog/productCatalog';
import { categoriesOfShop } from '../shared/menus/useCategoryMenu';

const position = ({ menuPosition }: Category): number => parseInt(String(menuPosition), 10) || 0;

/** What is switched on for this channel, in menu order. */
export const channelCategories = (catalog: Pick<ProductCatalog, 'getCategories'>): Category[] =>
  catalog
    .getCategories()
    .filter(({ isActive, channels }) => isActive === true && channels?.includes(appconfig.channelAlias()))
    .sort((one, other) => position(one) - position(other));

/** What the menu shows: nothing without a shop. */
export const shownCategories = (
  catalog: Pick<ProductCatalog, 'getCategories'>,
  shop: { id: string } | null | undefined,
): Category[] => (shop ? categoriesOfShop(channelCategories(catalog), shop.id) : []);

/** Where choosing begins; home, while there is no menu. */
export function menuAddress(
  catalog: Pick<ProductCatalog, 'getCategories'> | undefined,
  shop: { id: string } | null | undefined,
): string {
  const [first] = catalog ? shownCategories(catalog, shop) : [];
  return first ? `/category/${first.extId}` : '/';
}
