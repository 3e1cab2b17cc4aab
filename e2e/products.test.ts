/*
 * Follows changes to products from the office to what is stored and, in two of the tests, to what
 * a customer sees on a phone. The tests reach their product through openProduct, which hands over
 * an office page that the caller closes. Where both sides take part, order matters: the burger
 * must be in the basket before its ingredients change, while the new price has to be saved before
 * the phone opens. Other tests lose answers or have the server refuse a save, then check that
 * typed text survives and that pressing again makes no duplicates.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { button, loseAnswer, pressAndRead, startOrder } from './roads';
import { openOffice, paint } from './staff';

const { open, mayFail } = useApplication();

/**
 * Goes through the search by keyboard instead of opening an address, and returns once the
 * product's heading is shown. Leaving out the second argument opens the page without the beta
 * query.
 */
async function openProduct(name: string, { isBeta } = { isBeta: false }): Promise<Page> {
  const page = await openOffice(open, `products/${isBeta ? '?setBetaMode=1' : ''}`);
  const search = page.getByPlaceholder('Søg efter en vare');
  await search.fill(name);
  await page.getByRole('link', { name, exact: true }).waitFor();
  // The first that was found.
  await search.press('ArrowDown');
  await page.keyboard.press('Enter');
  // The search may find several products, and Enter opens the first. The exact heading makes sure
  // that it is the one asked for.
  await page.getByRole('heading', { name, exact: true }).waitFor();
  return page;
}

it('shows customers the price and the picture that staff have given a dish', async () => {
  const office = await openProduct('Appelsinvand');
  await button(office, 'Rediger').click();
  await office.getByLabel('Pris', { exact: true }).fill('31,50');
  await button(office, 'Vælg billeder').click();
  const dialog = office.getByRole('dialog');
  await dialog.getByPlaceholder('Søg efter et billede').waitFor();
  await dialog.locator('[type=file]').setInputFiles(await paint(office, 'rød sodavand.png'));
  await button(dialog, 'rød sodavand.png').first().click();
  // The button that moves a picture obeys the arrow keys, so the order can be changed without
  // dragging.
  await button(dialog, 'Flyt 8T5/rød sodavand.png').press('ArrowUp');
  await button(dialog, 'OK').click();
  // The form is read after the dialog has gone, to see that choosing pictures didn't reset the
  // price typed before.
  await dialog.waitFor({ state: 'detached' });
  expect(await office.getByLabel('Pris', { exact: true }).inputValue(), 'what was typed before').toBe('31,50');
  await pressAndRead(button(office, 'Gem ændringer'), 'Varen er gemt.');

  const phone = await open('/open/6/browser');
  await startOrder(phone, 'Appelsinvand');
  await phone.getByText('31,50').first().waitFor();
  // The picture may be an image or a background. Part of its name is enough, and avoids the "ø"
  // and the space, which an address holds in encoded form.
  const picture = phone.locator('img[src*="sodavand"], [style*="sodavand"]').first();
  await picture.scrollIntoViewIfNeeded();
  // Fetches the picture from within the customer's page. The content type tells a real image from,
  // say, an HTML page sent in its place. Only img elements are searched, so a background alone
  // would make this throw.
  const isUploaded = await phone.evaluate(async () => {
    const source = [...document.images].find(({ src }) => src.includes('sodavand'))!.src;
    return (await fetch(source)).headers.get('content-type');
  });
  expect(isUploaded).toBe('image/png');
  await Promise.all([office.close(), phone.close()]);
});

