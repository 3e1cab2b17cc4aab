/** Vorlen's kiosks with a hundred drinks on one page. */
import type { Page } from 'playwright-core';
import { seed } from '../server/seed';
import type { Dish } from '../server/seed/dish';
import { button } from './roads';

/**
 * Builds seed data in which the drinks page of tenant 100's kiosks shows a hundred copies of its
 * active single drinks, and opens that page. `openDrinks` waits for the hundredth product, so it
 * needs an application seeded with `manyDrinks`.
 */
export function manyDrinks(now: Date) {
  const data = seed(now);
  const drinks = data.products.filter(
    ({ tenantId, unit, isActive }) => tenantId === 100 && unit === 'single' && isActive,
  );
  const copies = Array.from({ length: 100 }, (_, index): Dish => {
    // Goes round the drinks: with 8 of them, copy 8 is drink 0 again. There has to be at least
    // one.
    const drink = drinks[index % drinks.length]!;
    return { ...drink, id: `drink-${index}`, name: `${drink.name} ${index}`, options: {} };
  });
  // 34 rows of three have room for 102; the last slice starts at 99 and holds one.
  const rows = Array.from({ length: 34 }, (_, row) => ({
    objType: 'GridBlockElement',
    template: 'T3c',
    items: copies.slice(row * 3, row * 3 + 3).map(({ id }) => ({ id_ref: id })),
  }));
  const categories = data.categories.map((page) =>
    page.name === 'Drikkevarer' && page.channels?.includes('kiosk') ? { ...page, elements: rows } : page,
  );
  return { ...data, products: [...data.products, ...copies], categories };
}

export async function openDrinks(page: Page): Promise<void> {
  await button(page, 'Spis her').click();
  await page.getByRole('link', { name: 'Drikkevarer' }).click();
  await page.locator('.product').nth(99).waitFor({ state: 'attached' });
}
