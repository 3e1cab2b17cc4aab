/** What staff promise their customers: a code that lasts for one order, and news for some of them alone. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { accept, button, giveEmail, goToBasket, identify, isOrdered, pay } from './roads';
import { sendOrder, startOrder, takeAway } from './roads';
import { openOffice } from './staff';

/**
 * Follows two promises from the office to the customer's phone. In the first test staff make a
 * voucher for one use and a price rule tied to it, and two customers try the code in turn. In the
 * second they make a card and a group that may see it, and a guest loses sight of it by logging
 * in. The steps build on each other: a voucher or card has to be saved before the next form can
 * offer it.
 */
const { open, mayFail } = useApplication();

const dialogOf = (page: Page) => page.getByRole('dialog').first();
async function save(page: Page): Promise<void> {
  await button(dialogOf(page), 'Gem').click();
  // The dialog closing is the sign that saving is done. `goIn` loads a new page right afterwards
  // and could cut off a request still under way.
  await dialogOf(page).waitFor({ state: 'detached' });
}
const goIn = (office: Page, address: string) => office.goto(new URL(`/admin/${address}`, office.url()).href);

it('takes a discount off for as many orders as the code allows', async () => {
  const office = await openOffice(open, 'voucherRules');
  await button(office, 'Ny rabatkode').click();
  const voucher = dialogOf(office);
  await voucher.getByLabel('Navn').fill('Fodboldklubben');
  await voucher.getByLabel('Kode').fill('velkommen');
  await voucher.getByLabel('Kan kun bruges et vist antal gange').click();
  await voucher.getByLabel('Antal gange', { exact: true }).fill('1');
  // Pressed directly, since `save` would wait for the dialog to close, and a code already in use
  // keeps it open.
  await button(voucher, 'Gem').click();
  await voucher.getByText('Koden er allerede i brug').waitFor();
  await voucher.getByLabel('Kode').fill('BOLD');
  await save(office);

  await goIn(office, 'priceRules');
  await button(office, 'Ny prisregel').click();
  const rule = dialogOf(office);
  await rule.getByLabel('Dato').fill('*-*-*');
  await rule.getByLabel('Rabat', { exact: true }).fill('4');
  // The rule is tied to the voucher by ticking its name, which is there to tick because the
  // voucher was saved first.
  await rule.getByLabel('Fodboldklubben').check();
  await rule.getByPlaceholder('Search for products').fill('appelsin');
  await rule.getByLabel('Appelsinvand').check();
  await save(office);
  await office.close();

  const first = await redeem();
  await first.getByText('Rabat4,-').waitFor();
  await button(first, 'Næste').click();
  await giveEmail(first, 'bold@example.com');
  await takeAway(first);
  await accept(first);
  await sendOrder(first);
  await pay(first, 'Betal');
  // The single use has to be spent by a completed order before the second customer tries the code.
  await isOrdered(first);
  await first.close();
  const second = await redeem();
  // A used-up code gets the same answer as one that does not exist.
  await second.getByText('Koden findes ikke eller er udløbet.').waitFor();
  await second.close();
  mayFail();
}, 120_000);

async function redeem(): Promise<Page> {
  const phone = await open('/open/6/browser');
  await startOrder(phone, 'Appelsinvand');
  await goToBasket(phone);
  // Stored as BOLD and typed in small letters: the discount of the first customer shows that case
  // does not matter.
  await phone.getByLabel('Kampagnekode').fill('bold');
  await button(phone, 'ok').click();
  return phone;
}

it('shows a card to the customers of its group alone', async () => {
  const office = await openOffice(open, 'marketingCards', { tenantId: 100, shopNumber: '11415' });
  await button(office, 'Create new card').click();
  const card = dialogOf(office);
  await card.getByLabel('Navn').fill('Nye kunder');
  await card.getByLabel('Kortets HTML').fill('<b>Velkommen til byen</b><script>alert(1)</script>');
  await card.getByRole('region').getByText('Velkommen til byen').waitFor();
  // The script is gone from the field itself, not just from the preview. `inputValue` does not
  // wait for a change, hence the wait for the preview before it.
  expect(await card.getByLabel('Kortets HTML').inputValue()).toBe('<b>Velkommen til byen</b>');
  expect(await seriousFindings(office)).toEqual([]);
  await save(office);

  await goIn(office, 'targetGroups');
  await button(office, 'Ny målgruppe').click();
  const group = dialogOf(office);
  await group.getByLabel('Navn').fill('Gæster');
  const expression = group.getByRole('textbox', { name: 'Hvem er med?' });
  // The form is the same as in the valid expression below; only the name `vip` is not accepted.
  await expression.fill('guest && !vip');
  await button(group, 'Tilføj udtryk').click();
  await group.getByText('Inserted expression is not valid').waitFor();
  await expression.fill('guest && !signedIn');
  // The expression is typed but not yet added, so saving stops with a reminder instead of dropping
  // it silently.
  await button(group, 'Gem').click();
  await group.getByText('Tilføj det, du har skrevet').waitFor();
  await button(group, 'Tilføj udtryk').click();
  // A row without cards does not make a group either, so this attempt to save is refused too.
  await button(group, 'Ny række').click();
  await button(group, 'Gem').click();
  await group.getByText('Group can not be empty!').waitFor();
  const picker = group.getByRole('combobox', { name: 'Føj et kort til rækken' });
  for (const name of ['Nye kunder', 'Medlemskab']) {
    await picker.fill(name);
    await office.getByRole('option', { name }).click();
    // Each card has to stand in the row before the next is picked, so that Medlemskab reliably
    // starts out second.
    await group.getByRole('definition').filter({ hasText: name }).waitFor();
  }
  // The second card goes first, once the picker leaves the focus where it is put.
  const first = group.getByRole('definition').first();
  const moveAhead = () => button(group, 'Flyt Medlemskab').press('ArrowLeft');
  await expect.poll(() => moveAhead().then(() => first.innerText())).toBe('Medlemskab');
  expect(await seriousFindings(office)).toEqual([]);
  await save(office);
  await office.close();

  const phone = await open('/open/100/mobileBrowser');
  const news = phone.getByText('Velkommen til byen');
  // The guest must have seen the card first; otherwise its absence at the end would prove nothing.
  await news.waitFor();
  await button(phone, 'Log ind').click();
  await phone.getByLabel('Indtast din e-mail').fill('mette@example.com');
  await button(phone, 'Næste').click();
  await identify(phone);
  // This text shows that the page has caught up with the login, before the guests' card is checked
  // to have gone.
  await phone.getByText('Din rabat venter i kurven.').waitFor();
  await news.waitFor({ state: 'detached' });
  await phone.close();
}, 120_000);
