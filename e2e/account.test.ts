/** From the first sign-up to the end of an account. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, identify, refusals, logIn, pressAndRead, refuse } from './roads';

const { open, mayFail } = useApplication();

const heading = (page: Page, name: string) => page.getByRole('heading', { name });
const email = 'jonas@example.com';

/**
 * Gets to the sign-up form only if the server does not know the e-mail address, which the first
 * test relies on again after the deletion.
 */
async function askForAccount(page: Page): Promise<void> {
  await button(page, 'Log ind').click();
  await page.getByLabel('Indtast din e-mail').fill(email);
  await button(page, 'Næste').click();
  await heading(page, 'Opret dig').waitFor();
}

it('makes an account, changes it and deletes it, and tells each failure as one', async () => {
  const page = await open('/open/100/mobileBrowser');
  await askForAccount(page);
  await page.getByLabel('Fornavn').fill('Jonas');
  await page.getByLabel('Efternavn').fill('Holm');
  await page.getByLabel('Telefonnummer').fill('20406080');
  await page.getByLabel('Dag', { exact: true }).click();
  await page.keyboard.type('2921992');
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Næste').click();
  await identify(page);

  await button(page, 'Jonas').waitFor();
  // Who is signed in gets no log-in page.
  await page.goto(new URL('/check-email', page.url()).href);
  await page.waitForURL((url) => url.pathname === '/');
  await button(page, 'Jonas').click();
  await page.getByText(email).click();
  await page.getByLabel('Navn').fill('Jonas Emil');
  const save = button(page, 'Gem ændringer');
  await refuse(page, 'person/', () => save.click(), 'Vi kunne ikke gemme dine ændringer');
  expect(await seriousFindings(page)).toEqual([]);
  await pressAndRead(save, 'Ændringer gemt');
  // The button carries the customer's name, so it shows that the change has reached the rest of
  // the page.
  await button(page, 'Jonas Emil').waitFor();

  // A function, since it is done twice: first against a refusing server, then for good. The dialog
  // has to name the account before Ja is pressed.
  const deleteAccount = async () => {
    await button(page, 'Slet konto').click();
    await page.getByRole('dialog').getByText(email).waitFor();
    await button(page.getByRole('dialog'), 'Ja').click();
  };
  await refuse(page, 'auth0-management', deleteAccount, 'Din konto er ikke slettet');
  // A failed deletion must leave the customer signed in.
  await button(page, 'Jonas Emil').waitFor();
  await deleteAccount();
  // Nobody is signed in, the device has forgotten the customer, and so has the server.
  await button(page, 'Log ind').waitFor();
  // Polled, since the storage may be emptied a moment after the button appears. The pattern covers
  // first name, last name, e-mail and phone number.
  await expect.poll(() => page.evaluate<string>('JSON.stringify(localStorage)')).not.toMatch(/jonas|holm|20406080/i);
  await askForAccount(page);
  // An empty first name shows that the form kept nothing of the first sign-up.
  expect(await page.getByLabel('Fornavn').inputValue()).toBe('');
  mayFail(refusals);
});

it('takes the opinion of a customer, and leads back to where it was given', async () => {
  const page = await open('/open/100/mobileBrowser');
  await button(page, 'Log ind').click();
  await logIn(page, 'peter@example.com');
  await button(page, 'Peter').click();
  // The form is opened from this page, so closing it at the end has to lead back here, not to the
  // front page.
  await heading(page, 'VorlenPLUS Premium').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Giv din mening').click();
  await page.getByLabel('Din besked').fill('Tak for en god burger');
  await page.getByLabel('I må gerne').check();
  expect(await seriousFindings(page)).toEqual([]);
  const send = () => button(page, 'Send').click();
  await refuse(page, 'feedback', send, 'Vi kunne ikke sende din besked');
  // Sent again without filling in anything, so the refusal must not clear the form.
  await send();
  await heading(page, 'Tak for din besked').waitFor();
  await button(page, 'Luk').click();
  await heading(page, 'VorlenPLUS Premium').waitFor();
  mayFail(refusals);
});
