/** What staff hold back, and how a customer meets it: a dish that isn't made for some days, and a day that is full. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { addDays } from '../src/domain/time/calendar';
import { seriousFindings, useApplication } from './application';
import { accept, addDish, button, giveEmail, goToBasket, isOrdered, pay, sendOrder, startOrder } from './roads';
import { loseAnswer, pressAndRead, takeAway } from './roads';
import { openOffice } from './staff';

const { open, mayFail } = useApplication();

/**
 * Ignores case, so the button is found however its label is capitalised, and looks inside the
 * dialog alone.
 */
const step = (page: Page, name: 'næste' | 'færdig') => button(page.getByRole('dialog'), new RegExp(name, 'i'));

/**
 * Asks the page for the day, because its clock and time zone may differ from those of the test.
 * The Swedish format is YYYY-MM-DD, which date fields accept.
 */
const dayIn = (page: Page) => page.evaluate(() => new Date().toLocaleDateString('sv'));

/**
 * Expects the dialog to be open on its first step and leaves it on the second with the dish
 * ticked. The caller then chooses a stop or a number and finishes. For a single day both dates are
 * the same.
 */
async function restrict(page: Page, firstDay: string, lastDay: string, dish: string): Promise<void> {
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Flere dage i træk').check();
  await dialog.getByLabel('Første dag').fill(firstDay);
  await dialog.getByLabel('Sidste dag').fill(lastDay);
  await step(page, 'næste').click();
  await dialog.getByLabel(dish, { exact: true }).check();
}

// The phone fills its basket before the stops exist, so the dishes are caught at the till and not
// already on the menu.
it('stops a dish over the end of a month on the chosen days alone', async () => {
  const phone = await open('/open/6/browser');
  await startOrder(phone, 'Softice');
  await addDish(phone, 'Brownie');

  const office = await openOffice(open, 'capacityRules');
  const today = await dayIn(office);
  const stops = [
    // Every number of a day is in this range, and today isn't.
    { dish: 'Softice', days: [addDays(today, 1), addDays(today, 31)] },
    { dish: 'Brownie', days: [today, today] },
  ] as const;
  for (const { dish, days } of stops) {
    await button(office, 'Ny begrænsning').first().click();
    // The days are a fixed pair thanks to "as const", which lets TypeScript spread them into two
    // parameters. If today is the 10th of a month with 30 days, Softice is stopped from the 11th
    // to the next 11th. Comparing day numbers alone would wrongly stop it today.
    await restrict(office, ...days, dish);
    await office.getByLabel('Stop for bestilling').check();
    expect(await seriousFindings(office)).toEqual([]);
    await step(office, 'færdig').click();
    await office.getByRole('dialog').waitFor({ state: 'detached' });
  }
  await office.close();

  // Who has it in the basket already hears of it at the till.
  await goToBasket(phone);
  await button(phone, 'Næste').click();
  await giveEmail(phone);
  // Anchored at the start, so the message can't name Softice before Brownie.
  await phone.getByText(/^\s*Brownie kan ikke bestilles her i dag/).waitFor();
  await phone.close();
});

it('takes no more orders for a dish than staff allow', async () => {
  const office = await openOffice(open, 'capacityRules');
  const today = await dayIn(office);
  await button(office, 'Ny begrænsning').first().click();
  // None of the sample orders has it.
  await restrict(office, today, today, 'Coleslaw');
  await office.getByPlaceholder('Antal').fill('1');
  // The first answer is lost, and the list returned here keeps what was posted meanwhile.
  const posted = await loseAnswer(office, '**/api/capacity-rules**');
  await pressAndRead(step(office, 'færdig'), 'Det lykkedes ikke');
  await office.getByPlaceholder('Antal').fill('1');
  await step(office, 'færdig').click();
  await office.getByText('Højst 1 ordrer').waitFor();
  // Checked after the rule is listed, when the second press has done its work: it must not have
  // posted another rule.
  expect(posted).toHaveLength(1);
  await office.close();

  // Both customers get ready while the dish can still be ordered. Had the second begun after the
  // first order, the limit would have stopped them at the menu instead of at sending.
  const second = await fillIn('Coleslaw', 'second@example.com');
  const first = await fillIn('Coleslaw', 'first@example.com');
  await sendOrder(first);
  await pay(first, 'Betal');
  await isOrdered(first);
  await first.close();
  // Sent after the first order is confirmed, so it is certain which of the two gets the last one.
  await sendOrder(second);
  await second.locator('.sold-out', { hasText: 'Coleslaw' }).waitFor();
  await second.getByText('Coleslaw kan ikke bestilles i dag').waitFor();
  await second.close();

  // Who comes later reads it before anything is filled in.
  const third = await open('/open/6/browser');
  await startOrder(third, 'Coleslaw');
  await third.getByText('Coleslaw kan ikke bestilles i dag').waitFor();
  await third.close();
  mayFail();
});

/**
 * Goes through everything up to the point of sending and stops there, so the caller decides when
 * the order leaves. The caller also closes the page.
 */
async function fillIn(dish: string, email: string): Promise<Page> {
  const phone = await open('/open/6/browser');
  await startOrder(phone, dish);
  await goToBasket(phone);
  await button(phone, 'Næste').click();
  await giveEmail(phone, email);
  await takeAway(phone);
  await accept(phone);
  return phone;
}
