/*
 * Follows support staff through the order control panel: one test repairs an order that was paid
 * but is missing in the till, the other looks at an order of another brand. In the first, what the
 * page sends is recorded from the start, while the order's state is read from the server past the
 * page. The steps build on each other, as the sale is registered before the money goes back and
 * the count at the end covers them all.
 */
import { expect, it } from 'vitest';
import type { ControlPanelOrder } from '../src/domain/records/controlPanel';
import { seriousFindings, useApplication } from './application';
import { button } from './roads';
import { applicationOn } from './screens';
import { openOffice } from './staff';

const settings = { pointOfSaleDelay: 0, refundCode: 'retur' };
const { open, ask, mayFail } = useApplication({ settings });

it('finds an order that the till has lost, registers it and pays the customer back, each once', async () => {
  const page = await openOffice(open, 'ordercontrolpanel/');
  const sent: string[] = [];
  page.on('request', (request) => {
    // Only calls to the till and to the payment service are kept, with method and body; the page's
    // other requests don't count.
    if (/norvane-api|payment-api/.test(request.url())) sent.push(`${request.method()} ${request.postData()}`);
  });
  // The request in read() is made outside the page, so it has to bring the token and the tenant
  // along itself.
  const token = await (await applicationOn(page)).evaluate(({ $store }) => $store.getters.jwtToken!);
  const read = async () => {
    const url = '/order-statistics?orderControlPanelData=1&tenantId=6&orderNumbersFilter=BX101008';
    const headers = { authorization: token, 'x-tenant-id': '6' };
    const { orders } = await ask<{ orders: ControlPanelOrder[] }>(url, headers);
    return orders[0]!;
  };

  await button(page, 'Ordrenumre').click();
  await button(page, 'Hent ubekræftede registreringer').click();
  const order = button(page.locator('.dense-table'), 'BX101008');
  // Typed in small letters, though the number is written in capitals: the search must not mind.
  await page.getByPlaceholder('Search within the table').fill('bx101008');
  await order.getByRole('img', { name: 'Mangler i kassen' }).waitFor();
  await order.click();
  const bar = page.locator('.order-bar');
  expect(await seriousFindings(page)).toEqual([]);

  // Buttons that set something going are clicked twice in a row, as impatient staff do; the count
  // of requests below shows whether one went out twice.
  await button(bar, 'Registrér salg').dblclick();
  await page.getByText('Skal salget for ordre BX101008 registreres i kassen?').waitFor();
  await button(page.getByRole('dialog'), 'Ok').dblclick();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await bar.locator('.used', { hasText: 'Registrér salg' }).waitFor();

  await button(bar, 'Refundér kort').dblclick();
  const code = page.getByLabel('Refusionskode');
  await code.fill('forkert');
  await code.press('Enter');
  await page.getByText('Refusionskoden er forkert').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  mayFail(/403|Refusionskoden/);
  // The wrong code was refused and the money is still with the shop.
  expect(await read()).toMatchObject({ paymentDetailedStatus: 'captured' });

  await button(bar, 'Refundér kort').click();
  await code.fill(settings.refundCode);
  await button(page.getByRole('dialog'), 'Refundér kort').dblclick();
  await expect.poll(async () => (await read()).paymentDetailedStatus).toBe('refunded');
  // Waits until the button is at rest, so that a second request would have been sent by the time
  // they are counted.
  await bar.locator('.v-btn--loading').first().waitFor({ state: 'detached' });
  // One for the sale, one for the refund with the wrong code and one with the right code. A double
  // click that got through would make a fourth.
  expect(sent.map((request) => request.split(' ')[0])).toEqual(['POST', 'POST', 'POST']);
  // The code must not stay behind in the browser, where the next person at this computer could
  // find it.
  expect(JSON.stringify(await page.evaluate(() => ({ ...localStorage })))).not.toContain(settings.refundCode);

  await button(page, 'Hent ordrerne igen').click();
  await order.waitFor();
  // With the orders fetched anew, the mark for "missing in the till" is gone.
  await order.getByRole('img').waitFor({ state: 'detached' });
  await page.close();
});

it('shows an order of another brand as its own shop sees it', async () => {
  const page = await openOffice(open, 'ordercontrolpanel/');
  await button(page, 'Ordrenumre').click();
  const numbers = page.getByLabel('Search by Order Number');
  // Three numbers in one field, parted by spaces: one of another brand, one of the staff's own and
  // one that doesn't exist.
  await numbers.fill('VO101005 BX101002 XX1');
  await numbers.press('Enter');
  await page.getByText('Ikke fundet: XX1').waitFor();
  await button(page.locator('.dense-table'), 'VO101005').click();
  // Past the other orders, to what is done about this one.
  await page.keyboard.press('Tab');
  // Acts on whatever the Tab key has reached, so nothing may move the focus between the click on
  // the order and here.
  await page.keyboard.press('Enter');
  const dialog = page.getByRole('dialog');
  await dialog.getByText('Ordrenr. VO101005').waitFor();
  await dialog.getByText(/^Vorlen /).waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await page.close();
});
