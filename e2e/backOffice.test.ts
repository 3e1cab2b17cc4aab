/** A shop's day at the counter: orders come in, and are found, answered, printed or taken back. */
import type { Locator, Page } from 'playwright-core';
import { expect, it, onTestFinished, vi } from 'vitest';
import { defaultSettings } from '../server/settings';
import { seriousFindings, useApplication } from './application';
import { addDish, button, chooseShop, giveEmail, goToBasket, holdTime, pay } from './roads';
import { signIn } from './staff';

const { open, mayFail } = useApplication({
  settings: { featureToggles: { orderDepartmentConfirmations: true } },
});

/**
 * Places a paid takeaway order as a customer of tenant 6, in a page of its own that is closed
 * afterwards. The email is what `find` later searches for, so each order needs one that no other
 * order has.
 */
async function orderByPhone(email: string, dishes: string[]): Promise<void> {
  const phone = await open('/open/6/browser');
  await button(phone, 'Bestil uden login').click();
  await chooseShop(phone, 'Aarhus C');
  for (const dish of dishes) await addDish(phone, dish);
  await goToBasket(phone);
  await button(phone, 'Næste').click();
  await giveEmail(phone, email);
  await button(phone, 'Tag med').click();
  await phone.getByLabel('Jeg accepterer').check();
  await button(phone, 'Til betaling').click();
  await pay(phone, 'Betal');
  await phone.getByRole('heading', { name: 'Tak for din ordre' }).waitFor();
  await phone.close();
}

/**
 * Returns once the first order card is there, so a shop without any order in view would make this
 * time out.
 */
async function openBackOffice(tenantId: number, shopNumber: string): Promise<Page> {
  const page = await open(`/open/${tenantId}/admin`, { width: 1280, height: 900 });
  await signIn(page, shopNumber);
  await page.locator('.order-card').first().waitFor();
  return page;
}

/**
 * Widens the view to the week before searching, then picks the hit in the dialog. The last wait
 * makes sure that the panel shows this order and not the one before.
 */
async function find(page: Page, text: string): Promise<void> {
  await button(page, 'Uge').click();
  await page.getByPlaceholder('Ordrenr.').fill(text);
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').getByText(text).click();
  await panel(page).getByText(text).waitFor();
}

const panel = (page: Page) => page.locator('.order-details');
const dialog = (page: Page) => page.getByRole('dialog');

/**
 * Fills in who is acting and presses the given button. It waits for the dialog to leave the page,
 * so the next step can't meet it while it closes.
 */
async function giveReason(page: Page, action: string): Promise<void> {
  await dialog(page).getByLabel('Dit navn').fill('Karen Holm');
  await dialog(page).getByLabel('Dit medarbejdernummer').fill('4711');
  await button(dialog(page), action).click();
  await dialog(page).waitFor({ state: 'detached' });
}

