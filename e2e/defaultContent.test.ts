/** When is the shop open on Easter Monday, is there gluten in it, what did I agree to: footers and pages of information. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { goToLastQuestions } from './orderedAhead';
import { button } from './roads';

const { open } = useApplication();
const desk = { width: 1280, height: 900 };
const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const footer = (page: Page) => page.locator('.shop-footer');

async function openShop(tenantId: number): Promise<Page> {
  const page = await open(`/open/${tenantId}/browser`, desk);
  if (tenantId === 5) await button(page, 'Kestrup Havnegade').click();
  // The links are waited for here because reading them all at once, as the first test does, takes
  // what is there and does not wait.
  await footer(page).getByRole('link').first().waitFor();
  return page;
}

it.each([2, 3, 5])('every link of the footer leads somewhere, at tenant %s', async (tenantId) => {
  const page = await openShop(tenantId);
  expect(await seriousFindings(page)).toEqual([]);
  const { origin } = new URL(page.url());
  const links = footer(page).locator('a:visible');
  // The href property gives the full address even where the link is written as a bare path, so it
  // can be compared with the origin below.
  const addresses = await links.evaluateAll((all) => all.map((link) => (link as HTMLAnchorElement).href));
  // Without a least number, a footer that came out empty would pass, since the loop would have
  // nothing to check.
  expect(addresses.length).toBeGreaterThan(4);
  // The set drops repeated addresses, so a page that is linked twice is opened once.
  for (const address of new Set(addresses)) {
    const { hostname, protocol, searchParams } = new URL(address);
    if (!address.startsWith(origin)) {
      // Addresses outside the application are judged by their form only and never opened: https,
      // and a host with a dot in it. The address is given as the message, so that a failure names
      // its link.
      expect([protocol, hostname.includes('.')], address).toEqual(['https:', true]);
      continue;
    }
    await page.goto(address);
    await page.getByRole('heading', { level: 1 }).first().waitFor();
    const section = searchParams.get('section');
    // An address with ?section= promises a place on the page, so an element of that name has to
    // exist there.
    if (section) await page.locator(`[name="${section}"]`).waitFor();
  }
});

it('tells which days the shops are closed over Easter', async () => {
  const page = await openShop(3);
  // This is the Wednesday before Easter Sunday, 28 March 2027, so the seven days from it hold all
  // four Danish closing days. The page is reloaded afterwards to work out its week from the new
  // date.
  await page.clock.setSystemTime(new Date('2027-03-24T12:00:00+01:00'));
  await page.reload();
  await page.getByText('Torsdag - Lukket - Skærtorsdag').waitFor();
  // The list begins with today and not with Monday, and it runs on into the next week.
  expect(await footer(page).getByRole('listitem').allInnerTexts()).toEqual([
    'Onsdag - 07:00 - 21:00',
    'Torsdag - Lukket - Skærtorsdag',
    'Fredag - Lukket - Langfredag',
    'Lørdag - 07:00 - 21:00',
    'Søndag - Lukket - Påskedag',
    'Mandag - Lukket - 2. påskedag',
    'Tirsdag - 07:00 - 21:00',
  ]);
});

it.each([
  [2, 'Info om allergener'],
  [3, 'Info om allergener'],
  [5, 'Allergener'],
])('leads from the footer to what is said of allergens, at tenant %s', async (tenantId, label) => {
  const page = await openShop(tenantId);
  await footer(page).getByRole('link', { name: label }).click();
  const title = heading(page, 'Info om allergener');
  await title.waitFor();
  // The heading must end up in the upper half of the window, above 450 pixels. It is polled
  // because the page may still be scrolling, and a heading without a box gives undefined, which
  // fails and is tried again.
  await expect.poll(async () => (await title.boundingBox())?.y, { timeout: 20_000 }).toBeLessThan(desk.height / 2);
  expect(await seriousFindings(page)).toEqual([]);
});

it.each([
  [2, 'Læs mere her', 'Handelsbetingelser for Marvik Selvora'],
  [5, 'LÆS MERE HER', 'Klage til Datatilsynet'],
])('shows the trading conditions of tenant %s from their beginning, each time', async (tenantId, label, title) => {
  const page = await openShop(tenantId);
  await page.goto(new URL('/handelsbetingelser/', page.url()).href);
  // The second round is the real test: the dialog was left scrolled down, and it must begin at the
  // top once more.
  for (let times = 0; times < 2; times += 1) {
    await button(page, label).click();
    const dialog = page.getByRole('dialog');
    await dialog.getByRole('heading', { name: title }).waitFor();
    expect(await dialog.evaluate(({ scrollTop }) => scrollTop)).toBe(0);
    // Scrolling to this heading leaves the dialog in a position that the next opening could
    // wrongly keep.
    await dialog.getByRole('heading', { name: 'Klage til Datatilsynet' }).scrollIntoViewIfNeeded();
    await page.keyboard.press('Escape');
    await dialog.waitFor({ state: 'detached' });
  }
});

it('lets customers read and accept the trading conditions in the middle of an order', async () => {
  const page = await goToLastQuestions(open, 3);
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Betal ved afhentning').click();
  const accepted = page.getByLabel('Jeg har læst og accepterer');
  const dialog = page.getByRole('dialog');
  // Opens the conditions, gives one answer and tells whether the box is ticked afterwards. It
  // waits until the dialog is gone, because that is when the answer has taken effect and the link
  // can be clicked again.
  const read = async (answer: string) => {
    await page.getByRole('button', { name: /handelsbetingelser$/ }).click();
    await dialog.getByRole('heading', { name: 'Depositum på termokasser' }).waitFor();
    await button(dialog, answer).click();
    await dialog.waitFor({ state: 'detached' });
    return accepted.isChecked();
  };
  // The two readings run one after the other on the same box. Accepting ticks it, and cancelling
  // the second time takes the tick away again.
  expect([await read('Accepter'), await read('Annuller')]).toEqual([true, false]);
});
