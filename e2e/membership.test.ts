/** From a plan to the food at the member's price, and out again. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { addDish, button, chooseShop, goToBasket, refusals, logIn, ordersOf, pay, refuse, tellWho } from './roads';

/**
 * Takes one customer into a membership and another through everything a member can change.
 * `refuse` is given the request that is to fail, the action that causes it and the message to
 * expect. The action is therefore kept as a function, so that it can run once in vain and, where
 * the page offers no shortcut, once more for real. `answerCard` and `confirm` answer the card page
 * and the dialogs in between.
 */
const { open, mayFail } = useApplication({ settings: { pointOfSaleDelay: 0 } });

const heading = (page: Page, name: string) => page.getByRole('heading', { name });
/**
 * The heading is awaited first because the card page is reached by a navigation. The answer is the
 * name of a button, to register a card or to cancel.
 */
const answerCard = async (page: Page, answer: string): Promise<void> => {
  await heading(page, 'Dit betalingskort').waitFor();
  await button(page, answer).click();
};
const confirm = (page: Page, answer: string): Promise<void> => button(page.getByRole('dialog'), answer).click();

async function openPlans(): Promise<Page> {
  const page = await open('/open/100/mobileBrowser');
  await page.getByRole('link', { name: 'Medlemskab' }).click();
  return page;
}
it('makes a member of a customer, whose next order costs less', async () => {
  const page = await openPlans();
  await heading(page, 'Godt at vide').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Vælg Basic').click();
  await logIn(page, 'rasmus@example.com');

  await page.getByLabel('Jeg vil i gang').check();
  await page.getByLabel('Jeg har læst').check();
  expect(await seriousFindings(page)).toEqual([]);
  await button(page, 'Næste').click();
  await heading(page, 'Dit betalingskort').waitFor();
  await page.goBack();
  // Back from the card page, the two ticks still hold: this press leads to the card again without
  // setting them anew.
  await button(page, 'Næste').click();
  await answerCard(page, 'Afbryd');

  // What was agreed to is not asked again.
  await button(page, 'Vælg Premium').click();
  await button(page, 'Næste').click();
  await refuse(
    page,
    'subscriptions/activate-plan',
    () => answerCard(page, 'Registrér kort'),
    'Medlemskabet kom ikke i gang',
  );
  // The card was registered before activation failed, so trying again leads straight to the
  // thanks, without another card page.
  await button(page, 'Prøv igen').click();
  await heading(page, 'Tak, fordi du er med!').waitFor();
  expect(await seriousFindings(page)).toEqual([]);

  // The search covers the parent of `main`, so a button beside `main` is found too.
  await button(page.getByRole('main').locator('..'), 'Bestil').click();
  await chooseShop(page, 'Vesterbro');
  await button(page, 'Næste').click();
  await addDish(page, 'Sprød kylling');
  await addDish(page, 'Filterkaffe');
  await goToBasket(page);
  await button(page, /Videre/).click();
  await tellWho(page, 'rasmus@example.com');
  await page.getByLabel('Jeg accepterer').check();
  await button(page, 'Til betaling').click();
  await pay(page, 'Betal');
  await page.getByText('Din mad').first().waitFor();
  // Of 117 kroner the first meal takes 100, and Premium half of the rest.
  const lines = ['Sprød kylling', 'Filterkaffe', 'VorlenPLUS rabat'];
  // 117 less 100 leaves 17, and half of that is 8.5. Comparing the whole list also makes sure that
  // there is one order and no more.
  expect(await ordersOf(page, 'rasmus@example.com', '100_11397')).toEqual([{ lines, paid: 8.5 }]);
  mayFail(refusals);
});

it('lets a member change plan and card, pause, go on and leave, and says so when something fails', async () => {
  const page = await openPlans();
  await button(page, 'Vælg Basic').click();
  await logIn(page, 'mette@example.com');
  // Her plan shows right after the login, without ticks or a card: she is a member already.
  await heading(page, 'VorlenPLUS Basic').waitFor();

  const upgrade = async () => {
    await button(page, 'Opgrader').click();
    await confirm(page, 'Ja, skift');
  };
  await refuse(page, 'subscriptions/switch-plan', upgrade, 'Du har stadig det samme som før');
  // The failed change is repeated from the dialog that reports it, so `upgrade` does not run
  // again.
  await confirm(page, 'Prøv igen');
  await heading(page, 'VorlenPLUS Premium').waitFor();

  const changeCard = async () => {
    await button(page, 'Skift betalingskort').click();
    await answerCard(page, 'Registrér kort');
  };
  await refuse(page, 'subscriptions/update-plan', changeCard, 'Dit nye kort blev ikke gemt');
  // The address still carries a query on the return from the card page. It has to be gone before
  // the button is pressed again.
  await page.waitForURL((url) => url.search === '');
  // Unlike a failed activation, this one starts over: the card has to be registered once more.
  await changeCard();
  await page.getByText('4571 XXXX XXXX 2027').waitFor();
  expect(await seriousFindings(page)).toEqual([]);

  const pause = async () => {
    await button(page, 'Sæt på pause').click();
    await confirm(page, 'Ja, pause');
  };
  // Opens the page on which `pause` finds its button. It stays outside the function because a
  // refused pause leaves the customer there, ready for the second try.
  await button(page, 'Sæt medlemskabet på pause').click();
  await refuse(page, 'subscriptions/state', pause, 'kom ikke på pause');
  await pause();
  await heading(page, 'Dit medlemskab holder pause').waitFor();
  await button(page, 'Til mit medlemskab').click();
  await button(page, 'Start igen').click();
  await heading(page, 'Næste betaling').waitFor();

  const cancel = async () => {
    await button(page, 'Opsig medlemskabet').click();
    await confirm(page, 'Ja, opsig');
  };
  // The button has the same name on both pages: this press opens the farewell page, and the one
  // inside `cancel` asks for confirmation there.
  await button(page, 'Opsig medlemskabet').click();
  await heading(page, 'Vil du opsige dit medlemskab?').waitFor();
  await refuse(page, 'subscriptions/cancel', cancel, 'er ikke opsagt endnu');
  expect(await seriousFindings(page)).toEqual([]);
  await cancel();
  await heading(page, 'Tak, fordi du var med!').waitFor();
  await button(page, 'Til mit medlemskab').click();
  // Leaving ends the payments to come, not what is already paid for: the discount remains until
  // the date shown.
  await page.getByText('Du har stadig din rabat til og med').waitFor();
  mayFail(refusals);
});
