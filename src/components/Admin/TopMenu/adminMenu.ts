/** The pages of the back office, as its menu lists them. */
import { hasRealOffice } from '@/config/environments';
import type { TenantConfig } from '@/config/tenants/tenantConfig';
import type { TenantId } from '@/config/tenants/tenantIds';

/**
 * Tenant configurations refer to entries by `url`, so a changed address also changes which entries
 * they disable or choose.
 */
export interface MenuEntry {
  title: string;
  url: string;
  /** The tenants that see the entry; without it all do. */
  showOnTenant?: TenantId[];
}

/**
 * `name` is put into the address as it stands, so a slash at its end counts: "shops/" has to be
 * disabled as "shops/", not as "shops".
 */
const page = (title: string, name: string, showOnTenant?: TenantId[]): MenuEntry => ({
  title,
  url: `/admin/${name}`,
  showOnTenant,
});

/**
 * The order is that of the full menu, and it also decides which entry a piece of an address finds:
 * "products" fits both `/admin/products` and `/admin/productsIngredients`, and the earlier one
 * wins.
 */
const pages: readonly MenuEntry[] = [
  page('Catalog pages', 'catalogPages'),
  page('Products', 'products'),
  page('Products ingredients', 'productsIngredients'),
  page('Export logs', 'export'),
  page('Order statistics', 'orderstatistics'),
  page('Product statistics', 'productstatistics'),
  page('Pickup datetime rules', 'pickupRules'),
  page('Price rules', 'priceRules'),
  page('Punch-card rules', 'punchCardRules'),
  page('Vouchers', 'voucherRules'),
  page('Capacity prototype', 'capacityPrototype'),
  page('Capacity rules', 'capacityRules'),
  page('Obsolete', 'settings'),
  page('Tenant Settings', 'tenantSettings'),
  page('Feature toggle', 'featureToggle'),
  page('Developer support', 'devsupport'),
  page('Order Control Panel ', 'ordercontrolpanel/'),
  page('Shops', 'shops/'),
  page('Opening hours pr shop', 'timePicker/'),
  page('Product monitoring - Nytårsmenu', 'productMonitoring/', [2, 3]),
  page('Product monitoring - Mortensaften', 'productMonitoring2/', [2, 3]),
  page('Product monitoring - Juleaften', 'productMonitoring3/', [3]),
  page('Quick ordering', 'newOrder'),
  page('Shop Settings', 'shopSettings/'),
  page('Shop Info', 'shopInfo/'),
  page('Localization settings', 'localizationSettings'),
  page('Enriched product catalogs', 'enrichedCatalog'),
  page('Synchronizations', 'synchronizations'),
];

export interface MenuChoice {
  tenant: Pick<TenantConfig, 'tenantId' | 'disabledAdminMenuPaths' | 'adminMenuOverride'>;
  /**
   * Values may be of any type, but a page is added for exactly `true`; the text "true" or a 1 adds
   * none.
   */
  toggles: Record<string, unknown>;
  /** The server's environment, such as "p". */
  envPrefix: string;
  /**
   * Lifts the restriction to chosen entries in production zones; disabled paths and `showOnTenant`
   * still apply.
   */
  isBetaMode: boolean;
}

/** Empty where the menu button is hidden. In production zones staff see only what their brand has chosen for them. */
export function adminMenu(choice: MenuChoice): MenuEntry[] {
  // The choice is made from the finished menu, so an override can't bring back an entry that is
  // disabled or meant for other tenants.
  const menu = fullMenu(choice);
  return hasRealOffice(choice.envPrefix) && !choice.isBetaMode
    ? chosenFrom(menu, choice.tenant.adminMenuOverride)
    : menu;
}

/**
 * The order of the steps matters: the meal counter page is added before the disabled paths are
 * taken out and can be disabled by them, while the marketing pages come afterwards and depend on
 * their toggle alone.
 */
function fullMenu({ tenant, toggles }: MenuChoice): MenuEntry[] {
  // A copy, because `push` and `splice` below would otherwise change the shared list for each
  // later call.
  const menu = [...pages];
  if (toggles['displayMealCounterPage'] === true) menu.push(page('Meal counter page', 'productCounterOverview'));
  for (const name of tenant.disabledAdminMenuPaths ?? []) {
    const index = menu.findIndex(({ url }) => url === `/admin/${name}`);
    // A name that matches no entry gives -1, and `splice(-1, 1)` would take away the last entry
    // instead.
    if (index >= 0) menu.splice(index, 1);
  }
  if (toggles['marketingCards'] === true) {
    menu.push(page('Marketing cards', 'marketingCards'), page('Target groups', 'targetGroups'));
  }
  return menu.filter(({ showOnTenant }) => !showOnTenant || showOnTenant.includes(tenant.tenantId));
}

/** For each piece of an address the first page that has it. */
const chosenFrom = (menu: MenuEntry[], pieces: readonly string[] = []): MenuEntry[] =>
  pieces.flatMap((piece) => menu.find(({ url }) => url.includes(piece)) ?? []);
