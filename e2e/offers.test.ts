/** What staff offer is what customers pay, or the back office says why not. */
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { addDish, button, goToBasket, openMenu, startOrder } from './roads';
import { openOffice } from './staff';

const { open } = useApplication();

it('takes an amount off a menu wherever its price stands, and names it when another offer comes too late', async () => {
  // Opens the back office anew at every call, so the second visit shows the rules as they were
  // saved.
  const openRules = () => openOffice(open, 'priceRules', { tenantId: 100, shopNumber: '11397' });
  const office = await openRules();
  const form = office.getByRole('dialog');
  // Fills in the form and presses save, but leaves the outcome to the caller: the dialog closes
  // when the rule is taken and stays open with a reason when it isn't.
  const offer = async (value: string) => {
    await button(office, 'Ny prisregel').click();
    await form.getByLabel('Dato').fill('*-*-*');
    // A label is otherwise matched by any part of it, so the exact name keeps other fields with
    // the word in them out.
    await form.getByLabel('Rabat', { exact: true }).fill(value);
    await form.getByPlaceholder('Search for products').fill('Frokosttallerken');
    await form.getByLabel('Frokosttallerken').check();
    await button(form, 'Gem').click();
  };
  await offer('15');
  await form.waitFor({ state: 'detached' });
  // The same dish already has its 15 off, so this one is refused, and the message has to name the
  // rule that goes first.
  await offer('20');
  await form.getByText(/Regel nr\. \d+ \(Kroner pr\. stk\.: 15\) går først for Frokosttallerken\./).waitFor();

  // An older rule that takes the dish in ends the offer.
  const again = await openRules();
  // The warning comes as soon as the dish is ticked. Nothing is saved here, so the 15 kroner still
  // hold for the customer below.
  await again.getByRole('row').last().getByRole('button').last().click();
  await again.getByPlaceholder('Search for products').fill('Frokosttallerken');
  await again.getByLabel('Frokosttallerken').check();
  await again.getByText(/Reglen går før regel nr\. \d+ \(Kroner pr\. stk\.: 15\) for Frokosttallerken\./).waitFor();

  const page = await open('/open/100/mobileBrowser');
  await openMenu(page, 'Vesterbro', 'Afhent i restaurant');
  // The menu costs 119,00 in its medium size, and 119 - 15 = 104. The dialog and the basket say
  // 107,00, which is 3,00 more for the deposit.
  await page.getByText('104,00').first().waitFor();
  await addDish(page, 'Frokosttallerken');
  // With the deposit.
  await button(page.getByRole('dialog'), /LÆG I KURV\s*107,00/).click();
  await goToBasket(page);
  await page.locator('.basket-line', { hasText: 'Frokosttallerken' }).getByText('107,00').waitFor();
});

it('says in the basket that one of two is missing', async () => {
  const page = await open('/open/6/browser');
  await startOrder(page, 'Svenden');
  await goToBasket(page);
  const lines = page.locator('.basket-line');
  // The offer puts two lines in the basket. Taking one away is allowed; the objection comes when
  // the customer wants to go on.
  await button(page, 'Fjern Svenden').first().click();
  await expect.poll(() => lines.count()).toBe(1);
  await button(page, 'Næste').click();
  await page.getByText('Svenden er 2 for 1 og sælges parvis, som minimum to.').waitFor();
});
