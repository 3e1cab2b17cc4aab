/** Staff who sign in, and whose sign-in runs out while they work. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, pressAndRead } from './roads';
import { expireSignIn, signIn } from './staff';

const { open, mayFail } = useApplication({
  settings: { featureToggles: { activeDirectoryIntegrationFeature: true } },
});
const desktop = { width: 1280, height: 900 };
const panel = (page: Page) => page.locator('.order-details');
/**
 * Where several dialogs are open, the one that comes last in the document is meant.
 */
const dialog = (page: Page) => page.getByRole('dialog').last();

/** What these tests are about; everything else is a fault. */
const refusals = /401|SignInRefused/;

/**
 * Signs in and opens the last pending order of the shop, and returns once its details are shown.
 * The sign-in is still good then, which refuseTooLate needs.
 */
async function openOrder(tenantId: number, shopNumber: string): Promise<Page> {
  const page = await open(`/open/${tenantId}/admin`, desktop);
  await signIn(page, shopNumber);
  // Not by pointer: the cards move a little until all of them have drawn their marks.
  await page.locator('.order-card.pending a').last().press('Enter');
  await panel(page).waitFor();
  return page;
}

/** Types a reason for which the order is refused, and sends it after the sign-in has run out. */
async function refuseTooLate(page: Page): Promise<void> {
  await button(panel(page), 'Afvis').click();
  await dialog(page).getByLabel('Dit navn').fill('Karen Holm');
  await dialog(page).getByLabel('Dit medarbejdernummer').fill('4711');
  // Comes after the form is filled in and just before it is sent. It refuses the token that the
  // page holds at this moment, so a later sign-in with a new token gets through.
  await expireSignIn(page);
  await button(dialog(page), 'Afvis bestilling').click();
  await page.getByRole('heading', { name: 'Log ind igen' }).waitFor();
}

it('brings staff with a work account to the page that they wanted, also after a wrong shop number', async () => {
  const page = await open('/open/6/admin', desktop);
  // The address with its filter is what must survive the whole way through the sign-in, the false
  // start included.
  await page.goto(new URL('/admin/orders?dateFilter=pending', page.url()).href);
  await button(page, 'Log ind med arbejdskonto').click();
  await button(page, 'Karen Køkkenchef').click();
  // No shop has this number. Starting over leads back to the choice of the person, so that is
  // clicked a second time.
  await page.getByLabel('Butiksnummer').fill('9999');
  await page.keyboard.press('Enter');
  await page.getByText('Butikken findes ikke').waitFor();
  await button(page, 'Start forfra').click();
  await button(page, 'Karen Køkkenchef').click();
  await page.getByLabel('Butiksnummer').fill('1002');
  await page.keyboard.press('Enter');
  await page.waitForURL('**/admin/orders?dateFilter=pending');
  await button(page, 'Afventer').waitFor();
  mayFail(refusals);
});

it('lets staff go on where their sign-in ran out, in a window beside the page', async () => {
  const page = await openOrder(6, '1001');
  await refuseTooLate(page);
  expect(await seriousFindings(page)).toEqual([]);
  // Listened for before the click, as the window could otherwise open before anyone waits for it.
  // The same goes for its closing below.
  const opened = page.waitForEvent('popup');
  await button(dialog(page), 'Log ind med arbejdskonto').click();
  const directory = await opened;
  await button(directory, 'Karen Køkkenchef').click();
  await directory.getByLabel('Butiksnummer').fill('1001');
  const closed = directory.waitForEvent('close');
  await directory.keyboard.press('Enter');
  await closed;
  // Holds only when no dialog is left at all, since the locator would otherwise find the next one.
  await dialog(page).waitFor({ state: 'detached' });
  // Nobody has pressed the button again: the refusal that was turned down with the old token goes
  // through after the new sign-in.
  await panel(page).getByText('Afvist').waitFor();
  mayFail(refusals);
});

it('opens the back office anew for another shop, whose staff answer no order of the first', async () => {
  const page = await openOrder(6, '1001');
  await refuseTooLate(page);
  // Listens only after the first refusal was turned down, so that one isn't counted. Whatever is
  // put from here on would be an answer sent under the other shop's sign-in.
  const answers: string[] = [];
  page.on('request', (request) => request.method() === 'PUT' && answers.push(request.url()));
  await signIn(page, '1002');
  await page.getByRole('banner').getByText('Brixo Trøjborg').waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
  expect(answers).toEqual([]);
  mayFail(refusals);
});

it('tells the second of two windows what the first has answered', async () => {
  const first = await openOrder(6, '1001');
  const opened = first.waitForEvent('popup');
  // The void drops the window that open() returns, which is of no use outside the page.
  await first.evaluate('void open(location.href)');
  const second = await opened;
  // The second window must have drawn the order while it was still pending. Loaded after the
  // confirmation, it would have nothing out of date to show.
  await button(panel(second), 'Afvis').waitFor();
  await button(panel(first), 'Bekræft').click();
  // Once the button is gone the first answer has taken effect, so the refusal from the second
  // window surely comes later.
  await button(panel(first), 'Bekræft').waitFor({ state: 'detached' });
  await button(panel(second), 'Afvis').click();
  await dialog(second).getByLabel('Dit navn').fill('Karen Holm');
  await dialog(second).getByLabel('Dit medarbejdernummer').fill('4711');
  await pressAndRead(button(dialog(second), 'Afvis bestilling'), 'Bestillingen er allerede bekræftet.');
  await dialog(second).waitFor({ state: 'detached' });
});
