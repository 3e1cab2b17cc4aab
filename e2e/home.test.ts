/** The first page, where customers sign in, and what is left of them when they have signed out. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { accept, addDish, button, chooseShop, closeOrder, goToBasket, identify, isOrdered, pay } from './roads';
import { sendOrder, startOrder, takeAway } from './roads';

const { open, mayFail } = useApplication();

/**
 * What differs between the brands: where they open, how one signs in, and what shows that a
 * customer is welcome, known or forgotten. The shared test runs once for each entry. The later
 * tests take `brands[0]` and rely on its buttons and dishes, so the order of the entries matters.
 */
const brands = [
  {
    name: 'Brixo',
    at: '/open/6/browser',
    email: 'sofie@example.com',
    async signIn(page: Page, email: string) {
      await page.getByLabel('Log ind eller opret dig med e-mail').fill(email);
      await button(page, 'Log ind').click();
    },
    welcome: (page: Page) => page.getByRole('img', { name: '5 af 6 stjerner' }),
    profile: 'Profil',
    // The same button tells both states here: enabled for a customer who is signed in, disabled
    // for one who is forgotten. A search by its text alone wouldn't tell them apart.
    known: (page: Page) => page.locator('button:enabled', { hasText: 'Min profil' }),
    forgotten: (page: Page) => page.locator('button:disabled', { hasText: 'Min profil' }),
  },
  {
    name: 'Vorlen',
    at: '/open/100/mobileBrowser',
    email: 'mette@example.com',
    async signIn(page: Page, email: string) {
      await button(page, 'Log ind').click();
      await page.getByLabel('Indtast din e-mail').fill(email);
      expect(await seriousFindings(page)).toEqual([]);
      await button(page, 'Næste').click();
    },
    welcome: (page: Page) => page.getByText('Din rabat venter i kurven.'),
    profile: 'Mette',
    known: (page: Page) => page.getByText('mette@example.com'),
    forgotten: (page: Page) => page.getByText('Du er ikke logget ind.'),
  },
];

it.each(brands)(
  'keeps a customer of $name signed in until they sign out, and then forgets them',
  async ({ at, email, signIn, welcome, profile, known, forgotten }) => {
    const page = await open(at);
    await button(page, /^Bestil/)
      .first()
      .waitFor();
    expect(await seriousFindings(page)).toEqual([]);
    await signIn(page, email);
    await identify(page);
    await welcome(page).waitFor();
    // The welcome must survive a reload, which shows that the sign-in is kept in the browser and
    // not just in the running page.
    await page.reload();
    await welcome(page).waitFor();
    expect(await seriousFindings(page)).toEqual([]);

    await button(page, profile).click();
    await known(page).waitFor();
    expect(await seriousFindings(page)).toEqual([]);
    await button(page, 'Log ud').click();
    await forgotten(page).waitFor();
    // Copies both storages and the cookies that scripts can read into one string; HttpOnly cookies
    // don't appear in it. For the first brand the pattern below becomes `sofie|eyJ`, in upper or
    // lower case. It is polled because clearing may still be going on when the page already looks
    // signed out.
    const kept = () =>
      page.evaluate<string>('JSON.stringify([{ ...localStorage }, { ...sessionStorage }, document.cookie])');
    // Their name, and the beginning of any token.
    await expect.poll(kept).not.toMatch(new RegExp(`${email.split('@')[0]}|eyJ`, 'i'));
    // If anything that was kept could restore the session, it would do so on this reload.
    await page.reload();
    await forgotten(page).waitFor();
  },
);

