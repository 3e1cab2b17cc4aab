/** Account and membership of Vorlen's customers in desktop browsers. */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, identify, refusals, logIn, pressAndRead, refuse } from './roads';

const { open, mayFail } = useApplication();

const openShop = () => open('/open/100/desktopBrowser', { width: 1440, height: 900 });
const heading = (page: Page | Locator, name: string) => page.getByRole('heading', { name });
const menu = (page: Page) => page.getByRole('dialog').first();
/**
 * Waits rather than answers: no link within the time limit fails the test.
 */
const isHome = (page: Page) => page.getByRole('link', { name: 'Bestil' }).waitFor();

/**
 * Leaves off at the closing of the form; where that leads depends on how it was opened, and the
 * caller checks it.
 */
async function giveOpinion(page: Page): Promise<void> {
  await page.getByLabel('Din besked').fill('Tak for en god burger');
  await page.getByLabel('I må gerne').check();
  await button(page, 'Send').click();
  await heading(page, 'Tak for din besked').waitFor();
  await button(page, 'Luk').click();
}

it('makes a member of whoever follows a link to a plan, and forgets the plan with the next log-in', async () => {
  const page = await openShop();
  await button(page, 'Log ind').waitFor();
  // The server's address is known only once it listens, so the path is put on that of the open
  // page.
  await page.goto(new URL('/subscribe/VorlenPLUS%20Basic', page.url()).href);
  await heading(page, 'Basic').waitFor();
  await page.getByLabel('Indtast din e-mail').fill('nynne@example.com');
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Næste').click();

  await page.getByLabel('Fornavn').fill('Nynne');
  await page.getByLabel('Efternavn').fill('Bo');
  await page.getByLabel('Telefonnummer').fill('20406080');
  await page.getByLabel('Dag', { exact: true }).click();
  // One click and no more: the digits are typed on into month and year, so the fields have to pass
  // the focus along.
  await page.keyboard.type('2921992');
  await page.getByRole('link', { name: 'handelsbetingelserne' }).click();
  await heading(page, 'Medlemsbetingelser').waitFor();
  // Nothing is typed again after the terms, so the form has to keep what was filled in.
  await button(page, 'Tilbage').click();
  await page.getByLabel('Jeg vil i gang').check();
  await page.getByLabel('Jeg har læst').check();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Næste').click();
  await identify(page);

  const giveCard = () => button(page, 'Registrér kort').click();
  // The first attempt to start the plan is refused and has to be reported; trying again must do
  // without giving the card a second time.
  await refuse(page, 'subscriptions/activate-plan', giveCard, 'Medlemskabet kom ikke i gang');
  await button(page, 'Prøv igen').click();
  await heading(page, 'Velkommen i VorlenPLUS').waitFor();
  await button(page, 'Til forsiden').click();
  await button(page, 'Nynne').click();
  await heading(menu(page), 'VorlenPLUS Basic').waitFor();

  await button(menu(page), 'Log ud').click();
  await button(menu(page), 'Log ind').click();
  await page.getByLabel('Indtast din e-mail').waitFor();
  // Counting does not wait, so the log-in form has to be there first; otherwise a plan shown late
  // would go unseen.
  expect(await heading(page, 'Basic').count()).toBe(0);
  await logIn(page, 'rasmus@example.com');
  await button(page, 'Rasmus').waitFor();
  await page.waitForURL((url) => url.pathname === '/');
  // The refused request leaves complaints in the console. They are judged after the test, so
  // naming them at the end is early enough, but each test has to do it anew.
  mayFail(refusals);
});

it('shows data, membership and opinions in the side menu, each with its way back', async () => {
  const page = await openShop();
  await button(page, 'Log ind').click();
  await logIn(page, 'peter@example.com');
  await button(page, 'Peter').click();
  await menu(page).getByText('peter@example.com').click();
  await page.getByLabel('Navn').fill('Peter Emil');
  const save = button(page, 'Gem ændringer');
  // After the refusal the same button is pressed with nothing typed again, so the form has to keep
  // the new name.
  await refuse(page, 'person/', () => save.click(), 'Vi kunne ikke gemme dine ændringer');
  await pressAndRead(save, 'Ændringer gemt');
  expect(await seriousFindings(page)).toEqual([]);

  // What was open when the page was left does not come back.
  await page.reload();
  // The new name on a freshly loaded page shows that it was stored, and the menu has to be opened
  // by hand again.
  await button(page, 'Peter Emil').click();
  await heading(menu(page), 'VorlenPLUS Premium').click();
  await button(page, 'Sæt medlemskabet på pause').click();
  await heading(page, 'Trænger du til en pause?').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  // Each Tilbage leads one level up: from the pause to the membership, then to the menu, where the
  // next button is.
  await button(page, 'Tilbage').click();
  await heading(page, 'Næste betaling').waitFor();
  await button(page, 'Tilbage').click();

  await button(page, 'Giv din mening').click();
  await giveOpinion(page);
  await button(page, 'Betingelser').click();
  await heading(page, 'Handelsbetingelser').waitFor();
  await button(page, 'Tilbage').click();
  await isHome(page);

  // By its own address the form has no menu to go back to.
  await page.goto(new URL('/feedback', page.url()).href);
  await giveOpinion(page);
  await isHome(page);
  // Links outside may tell of a plan that is sold no more.
  await page.goto(new URL('/subscribe/VorlenGULD', page.url()).href);
  await isHome(page);
  mayFail(refusals);
});
