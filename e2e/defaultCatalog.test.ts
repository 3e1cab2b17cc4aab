/** Whoever plans a party finds the dish: from the home page, by the menu, by the search, and by an address in an ad. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { SeedData } from '../server/seed/collections';
import { seed } from '../server/seed';
import { uid } from '../server/seed/dish';
import { seriousFindings, useApplication } from './application';
import { button, reloadAt } from './roads';
import { applicationOn } from './screens';

const brands = [2, 3, 5];
/**
 * Put into an address unescaped, the slash would split this name into two parts, the question mark
 * would begin a query, and the percent sign would spoil the decoding.
 */
const dish = 'Kransekage 100 % / 18 ringe?';

/** A dish that only its own page shows, whose name would break a careless address; and a shop that does not sell it. */
function seedWithFair(now: Date): SeedData {
  const data = seed(now);
  // The three brands get the same ids here and in the menu below. Only tenantId tells their pages
  // apart, so one description serves them all.
  const pageOf = (tenantId: number) => ({ id: uid(9901), extId: 9901, tenantId, name: 'Bryllup', objType: 'Category' });
  const menuOf = (tenantId: number) => ({ id: uid(9902), extId: 9902, tenantId, name: 'Anledninger' });
  const kestrup = data.shops.find(({ tenantId }) => tenantId === 5)!;
  // The copy needs its own id, extId and number, or it could not be told from the shop it is made
  // of. The rule on the dish further down refers to this id.
  const otherShop = { ...kestrup, id: uid(9905), extId: uid(9905), shopName: 'Kestrup Bakken', shopNumber: '9905' };
  return {
    ...data,
    tenants: data.tenants.map((tenant) => ({
      ...tenant,
      featureToggles: {
        ...tenant.featureToggles,
        searchForProductsAndCategories: { value: true, description: 'Søgning' },
      },
    })),
    shops: [...data.shops, otherShop],
    products: [
      ...data.products,
      ...brands.map((tenantId) => ({
        ...{ id: uid(9903), tenantId, name: dish, price: 499, unit: 'stk', isActive: true },
        ...{ canBeInRootOfProductSelection: true, isListedOnAdmin: true, imageLinks: ['kransekage.jpg'] },
        assortmentRules: [{ shopId: uid(9905), tenantId, productId: uid(9903) }],
      })),
    ],
    categories: [
      ...data.categories,
      ...brands.flatMap((tenantId) => [
        {
          ...pageOf(tenantId),
          aliasPath: 'fest/bryllup & jubilæum',
          elements: [
            { objType: 'SectionHeaderElement', name: 'Til bryllup' },
            { objType: 'GridBlockElement', template: 'T3a', items: [{ id_ref: uid(9903) }] },
          ],
        },
        {
          ...menuOf(tenantId),
          objType: 'DropdownMenu',
          menuPosition: 2,
          elements: [{ objType: 'DropDownMenuElementReference', extId: 9901, name: 'Bryllup' }],
        },
      ]),
    ],
  };
}

const { open } = useApplication({ seed: seedWithFair });
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const desk = { width: 1280, height: 900 };
/**
 * In the dish's name "18" comes after both the percent sign and the slash, so an address cut off
 * at either of them would not pass. The path is decoded first, and a query does not count.
 */
const isOnDish = (page: Page) => page.waitForURL((url) => decodeURIComponent(url.pathname).includes('18'));

async function openShop(tenantId: number, viewport?: typeof desk): Promise<Page> {
  const page = await open(`/open/${tenantId}/browser`, viewport);
  // Kestrup's shops do not sell the same, so one is chosen first.
  if (tenantId === 5) await button(page, 'Kestrup Havnegade').click();
  await page.locator('.product-tile').first().waitFor();
  return page;
}

