/*
 * Works the back office's editors for menu pages and product texts in a real browser, and checks
 * the outcome where it counts: in the catalogue the server hands out, on a customer's phone, in a
 * preview or after a reload. Most tests sign in through `openOffice`, change a page and press save
 * with `pressAndRead`, which also reads the message. Failures are staged by intercepting requests
 * before the press, and `mayFail` names the errors this brings. The tests share one application,
 * so a page saved by one is there for the next.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { button, loseAnswer, openMenu, pressAndRead } from './roads';
import { openOffice, paint } from './staff';

const { open, mayFail } = useApplication();

interface StoredPage {
  name: string;
  extId: number;
  elements: { objType: string; name?: string; template?: string; items?: { id_ref: string }[] }[];
}
/**
 * Asks the server from inside the page, so the short address resolves to the running application.
 * It shows what was really stored, not what the editor displays. An unknown `extId` gives
 * undefined despite the type.
 */
const storedPage = (page: Page, tenantId: number, wanted: number): Promise<StoredPage> =>
  page.evaluate(
    async ([tenant, extId]) => {
      const { categories } = (await (await fetch(`/api/product-catalog?tenantId=${tenant}`)).json()) as {
        categories: StoredPage[];
      };
      return categories.find((category) => category.extId === extId)!;
    },
    [tenantId, wanted],
  );

async function addProduct(page: Page, name: string): Promise<void> {
  // Each block has such a button, and the last belongs to the block that was just added.
  await button(page, 'Ny vare').last().click();
  const dialog = page.getByRole('dialog');
  // As fingers do: the field may still hold the product before.
  await dialog.getByRole('combobox', { name: 'Vælg en vare' }).pressSequentially(name);
  // Options read "name - ...", so the anchor and the dash keep a longer name that begins the same
  // from being picked. The name goes into the expression as it is.
  await page
    .getByRole('option', { name: new RegExp(`^${name} - `) })
    .first()
    .click();
  await button(dialog, /gem|opdat/i).click();
  // A next call looks for a dialog again and must not find this one while it closes.
  await dialog.waitFor({ state: 'detached' });
}

it('builds a kiosk page of sections and blocks, and removes only the section that was meant', async () => {
  const page = await openOffice(open, 'catalogPages', { tenantId: 100, shopNumber: '11415' });
  await page.getByRole('link', { name: 'Dip ( kiosk ) - 105' }).click();
  await button(page, 'Rediger').click();
  // Both new sections have the same name.
  for (const product of ['Chilidip', 'Urtecreme']) {
    await button(page, 'Ny underkategori').click();
    await button(page, 'Ny blok').click();
    await addProduct(page, product);
  }
  // Removing the second of two sections with equal names shows that the place counts and not the
  // name.
  await button(page, 'Fjern Ny-underkategori').last().click();
  await button(page.getByRole('dialog'), 'Slet').click();
  // Playwright refuses to click when two buttons match, so this also proves that just one new
  // section is left.
  await button(page, 'Omdøb Ny-underkategori').click();
  await page.getByRole('textbox', { name: 'Underkategori' }).fill('Klassikere');
  await pressAndRead(button(page, 'Gem ændringer'), 'Siden er gemt.');

  const { elements } = await storedPage(page, 100, 105);
  expect(elements.filter(({ objType }) => objType === 'SectionHeaderElement').map(({ name }) => name)).toEqual([
    'Dip',
    'Klassikere',
  ]);
  // The page still ends in a block with one product, so the section that stayed has kept its
  // content.
  expect(elements.at(-1)).toMatchObject({ template: 'T3c', items: [{ id_ref: expect.any(String) as string }] });
  await page.close();
}, 120_000);

