/** Food for Saturday is paid now or when it is fetched; afterwards there are letters, an invoice, and changes. */
import { expect, it } from 'vitest';
import { defaultSettings } from '../server/settings';
import { seriousFindings, useApplication } from './application';
import { goToLastQuestions, heading } from './orderedAhead';
import { button, ordersAt, pay } from './roads';

const { ask, open, takeProblems } = useApplication();

it.each([
  ['Marvik', 2],
  ['Lundo', 3],
  ['Kestrup', 5],
])(
  '%s: a cancelled payment and a refused card lose nothing, and the paid order is thanked for',
  async (_brand, tenant) => {
    const page = await goToLastQuestions(open, tenant);
    expect(await seriousFindings(page)).toEqual([]);
    await page.getByLabel('Jeg giver samtykke').check();
    await button(page, 'Betal nu').click();
    await page.waitForURL('**/stand-in/payment/**');
    await pay(page, 'Prøv et afvist kort');
    await pay(page, 'Afbryd');
    await heading(page, 'Er det rigtigt?').waitFor();
    await button(page, 'Betal nu').click();
    await page.waitForURL('**/stand-in/payment/**');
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
  const { href } = new URL(page.url());
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Betal nu').click();
  await page.waitForURL('**/stand-in/payment/**');
  await page.request.post(page.url(), { form: { answer: 'pay' }, maxRedirects: 0 });
  await page.goto(href);
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Betal ved afhentning').click();
  await page.getByLabel('Jeg har læst og accepterer').check();
  await button(page, 'Fortsæt').click();
  await heading(page, 'Tak for din bestilling').waitFor();
  await page.getByText('Din ordre var allerede betalt').waitFor();
  expect(takeProblems().filter((problem) => !/409|OrderIsSent/.test(problem))).toEqual([]);
});

it('takes an order that is paid at pickup, its messages, and its invoice on one page', async () => {
  const page = await goToLastQuestions(open, 2);
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Betal ved afhentning').click();
  await page.getByLabel('Jeg har læst og accepterer').check();
  await button(page, 'Fortsæt').click();
  await heading(page, 'Tak for din bestilling').waitFor();

  const [order] = (await ordersAt(page, '2_1651', 'mette@example.com')) as unknown as { id: number; extId: string }[];
  await page.goto(new URL(`/order-messages/${order!.extId}`, page.url()).href);
  await page.getByLabel('Din besked').fill('Er der lys med til kagen?');
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Send').click();
  await page.getByRole('listitem').filter({ hasText: 'Er der lys med til kagen?' }).waitFor();
  expect(await page.getByLabel('Din besked').inputValue()).toBe('');
  expect(await seriousFindings(page)).toEqual([]);

  const headers = { 'x-tenant-id': '2' };
  const signIn = await page.request.post(new URL('/api/authentication', page.url()).href, {
    headers,
    data: { strategy: 'local', shopNumber: '2_1651', password: defaultSettings.demoPassword },
  });
  const { accessToken } = (await signIn.json()) as { accessToken: string };
  const staff = { ...headers, authorization: accessToken };
  await page.request.post(new URL('/api/invoices', page.url()).href, { headers: staff, data: { orderId: order!.id } });
  const [invoice] = await ask<{ extId: string }[]>(`/invoices?orderId=${order!.id}`, staff);
  await page.goto(new URL(`/invoices/${invoice!.extId}`, page.url()).href);
  await page.getByText('Fakturadato').waitFor();
  const paper = (await page.pdf({ format: 'A4' })).toString('latin1');
  expect(paper.match(/\/Type\s*\/Page\b/g)).toHaveLength(1);
});