it.each(brands)('on a phone, at tenant %s', async (tenantId) => {
  const page = await openShop(tenantId);
  expect(await seriousFindings(page)).toEqual([]);

  await button(page, 'Menu').click();
  const menu = page.getByRole('dialog', { name: 'Menu' });
  await menu.getByText('Anledninger').click();
  await menu.getByRole('link', { name: 'Bryllup' }).click();
  // The page was reached through the menu. Loading it anew shows that its address alone leads
  // there as well.
  await reloadAt(heading(page, 'Til bryllup'));
  // The browser keeps the space and the "æ" escaped, so the path is decoded before it is compared.
  // The zero says that the menu is gone once its link has been followed.
  expect([decodeURIComponent(new URL(page.url()).pathname), await menu.count()]).toEqual([
    '/fest/bryllup & jubilæum/',
    0,
  ]);

  await button(page, 'Menu').click();
  expect(await seriousFindings(page)).toEqual([]);
  // The words are typed in capitals and are only the start of the name, and the dish must be
  // offered all the same.
  await menu.getByRole('combobox').fill('KRANSEKAGE 100');
  await menu.getByRole('option', { name: dish }).click();
  await isOnDish(page);
  // One step back from the dish leads to the page where the search began, so neither the menu nor
  // the search may leave a step of its own in between.
  await page.goBack();
  await heading(page, 'Til bryllup').waitFor();
});

it.each(brands)('at a desk, with the keyboard, at tenant %s', async (tenantId) => {
  const page = await openShop(tenantId, desk);
  // Focus on the menu's button must be enough to bring its links within reach: one Tab goes to
  // "Bryllup" and Enter follows it, with no pointer involved.
  await button(page, 'Anledninger').focus();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await heading(page, 'Til bryllup').waitFor();
  expect(await seriousFindings(page)).toEqual([]);

  await button(page, 'Søg').click();
  // The search field has to take the focus by itself, because the typing below goes to whatever
  // has it.
  await page.getByRole('combobox').and(page.locator(':focus')).waitFor();
  await page.keyboard.type('kransekage 100');
  // Enter is pressed without picking a suggestion first, and that must lead to the dish too.
  await page.keyboard.press('Enter');
  await isOnDish(page);

  // An ad's address goes on after the name that the page has.
  await page.goto(new URL('/tilbud/fest/bryllup & jubilæum/?fra=avisen', page.url()).href);
  // The tile is found by its price, 499, which the seed gives to this dish.
  await page.locator('.product-tile', { hasText: '499,-' }).click();
  await isOnDish(page);
});

it('asks before a change of shop empties the basket', async () => {
  const page = await openShop(5, desk);
  const running = await applicationOn(page);
  const selection = { productSelectionId: 'one', productId: uid(9903), quantity: 2 };
  // The dish goes into the basket through the running application's own store, not by clicks,
  // since this test is about what happens to a basket that is already filled.
  await running.evaluate(({ $store }, added) => $store.dispatch('ADD_PRODUCT_SELECTION_TO_CART', added), selection);
  const basket = page.getByRole('link', { name: /^Kurv/ });
  await page.getByRole('link', { name: 'Kurv, 2 varer' }).waitFor();
  const address = page.url();

  await button(page, 'Kestrup Havnegade').click();
  await button(page, 'Kestrup Bakken').click();
  const question = page.getByRole('dialog');
  // The question names the dish that would be lost.
  await question.getByText(dish).waitFor();
  // Escape must not count as an answer: the question's button is still there to be clicked on the
  // next line.
  await page.keyboard.press('Escape');
  await button(question, 'Behold min butik').click();
  expect(await basket.innerText()).toBe('2');

  // Bakken can be clicked straight away, so the choice of shops is still open after the customer
  // has kept the old one.
  await button(page, 'Kestrup Bakken').click();
  await button(question, 'Skift butik').click();
  // After the change the customer is on the same page as before, now with Bakken as the shop and
  // nothing in the basket.
  await page.waitForURL(address);
  await button(page, 'Kestrup Bakken').waitFor();
  await expect.poll(() => basket.innerText()).toBe('0');
});