// Goes through three baskets in one browser: the customer's with gift and prize, that of somebody
// not signed in, and the customer's again, which is paid for. A last sign-in then shows that
// nothing earned is given twice. That many steps need the longer limit of two minutes.
it('keeps gift and prize for who has earned them, and gives them once', async () => {
  const { at, signIn } = brands[0]!;
  const page = await open(at);
  const lines = page.locator('.basket-line');
  // Runs of white space, line breaks and non-breaking spaces included, become one space, so that
  // the names can be compared with plain strings.
  const dishes = async () =>
    (await lines.getByRole('heading').allInnerTexts()).map((name) => name.replace(/\s+/g, ' '));
  const signInWithFullCard = async () => {
    await signIn(page, 'magnus@example.com');
    await identify(page);
  };
  // Works from any page of the shop because it goes to the front page first. It waits for the
  // disabled button, so that the next step can't begin while the customer is still signed in.
  const signOut = async () => {
    await page.goto(new URL('/', page.url()).href);
    await button(page, 'Profil').click();
    await button(page, 'Log ud').click();
    await page.locator('button:disabled', { hasText: 'Min profil' }).waitFor();
    await button(page, 'Tilbage').click();
  };
  const earned = ['Gratis Svenden', 'Vundne Pommes Frites'];

  await signInWithFullCard();
  await button(page, 'Indløs burger').click();
  await button(page.getByRole('dialog'), 'Tilføj mere til ordre').click();
  await button(page, 'Spil og vind').click();
  // The game runs in a frame of its own. Its body serves as the scope in which `button` looks.
  const game = page.frameLocator('iframe').locator('body');
  await button(game, 'Drej hjulet').click();
  await button(game, 'Luk spillet').click();
  await button(page, 'Bestil').click();
  await chooseShop(page, 'Aarhus C');
  await goToBasket(page);
  await expect.poll(dishes).toEqual(earned);

  await signOut();
  await startOrder(page, 'Softice');
  await goToBasket(page);
  // The earned dishes were in the basket just before the sign-out and must not be there for
  // whoever orders next.
  await expect.poll(dishes).toEqual(['Softice']);

  await page.goto(new URL('/', page.url()).href);
  await signInWithFullCard();
  await button(page, 'Burger indløst').click();
  await chooseShop(page, 'Aarhus C');
  await goToBasket(page);
  // The Softice chosen while signed out stays, and the earned dishes come back to it. Both lists
  // are sorted because their order doesn't matter here; the spread makes a new array, so `earned`
  // itself isn't reordered.
  await expect.poll(async () => (await dishes()).sort()).toEqual([...earned, 'Softice'].sort());
  await button(page, 'Næste').click();
  await button(page, 'Næste').click();
  await takeAway(page);
  await accept(page);
  await sendOrder(page);
  await pay(page, 'Betal');
  await isOrdered(page);
  // Thirty minutes, written as minutes and seconds. `fastForward` fires a due timer at most once,
  // while `runFor` would go through every tick.
  await page.clock.fastForward('30:00');
  await closeOrder(page);
  await button(page, 'Bestil').waitFor();
  await signOut();
  await signInWithFullCard();
  // The name matches as a part of the whole, so any number of stars will do.
  await page.getByRole('img', { name: 'af 6 stjerner' }).waitFor();
  await button(page, 'Bestil').click();
  await chooseShop(page, 'Aarhus C');
  await addDish(page, 'Softice');
  await goToBasket(page);
  await expect.poll(dishes).toEqual(['Softice']);
}, 120_000);

it('tells a customer once that the server is gone, and the log nothing of their token', async () => {
  const { at, email, signIn, welcome } = brands[0]!;
  const page = await open(at);
  await signIn(page, email);
  await identify(page);
  await welcome(page).waitFor();
  const log: string[] = [];
  page.on('console', (message) => log.push(message.text()));
  // Cuts off only the calls to the API. The page that is already loaded goes on working and has to
  // report the failure itself.
  await page.route('**/api/**', (request) => request.abort());
  await button(page, 'Bestil').click();
  const alerts = () => page.getByRole('alert').allInnerTexts();
  await expect.poll(alerts).toEqual(['Vi kan ikke hente restauranterne lige nu.']);
  await button(page, 'Tilbage').click(); // the front page asks for what belongs to the customer
  // Waits until a request with its masked header has been logged, so that the search for a token
  // below has something to search.
  await expect.poll(() => log.join()).toContain('"Authorization2":"xxxx"');
  expect(log.join()).not.toContain('eyJ');

  // The same page, without a reload, must fetch the restaurants once the calls get through again.
  await page.unroute('**/api/**');
  await button(page, 'Bestil').click();
  await chooseShop(page, 'Viby');
  await page.getByRole('heading', { name: 'Deals' }).waitFor();
  mayFail();
});
