/*
 * Runs one shared check over many office pages that edit records, and adds two stories that need
 * more than a table row. Each entry tells checkRecordPage where the page is, which record to edit,
 * what to type and where a save goes; optional entries cover pages that differ in search, opening,
 * wording or deletion. The stories follow the browser's history through forms and pages, and a
 * discount from the office into a new customer's basket.
 */
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { checkRecordPage } from './recordPages';
import type { RecordPage } from './recordPages';
import { button, goToBasket, loseAnswer, pressAndRead, startOrder } from './roads';
import { openOffice } from './staff';

const { open, mayFail } = useApplication();

/** Each page of records joins with one line. */
const pages: RecordPage[] = [
  {
    address: 'products/00000000-0000-0000-0000-000000000202',
    record: 'Svenden',
    search: { text: 'svend', hidden: 'Murermesteren' },
    // The address leads straight to one product, so there is no table row whose edit button could
    // be used.
    edit: (page) => button(page, 'Rediger').click(),
    field: 'Navn',
    texts: ['Svenden med ost', 'Svenden med ekstra ost'],
    save: 'Gem ændringer',
    resource: '/products',
  },
  {
    address: 'ingredients',
    staff: { tenantId: 3, shopNumber: '1303' },
    record: 'Oliven',
    search: { text: 'oliv', hidden: 'Asparges' },
    // On this page the name of the record is itself the link that opens it.
    edit: (page) => page.getByRole('link', { name: 'Oliven' }).click(),
    field: 'Navn',
    texts: ['Oliven i lage', 'Oliven uden sten'],
    save: 'Gem ændringer',
    staysOpen: true,
    resource: '/ingredients',
  },
  {
    address: 'priceRules',
    record: 'Svenden',
    field: 'Rabat',
    texts: ['12', '12,5'],
    resource: '/price-rules',
    deletes: true,
  },
  {
    address: 'pickupRules',
    record: '11:00:00',
    field: 'Dato',
    texts: ['*-12-24', '*-12-31'],
    resource: '/pickup-date-time-rules',
    deletes: true,
  },
  {
    address: 'shops',
    record: 'Brixo Viby',
    search: { text: 'viby', hidden: 'Brixo Trøjborg' },
    edit: (page) => button(page, 'Rediger').click(),
    field: 'Gade',
    texts: ['Skolegade 16', 'Skolegade 18'],
    save: 'Gem butikken',
    resource: '/shops',
  },
  {
    address: 'shopInfo',
    record: 'Brixo Viby',
    search: { text: '1003', hidden: 'Brixo Trøjborg' },
    // Takes two steps, since the shop has to be chosen before it can be edited. The form is in
    // English, which is why its button and failure text are given as well.
    async edit(page) {
      await page.getByText('Brixo Viby').first().click();
      await button(page, 'Edit shop').click();
    },
    field: 'Street',
    texts: ['Skanderborgvej 192', 'Skanderborgvej 194'],
    save: 'Save',
    failure: 'Failed to update the database!',
    resource: '/shops',
  },
  {
    address: 'voucherRules',
    record: 'SOMMER',
    field: 'Navn',
    texts: ['Sommer på havnen', 'Sommer i byen'],
    resource: '/vouchers',
    deletes: true,
  },
  {
    address: 'punchCardRules',
    record: 'Gratis Sve',
    field: 'Højst antal stempler',
    texts: ['18', '24'],
    resource: '/punch-card-rules',
    deletes: true,
  },
  {
    address: 'marketingCards',
    staff: { tenantId: 100, shopNumber: '11415' },
    record: 'Hindbærshake',
    field: 'Dato',
    texts: ['2027-02-01', '2027-*-01'],
    resource: '/marketing-cards',
    deletes: true,
  },
  {
    address: 'targetGroups',
    staff: { tenantId: 100, shopNumber: '11415' },
    record: 'Medlemmer',
    field: 'Prioritet',
    texts: ['30', '40'],
    resource: '/target-groups',
    deletes: true,
  },
  {
    address: 'capacityPrototype',
    record: 'Weekend',
    field: 'Oprettet af',
    texts: ['Anna', 'Anna Holm'],
    resource: '/capacity-rules',
    deletes: true,
  },
  {
    address: 'featureToggle',
    record: 'Voucher enabled',
    search: { text: 'voucher', hidden: 'Marketing cards' },
    // The button carries the record's name in its label, so it is found without looking for the
    // row.
    edit: (page) => button(page, 'Ret beskrivelsen: Voucher enabled').click(),
    field: 'Label',
    texts: ['Rabat med kode', 'Rabatkoder i kurven'],
    save: 'Gem beskrivelsen',
    resource: '/feature-toggles',
  },
];

