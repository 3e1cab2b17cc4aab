/** What staff set for their shop and their brand, and how customers meet it. */
import { expect, it } from 'vitest';
import type { ServerData } from '@/domain/records/serverData';
import type { Shop } from '@/domain/records/shop';
import type { PickupDateTimeRule } from '@/domain/records/rules';
import { seriousFindings, useApplication } from './application';
import { button, pressAndRead, reloadAt } from './roads';
import { openOffice } from './staff';

const { ask, open, mayFail } = useApplication();
const desk = { width: 1280, height: 900 };
const lundo = { tenantId: 3, shopNumber: '1303' };
/** A busy machine takes its time. */
const soon = <T>(read: () => T) => expect.poll(read, { timeout: 20_000 });
/**
 * Names the tenant and carries no token of the staff.
 */
const asCustomer = { 'x-tenant-id': '3' };
/**
 * Asks the server anew at each call, so a poll sees what is stored and not what the page shows. It
 * expects the shop to be there.
 */
const strandby = async () =>
  (await ask<Shop[]>('/shops', asCustomer)).find(({ shopNumber }) => shopNumber === lundo.shopNumber)!;
/**
 * A shop closed for the day has one rule of this name, an open one has none. The number in the
 * name is that of lundo above.
 */
const closings = async () =>
  (await ask<{ data: PickupDateTimeRule[] }>('/pickup-date-time-rules', asCustomer)).data.filter(
    ({ name }) => name === 'closeDownShop-1303',
  );

it('lets a shop tell its customers something, choose how they pay, and close for the day', async () => {
  const page = await openOffice(open, 'shopSettings', lundo);
  const address = page.getByLabel('E-mail');
  await address.fill('anna@example.com');
  await page.getByLabel('Bager').check();
  // Enter in the form saves as the button does; the address then stands in a cell of the list.
  await page.keyboard.press('Enter');
  await page.getByRole('cell', { name: 'anna@example.com', exact: true }).waitFor();
  // The same address as a new entry is refused, and the message says why.
  await address.fill('anna@example.com');
  await button(page, 'Gem adressen').click();
  await page.getByText('Adressen står allerede på listen').waitFor();
  // Whoever changes an address meets no address but the others.
  await address.fill('');
  // Here the entry is saved under its own address, which counts as no duplicate.
  await button(page, 'Redigér anna@example.com').click();
  await page.getByLabel('Vin').check();
  await button(page, 'Gem adressen').click();
  // One picture for each kind chosen: Bager from the first save and Vin from the change. One alone
  // would mean that the change had replaced the first choice.
  await soon(() => page.getByRole('img', { name: /Bager|Vin/ }).count()).toBe(2);

  await button(page, 'TILFØJ EXTRA BOX').click();
  // Where the boxes are hidden, a save shows what is missing in them.
  await page.getByLabel('Add extra info boxes').click();
  // The new box has no text yet and is hidden by the press before. This save brings it into view,
  // so that the message can be filled in and saved by the second press.
  await button(page, 'GEM: Custom').click();
  await page.getByPlaceholder('Enter message here').fill('Brug indgangen ved havnen.');
  await button(page, 'GEM: Custom').click();
  await soon(async () => (await strandby()).shopOptions?.extraInfoBoxes?.[0]?.message).toContain('havnen');
  await page.getByLabel('Butikken vælger selv').click();
  await page.getByLabel('Betaling ved afhentning').click();
  // The two presses set the first two values; the third shows that paying when ordering stays off
  // until somebody switches it on.
  await soon(async () => (await strandby()).shopOptions?.paymentOptions).toEqual({
    shopPaymentOptionBypass: true,
    postpaidOrdersEnabled: true,
    prepaidOrdersEnabled: false,
  });

  const closing = page.getByLabel('Luk for afhentning i dag');
  await closing.click();
  // Waits for the rule at the server before the reload, which would otherwise race with the save.
  // After the reload the switch has to show what was stored.
  await soon(closings).toHaveLength(1);
  expect(await seriousFindings(page)).toEqual([]);
  await page.reload();
  await soon(() => closing.isChecked()).toBe(true);
  await closing.click();
  // Opening the shop again takes the rule away, so the test leaves no closing behind.
  await soon(closings).toEqual([]);
  await page.close();
}, 120_000);

