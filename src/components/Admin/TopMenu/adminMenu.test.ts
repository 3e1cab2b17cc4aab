/*
 * Checks the admin menu as plain data, with no component mounted: `menuOf` builds the entries for
 * a tenant, and the tests compare their titles or addresses. The first test joins the menus of all
 * tenants and resolves their addresses against the real admin routes, so menu, routes and
 * `otherWays` have to agree. The others pin what single tenants get, first outside production and
 * then in it.
 */
import { expect, it } from 'vitest';
import { createMemoryHistory, createRouter } from 'vue-router';
import { tenantDataFactory } from '@/config/tenants';
import { tenantIds } from '@/config/tenants/tenantIds';
import type { RouteName } from '@/platform/navigation';
import { adminRoutes } from '@/router/routes/admin';
import { adminMenu } from './adminMenu';
import type { MenuChoice, MenuEntry } from './adminMenu';

/**
 * `choice` is spread last, so a test names just what it is about and the rest keeps these
 * defaults.
 */
const menuOf = (tenantId: number, choice: Partial<MenuChoice> = {}): MenuEntry[] =>
  adminMenu({
    tenant: tenantDataFactory(tenantId).getTenantData(),
    toggles: {},
    envPrefix: 'q',
    isBetaMode: false,
    ...choice,
  });
const titles = (...choice: Parameters<typeof menuOf>): string[] => menuOf(...choice).map(({ title }) => title);
/**
 * Both have to be on in the first test, or the pages they add would count as unlisted.
 */
const toggles = { marketingCards: true, displayMealCounterPage: true };

/** How staff come to the pages that no menu lists. */
const otherWays: Record<string, readonly RouteName[]> = {
  'signing in': ['adminLogin', 'adminADLogin'],
  'the name in the top bar': ['adminOrders'],
  'an order, or its day': [
    'adminSingleOrder',
    'printOrderPreparation',
    'printOrderPreparationDay',
    'printOrderReceipt',
    'printAllSingleOrder',
    'printAllOrdersReceiptForDate',
    'printAllOrdersForDate',
  ],
  'an address that support hands out': [
    'adminCatalogPagesUI',
    'adminDemoData',
    'adminIngredients',
    'adminOperations',
    'adminOrderGenerate',
    'adminPickupRulesSingle',
    'adminPrototypeNorvaneOrder',
    'adminPrototypePayments',
    'adminShopOptions',
    'orderMonitoring',
  ],
};

it('leads to every page of the back office, unless there is another way', () => {
  const router = createRouter({ history: createMemoryHistory(), routes: adminRoutes });
  // One tenant is not enough: "Juleaften", for example, is shown to tenant 3 alone.
  const addresses = tenantIds.flatMap((tenantId) => menuOf(tenantId, { toggles })).map(({ url }) => url);
  const listed = new Set(addresses.map((url) => router.resolve(url).name));
  // An address that matches no route resolves without a name, so `undefined` in the set gives it
  // away.
  expect(listed, 'the menu lists what is no page').not.toContain(undefined);
  const unlisted = adminRoutes.flatMap(({ name }) => (listed.has(name) ? [] : name));
  // Equality works both ways: a page in `otherWays` that a menu has come to list fails here as
  // well.
  expect(unlisted.sort(), 'a new page belongs into `adminMenu.ts`, or into `otherWays`').toEqual(
    Object.values(otherWays).flat().sort(),
  );
});

it('leaves out what a brand does not use', () => {
  // The entry has no `showOnTenant`, so it is missing for tenant 1 because of that tenant's
  // disabled paths.
  expect(titles(100).filter((title) => !titles(1).includes(title))).toEqual(['Synchronizations']);
  expect(titles(2).filter((title) => title.startsWith('Product monitoring'))).toHaveLength(2);
  // Pages behind toggles are pushed after the fixed ones, so they stand last.
  expect(titles(3, { toggles }).slice(-4)).toEqual([
    'Enriched product catalogs',
    'Meal counter page',
    'Marketing cards',
    'Target groups',
  ]);
});

it('shows in production only what the brand has chosen, and everything in beta mode', () => {
  const production = { envPrefix: 'p' };
  expect(titles(100, production)).toEqual([
    'Catalog pages',
    'Products',
    'Pickup datetime rules',
    'Price rules',
    'Tenant Settings',
    'Feature toggle',
    'Shops',
    'Synchronizations',
  ]);
  // Nothing chosen, or nothing that matches, gives an empty menu rather than the full one.
  expect(titles(3, production)).toEqual([]);
  expect(titles(3, { ...production, isBetaMode: true })).toEqual(titles(3));
});