it.each(pages)(
  'keeps what staff type on $address, and sends and deletes only what they mean',
  async (checked) => {
    // Without staff in the entry, undefined is passed and openOffice falls back on its own
    // default.
    const page = await openOffice(open, checked.address, checked.staff);
    await checkRecordPage(page, checked);
    // The one save that failed on purpose.
    mayFail(/401|500|errorObject/);
    await page.close();
  },
  120_000,
);

it('takes staff back one thing at a time, and asks once before it drops what they have typed', async () => {
  const page = await openOffice(open, 'voucherRules');
  const asked: string[] = [];
  // Collects questions of the browser itself, such as the one before leaving a page. With a
  // listener in place Playwright no longer answers them, so each has to be dismissed here or the
  // page would hang.
  page.on('dialog', (question) => {
    asked.push(question.type());
    void question.dismiss();
  });
  const heading = (name: string) => page.getByRole('heading', { name, exact: true });
  // Found by its name, because the question about unsaved text is a dialog too and may lie on top.
  const form = page.getByRole('dialog', { name: 'Ny rabatkode' });
  const begin = () => button(page, 'Ny rabatkode').click();

  // From a bookmark: behind the form and its page lies no other page of the site.
  await begin();
  const name = form.getByLabel('Navn', { exact: true });
  await name.fill('Påske');
  await page.goBack();
  await button(page, 'Bliv her').click();
  expect(await name.inputValue()).toBe('Påske');
  // Going back a second time has to ask again: having stayed once doesn't count as an answer for
  // later.
  await page.goBack();
  await button(page, 'Kassér ændringerne').click();
  await form.waitFor({ state: 'detached' });
  expect(asked, 'questions of the browser').toEqual([]);

  // Builds a known history for the steps back at the end: Vouchers, Price rules, Products,
  // Vouchers.
  for (const title of ['Price rules', 'Products', 'Vouchers']) {
    await page.getByRole('button', { name: 'menu', exact: true }).click();
    await page.getByRole('link', { name: title, exact: true }).click();
  }
  // Three ways to close a form in which nothing was typed. None may ask a question, or the wait
  // for the form to go would time out.
  const closings = [() => page.goBack(), () => page.keyboard.press('Escape'), () => button(form, 'Annuller').click()];
  for (const close of closings) {
    await begin();
    await close();
    await form.waitFor({ state: 'detached' });
  }
  // Walks that history backwards. If one of the closed forms had left an entry behind, the first
  // step back would stay on the vouchers and "Varer" would not appear.
  for (const title of ['Varer', 'Prisregler', 'Rabatkoder']) {
    await page.goBack();
    await heading(title).waitFor();
  }
  await page.close();
});

it('takes off in the shop what a price rule promises, until the rule is deleted', async () => {
  const office = await openOffice(open, 'priceRules');
  await button(office, 'Ny prisregel').click();
  const dialog = office.getByRole('dialog');
  // A star leaves that part of the date open, so the rule also holds on the day the test runs.
  await dialog.getByLabel('Dato').fill('*-*-*');
  await dialog.getByLabel('Rabat', { exact: true }).fill('7,5');
  await dialog.getByPlaceholder('Search for products').fill('appelsin');
  await dialog.getByLabel('Appelsinvand').check();
  // Stored, though nobody learns of it: pressing again makes no second one.
  await loseAnswer(office, '**/api/price-rules**');
  await pressAndRead(button(dialog, 'Gem'), 'Det lykkedes ikke. Prøv igen.');
  await button(dialog, 'Gem').click();
  await dialog.waitFor({ state: 'detached' });
  // A discount of 7,5 leaves 17,50 of an ordinary price of 25.
  expect(await basketWith('Appelsinvand')).toContain('17,50');

  // The text may match just part of a row, so the shortened name is enough.
  const rule = office.getByRole('row').filter({ hasText: 'Appelsinva' });
  await button(rule, /^Slet/).click();
  await button(office.getByRole('dialog'), 'Slet').click();
  // The basket is read again only after the row has gone; earlier, the deletion might still be
  // under way.
  await rule.waitFor({ state: 'detached' });
  mayFail(/Failed to load|errorObject|Network/);
  expect(await basketWith('Appelsinvand')).not.toContain('17,50');
  await office.close();
});

/** What a new customer reads in the basket. */
async function basketWith(dish: string): Promise<string> {
  // Opens a page of its own at each call, so the basket holds this one dish at the prices of that
  // moment.
  const phone = await open('/open/6/browser');
  await startOrder(phone, dish);
  await goToBasket(phone);
  // innerText is read once and doesn't wait, so the basket has to be on screen first.
  await phone.getByLabel('Kampagnekode').waitFor();
  const basket = await phone.locator('body').innerText();
  await phone.close();
  return basket;
}