// Settings that need a second one to work have to say so: payment at pickup needs another switch,
// and new opening times need days and a closing time.
it('says what is still missing before a setting does what it says', async () => {
  const page = await openOffice(open, 'shopSettings');
  await page.getByLabel('Butikken vælger selv').click();
  await page.getByLabel('Betaling ved afhentning').click();
  const unpaid = page.getByText('Kunderne kan kun betale, når de bestiller.');
  await soon(() => page.getByLabel('Betaling ved afhentning').isChecked()).toBe(true);
  // The switch is on, and yet the note stands; it goes when the other way to pay is pressed too.
  await unpaid.waitFor();
  await page.getByLabel('Betaling ved bestilling').click();
  await unpaid.waitFor({ state: 'detached' });
  // A second press puts this switch back.
  await page.getByLabel('Butikken vælger selv').click();

  await page.goto(new URL('/admin/timePicker', page.url()).href);
  await button(page, 'Nye tider').click();
  // The new times stand last on the page. With the opening time alone filled in, both complaints
  // must show at once: no days, and no second time.
  await page.getByRole('textbox', { name: 'Åbner', exact: true }).last().fill('10:00');
  await button(page, 'Gem').click();
  await page.getByText('Vælg, hvilke dage tiderne gælder').waitFor();
  await page.getByText('Skriv også denne tid').waitFor();
  expect(await seriousFindings(page)).toEqual([]);
  await page.close();
});

// The stored value goes from false to 14, to 0 when switched off, and back to 14. Changing the
// description in between must leave the 14 alone.
it('keeps the number of a function that has one, whatever else is changed', async () => {
  const page = await openOffice(open, 'featureToggle', lundo);
  const stored = async () =>
    (await ask<Record<string, { value: unknown }>>('/feature-toggles', asCustomer))['limitToLeadTime']!.value;
  const limit = page.getByRole('group', { name: 'Limit to lead time' });
  // Without a number the switch can't go on: the page asks for one above 0, and both the box and
  // the server stay at false.
  await limit.getByRole('checkbox').click();
  await limit.getByText('Skriv et tal over 0').waitFor();
  expect([await limit.getByRole('checkbox').isChecked(), await stored()]).toEqual([false, false]);
  // Typing alone isn't waited for at the server; the press on the switch is what the stored 14 is
  // read after.
  await limit.getByLabel('Antal').fill('14');
  await limit.getByRole('checkbox').click();
  await soon(stored).toBe(14);

  await button(page, 'Ret beskrivelsen: Limit to lead time').click();
  await page.getByRole('dialog').getByLabel('Label').fill('Betaling kun for de næste dage');
  await button(page, 'Gem beskrivelsen').click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await stored()).toBe(14);
  // Off is stored as 0. Switched on again, the function has its 14 back without anybody typing it.
  await limit.getByRole('checkbox').click();
  await soon(stored).toBe(0);
  // The next press waits until the box can be used again after the save.
  await soon(() => limit.getByRole('checkbox').isEnabled()).toBe(true);
  await limit.getByRole('checkbox').click();
  await soon(stored).toBe(14);
  expect(await seriousFindings(page)).toEqual([]);
  await page.close();
});

it('opens a pickup rule by its address', async () => {
  // The id comes from the server, so the page is opened directly and not by way of a list. Tenant
  // 3 must have at least one rule.
  const { data } = await ask<{ data: PickupDateTimeRule[] }>('/pickup-date-time-rules', asCustomer);
  const page = await openOffice(open, `pickupRules/${data[0]!.id}`, lundo);
  await page.getByLabel('Lundo Ribe').check();
  await pressAndRead(button(page, 'Gem'), 'Gemte');
  await page.close();
});

// Three changes by staff, each then looked for on a customer's page. The customer's page "phone"
// stays open from the first to the second, where a reload shows it the closed site.
it('corrects a text, takes a function away and closes the site: customers meet it at once', async () => {
  const page = await openOffice(open, 'localizationSettings');
  await button(page, 'Dansk da').click();
  await page.getByLabel('Søg i teksterne').fill('uden login');
  await page.getByLabel('Dansk: Bestil uden login').fill('Bestil mad nu');
  expect(await seriousFindings(page)).toEqual([]);
  await pressAndRead(button(page, 'Gem tekster'), 'Ændringen er gemt.');
  const phone = await open('/open/6/browser');
  await button(phone, 'Bestil mad nu').waitFor();
  // Without a text the button has its first one again, here and there.
  await page.getByLabel('Søg i teksterne').fill('mad nu');
  // The field is named after the text in force, so after the change it is found as "Bestil mad
  // nu". Once emptied and saved, it goes by "Bestil uden login" again, and the search has to
  // follow.
  await page.getByLabel('Dansk: Bestil mad nu').fill('');
  await pressAndRead(button(page, 'Gem tekster'), 'Ændringen er gemt.');
  await page.getByLabel('Søg i teksterne').fill('uden login');
  await page.getByLabel('Dansk: Bestil uden login').waitFor();
  // A page opened after the save, since the other one began with the changed text.
  const next = await open('/open/6/browser');
  await button(next, 'Bestil uden login').waitFor();
  await next.close();

  await page.goto(new URL('/admin/tenantSettings', page.url()).href);
  await page.getByLabel('Insert custom text for disabled Desktop site').fill('Vi er tilbage kl. 15');
  await button(page, 'Gem: Luk hjemmesiden').click();
  await page.getByLabel('Disable Desktop site').click();
  // The press doesn't wait for its save. Reloading the customer's page before the server has both
  // values could still show the open shop.
  await soon(async () => (await ask<ServerData>('/monitoring', { 'x-tenant-id': '6' })).tenantSettings).toMatchObject({
    isTenantUnavailable: true,
    tenantUnavailableCustomText: 'Vi er tilbage kl. 15',
  });
  await phone.reload();
  await phone.getByText('Vi er tilbage kl. 15').waitFor();
  // The inside of the JSON editor is its makers'.
  expect((await seriousFindings(page)).filter((finding) => !/jse-|data-path/.test(finding))).toEqual([]);
  await phone.close();
  await page.close();

  const office = await openOffice(open, 'featureToggle', lundo);
  const shop = await open('/open/3/browser', desk);
  // Shows first that the search is there; otherwise its absence below would prove nothing.
  await button(shop, 'Søg').waitFor();
  await office.getByRole('checkbox', { name: 'Search for products and categories' }).click();
  // Each try loads the shop again and waits for a product before it counts. On a page that is
  // still empty the count would be 0 as well, and the test would pass for the wrong reason.
  await soon(async () => {
    await shop.reload();
    await shop.locator('.product-tile').first().waitFor();
    return button(shop, 'Søg').count();
  }).toBe(0);
  await shop.close();
  await office.close();
}, 180_000);

