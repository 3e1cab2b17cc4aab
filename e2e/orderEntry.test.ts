/** Staff take an order for a customer who has no phone, and fill shops with orders to try them. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, ordersAt, startOrder } from './roads';
import { openOffice } from './staff';

const { open, mayFail } = useApplication();

const search = (page: Page) => page.getByPlaceholder('Tilføj en vare');
/**
 * Returns once the button that takes one away again is enabled, the sign that the dish has arrived
 * in the order. Going on earlier could miss it in the sum or in what is saved.
 */
async function add(page: Page, name: string): Promise<void> {
  await search(page).fill(name);
  await search(page).press('Enter');
  await page.getByLabel(`− ${name}`).and(page.locator(':enabled')).waitFor();
}

/** What the phone shop asks for a large menu with another drink and a dip. */
async function priceOnPhone(): Promise<string> {
  const phone = await open('/open/6/browser');
  await startOrder(phone, 'Murermester Menu');
  const dialog = phone.getByRole('dialog');
  await button(dialog, 'Stor').first().click();
  // Drinks and dips are found by position, counted from 0: the third and fourth sections of the
  // dialog. Another section before them would shift both.
  const [drinks, dips] = [dialog.locator('details').nth(2), dialog.locator('details').nth(3)];
  await drinks.locator('summary').click();
  await drinks.getByRole('radio', { name: 'Jordbærshake' }).check();
  await dips.locator('summary').click();
  await dips.locator('li', { hasText: 'Chilidip' }).getByRole('button').last().click();
  const total = await button(dialog, 'LÆG I KURV').innerText();
  await phone.close();
  // Takes the first run of digits, so a button reading "114,00" gives "114". Callers add ",00" or
  // multiply by 100, which holds as long as the price is in whole kroner.
  return /\d+/.exec(total)![0];
}

// The expected price is read from the customers' shop first, so it follows the menu and need not
// be kept here. Two pages are gone through, hence the longer time limit.
it('charges what the shop charges, once, and keeps what was typed until then', async () => {
  const price = await priceOnPhone();
  const page = await openOffice(open, 'newOrder');
  // From the search on, the keyboard comes to the customer's name.
  await search(page).focus();
  const name = page.getByLabel('Navn');
  const isThere = () => name.evaluate((field) => field === document.activeElement);
  // Steps on until the field has the focus. The loop has no limit of its own: if the keyboard
  // can't get there, only the test's time limit ends it.
  while (!(await isThere())) await page.keyboard.press('Tab');
  // Typed blindly into whatever has the focus, where `fill` would have focused the field by itself
  // and proved nothing.
  await page.keyboard.type('Åse Østergaard');
  await add(page, 'Murermester Menu');
  await page.getByLabel('Stor', { exact: true }).check();
  await page.getByRole('radio', { name: 'Jordbærshake' }).check();
  await page.getByRole('group', { name: 'Dip' }).getByLabel('+ Chilidip').click();
  const sum = page.locator('.new-order .sum');
  await expect.poll(() => sum.innerText()).toBe(`${price},00`);
  await page.reload();
  // The name was typed but not sent, so after the reload it can only come from a kept draft.
  await expect.poll(() => page.getByLabel('Navn').inputValue()).toBe('Åse Østergaard');

  await page.getByText('Kun i dag').waitFor();
  await page.getByLabel('Tidspunkt').click();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, '17:30').click();
  // Brixo mails every receipt: without an address the server would refuse the order.
  await button(page, 'Opret bestilling').click();
  await page.getByRole('alert').filter({ hasText: 'Skal udfyldes' }).waitFor();
  await page.getByLabel('E-mail').fill('aase@example.com');
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Opret bestilling').dblclick();
  await page.locator('.order-details', { hasText: 'aase@example.com' }).waitFor();
  expect(await page.locator('.order-details tfoot').innerText()).toContain(`${price},00`);
  const orders = await ordersAt(page, '6_1001', 'aase@example.com');
  // Amounts are stored in hundredths, so a price of "114" is expected as 11400. The list has one
  // entry, which shows that the double press made one order.
  expect(orders.map(({ totalAmountCents }) => totalAmountCents)).toEqual([Number(price) * 100]);
  await page.close();
}, 180_000);

it('makes twenty orders at once, for another shop', async () => {
  const page = await openOffice(open, 'orders/generateOrders');
  await button(page, 'New order').click();
  const dialog = page.getByRole('dialog');
  await button(dialog, 'Save').click();
  // Counted from 0, so at least four fields must complain when the empty form is saved.
  await dialog.getByText('All fields are required!').nth(3).waitFor();
  await dialog.getByLabel('TT:MM').click();
  await button(page, '17:00').click();
  // Two dialogs are open at this point; the name makes sure that the one with the times is closed.
  await button(page.getByRole('dialog', { name: 'Pick time' }), 'Luk').click();
  await dialog.locator('.v-select').click();
  await page.getByRole('option', { name: 'Trøjborg' }).click();
  await dialog.getByLabel('Amount').fill('20');
  await dialog.getByLabel('E-mail').fill('twenty@example.com');
  await dialog.getByLabel('Name').fill('Twenty');
  await dialog.getByLabel('Phone number').fill('12345678');
  expect(await seriousFindings(page)).toEqual([]);
  await button(dialog, 'Save').click();
  await add(page, 'Svenden');
  // No answer comes: whether they were made, only the shop's own staff can see.
  await page.route('**/api/orders-generate', (route) => route.abort(), { times: 1 });
  // This request is stopped before it reaches the server, so the twenty orders have to come from
  // the second sending, which the used-up route lets through.
  await button(page, 'Send Orders').dblclick();
  await page.getByText('der kom intet svar').waitFor();
  await page.reload();
  // After the reload the batch must still be there, along with the knowledge that its outcome is
  // unknown: sending now leads to a question first. `dialog` is looked up anew at each use, so it
  // still works here.
  await button(page, 'Send Orders').click();
  await button(dialog, 'De mangler, send igen').dblclick();
  // The batch leaves the list only when it has been answered for. Counting before that could find
  // too few orders.
  await page.getByText('X 20').waitFor({ state: 'detached' });
  // Exactly twenty: a second batch from the double press would make it forty.
  expect(await ordersAt(page, '6_1002', 'twenty@example.com')).toHaveLength(20);
  mayFail(/ERR_FAILED|Network Error/);
  await page.close();
});