it('builds a group with its order, a price and a default, and copies the product with it', async () => {
  const page = await openProduct('Murermesteren', { isBeta: true });
  await button(page, 'Ny gruppe').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Navn', { exact: true }).fill('Drikke til');
  for (const drink of ['Appelsinvand', 'Softice']) {
    await dialog.getByPlaceholder('Søg efter en vare').fill(drink);
    await dialog.getByRole('checkbox', { name: drink, exact: true }).check();
  }
  // Ticked second, Softice moves up one place. That gives the positions 1 for Softice and 2 for
  // Appelsinvand that are expected below.
  await button(dialog, 'Flyt Softice').press('ArrowUp');
  await dialog.getByLabel('price override, Softice').fill('22,50');
  await dialog.locator('summary').click();
  await dialog.getByLabel('Default Selected').press('ArrowDown');
  // Looked up on the whole page rather than in the dialog, so it is found wherever the list of
  // options is attached.
  await page.getByRole('option', { name: 'Softice' }).click();
  await button(dialog, 'Gem').click();
  await dialog.waitFor({ state: 'detached' });

  // The first button opens the dialog, and the one inside it makes the copy.
  await button(page, 'Kopiér').first().click();
  await button(page.getByRole('dialog'), 'Kopiér').click();
  await page.getByRole('heading', { name: 'Murermesteren copy' }).waitFor();
  // Reads what the server has stored, not what the office shows. Mapping over the two names puts
  // the source first and the copy second, whatever order the products arrive in.
  const copies = await page.evaluate(async () => {
    const { products } = (await (await fetch('/api/product-catalog?tenantId=6')).json()) as {
      products: {
        name: string;
        groups: { name: string; options: object; products: { productPriceInGroup?: number }[] }[];
        configurations: object[];
      }[];
    };
    return ['Murermesteren', 'Murermesteren copy'].map((name) => products.find((product) => product.name === name)!);
  });
  const [source, copy] = copies.map(({ groups }) => groups.find(({ name }) => name === 'Drikke til')!);
  expect(source!.options).toMatchObject({ subProductPositions: { Softice: 1, Appelsinvand: 2 } });
  // This list keeps the order of ticking, Appelsinvand then Softice; the chosen order is in the
  // positions above. So the first has no price of its own and the second has 22.5, read from
  // "22,50" with its decimal comma.
  expect(source!.products.map(({ productPriceInGroup }) => productPriceInGroup)).toEqual([undefined, 22.5]);
  // Equal options mean that the copy took over the positions along with the other settings of the
  // group.
  expect(copy!.options).toEqual(source!.options);
  expect(copies[1]!.configurations).toHaveLength(copies[0]!.configurations.length);
  await page.close();
});

it('asks customers to choose again when the ingredients of their burger are others', async () => {
  const phone = await open('/open/6/browser');
  await startOrder(phone, 'Kajmanden');
  await button(phone, 'Tilpas fyld').first().click();
  await phone.getByText('Remoulade', { exact: true }).click();
  await button(phone, 'LÆG I KURV').click();
  await button(phone, /Gå til kurv/).click();
  // Makes sure that the basket really holds a choice that depends on the old ingredients, before
  // they are changed.
  await phone.getByText('Uden remoulade').waitFor();

  const page = await openProduct('Kajmanden', { isBeta: true });
  const colleague = await openProduct('Kajmanden', { isBeta: true });
  const partOn = (office: Page) => office.locator('.product-part', { hasText: 'Citron' });
  const part = partOn(page);
  // The colleague opens the form while the old ingredients are stored and leaves it unsaved.
  // Opened later, it would already hold the new list and prove nothing.
  await partOn(colleague).locator('summary').click();
  await button(partOn(colleague), 'Rediger').click();
  await colleague.getByRole('dialog').getByLabel('Navn', { exact: true }).fill('Fyldet i burgeren');
  await part.locator('summary').click();
  await button(part, 'Rediger').click();
  const dialog = page.getByRole('dialog');
  const choices = dialog.locator('fieldset', { has: page.getByText('options', { exact: true }) });
  await button(choices, /^text$/).click();
  await choices.locator('.cm-content').click();
  // Everything is selected first, so that the new JSON replaces the old instead of joining it.
  // insertText enters it in one go, without key presses to which the editor might add closing
  // brackets.
  await page.keyboard.press('Control+A');
  await page.keyboard.insertText('[{ "id": 1, "name": "Remoulade" }, { "id": 2, "name": "Citron" }]');
  await choices.getByText('"Remoulade"').waitFor();
  await button(dialog, 'Gem').click();
  await dialog.waitFor({ state: 'detached' });
  await part.getByText('Remoulade, Citron').waitFor();
  // Who had it open meanwhile stores the name in the list that is there now.
  await button(colleague.getByRole('dialog'), 'Gem').click();
  await colleague.getByRole('dialog').waitFor({ state: 'detached' });
  // Both must hold after the later save: the colleague's new name and the other's new ingredients.
  // A form that sent back everything it had loaded would restore the old list.
  await partOn(colleague).getByText('Fyldet i burgeren').first().waitFor();
  await partOn(colleague).getByText('Remoulade, Citron').waitFor();

  // The basket outlives the reload, and the burger is compared with the changed product when the
  // page starts again.
  await phone.reload();
  await phone.getByText('Kajmanden er blevet ændret og er taget ud af din kurv.').waitFor();
  await Promise.all([page.close(), colleague.close(), phone.close()]);
});