it('gives a dish of the page the picture that customers see', async () => {
  const page = await openOffice(open, 'catalogPages', { tenantId: 100, shopNumber: '11415' });
  await page.getByRole('link', { name: 'Burgere ( kiosk ) - 100' }).click();
  await button(page, 'Rediger').click();
  await page.getByLabel('Navn', { exact: true }).fill('Burgere fra grillen');
  await button(page, 'Varernes billeder').click();
  const dialog = page.getByRole('dialog').filter({ hasText: 'Varernes billeder' });
  for (const name of ['bøf.png', 'løg.png']) {
    await dialog.locator('[type=file]').setInputFiles(await paint(page, name));
    await button(dialog, name).first().click();
  }
  // Moves the second picture above the first. The customer's tile is checked for its first
  // picture, so the order is what matters here.
  await button(dialog, 'Flyt løg.png').press('ArrowUp');

  // Another dish would take the place of what is chosen.
  await dialog.getByLabel('Vare', { exact: true }).press('ArrowDown');
  await page.getByRole('option', { name: 'Sprød kylling' }).click();
  // Choosing another dish with unsaved pictures brings up a question, and staying keeps them.
  await button(page, 'Bliv her').click();
  await button(dialog, 'OK').click();
  await dialog.waitFor({ state: 'detached' });
  expect(await page.getByLabel('Navn', { exact: true }).inputValue(), 'what was typed before').toBe(
    'Burgere fra grillen',
  );

  // The page itself was never saved, only the dialog with the pictures was confirmed, and yet the
  // customer gets the picture.
  const phone = await open('/open/100/mobileBrowser');
  await openMenu(phone, 'Vesterbro', 'Afhent i restaurant');
  const tile = phone.locator('.tile', { hasText: 'Klassisk med cheddar' });
  const source = await tile.locator('img').first().getAttribute('src');
  // Letters such as "ø" are percent-encoded in an address, so it is decoded before it is compared.
  expect(decodeURI(source!)).toContain('8T5/løg_thumb.png');
  await Promise.all([page.close(), phone.close()]);
}, 120_000);

it('shows customers a new page once it is saved, and makes one however often an answer is lost', async () => {
  const page = await openOffice(open, 'catalogPages');
  const pages = page.locator('.master-list');
  const save = button(page, 'Gem ændringer');
  await pages.getByRole('link', { name: 'Dessert', exact: true }).click();
  await button(page, 'Ny side').click();
  await page.getByRole('heading', { name: 'NEW CATALOG' }).waitFor();
  // This new page is given up before it is saved, so it must not show up in the list at the end.
  await button(page, 'Annuller').click();
  await button(page, 'Kopiér').click();
  await page.getByRole('heading', { name: 'Dessert-copy' }).waitFor();

  // The first save is reported as failed. Pressing again must not leave a second copy, which the
  // exact list further down would show.
  await loseAnswer(page, '**/api/catalog');
  await pressAndRead(save, 'Det lykkedes ikke. Prøv igen.');
  await pressAndRead(save, 'Siden er gemt.');
  // What the server has answered is done, whatever becomes of the reading after it.
  await button(page, 'Ny side').click();
  await page.route('**/api/catalog', async (route) => {
    // The request really reaches the server, so the page is stored. The readings are blocked
    // before the answer is passed on, because the editor reads the catalogue right after it.
    const response = await route.fetch();
    // The page itself asks three times.
    await page.route('**/api/product-catalog?**', (reading) => reading.abort(), { times: 3 });
    await route.fulfill({ response });
  });
  await pressAndRead(save, 'Siden er gemt.');
  // Saving has succeeded and only the list is out of date, so trying again repeats the reading and
  // not the save.
  await button(page, 'Prøv igen').click();
  await pages.getByRole('link', { name: 'NEW CATALOG' }).waitFor();
  expect(await pages.getByRole('link', { name: /copy|NEW/ }).allInnerTexts()).toEqual(['Dessert-copy', 'NEW CATALOG']);

  // A page that is hidden from customers stays in the list.
  await button(page, 'Rediger').click();
  await page.getByRole('button', { name: 'text', exact: true }).click();
  await page.locator('.cm-content').click();
  await page.keyboard.press('Control+a');
  // Goes in as one piece, without a key press for each character, and replaces the whole text that
  // was selected.
  await page.keyboard.insertText('{"name":"Nytår","extId":9,"disabled":true,"elements":[]}');
  await pressAndRead(save, 'Siden er gemt.');
  await pages.getByRole('link', { name: 'Nytår Skjult' }).waitFor();
  mayFail(/Failed to load|errorObject|Network/);
  await page.close();
}, 120_000);

