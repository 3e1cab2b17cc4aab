/** Staff switch off something that a menu is made of, or stop it: nobody gets to order it, in no brand and on no screen. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { uid } from '../server/seed/dish';
import { seriousFindings, useApplication } from './application';
import { heading, next, stepsOf } from './orderedAhead';
import { accept, addDish, button, chooseShop, giveEmail, goToBasket, kiosk, openMenu } from './roads';
import { sendOrder, staffAt, startOrder, takeAway } from './roads';

const { open, mayFail } = useApplication();
const desktop = { width: 1280, height: 900 };

/**
 * Sets isActive to false through the staff's own API, one product after the other. It takes the
 * same arguments as the functions that ruleFor makes, so the table of ways can hold either. It
 * leaves no rule behind, so allowAgain does not undo it.
 */
async function switchOff(page: Page, shop: string, ...products: number[]): Promise<void> {
  const { api, headers } = await staffAt(page, shop);
  for (const product of products)
    await page.request.put(`${api}/products/${uid(product)}`, { headers, data: { isActive: false } });
}

/**
 * Makes a function that withdraws products by posting a rule to the given path. The terms are
 * worked out at the time of the call, because they hold today's date, and they are spread last, so
 * they win over the common fields.
 */
const ruleFor =
  (path: string, termsOn: (today: string) => object) =>
  async (page: Page, shop: string, ...products: number[]): Promise<void> => {
    const { api, headers } = await staffAt(page, shop);
    // The day is asked of the browser, whose clock and time zone are the customer's, not of the
    // process that runs the test. Swedish dates are written year first, such as 2025-03-07.
    const today = await page.evaluate(() => new Date().toLocaleDateString('sv'));
    const filters = { weekDayFilter: null, departmentFilter: null, productFilter: products.map(uid) };
    // allowAgain finds the rules by this name, so the two must stay the same.
    const data = { name: 'Stop', ...filters, ...termsOn(today) };
    const answer = await page.request.post(`${api}/${path}`, { headers, data });
    // The body of the answer serves as the message, so a refused rule fails here with the server's
    // reason, not later at a dialog that never comes.
    expect(answer.status(), await answer.text()).toBeLessThan(300);
  };
const stopToday = ruleFor('pickup-date-time-rules', (today) => {
  return { dateFilter: today, shopFilter: null, pickupRangeFrom: null, pickupRangeTo: null };
});
/** The kitchen has all the orders with it that it can make. */
const useUp = ruleFor('capacity-rules', (today) => {
  // A limit of zero is reached before the first order, so no orders have to be placed to use it
  // up. The date is a list here, while the other kind of rule takes a single one.
  return { dateFilter: [today], capacityLimit: 0, capacityType: 'perDay' };
});

/**
 * Looks through both kinds of rule and deletes those named Stop. Rules with other names stay, and
 * one call removes what both rounds of a test have added, whichever way the products were
 * withdrawn.
 */
async function allowAgain(page: Page, shop: string): Promise<void> {
  const { api, headers } = await staffAt(page, shop);
  for (const path of ['pickup-date-time-rules', 'capacity-rules']) {
    const rules = (await (await page.request.get(`${api}/${path}`, { headers })).json()) as {
      data: { id: number; name: string }[];
    };
    for (const { id } of rules.data.filter(({ name }) => name === 'Stop')) {
      await page.request.delete(`${api}/${path}/${id}`, { headers });
    }
  }
}

const wizard = (page: Page) => page.locator('.wizard');
const pick = (page: Page, name: string) => page.locator('.pick', { hasText: name }).click();

/**
 * Each row takes one brand through the same story. The fill step puts a dish with the part in the
 * basket and returns the address of its menu, send places the order that is to be refused, and
 * chooseAgain swaps the part. The part is a product number with the name that the message must
 * show; main is the number withdrawn in the second round, and tile is the text that finds the dish
 * on the menu.
 */
