/*
 * Walks through the office as staff do to tie ingredients to products, from either side. The first
 * test starts at a product, adds and renames an ingredient, and follows it to the kitchen's sheet
 * for the day of a confirmed order; it needs such an order for that product in the seed. The
 * second starts at a new ingredient and lets one of its two products fail, to see that saving
 * again sends only what is still open. Both work in the same shop and pick from search fields with
 * `choose`.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { Order } from '@/domain/records/order';
import { uid } from '../server/seed/dish';
import { seriousFindings, useApplication } from './application';
import { button, pressAndRead } from './roads';
import { applicationOn } from './screens';
import { openOffice } from './staff';

const { open, ask, mayFail } = useApplication();
const lundo = { tenantId: 3, shopNumber: '1303' };

/**
 * The click must come first, because the typing goes to whatever has the focus. The option is
 * sought on the whole page and not in `scope`, since Vuetify renders its menus outside the field.
 */
async function choose(page: Page, scope: Locator, field: string, name: string): Promise<void> {
  await scope.locator('.v-field').filter({ hasText: field }).first().click();
  await page.keyboard.type(name);
  await page.getByRole('option', { name }).click();
}

it('puts on the kitchen’s sheet what staff add to a product', async () => {
  const page = await openOffice(open, 'orders', lundo);
  // Takes the token from the store of the running application, so that `ask` reads the orders as
  // the very staff member who is signed in.
  const running = await applicationOn(page);
  const authorization = await running.evaluate(({ $store }) => $store.getters.jwtToken);
  const orders = await ask<{ data: Order[] }>('/orders', { authorization, 'x-tenant-id': '3' });
  const soup = uid(207);
  // Any confirmed order with the soup will do; its pickup day picks the sheet that is opened at
  // the end. If the seed holds none, the test stops here.
  const { pickupDate } = orders.data.find(
    ({ status, productSelections }) =>
      status === 'confirmed' && productSelections.some(({ productId }) => productId === soup),
  )!;
  await page.goto(new URL(`/admin/productsIngredients/${soup}`, page.url()).href);
  await button(page, 'Tilføj ingrediens').click();
  // A locator and not a fixed element: it finds the dialog for adding now and the one for renaming
  // later.
  const dialog = page.getByRole('dialog');
  await choose(page, dialog, 'Ingrediens', 'Oliven');
  await dialog.getByLabel('Mængde pr. portion').fill('0,25');
  // A double click must add one row. With two, the search for "0,25" below would match twice, and
  // Playwright refuses to wait for an ambiguous locator.
  await button(dialog, 'Tilføj').dblclick();
  await dialog.waitFor({ state: 'detached' });
  await page.getByRole('row').filter({ hasText: 'Oliven' }).getByText('0,25').waitFor();
  // The list counts it.
  await expect.poll(() => page.locator('[aria-current]').innerText()).toMatch(/\([1-9]\d*\)/);

  // Another name holds everywhere; the amount stays what it was.
  await button(page, 'Redigér Oliven').click();
  await button(page, /^Ret Ingrediens/).click();
  await dialog.getByRole('textbox').fill('Grønne oliven');
  await page.keyboard.press('Enter');
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Gem').click();
  await button(page, 'Redigér Grønne oliven').waitFor();
  await page.getByRole('row').filter({ hasText: 'Grønne oliven' }).getByText('0,25').waitFor();

  await page.goto(new URL(`/admin/orders/printOrderPreparationDay/${pickupDate}`, page.url()).href);
  await page.getByText('Grønne oliven').first().waitFor();
  await page.close();
});

it('creates an ingredient once, and the next save puts it into the products that failed', async () => {
  const page = await openOffice(open, 'ingredients', lundo);
  const sent: string[] = [];
  // The route reads this anew at each request, so setting it to false later lets the same save
  // succeed without another route.
  let fails = true;
  await page.route('**/api/**ingredients/**', async (route) => {
    const request = route.request();
    // The pattern covers both the ingredients and their ties to products. Only what creates
    // something is recorded; reading and the rest pass through.
    if (request.method() !== 'POST') return route.fallback();
    const { amount } = request.postDataJSON() as { amount?: number };
    // Gives the path and the amount, such as "/api/products-ingredients/ 2.5". The ingredient
    // itself has no amount: `join` leaves a trailing space, which `trim` removes.
    sent.push([new URL(request.url()).pathname, amount].join(' ').trim());
    // Only the product with 2.5 fails, so the one with 3 and the ingredient itself are saved in
    // the first round.
    return fails && amount === 2.5 ? route.fulfill({ status: 500, json: {} }) : route.fallback();
  });
  await page.getByRole('link', { name: 'Ny ingrediens' }).click();
  await button(page, 'Gem ingrediens').waitFor();
  await page.getByLabel('Navn').fill('Kapers');
  const entry = page.locator('.entry');
  for (const [name, amount] of [
    ['Lasagne i fad', '3'],
    ['Boller i karry', '2,5'],
  ] as const) {
    await choose(page, entry, 'Find en vare', name);
    await entry.getByLabel('Mængde').fill(amount);
    await button(entry, 'Tilføj').click();
  }
  await pressAndRead(button(page, 'Gem ingrediens'), 'Det lykkedes ikke', { clickCount: 2 });
  // Three requests despite the double click. They are sorted because the two products may be sent
  // in either order.
  expect(sent.sort()).toEqual(['/api/ingredients/', '/api/products-ingredients/ 2.5', '/api/products-ingredients/ 3']);

  fails = false;
  // Empties the array in place, because the route goes on pushing to this same one.
  sent.length = 0;
  await button(page, 'Gem ingrediens').dblclick();
  await page.getByRole('button', { name: 'Gem ændringer', disabled: true }).waitFor();
  // Neither the ingredient nor the product that was saved before may be sent again.
  expect(sent).toEqual(['/api/products-ingredients/ 2.5']);
  expect(page.url()).toMatch(/ingredients\/\d+$/);
  // After the reload both rows come from the server and not from what the form still held.
  await page.reload();
  await page.getByRole('row').filter({ hasText: 'Boller i karry' }).getByText('2,5').waitFor();
  await page.getByRole('row').filter({ hasText: 'Lasagne i fad' }).waitFor();

  await button(page, 'Slet ingrediensen').click();
  await button(page.getByRole('dialog'), 'Slet').click();
  await page.getByText('Vælg en ingrediens på listen').waitFor();
  await page.getByRole('link', { name: 'Kapers' }).waitFor({ state: 'detached' });
  mayFail(/500|errorObject/);
  await page.close();
});
