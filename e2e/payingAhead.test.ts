/** Food for Saturday is paid now or when it is fetched; afterwards there are letters, an invoice, and changes. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { defaultSettings } from '../server/settings';
import { seriousFindings, useApplication } from './application';
import { fillBasket, goToLastQuestions, heading, next, openShop, payAtPickup, stepsOf } from './orderedAhead';
import { button, openTab, ordersAt, pay, payUnnoticed } from './roads';
import { openOffice } from './staff';

const { ask, open, mayFail } = useApplication();

/**
 * Returns when the message stands in the list, and leaves the page there, so a later reload shows
 * the answer as well.
 */
async function writeToShop(page: Page, { extId }: { extId: string }, message: string): Promise<void> {
  await page.goto(new URL(`/order-messages/${extId}`, page.url()).href);
  await page.getByLabel('Din besked').fill(message);
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Send').click();
  await page.getByRole('listitem').filter({ hasText: message }).waitFor();
}

it.each([
  ['Marvik', 2],
  ['Lundo', 3],
  ['Kestrup', 5],
])(
  '%s: a cancelled payment and a refused card lose nothing, and the paid order is thanked for',
  async (_brand, tenant) => {
    const page = await goToLastQuestions(open, tenant);
    expect(await seriousFindings(page)).toEqual([]);
    await page.getByLabel('medarbejdernummer').fill('2931 123 456 789');
    await button(page, 'Ok').click();
    // The coupon field appears once the number has been accepted. It is asked for again after the
    // cancelled payment, to see that the number was kept.
    const isAccepted = () => page.getByLabel('Rabatkupon').waitFor();
    await isAccepted();
    await page.getByLabel('Jeg giver samtykke').check();
    await button(page, 'Betal nu').click();
    await page.waitForURL('**/stand-in/payment/**');
    const toPay = () => page.locator('dd.total').innerText();
    // Noted here and compared on the second visit, so the test needs no prices and fits each of
    // the brands.
    const asked = await toPay();
    await pay(page, 'Prøv et afvist kort');
    // The refused card leaves the customer at the payment, from where it can still be cancelled.
    await pay(page, 'Afbryd');
    await heading(page, 'Er det rigtigt?').waitFor();
    await isAccepted();
    // Neither the number nor the consent is given again before this press: a cancelled payment has
    // to leave both in place.
    await button(page, 'Betal nu').click();
    await page.waitForURL('**/stand-in/payment/**');
    expect(await toPay()).toBe(asked);
    await pay(page, 'Betal');
    await heading(page, 'Tak for din bestilling').waitFor();
    expect(await seriousFindings(page)).toEqual([]);
    // The next order begins at the basket, which is empty.
    await page.goBack();
    await page.getByText('Der er ikke noget i kurven endnu.').waitFor();
  },
);

it('tells customers who want to pay at pickup that they have paid already', async () => {
  const page = await goToLastQuestions(open, 2);
  // Kept before paying, because the browser leaves this address and the customer later returns to
  // exactly this step.
  const { href } = new URL(page.url());
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Betal nu').click();
  await payUnnoticed(page);
  await page.goto(href);
  // Also waits for the page of thanks, so the customer must get there although the order can't be
  // sent anew; the sentence about the payment comes on top.
  await payAtPickup(page);
  await page.getByText('var allerede betalt').waitFor();
  mayFail(/409|OrderIsSent|ERR_FAILED|Network Error|errorObject/);
});

it('leaves another tab at its own step, and thanks for the order though its files are gone', async () => {
  const page = await openShop(open, 3);
  await fillBasket(page, 'Ostefad');
  // Opened while the first tab is at the basket. It must still be there after the first one has
  // gone through its steps.
  const other = await openTab(page);
  await next(page);
  for (const { title, answer } of stepsOf[3]!) {
    await heading(page, title).waitFor();
    await answer(page);
    await next(page);
  }
  await heading(other, 'Din kurv').waitFor();
  // From here on no asset can be fetched. What the last pages need must be loaded by now, or they
  // have to do without it.
  await page.route('**/assets/**', (request) => request.fulfill({ status: 404 }));
  await payAtPickup(page);
  mayFail(/404/);
});

