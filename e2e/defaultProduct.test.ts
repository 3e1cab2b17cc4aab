/** Whoever plans a party chooses a dish with all that goes with it, has it in the basket, and changes it there. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button } from './roads';

const { open } = useApplication();
/**
 * Each test that takes this list runs once on a narrow phone and once at a desk, and the width
 * goes into its name.
 */
const screens = [
  { width: 390, height: 844 },
  { width: 1280, height: 900 },
];

async function openPage(tenantId: number, viewport: (typeof screens)[number], path: string, dish: string) {
  const page = await open(`/open/${tenantId}/browser`, viewport);
  // Kestrup's shops do not sell the same, so one is chosen first.
  if (tenantId === 5) await button(page, 'Kestrup Havnegade').click();
  await page.locator('.product-tile').first().waitFor();
  // The page has to be up before this, since the path is resolved against its address.
  await page.goto(new URL(path, page.url()).href);
  await page.locator('.product-tile', { hasText: dish }).click();
  await page.getByRole('heading', { name: dish, level: 1 }).waitFor();
  return page;
}

const order = (page: Page) => button(page, 'Læg i kurv').click();
const inBasket = (page: Page) => page.getByRole('dialog', { name: 'Lagt i kurven' });
const choice = (page: Page, name: string) => page.locator('.pick', { hasText: name });
/**
 * Enter is what confirms a typed number. The first test also fills the field without it, to see
 * what becomes of a number that was not confirmed.
 */
const type = async (page: Page, quantity: string) => {
  await page.locator('.quantity-field').fill(quantity);
  await page.keyboard.press('Enter');
};

it.each(screens)('shares out twelve main courses, $width pixels wide', async (viewport) => {
  const dish = 'Festmenu fra disken';
  const page = await openPage(2, viewport, '/category/2', dish);
  // Ordering too early must lead to a hint about the missing number and not to a basket with
  // nothing chosen.
  await order(page);
  await page.getByText('Du mangler at vælge antal').waitFor();
  await type(page, '12');
  for (const [name, count] of [
    ['Ribbensteg', 7],
    ['Bagt laks', 5],
  ] as const) {
    // Seven and five make the twelve that were typed, which the next wait reads as "12 / 12".
    for (let units = 0; units < count; units += 1) await button(choice(page, name), 'En mere').click();
  }
  await page.getByText('Vælg 12 / 12 kuverter').waitFor();
  for (const name of ['Nye kartofler', 'Sommersalat', 'Ostebord', 'Kransekage']) await choice(page, name).click();
  // Twelve menus, and twelve times the third side dish.
  await page.getByText('i alt 3336,-').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await order(page);
  await inBasket(page).getByText('7 x Ribbensteg').waitFor();
  expect(await seriousFindings(page)).toEqual([]);

  await button(inBasket(page), 'Gå til kurven').click();
  await button(page, 'Ret valg').click();
  // Typed, and not yet confirmed, it counts as well.
  await page.locator('.quantity-field').fill('10');
  await page.goBack();
  // Twelve main courses are still shared out while the field now says ten. The number counted
  // although it was never confirmed, so leaving the page is held up by a question.
  await page.locator('.need', { hasText: 'Du har valgt 12, men skal bruge 10' }).waitFor();
  const question = page.getByRole('dialog', { name: 'Din ændring er ikke gemt' });
  expect(await seriousFindings(page)).toEqual([]);
  await button(question, 'Ret valgene').click();
  // Back at twelve, the choices of seven and five fit again and can stay as they are.
  await type(page, '12');
  await choice(page, 'Ostebord').click();
  // Without the Ostebord the extra side dish is gone, at 12 x 39 = 468. From 3336 that leaves
  // 2868, which is twelve menus at 239.
  await page.getByText('i alt 2868,-').waitFor();
  await button(page, 'Opdater kurv').click();
  // Changing a line ends in the basket, where the customer came from, and not in the dialog for
  // something newly added.
  await page.waitForURL('**/checkout');
});

it.each(screens)('leaves out what somebody does not like, $width pixels wide', async (viewport) => {
  const page = await openPage(3, viewport, '/hverdagsmad/', 'Hakkebøf med bløde løg');
  await button(page, 'En mere').click();
  // The field is polled because the click may return before the new number is shown.
  await expect.poll(() => page.locator('.quantity-field').inputValue()).toBe('2');
  await page.getByLabel('Rødbeder').uncheck();
  await order(page);
  await inBasket(page).getByText('Rødbeder (fravalgt)').waitFor();
  await button(inBasket(page), 'Bestil mere').click();
  // The next portion starts with everything in it again. What one guest left out must not stick to
  // the following order.
  await expect.poll(() => page.getByLabel('Rødbeder').isChecked()).toBe(true);
});

it.each(screens)('is led from course to course, $width pixels wide', async (viewport) => {
  const page = await openPage(5, viewport, '/category/3', 'Weekendmenu til to');
  await type(page, '1');
  // Until the first course is chosen, the main courses lie in an inert part of the page: they are
  // visible but cannot be picked.
  await expect.poll(() => page.locator('[inert] .pick', { hasText: 'Andebryst' }).count()).toBe(1);
  // The order of the names matters, since each course opens the way to the next.
  for (const name of ['Tomatsuppe', 'Andebryst', 'Citronis', 'Ekstra ost']) await choice(page, name).click();
  await page.getByText('i alt 459,-').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await order(page);
  await inBasket(page).getByText('Tomatsuppe').waitFor();
});

it('asks whoever stands still at a kiosk, whatever else the page shows', async () => {
  const page = await open('/open/3/kiosk', { width: 1080, height: 1920 });
  await page.locator('.product-tile').first().waitFor();
  await page.goto(new URL('/product/ostefad', page.url()).href);
  await button(page, 'En mere').click();
  await order(page);
  // The basket's dialog is left open on purpose, so that the kiosk's question has to appear on top
  // of another one.
  await inBasket(page).waitFor();
  // A little over a minute passes without a touch.
  await page.clock.fastForward(61_000);
  // A movement answers it, so no pointer may look for it.
  await page.waitForFunction(
    `document.elementFromPoint(innerWidth / 2, innerHeight / 2).closest('[role=dialog]')?.innerText.includes('afbryde')`,
  );
});
