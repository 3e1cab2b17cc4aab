/** A hungry customer makes two menus their own, sees what each choice costs, and finds exactly that in the basket. */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { addDish, button, chooseShop, goToBasket } from './roads';

const { open } = useApplication();

/**
 * A row holds what the customer picks and what must come of it. The expected sums follow from the
 * basket lines: for Brixo 124 + 6 + 12 = 142 and 109 + 4 = 113, together 255; for Vorlen 126 + 2 =
 * 128 and 119 + 1.50 = 120.50, together 248.50. Whoever changes a price or a choice here has to
 * change costs, total, basket and subtotal along with it.
 */
const brands = [
  {
    name: 'Brixo',
    at: '/open/6/browser',
    async openMenu(page: Page) {
      await button(page, 'Bestil uden login').click();
      await chooseShop(page, 'Aarhus C');
    },
    menu: 'Murermester Menu',
    costs: ['Glutenfri bolle +6,-', 'Sprød bacon 8,- kr. pr stk', 'Stegt spejlæg +10,-', 'Jordbærshake +12,-'],
    large: { bread: 'Glutenfri bolle', drink: 'Jordbærshake' },
    // The iced tea is not sold by itself.
    medium: { bread: 'Grovbolle', drink: 'Iste med Hyldeblomst' },
    total: '255,-',
    basket: [
      ['á 124,- (stor)', 'Murermesteren', 'Glutenfri bolle (+6,-)', 'Store Pommes Frites', 'Jordbærshake (+12,-)'],
      ['á 109,- (mellem)', 'Murermesteren', 'Grovbolle', 'Pommes Frites', 'Iste med Hyldeblomst (+4,-)'],
    ],
    subtotal: 'Subtotal 255,00',
  },
  {
    name: 'Vorlen',
    at: '/open/100/mobileBrowser',
    async openMenu(page: Page) {
      await button(page, 'Bestil').click();
      await chooseShop(page, 'Nørreport');
      await button(page, 'Næste').click();
    },
    menu: 'Frokosttallerken',
    costs: ['Ekstra cheddar +10,00', 'Æblemost Fra Fyn, 25 cl. +2,00', 'Danskvand Med citron, 50 cl. +1,50 (Pant)'],
    // Shakes cost less on some days of the week.
    large: { bread: 'Glutenfri', drink: 'Æblemost' },
    medium: { bread: 'Grov', drink: 'Danskvand' },
    total: '248,50',
    basket: [
      ['á 126,00', 'Klassisk med cheddar', 'Glutenfri', 'Store kartoffelstave', 'Æblemost (+2,00)'],
      ['á 119,00', 'Klassisk med cheddar', 'Grov', 'Kartoffelstave', 'Danskvand', 'Pant (+1,50)'],
    ],
    subtotal: 'Subtotal 248,50',
  },
];

/**
 * Inner texts hold line breaks where the layout has them; without this they would not equal the
 * one-line texts of the rows.
 */
const inOneLine = (text: string): string => text.replace(/\s+/g, ' ').trim();
const textsOf = async (lines: Locator): Promise<string[]> => (await lines.allInnerTexts()).map(inOneLine);

/**
 * The radio lies inside a folded details element, so the summary is clicked first. On a group that
 * is already open the same click would fold it and hide the radio.
 */
async function choose(group: Locator, choice: string): Promise<void> {
  await group.locator('summary').click();
  await group.getByRole('radio', { name: choice }).check();
}

it.each(brands)('$name', async ({ at, openMenu, menu, costs, large, medium, total, basket, subtotal }) => {
  const page = await open(at);
  await openMenu(page);
  const food = page.locator('.tile img').first();
  // The natural width stays 0 until the picture has been decoded, so a broken address fails here,
  // while a slow one gets time.
  await expect.poll(() => food.evaluate((picture: HTMLImageElement) => picture.naturalWidth)).toBeGreaterThan(0);
  expect(await seriousFindings(page)).toEqual([]);

  await addDish(page, menu);
  const dialog = page.getByRole('dialog');
  // The second menu is added before any size is chosen. The first "Stor" then belongs to the first
  // menu alone, and the second stays medium, as the basket expects.
  await button(dialog, 'En mere').first().click();
  await button(dialog, 'Stor').first().click();
  // Of each menu: the burger, what lies beside it, the drink, dips.
  const groups = dialog.locator('details');
  // With four groups to a menu, the large one has its bread in group 0 and its drink in group 2,
  // the medium one in groups 4 and 6. Another group in between would shift these numbers.
  for (const [unit, { bread, drink }] of [large, medium].entries()) {
    await choose(groups.nth(unit * 4), bread);
    await choose(groups.nth(unit * 4 + 2), drink);
  }
  // The groups list more choices than the row names, so the costs need only be among them.
  expect(await textsOf(groups.locator('li'))).toEqual(expect.arrayContaining(costs));
  expect(await seriousFindings(page)).toEqual([]);

  // Comparing with a list of one also proves that the dialog has a single order bar.
  expect(await textsOf(dialog.locator('.order-bar'))).toEqual([`LÆG I KURV ${total}`]);
  await button(dialog, 'LÆG I KURV').click();
  await goToBasket(page);
  const lines = page.locator('.basket-line .line-text');
  // Asking for all lines does not wait for them, so the first has to be there before they are
  // read.
  await lines.first().waitFor();
  // Lines and the texts within them must match in number and order, so an extra choice in the
  // basket fails as much as a missing one.
  expect(await Promise.all((await lines.all()).map((line) => textsOf(line.locator('p, li'))))).toEqual(basket);
  expect(await textsOf(page.locator('.sums > div'))).toContain(subtotal);
});