it('never sends a page that would leave the shops without a menu', async () => {
  const page = await openOffice(open, 'catalogPages');
  await page.getByRole('link', { name: 'Dip', exact: true }).click();
  await button(page, 'Rediger').click();
  await page.getByRole('button', { name: 'text', exact: true }).click();
  const text = page.locator('.cm-content');
  await text.click();
  await page.keyboard.press('Control+a');
  // Stored pages call this element "SectionHeaderElement", so the type given here is one the menu
  // doesn't know.
  await page.keyboard.insertText('{"name":"Dip","extId":6,"elements":[{"objType":"SectionHeader"}]}');
  const writes: string[] = [];
  // Listens from before the press, so that a write sent in spite of the message would be caught.
  page.on('request', (request) => request.method() === 'PUT' && writes.push(request.url()));
  await pressAndRead(button(page, 'Gem ændringer'), 'butikkernes menu ville forsvinde');
  expect(writes).toEqual([]);
  expect(await text.innerText(), 'what was typed').toContain('SectionHeader');
  await page.close();
}, 120_000);

it('keeps the text of a page when saving fails, and shows it in the preview', async () => {
  const page = await openOffice(open, 'catalogPagesUI', { tenantId: 3, shopNumber: '1303' });
  await page.locator('.master-list a').first().click();
  await button(page, 'Rediger').click();
  const headline = page.getByLabel('Overskrift').first();
  await headline.fill('Frokost til hele holdet');
  // Only the first save is answered with an error, and the test doesn't try a second one. What the
  // preview shows is therefore text that was never stored.
  await page.route('**/api/catalog/*', (route) => route.fulfill({ status: 500, json: {} }), { times: 1 });
  await pressAndRead(button(page, 'Gem ændringer'), 'Det lykkedes ikke. Prøv igen.');
  expect(await headline.inputValue()).toBe('Frokost til hele holdet');
  mayFail(/500|errorObject/);

  // The wait begins before the click, or the new window could open before anyone listens for it.
  const opened = page.waitForEvent('popup');
  await button(page, 'Forhåndsvisning').click();
  const preview = await opened;
  await preview.getByText('Frokost til hele holdet').first().waitFor();
  await preview.close();
  await page.close();
}, 120_000);

it('adds the texts of a product in another language and changes them', async () => {
  const page = await openOffice(open, 'enrichedCatalog');
  await page.getByPlaceholder('Search').fill('Softice');
  await page.getByRole('link', { name: 'Softice', exact: true }).click();
  await button(page, 'Add translations').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Select language').press('ArrowDown');
  await page.getByRole('option', { name: 'English' }).click();
  for (const name of ['Name*', 'Short name*', 'Unit*', 'Meta description*', 'Meta keywords*']) {
    await dialog.getByLabel(name, { exact: true }).fill('Soft ice');
  }
  await pressAndRead(button(dialog, 'Save'), 'Success');
  await page.getByLabel('Description', { exact: true }).fill('With sprinkles');
  await pressAndRead(button(page, 'Save changes'), 'Success');
  await page.reload();
  await button(page, 'English').click();
  // The field is filled some time after the reload, so its value is asked for repeatedly. Coming
  // from the server, it proves that the change was stored.
  await expect.poll(() => page.getByLabel('Description', { exact: true }).inputValue()).toBe('With sprinkles');
  await button(page, 'Delete translations').click();
  // `dialog` is searched for anew at each use, so here it means the question about deleting and
  // not the form from before.
  await pressAndRead(button(dialog, 'Slet'), 'Success');
  await page.close();
}, 120_000);