const brands = [
  {
    name: 'Brixo’s phone',
    at: '/open/6/browser',
    shop: '6_1001',
    part: [301, 'Cola'],
    instead: 'Cola uden Sukker',
    main: 201,
    tile: 'Murermester Menu',
    soldOut: 'Udsolgt',
    async fill(page: Page) {
      await startOrder(page, 'Murermester Menu');
      // Taken before the basket opens, since the address changes then and the test comes back to
      // this menu later.
      const menu = page.url();
      await button(page, 'LÆG I KURV').click();
      await goToBasket(page);
      return menu;
    },
    // These steps come before the withdrawal, so that the part is still for sale on the way and it
    // is the sending that meets the refusal.
    async approachTill(page: Page) {
      await button(page, 'Næste').click();
      await giveEmail(page);
      await takeAway(page);
      await accept(page);
    },
    send: sendOrder,
    async chooseAgain(page: Page) {
      await button(page, /^Vælg igen/).click();
      await button(page, 'LÆG I KURV').click();
      await goToBasket(page);
    },
  },
  {
    name: 'Vorlen’s kiosk',
    at: '/open/100/kiosk',
    viewport: kiosk,
    shop: '100_11397',
    part: [3001, 'Hyldeblomst'],
    instead: 'Cola',
    main: 203,
    tile: 'Kyllingetallerken',
    soldOut: 'Udsolgt',
    async fill(page: Page) {
      await button(page, 'Spis her').click();
      await page.getByRole('link', { name: 'Menuer' }).click();
      const menu = page.url();
      await button(page, 'Kyllingetallerken').click();
      await button(page, /Mellem menu/i).click();
      await wizard(page).getByText('Nej tak').click();
      // Reached through this, so fill must be called on its row and not be passed on as a bare
      // function. The copies in the table of cases carry finish along with it.
      await this.finish(page);
      return menu;
    },
    async finish(page: Page) {
      for (const name of ['Næste', 'Næste', 'Læg i kurv']) await button(wizard(page), name).click();
    },
    async send(page: Page) {
      await button(page, /^Til betaling/).click();
      await button(page, '7').click();
      await button(page, /^Til betaling/).click();
    },
    async chooseAgain(page: Page) {
      // The dish opens at its sizes again, so the size is chosen anew before the remaining steps
      // are pressed through.
      await button(page, /^Vælg igen/).click();
      await button(page, /Mellem menu/i).click();
      await this.finish(page);
    },
  },
  {
    name: 'the demonstration shop',
    at: '/open/1/browser',
    viewport: desktop,
    shop: '1_1',
    part: [301, 'Lemonade'],
    instead: 'Cola',
    main: 203,
    tile: 'Burger menu',
    soldOut: 'Sold out',
    async fill(page: Page) {
      await chooseShop(page, 'Harbour');
      await button(page, 'Eat here').click();
      await page.getByRole('link', { name: 'Menus' }).click();
      const menu = page.url();
      await button(page, 'Burger menu').click();
      await button(page, /Medium/).click();
      // What nobody else can choose costs more, and says so.
      await wizard(page).getByText('+8,-').first().waitFor();
      await this.finish(page);
      return menu;
    },
    async finish(page: Page) {
      for (const name of ['Next', 'Next', 'Finish']) await button(wizard(page), name).click();
    },
    send: (page: Page) => button(page, /^Check out/).click(),
    async chooseAgain(page: Page) {
      await button(page, /^Choose again/).click();
      await button(page, /Medium/).click();
      await this.finish(page);
    },
  },
  {
    name: 'Marvik',
    at: '/open/2/browser',
    viewport: desktop,
    shop: '2_1651',
    part: [5012, 'Slik og flag'],
    instead: 'Frugt og flag',
    main: 5014,
    others: [5013],
    tile: 'Kagemand eller kagekone',
    soldOut: 'Udsolgt',
    async fill(page: Page) {
      await page.getByRole('link', { name: 'Kager' }).first().click();
      const tile = page.locator('.product-tile', { hasText: 'Kagemand eller kagekone' });
      await tile.waitFor();
      // The tile has been waited for, so the page has already moved to the category and this is
      // its address, not that of the page before.
      const menu = page.url();
      await tile.click();
      await pick(page, 'Kagekone');
      await button(page, 'En mere').click();
      await button(page, 'Læg i kurv').click();
      await button(page, 'Gå til kurven').click();
      return menu;
    },
    async send(page: Page) {
      await next(page);
      // Each heading is waited for before its question is answered. Otherwise an answer could land
      // on the step that is about to leave the page.
      for (const { title, answer } of stepsOf[2]!) {
        await heading(page, title).waitFor();
        await answer(page);
        await next(page);
      }
      await page.getByLabel('Jeg giver samtykke').check();
      await button(page, 'Betal ved afhentning').click();
      await page.getByLabel('Jeg har læst og accepterer').check();
      await button(page, 'Fortsæt').click();
    },
    async chooseAgain(page: Page) {
      await button(page, /^Vælg igen/).click();
      await pick(page, 'Frugt og flag');
      await button(page, 'Læg i kurv').click();
      // Here the changed dish leads back to the checkout, not to a basket that has to be opened,
      // so the address tells when it is done.
      await page.waitForURL('**/checkout');
    },
  },
] as const;

