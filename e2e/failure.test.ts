/** What customers and staff see, and what the log gets to know, when the server is gone. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { addDish, button, chooseShop, goToBasket, identify } from './roads';

const { open, stopServer, mayFail } = useApplication();

/** Everything that the page writes down of its failures, in the console and for the server. */
function logOf(page: Page): string[] {
  // The array is handed out empty and fills as events arrive, so callers have to poll it. What
  // happened before the call isn't in it.
  const log: string[] = [];
  page.on('console', (message) => log.push(message.text()));
  page.on('request', (request) => request.url().endsWith('/clientlogging') && log.push(request.postData()!));
  return log;
}

it('tells a customer once that the order was not sent, and the log no token and no password', async () => {
  const [customer, staff] = [await open('/open/6/browser'), await open('/admin/login')];
  await customer.getByLabel('Log ind eller opret dig med e-mail').fill('sofie@example.com');
  await button(customer, 'Log ind').click();
  await identify(customer);
  await button(customer, /^Bestil/).click();
  await chooseShop(customer, 'Aarhus C');
  await addDish(customer, 'Softice');
  await goToBasket(customer);
  await button(customer, 'Næste').click();
  await button(customer, 'Næste').click();
  await button(customer, 'Tag med').click();
  await customer.getByLabel('Jeg accepterer').check();
  // This first attempt is refused while the server still answers. The fields keep their content,
  // so the second click on "Log ind" sends the same password when the server is gone.
  await staff.getByLabel('Butiksnummer').fill('1001');
  await staff.getByLabel('Adgangskode').fill('brand-new-secret');
  await button(staff, 'Log ind').click();
  await staff.getByText('passer ikke').first().waitFor();

  // Listening starts after all the preparations but before the server stops, so the logs hold the
  // failures and not the sign-ins before them.
  const [customerLog, staffLog] = [logOf(customer), logOf(staff)];
  await stopServer();
  await button(customer, 'Til betaling').click();
  await button(staff, 'Log ind').click();
  // These two polls must come before the check for secrets: an empty log would pass that check
  // without proving anything.
  await expect.poll(() => customerLog.join()).toContain('"Authorization2":"xxxx"');
  await expect.poll(() => staffLog.join()).toContain('/api/authentication');
  const told = () => customer.getByRole('alert').or(customer.getByRole('dialog')).allInnerTexts();
  // Alerts and dialogs are gathered into one list, so a message shown in both places, or twice in
  // one, makes two entries and fails.
  await expect.poll(told).toEqual([expect.stringMatching(/^Vi fik ikke svar.*Prøv igen/)]);
  expect([...customerLog, ...staffLog].join()).not.toMatch(/eyJ|brand-new-secret/);
  mayFail();
});
