/** The first page, where customers sign in, and what is left of them when they have signed out. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, chooseShop, identify } from './roads';

const { open, takeProblems } = useApplication();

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
    await page.reload();
    await welcome(page).waitFor();
    expect(await seriousFindings(page)).toEqual([]);

    await button(page, profile).click();
    await known(page).waitFor();
    expect(await seriousFindings(page)).toEqual([]);
    await button(page, 'Log ud').click();
    await forgotten(page).waitFor();
    const kept = await page.evaluate<string>(
      'JSON.stringify([{ ...localStorage }, { ...sessionStorage }, document.cookie])',
    );
    // Their name, and the beginning of any token.
    expect(kept).not.toMatch(new RegExp(`${email.split('@')[0]}|eyJ`, 'i'));
    await page.reload();
    await forgotten(page).waitFor();
  },
);

it('tells a customer once that the server is gone, and the log nothing of their token', async () => {
  const { at, email, signIn, welcome } = brands[0]!;
  const page = await open(at);
  await signIn(page, email);
  await identify(page);
  await welcome(page).waitFor();
  const log: string[] = [];
  page.on('console', (message) => log.push(message.text()));
  await page.route('**/api/**', (request) => request.abort());
  await button(page, 'Bestil').click();
  await page.getByRole('alert').waitFor();
  expect(await page.getByRole('alert').allInnerTexts()).toEqual(['Vi kan ikke hente restauranterne lige nu.']);
  await button(page, 'Tilbage').click(); // the front page asks for what belongs to the customer
  await expect.poll(() => log.join()).toContain('"Authorization2":"xxxx"');
  expect(log.join()).not.toContain('eyJ');

  await page.unroute('**/api/**');
  await button(page, 'Bestil').click();
  await chooseShop(page, 'Viby');
  await page.getByRole('heading', { name: 'Deals' }).waitFor();
  takeProblems();
});