// German starts with a single translated text. A customer who chooses it must meet that text in
// German and the others in English, and nobody is offered it once it is out of use.
it('begins a language, and offers it to customers before every text is translated', async () => {
  const demo = { tenantId: 1, shopNumber: '1' };
  const page = await openOffice(open, 'localizationSettings', demo);
  await button(page, 'New language').click();
  await page.getByLabel('Language code').fill('de');
  await page.getByLabel('Language name').fill('Deutch');
  await page.getByLabel('Customers can choose').click();
  await button(page, 'Save').click();
  // The rename corrects the name; the code "de" stays, as the button pressed afterwards shows.
  await button(page, 'Rename Deutch').click();
  await page.getByLabel('Language name').fill('Deutsch');
  await button(page, 'Save').click();
  await button(page, 'Deutsch de').click();
  await page.getByLabel('Search the texts').fill('choose the restaurant');
  await page.getByLabel('Deutsch: Choose the restaurant').first().fill('Restaurant wählen');
  await pressAndRead(button(page, 'Save texts'), 'The change is saved.');

  const shop = await open('/open/1/browser', desk);
  await shop.getByRole('combobox').selectOption('Deutsch');
  // The chosen language must outlast a reload.
  await reloadAt(shop.getByText('Restaurant wählen').first());
  await shop.getByText('No restaurant chosen yet').waitFor();

  await page.getByLabel('In use: Deutsch').click();
  // A new customer's page is opened only when the switch shows the change.
  await soon(() => page.getByLabel('In use: Deutsch').isChecked()).toBe(false);
  const next = await open('/open/1/browser', desk);
  await next.getByText('Choose the restaurant').first().waitFor();
  expect(await next.getByRole('combobox').innerText()).not.toContain('Deutsch');
  await shop.close();
  await next.close();
  await page.close();
}, 120_000);

it('saves nothing from a page that could not load, and puts a switch back that could not be saved', async () => {
  const page = await openOffice(open, 'orders', lundo);
  const failing = '**/api/monitoring?**';
  await page.goto(new URL('/admin/shopSettings', page.url()).href);
  const warm = page.getByLabel('Butikken sælger varm mad');
  await warm.waitFor();
  // Set after the page has loaded, so that the settings are there and just the save fails.
  await page.route('**/api/shops/**', (route) => route.fulfill({ status: 500, json: {} }));
  const before = await warm.isChecked();
  await pressAndRead(warm, 'Det lykkedes ikke. Prøv igen.');
  // The press moves the switch and the failure must move it back, to whichever side it was on
  // before.
  await soon(() => warm.isChecked()).toBe(before);

  await page.goto(new URL('/admin/tenantSettings', page.url()).href);
  // Typed while the settings are loaded; the last check of this test looks for it again.
  await page.getByLabel('Overskrift, iOS').fill('Ny app');
  await page.route(failing, (route) => route.fulfill({ status: 500, json: {} }));
  // Counted from 0: the second button of that name. The press makes the page fetch the settings,
  // which fails from the line above on.
  await button(page, 'Gem: Appens opdatering').nth(1).click();
  await page.getByText('Indstillingerne kunne ikke hentes').waitFor();
  // "inert" has an empty value when it is set, so the test is for null, not for a text. While it
  // stands, nothing in the settings can be pressed or typed.
  await soon(() => page.locator('.settings').getAttribute('inert')).not.toBe(null);
  await page.unroute(failing);
  await button(page, 'Prøv igen').click();
  await soon(() => page.locator('.settings').getAttribute('inert')).toBe(null);
  // The settings were fetched again after the failure, and what had been typed is still in the
  // field.
  expect(await page.getByLabel('Overskrift, iOS').inputValue()).toBe('Ny app');
  mayFail(/500|errorObject/);
  await page.close();
}, 120_000);