/**
 * Danish or English, as the demonstration shop speaks English. The brackets hold the two together
 * when a name is put before them: without them, the English words would match after any name at
 * all. The apostrophe is the curly one that the page shows.
 */
const notToday = '(kan ikke bestilles i dag|can’t be ordered today)';
const ways = [
  { way: 'stopped for today', withdraw: stopToday, told: notToday },
  { way: 'used up', withdraw: useUp, told: notToday },
  { way: 'sold out', withdraw: switchOff, told: '(er udsolgt|is sold out)' },
] as const;
/**
 * Three ways times four brands make twelve cases. Each is one flat object, so the test's title can
 * use both $name and $way.
 */
const cases = ways.flatMap((one) => brands.map((brand) => ({ ...brand, ...one })));
// Where food is ordered ahead, the days tell what the kitchen has stopped.
const sameDay = cases.filter(({ name, way }) => way === 'sold out' || name !== 'Marvik');

it.each(sameDay)('$name names what is $way, and lets the customer choose again', async (brand) => {
  const { at, shop, part, instead, main, tile, soldOut, told, way, withdraw } = brand;
  const page = await open(at, 'viewport' in brand ? brand.viewport : undefined);
  // The message that names the dish stays, however late the server's own word on the refusal comes.
  await page.route(/clientlogging/, async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 1500));
    await route.continue();
  });
  const menu = await brand.fill(page);
  if ('approachTill' in brand) await brand.approachTill(page);
  // The part goes while it lies in a filled basket, so the customer's page learns of it from the
  // answer to the order.
  await withdraw(page, shop, part[0]);
  await brand.send(page);
  // Name and reason together, such as “Cola er udsolgt”. The same pattern finds the dialog first
  // and then the line in the basket, so both must name the part.
  const reason = new RegExp(`${part[1]} ${told}`);
  const message = page.getByRole('dialog').filter({ hasText: reason });
  await button(message, /Luk|Close/).click();
  const line = page.locator('.sold-out', { hasText: reason });
  await line.getByText(soldOut, { exact: true }).waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await brand.chooseAgain(page);
  await page.getByText(instead).first().waitFor();
  // The new part being on the page is not enough: the line that carried the reason has to go as
  // well.
  await line.waitFor({ state: 'detached' });

  // The second round withdraws the main dish, to see what the menu says of it. For Marvik that is
  // 5014 and 5013, after 5012 went in the first round.
  await withdraw(page, shop, main, ...('others' in brand ? brand.others : []));
  await page.goto(menu);
  if (at === '/open/100/kiosk') {
    // One that starts anew has another guest.
    await button(page, 'Spis her').click();
    await page.getByRole('link', { name: 'Menuer' }).click();
  }
  const dish = page.locator('.tile, .product, .product-tile').filter({ hasText: tile });
  if (way === 'used up') {
    // The server tells it only of what it is asked about: a dish that is opened, or a basket that is seen.
    if (at !== '/open/1/browser') await dish.getByRole('button').first().click();
    // Matches the words of the refusal without a name: the row knows only what the part is called,
    // and now it is the main dish that is refused.
    await button(page.getByRole('dialog').filter({ hasText: new RegExp(told) }), /Luk|Close/).click();
  }
  await dish.getByText(soldOut).waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await allowAgain(page, shop);
  // One pattern serves all the cases, so it names the errors of each way to withdraw a dish, not
  // just those of the case that ran.
  mayFail(/400|ProductIsInactive|OrderPickup|OrderCapacity|HttpError/);
});

