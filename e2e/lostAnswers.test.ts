/** The connection drops after a record has been stored: whoever presses again gets that one, and no second. */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { button, loseAnswer, pressAndRead } from './roads';
import { openOffice } from './staff';

/**
 * Runs one scenario over a table of office pages: fill in a form, press save while the answer gets
 * lost, read the failure, press again. A row in `places` supplies whatever differs, from the
 * address to the locator of the stored record. `loseAnswer` must be in place before the form is
 * sent, and the list it returns has to hold a single entry in the end.
 */
const { open, mayFail } = useApplication();
const lundo = { tenantId: 3, shopNumber: '1303' };
const dialog = (page: Page): Locator => page.getByRole('dialog');

interface Place {
  what: string;
  address: string;
  staff?: typeof lundo;
  resource: string;
  fill: (page: Page) => Promise<void>;
  /** Of the button that stores it. */
  save: string;
  /** What the page says when no answer comes. */
  failure?: string;
  /** What the page shows in the end, once. */
  stored: (page: Page) => Locator;
}

const places: Place[] = [
  {
    what: 'a voucher',
    address: 'voucherRules',
    resource: '/vouchers',
    async fill(page) {
      // Copying an existing voucher fills in the form, so just the code has to be changed.
      await button(page, /^Kopiér .*Sommer/).click();
      await dialog(page).getByLabel('Kode').fill('VINTER');
    },
    save: 'Gem',
    stored: (page) => page.getByRole('row').filter({ hasText: 'VINTER' }),
  },
  {
    what: 'a shop',
    address: 'shopInfo',
    resource: '/shops/',
    async fill(page) {
      await button(page, 'Add new shop').click();
      const address = {
        Street: 'Kajen 1',
        City: 'Faaborg',
        Zip: '5000',
        Country: 'DK',
        Longitude: '10,4',
        Latitude: '55,4',
      };
      // The labels of required fields end in a star, so `Number` looks for `Number*`. Each key
      // must match its label to the letter.
      for (const [label, text] of Object.entries({ Number: '4711', Name: 'Brixo Faaborg', ...address }))
        await dialog(page).getByLabel(`${label}*`, { exact: true }).fill(text);
    },
    save: 'Save',
    failure: 'Failed to insert',
    stored: (page) => page.getByRole('row').filter({ hasText: 'Brixo Faaborg' }),
  },
  {
    what: 'an ingredient',
    address: 'ingredients',
    staff: lundo,
    resource: '/ingredients/',
    async fill(page) {
      await page.getByRole('link', { name: 'Ny ingrediens' }).click();
      await page.getByLabel('Navn').fill('Havsalt');
    },
    save: 'Gem ingrediens',
    stored: (page) => page.getByRole('link', { name: 'Havsalt' }),
  },
  {
    what: 'an ingredient for a product',
    address: 'productsIngredients',
    staff: lundo,
    resource: '/products-ingredients/',
    async fill(page) {
      await page.getByText('Køkken').click();
      await page.getByRole('link', { name: /^Lasagne i fad/ }).click();
      await button(page, 'Tilføj ingrediens').click();
      await dialog(page).locator('.v-field').filter({ hasText: 'Ingrediens' }).first().click();
      // The keys go to whatever has the focus, so the click on the field has to come first.
      await page.keyboard.type('Oliven');
      await page.getByRole('option', { name: 'Oliven' }).click();
      await dialog(page).getByLabel('Mængde pr. portion').fill('1.125');
    },
    save: 'Tilføj',
    // The amount typed as 1.125 is shown with a decimal comma.
    stored: (page) => page.getByRole('row').filter({ hasText: 'Oliven' }).getByText('1,125'),
  },
];

it.each(places)('makes $what once', async (place) => {
  // The shop's page has a message of its own; rows that name none expect this default.
  const { address, staff, resource, fill, save, failure = 'Det lykkedes ikke', stored } = place;
  const page = await openOffice(open, address, staff);
  const posted = await loseAnswer(page, `**/api${resource}**`);
  await fill(page);
  // The failure must be on the page before the second press, which is then a new attempt and not a
  // double click on one still running.
  await pressAndRead(button(page, save).last(), failure);
  await button(page, save).last().click();
  // `waitFor` accepts no more than one match, so a record shown twice fails here, before the count
  // below.
  await stored(page).waitFor();
  expect(posted).toHaveLength(1);
  mayFail(/ERR_FAILED|errorObject|Network Error/);
  await page.close();
});
