import { expect, it } from 'vitest';
import { tenantDataFactory } from '@/config/tenants';
import { adminMenu } from './adminMenu';
import type { MenuChoice } from './adminMenu';

const titles = (tenantId: number, choice: Partial<MenuChoice> = {}): string[] =>
  adminMenu({
    tenant: tenantDataFactory(tenantId).getTenantData(),
    toggles: {},
    envPrefix: 'q',
    isBetaMode: false,
    ...choice,
  }).map(({ title }) => title);

it('leaves out what a brand does not use', () => {
  expect(titles(1)).toHaveLength(24);
  expect(titles(1)).not.toContain('Synchronizations');
  expect(titles(2).filter((title) => title.startsWith('Product monitoring'))).toHaveLength(2);
  expect(titles(3, { toggles: { marketingCards: true, displayMealCounterPage: true } }).slice(-4)).toEqual([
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
  expect(titles(3, production)).toEqual([]);
  expect(titles(3, { ...production, isBetaMode: true })).toEqual(titles(3));
});