it('tells staff what customers would miss', async () => {
  const page = await openProduct('Murermester Menu', { isBeta: true });
  const main = page.locator('.product-part', { hasText: 'Murermesteren' });
  await main.locator('summary').click();
  // The answer has to be a refusal with its reason, since the menu can't be sold without its main
  // part.
  await pressAndRead(button(main, 'Slet'), 'kan ikke sælges uden den');
  await button(page, 'Ny valgmulighed').click();
  await page.getByRole('dialog').getByText('Kunderne ser ikke tekstfelter').waitFor();
  await page.close();
});

it('shows all buttons of a dialog on a phone', async () => {
  const page = await openProduct('Murermesteren', { isBeta: true });
  await page.setViewportSize({ width: 375, height: 667 });
  await button(page, 'Ny gruppe').click();
  const dialog = page.getByRole('dialog');
  const frame = (await dialog.boundingBox())!;
  for (const name of ['Annuller', 'Vis ændringer', 'Gem']) {
    // Compares right edges. In a dialog at 10 with a width of 355, a button has to end before 365;
    // one that ends at 365 or beyond is cut off or touches the edge.
    const { x, width } = (await button(dialog, name).boundingBox())!;
    expect(x + width, name).toBeLessThan(frame.x + frame.width);
  }
  await page.close();
});

it('makes one group and one copy, however often an answer is lost', async () => {
  const page = await openProduct('Softice', { isBeta: true });
  // Locators are looked up anew at each use, so this one means whichever dialog is last at that
  // moment.
  const dialog = page.getByRole('dialog').last();
  const parts = page.locator('.product-part');
  // Counted before anything is made, so the test doesn't depend on how many parts the sample
  // product has.
  const before = await parts.count();
  await button(page, 'Ny gruppe').click();
  await dialog.getByLabel('Navn', { exact: true }).fill('Brød til');
  await dialog.getByPlaceholder('Søg efter en vare').fill('Appelsinvand');
  await dialog.getByRole('checkbox', { name: 'Appelsinvand', exact: true }).check();
  await loseAnswer(page, '**/api/product-groups');
  await pressAndRead(button(dialog, 'Gem'), 'Det lykkedes ikke. Prøv igen.');
  // The name changes between the two attempts. The second is therefore no exact repeat of the
  // first, and still must not leave two groups.
  await dialog.getByLabel('Navn', { exact: true }).fill('Dessert til');
  await button(dialog, 'Gem').click();
  await dialog.waitFor({ state: 'detached' });
  await expect.poll(() => parts.count()).toBe(before + 1);

  const openCopy = () => button(page, 'Kopiér').first().click();
  const copy = button(dialog, 'Kopiér');
  // Copying is interrupted twice at different points: first the answer for the product is lost,
  // then the one for its groups. The third attempt has to finish the same copy.
  await loseAnswer(page, '**/api/products');
  await openCopy();
  await pressAndRead(copy, 'Det lykkedes ikke. Prøv igen.');
  await loseAnswer(page, '**/api/product-groups');
  await openCopy();
  await pressAndRead(copy, 'Tryk på Kopiér igen');
  await openCopy();
  await copy.click();
  await page.getByRole('heading', { name: 'Softice copy' }).waitFor();
  // The heading now names the copy, so this counts the copy's parts: as many as the source has
  // with its new group, none doubled.
  await expect.poll(() => parts.count()).toBe(before + 1);
  await page.getByPlaceholder('Søg efter en vare').fill('Softice copy');
  await expect.poll(() => page.locator('.master-list').getByRole('link', { name: 'Softice copy' }).count()).toBe(1);
  mayFail(/Failed to load|errorObject|Network/);
  await page.close();
}, 120_000);

it('keeps what was typed when the server refuses it', async () => {
  const page = await openProduct('Softice');
  await button(page, 'Rediger').click();
  await page.getByLabel('Navn', { exact: true }).fill('Softice med krymmel');
  // An EAN with a wrong check digit. Weighted by 1 and 3 in turn, the first twelve digits add up
  // to 14 + 33 = 47, so the last would have to be 3, not 6.
  await page.getByLabel('EAN').fill('5701234020106');
  await button(page, 'Gem ændringer').click();
  await page.getByText('Dette er ikke et gyldigt EAN nummer').first().waitFor();
  await button(page.getByRole('dialog'), 'Luk').click();
  // Read after the message is closed, because closing it must not reload or reset the form.
  expect(await page.getByLabel('Navn', { exact: true }).inputValue()).toBe('Softice med krymmel');
  mayFail(/400|errorObject/);
  await page.close();
});