it('takes an order that is paid at pickup, its messages, and its invoice on one page', async () => {
  const page = await goToLastQuestions(open, 2);
  await payAtPickup(page);

  // The number `id` is what the invoice is made for; `extId` is what the customer's addresses
  // contain.
  const [order] = (await ordersAt(page, '2_1651', 'mette@example.com')) as unknown as { id: number; extId: string }[];
  await writeToShop(page, order!, 'Er der lys med til kagen?');
  // The field has to be empty again after sending, so that the same message is not sent twice by
  // mistake.
  await expect.poll(() => page.getByLabel('Din besked').inputValue()).toBe('');
  expect(await seriousFindings(page)).toEqual([]);

  // These requests bypass the application's own code in the browser, so the tenant has to be named
  // by hand in each of them.
  const headers = { 'x-tenant-id': '2' };
  const session = await page.request.post(new URL('/api/authentication', page.url()).href, {
    headers,
    data: { strategy: 'local', shopNumber: '2_1651', password: defaultSettings.demoPassword },
  });
  const { accessToken } = (await session.json()) as { accessToken: string };
  const staff = { ...headers, authorization: accessToken };
  // Staff make the invoice, so their token goes along. Its `extId` is then asked for by order, as
  // the customer's page is opened with that and not with the `id`.
  await page.request.post(new URL('/api/invoices', page.url()).href, { headers: staff, data: { orderId: order!.id } });
  const [invoice] = await ask<{ extId: string }[]>(`/invoices?orderId=${order!.id}`, staff);
  await page.goto(new URL(`/invoices/${invoice!.extId}`, page.url()).href);
  await page.getByText('Fakturadato').waitFor();
  // Latin-1 turns each byte into one character, so the binary file can be searched as text without
  // losing anything.
  const paper = (await page.pdf({ format: 'A4' })).toString('latin1');
  // Each sheet is an object of type /Page. The word boundary leaves out /Pages, the node that
  // gathers them, which would otherwise be counted too.
  expect(paper.match(/\/Type\s*\/Page\b/g)).toHaveLength(1);
});

it.each([
  ['Marvik', 2, '1651'],
  ['Lundo', 3, '1303'],
  ['Kestrup', 5, '501'],
])('%s: staff change what is ordered and who fetches it, and answer the customer', async (_brand, tenant, shop) => {
  const page = await goToLastQuestions(open, tenant);
  await payAtPickup(page);
  const [order] = (await ordersAt(page, `${tenant}_${shop}`, 'mette@example.com')) as unknown as { extId: string }[];

  const office = await openOffice(open, `orders/${order!.extId}`, { tenantId: tenant, shopNumber: shop });
  // Each change has to be signed with a name before it is stored, whatever was edited.
  const save = async () => {
    await button(office, 'Gem ændringer').click();
    await office.getByRole('textbox', { name: 'Angiv dit navn' }).fill('Søren');
    await button(office.getByRole('dialog'), 'Ok').click();
  };
  const edit = () => button(office, 'Rediger').first().click();

  await edit();
  await button(office, 'Rediger varer').click();
  await button(office, 'En mere').click();
  // The customer ordered one, so a single press makes it two.
  await heading(office, '2 x Ostefad').waitFor();
  await save();
  // Number and name may stand in separate elements, with or without space between them.
  await office.locator('.order-card', { hasText: /2\s*Ostefad/ }).waitFor();

  await edit();
  // Exact, so "Rediger varer" is not counted. The second of the remaining buttons, index 1, opens
  // the customer's details.
  await office.getByRole('button', { name: 'Rediger', exact: true }).nth(1).click();
  await office.getByLabel('Navn').fill('Mette Madsen');
  const repeated = office.getByLabel('Gentag e-mail');
  if (await repeated.count()) await repeated.fill('mette@example.com');
  await save();
  await office.locator('.order-card').getByText('Mette Madsen').waitFor();

  await writeToShop(page, order!, 'Er der nødder i?');
  // The office page was loaded before the customer wrote, so it is reloaded to show the message.
  await office.reload();
  await button(office, 'Svar kunden').click();
  await office.getByRole('dialog').getByRole('textbox').fill('Nej, slet ingen.');
  await button(office.getByRole('dialog'), 'Send').click();
  await office.getByText('Nej, slet ingen.').waitFor();
  // This is still the customer's own page with the messages, where `writeToShop` left it; the
  // reload brings in the answer.
  await page.reload();
  await page.getByRole('listitem').filter({ hasText: 'Nej, slet ingen.' }).waitFor();
});