/** What the printer gets once this is pressed: the number of its A4 pages. */
async function printed(page: Page, pressed: Locator): Promise<number> {
  await page.evaluate('window.print = () => (document.title = "printing")');
  await pressed.click();
  await page.locator('.sheet').first().waitFor();
  // Moves the page's clock on, so that timers due within two seconds run at once.
  await page.clock.runFor(2000);
  await page.waitForFunction('document.title === "printing"');
  // Each byte becomes one character in latin1, so the expression can search the binary file. A box
  // of "0 0 594.95 841.91" is read as "594x841", its decimals cut off.
  const pdf = (await page.pdf({ preferCSSPageSize: true })).toString('latin1');
  const sizes = [...pdf.matchAll(/\/MediaBox \[0 0 (\d+)[.\d]* (\d+)/g)].map(
    ([, width, height]) => `${width}x${height}`,
  );
  // The set holds one size only if all pages share it. A file without any page size fails here
  // too, since the list would be empty.
  expect([...new Set(sizes)]).toEqual(['594x841']);
  return sizes.length;
}

// The order has dishes for two departments, and each has to confirm on its own. Only after the
// second is the button to confirm gone, and printing both parts gives two pages.
it('finds an order of the phone shop, confirms it department by department, and prints it', async () => {
  await orderByPhone('two.kitchens@example.com', ['Softice', 'Filterkaffe']);
  const page = await openBackOffice(6, '1001');
  await find(page, 'two.kitchens@example.com');
  for (const department of ['Friture', 'Bar']) {
    await button(panel(page), 'Bekræft').click();
    await dialog(page).getByLabel(department).check();
    expect(await seriousFindings(page)).toEqual([]);
    await button(dialog(page), 'godkend').click();
    await dialog(page).waitFor({ state: 'detached' });
  }
  await button(panel(page), 'Bekræft').waitFor({ state: 'detached' });

  expect(await printed(page, button(panel(page), 'Begge dele'))).toBe(2);
  await page.keyboard.press('Escape');
  await panel(page).getByText('two.kitchens@example.com').waitFor();
});

it('leads back from an order to the week in which it was found', async () => {
  const page = await openBackOffice(3, '1303');
  const week = page.getByRole('heading', { name: /Uge/ });
  await week.waitFor();
  await page.locator('.order-card a').last().press('Enter');
  await panel(page).waitFor();
  await page.goBack();
  await week.waitFor();
});

it('refuses an order with a reason', async () => {
  const page = await openBackOffice(6, '1001');
  const waiting = page.locator('.order-card.pending').first();
  // Kept to find the same card again further down, when it no longer matches `.pending`.
  const address = await waiting.getByRole('link').getAttribute('href');
  await button(waiting, 'Afvis').click();
  await dialog(page).getByLabel('Dit navn').fill('Karen Holm');
  await dialog(page).getByLabel('Dit medarbejdernummer').fill('4711');
  // Only the first attempt is answered with an error. The second press reaches the server, which
  // then really refuses the order.
  await page.route('**/api/change-order-status/*', (route) => route.fulfill({ status: 500, json: {} }), { times: 1 });
  // The message stays while it is looked at.
  await holdTime(page);
  await button(dialog(page), 'Afvis bestilling').click();
  await page.clock.runFor(1000);
  const message = page.getByText('Det lykkedes ikke');
  await message.waitFor();
  // A trial click runs all of Playwright's checks, among them that nothing covers the button, but
  // doesn't press it. Small, low and large windows are tried while the message is still up.
  for (const [width, height] of [
    [320, 568],
    [1280, 480],
    [1280, 900],
  ] as const) {
    await page.setViewportSize({ width, height });
    // The message lies over neither of them.
    for (const name of ['Annuller', 'Afvis bestilling']) await button(dialog(page), name).click({ trial: true });
  }
  expect(await message.isVisible()).toBe(true);
  await page.clock.resume();
  await button(dialog(page), 'Afvis bestilling').click();
  await page.locator('.order-card.rejected', { has: page.locator(`[href="${address}"]`) }).waitFor();
  // Opened by its address, the order has to show the refusal as well, not just the card in the
  // list.
  await page.goto(new URL(address!, page.url()).href);
  await panel(page).getByText('Afvist').waitFor();
  mayFail(/500|errorObject/);
});

it('deletes an order of another day', async () => {
  const page = await openBackOffice(3, '1303');
  await button(page, 'Dag').click();
  await panel(page).waitFor();
  await page.getByRole('link', { name: '>' }).click();
  await panel(page).getByRole('button', { name: 'Slet', disabled: false }).click();
  // After the deletion this address no longer leads to an order, so the page must move away from
  // it when it is loaded again.
  const address = page.url();
  await dialog(page).getByLabel('Kunden har fået besked').check();
  await giveReason(page, 'Slet bestilling');
  await panel(page).getByText('Slettet').waitFor();
  await page.reload();
  await page.waitForURL((url) => url.href !== address);
  mayFail(/404|NotFound/);
});

it('asks staff to sign in anew when their time is up, and brings them back to where they were', async () => {
  const page = await openBackOffice(6, '1001');
  await page.locator('.order-card a').last().press('Enter');
  await panel(page).waitFor();
  const address = page.url();
  const now = Date.now();
  // Registered before the time is moved, so it is set back even if the test fails on the way.
  onTestFinished(() => void vi.setSystemTime(now));
  // The life of a sign-in is given in seconds and the clock counts in milliseconds.
  vi.setSystemTime(now + defaultSettings.adminTokenLife * 1000);
  await button(panel(page), 'Følgeseddel').click();
  await page.getByLabel('Butiksnummer').waitFor();
  // Set back before signing in, so that the new sign-in isn't made at the moved time.
  vi.setSystemTime(now);
  await signIn(page, '1001');
  // The delivery note that was asked for before the sign-in opens by itself, and closing it leads
  // to the order.
  await page.locator('.sheet').waitFor();
  await page.keyboard.press('Escape');
  await page.waitForURL(address);
  mayFail(/401/);
});
