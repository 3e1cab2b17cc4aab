/** Staff ask for more choices than a dish has without being asked. Customers are led to them, whatever screen they use. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { ProductGroupRecord, ProductRecord } from '@/domain/records/catalog';
import { seriousFindings, useApplication } from './application';
import { addDish, button, chooseShop, kiosk, openMenu, staffAt } from './roads';

const { open } = useApplication();

/**
 * As the form writes it: the usual bread has left the group, which asks by its heading alone, and one kind of extras must
 * be taken, but no more.
 */
async function askForMore(page: Page, shop: string, dish: string): Promise<void> {
  const { api, headers } = await staffAt(page, shop);
  const catalog = await page.request.get(`${api}/product-catalog`, { headers });
  const { products } = (await catalog.json()) as { products: ProductRecord[] };
  const { id: productId, groups = [] } = products.find(({ name }) => name === dish)!;
  // Sends a whole group back, found by its appearance, with the new options laid over the old
  // ones. The entries go as bare ids, less the first few if some are to be left out.
  const change = async (appearance: string, options: ProductGroupRecord['options'], leftOut = 0) => {
    const { id, products: entries, ...group } = groups.find((one) => one.appearance === appearance)!;
    // An entry may point to another product by id_ref, and that id goes before its own. Leaving
    // out 1 drops the first entry and keeps the rest in order.
    const subProductIds = entries.map((entry) => entry.id_ref ?? entry.id).slice(leftOut);
    // The two empty values differ once they are JSON: defaultSelected goes out as null, while an
    // undefined minQuantity hides the old one and is then left out of the request altogether.
    const data = { ...group, productId, subProductIds, options: { ...group.options, ...options } };
    expect((await page.request.put(`${api}/product-groups/${id}`, { headers, data })).ok()).toBe(true);
  };
  await change('radiobuttons', { defaultSelected: null, description: 'Vælg brødtype', minQuantity: undefined }, 1);
  await change('checklist', { minQuantity: 1, maxQuantity: 1 });
}

const screens = [
  {
    name: 'Brixo’s phone',
    at: '/open/6/browser',
    shop: '6_1001',
    dish: 'Murermesteren',
    async openCategory(page: Page) {
      await button(page, 'Bestil uden login').click();
      await chooseShop(page, 'Aarhus C');
    },
    finish: 'LÆG I KURV',
  },
  {
    name: 'Vorlen’s phone',
    at: '/open/100/mobileBrowser',
    shop: '100_11397',
    dish: 'Sprød kylling',
    openCategory: (page: Page) => openMenu(page, 'Vesterbro', 'Spis i restaurant'),
    finish: 'LÆG I KURV',
  },
  {
    name: 'Vorlen’s kiosk',
    at: '/open/100/kiosk',
    viewport: kiosk,
    shop: '100_11397',
    dish: 'Dobbelt okse',
    openCategory: (page: Page) => button(page, 'Spis her').click(),
    finish: 'Læg i kurv',
  },
];

it.each(screens)('$name', async ({ at, viewport, shop, dish, openCategory, finish }) => {
  const page = await open(at, viewport);
  await askForMore(page, shop, dish);
  // The page was opened before the groups were changed, so it has to start anew to meet them.
  await page.reload();
  await openCategory(page);
  // Of the rows, just the kiosk has a viewport, which therefore also tells the two ways of opening
  // a dish apart.
  await (viewport ? button(page, dish).click() : addDish(page, dish));
  const screen = page.locator('.wizard, [role=dialog]');
  const press = () => button(screen, finish).click();
  const focused = page.locator(':focus');

  // The order matters: the first press must lead to the bread, a radio, and the second, once that
  // is chosen, to the extras, a checkbox. Both times the focus has to land on an input of that
  // kind, because the space bar then chooses whatever has the focus.
  for (const kind of ['radio', 'checkbox']) {
    await press();
    await screen.getByRole('alert').getByText('Vælg 1 stk.').waitFor();
    await expect.poll(() => focused.getAttribute('type')).toBe(kind);
    expect(await seriousFindings(page)).toEqual([]);
    await focused.press('Space');
  }
  // A second one has no room.
  expect(await screen.getByRole('checkbox', { disabled: true }).count()).toBeGreaterThan(0);
  // Both groups are answered now, so the same button that was refused twice closes the dish.
  await press();
  await screen.waitFor({ state: 'detached' });
  await page.getByText(viewport ? 'Fire løgringe' : 'Gå til kurv').waitFor();
});