it('Vorlen’s phone offers the size that is left as soon as the basket is seen again, and prices what stands in', async () => {
  const page = await open('/open/100/mobileBrowser');
  await openMenu(page, 'Vesterbro', 'Spis i restaurant');
  await addDish(page, 'Bacontallerken');
  const dialog = page.getByRole('dialog');
  await button(dialog, 'LÆG I KURV').click();
  await goToBasket(page);
  await switchOff(page, '100_11397', 4001, 4002, 4003);
  // No order is sent in this test. Loading the page again is what makes the basket ask whether its
  // dishes can still be had.
  await page.reload();
  await button(page, 'Luk').click();
  await button(page, 'Vælg igen Bacontallerken').click();
  expect(await button(dialog, 'Mellem Udsolgt').isDisabled()).toBe(true);
  // Nobody has touched the sizes since the dialog opened, so Stor is pressed because the
  // application moved the choice to it.
  expect(await button(dialog, 'Stor').getAttribute('aria-pressed')).toBe('true');
  await dialog.locator('summary', { hasText: 'Store søde kartofler' }).getByText('+6,00').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await button(dialog, 'LÆG I KURV').click();
  await goToBasket(page);
  // The surcharge of 6,00 that the dialog showed must also follow the dish into the basket.
  await page.getByText('Store søde kartofler (+6,00)').waitFor();
  await page.locator('.sold-out').waitFor({ state: 'detached' });
});

it('Brixo offers what the restaurant has that was chosen only in the checkout', async () => {
  const page = await open('/open/6/browser');
  const { api, headers } = await staffAt(page, '6_1001');
  // The rule ties the drink to a list with a single restaurant. Aarhus C, chosen further down, is
  // then the one that has to refuse it.
  const data = { productId: uid(302), shopIds: [uid(1)] };
  await page.request.put(`${api}/assortment-rules`, { headers, data });
  // Goes straight to a category, so the dish is chosen while no restaurant is known and the drink
  // is still on offer.
  await page.goto(new URL('/category/1', page.url()).href);
  await addDish(page, 'Svende Menu');
  const dialog = page.getByRole('dialog');
  await dialog.getByText('Skift din sodavand').click();
  await dialog.getByLabel('Cola uden Sukker').check();
  await button(dialog, 'LÆG I KURV').click();
  await goToBasket(page);
  await button(page, 'Næste').click();
  await giveEmail(page);
  // The restaurant comes only now, with the drink already in the basket. Chosen earlier, it could
  // have kept the drink off the list from the start.
  await chooseShop(page, 'Aarhus C');
  await button(page, 'Næste').click();
  await takeAway(page);
  await accept(page);
  await sendOrder(page);
  await button(page.getByRole('dialog').filter({ hasText: 'har ikke Cola uden Sukker' }), 'Luk').click();
  await button(page, /^Vælg igen/).click();
  await dialog.getByText('Skift din sodavand').click();
  // Counting does not wait, so the choices are unfolded first, as they were when the drink could
  // still be picked.
  expect(await dialog.getByLabel('Cola uden Sukker').count()).toBe(0);
  await button(dialog, 'LÆG I KURV').click();
  await goToBasket(page);
  // The line has to be there before anything is counted, because a basket that is still loading
  // has no sold-out lines either.
  await page.locator('.basket-line', { hasText: 'Svende Menu' }).waitFor();
  expect(await page.locator('.sold-out').count()).toBe(0);
  mayFail(/400|OrderAssortmentRuleBrokenError|ProductIsInactive|HttpError/);
});
