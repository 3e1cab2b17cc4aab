/** What the top menu and its search offer, and where each entry leads. */
import type { Category, ProductCatalog } from '@/domain/catalog/productCatalog';
import { addressOfAlias } from '@/services/utils/categoryAddress';

/** A category, an entry of a drop-down menu, or a product, as far as menu and search read it. */
export interface MenuRecord {
  objType?: string | undefined;
  name?: string | undefined;
  extId?: string | number | undefined;
  /** Addresses without the slash at their start. */
  aliasPath?: string | null | undefined;
  routerLinkOverride?: string | null | undefined;
  productId?: string | undefined;
  /** An anchor on the category's page. */
  section?: string | undefined;
  isHomeCategory?: boolean | undefined;
  [field: string]: unknown;
}

export interface MenuEntry {
  name: string;
  /** Within the shop. */
  address?: string | undefined;
  /** Outside. */
  link?: string | undefined;
  /** Of a drop-down menu. */
  entries?: MenuEntry[];
  isHidden: boolean;
  hideOnKiosk: boolean;
}

const isPresent = (value: unknown) => value !== undefined && value !== null;
const position = ({ menuPosition }: Category): number => parseInt(String(menuPosition), 10) || 0;

/** The entries for the chosen shop and the channel, in menu order. */
export function menuEntries(catalog: ProductCatalog, shopId: string | undefined, channel: string): MenuEntry[] {
  const home = catalog.getHomePageCategory({ shopId, channel });
  const others = catalog.getCategories().filter(({ isHomeCategory }) => !isHomeCategory);
  const isOffered = ({ isSpecificForChannels: channels, isSpecificForShops: shops }: Category) =>
    (!Array.isArray(channels) || channels.includes(channel)) &&
    (!Array.isArray(shops) || (shopId !== undefined && shops.includes(shopId)));
  return [...(home ? [home] : []), ...others]
    .filter((category) => isPresent(category.menuPosition) || isPresent(category['dropDownPosition']))
    .filter(isOffered)
    .sort((one, other) => position(one) - position(other))
    .filter(({ objType }) => objType !== 'DropDownMenuElement')
    .map((category) => entryOf(category, catalog))
    .filter(leadsSomewhere);
}

function entryOf(record: MenuRecord, catalog: ProductCatalog): MenuEntry {
  const isGroup = record.objType === 'DropdownMenu';
  const parts = isGroup ? ((record['elements'] ?? []) as MenuRecord[]) : [];
  const link = typeof record['link'] === 'string' && record['link'] ? record['link'] : undefined;
  return {
    name: String(record.name ?? ''),
    link,
    address: link || isGroup ? undefined : addressOf(record, catalog),
    ...(isGroup && { entries: parts.map((part) => entryOf(part, catalog)).filter(leadsSomewhere) }),
    isHidden: record['isHidden'] === true,
    hideOnKiosk: Boolean(record['hideOnKiosk']),
  };
}

/** A product that is sold no more has no page to lead to. */
const leadsSomewhere = ({ address, link, entries }: MenuEntry) => Boolean(address || link || entries);

function addressOf(record: MenuRecord, catalog: ProductCatalog): string | undefined {
  if (record.aliasPath) return addressOfAlias(record.aliasPath);
  if (record.objType === 'Product') {
    const name = catalog.mapper.productMap[String(record.productId)]?.seoOptimizedName;
    return name && `/product/${encodeURIComponent(name)}/`;
  }
  if (record.objType === 'DropDownMenuElementReference') {
    return record.section ? sectionAddress(record) : categoryAddress(record);
  }
  if (record.routerLinkOverride) return addressOfAlias(record.routerLinkOverride);
  return record.isHomeCategory === true ? '/' : categoryAddress(record);
}

const categoryAddress = ({ extId }: MenuRecord) => `/category/${encodeURIComponent(String(extId))}/`;
const sectionAddress = ({ extId, section }: MenuRecord) =>
  `/category/${encodeURIComponent(String(extId))}?section=${encodeURIComponent(section!)}`;

export interface SearchHit {
  name: string;
  address: string;
}

/** Categories first, then whatever the pages show, also dishes that cannot be ordered now: their page says so. */
export function searchHits(catalog: ProductCatalog): SearchHit[] {
  const categories: MenuRecord[] = catalog
    .getCategories()
    .filter(({ objType }) => objType !== 'DropdownMenu')
    .filter(({ objType, menuPosition }) => objType === 'DropDownMenuElement' || isPresent(menuPosition));
  const shown = catalog.getCategoriesWithDisabled().flatMap(({ elements }) =>
    elements.flatMap((element): MenuRecord[] => {
      if (!element.items) return element.objType === 'DropDownMenuElementReference' ? [element as MenuRecord] : [];
      // A tile's own number belongs to the dish, not to a page.
      return element.items.filter(({ name, objType }) => name && objType !== 'InfoBlock').map(({ name }) => ({ name }));
    }),
  );
  const hits = [...categories, ...shown].map((record) => ({
    name: String(record.name ?? ''),
    address: hitAddress(record),
  }));
  // A dish that stands on several pages is one dish.
  return [...new Map(hits.map((hit) => [`${hit.name} ${hit.address}`, hit])).values()];
}

function hitAddress(record: MenuRecord): string {
  if (record.section) return sectionAddress(record);
  if (isPresent(record.extId)) return categoryAddress(record).slice(0, -1);
  return `/product/${encodeURIComponent(record.name ?? '')}`;
}
