/** Two people look after one menu and one shop: nobody's save undoes what the other has stored. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import type { CatalogRecord, ProductCatalogData, ProductRecord } from '@/domain/records/catalog';
import type { ShopOptionSettings } from '@/domain/records/shop';
import { uid } from '../server/seed/dish';
import { useApplication } from './application';
import { button, pressAndRead } from './roads';
import { applicationOn } from './screens';
import { openOffice } from './staff';

const { open, mayFail } = useApplication();

const brixo = { tenantId: 6, shopNumber: '1001' };
const lundo = { tenantId: 3, shopNumber: '1303' };
const vorlen = { tenantId: 100, shopNumber: '11415' };

interface Colleague {
  shopId: string;
  /** Asks the server, or stores something, from another device. */
  ask: <Answer>(url: string, method?: string, data?: object) => Promise<Answer>;
}
/**
 * Acts with the login of the page itself, but sends its requests past the page's own code, so the
 * page isn't told of what is stored. The page must already show the application: its store gives
 * the token, and its address the origin.
 */
async function colleagueOf(page: Page, { tenantId }: typeof brixo): Promise<Colleague> {
  const running = await applicationOn(page);
  const authorization = await running.evaluate(({ $store }) => $store.getters.jwtToken);
  async function ask<Answer>(url: string, method = 'GET', data?: object): Promise<Answer> {
    const headers = { authorization, 'x-tenant-id': String(tenantId) };
    const answer = await page.request.fetch(new URL(`/api${url}`, page.url()).href, { method, headers, data });
    // A refused request fails here with its method, address and status. Otherwise a change that
    // was never stored would look as if the page had undone it.
    expect(answer.ok(), `${method} ${url}: ${answer.status()}`).toBe(true);
    return (await answer.json()) as Answer;
  }
  return { ask, shopId: (await ask<{ shopId: string }>('/shop-admin/logged')).shopId };
}
/**
 * Asks for the whole catalogue anew at each call, so it shows what is stored now and not what was
 * read before.
 */
const productIn = async ({ ask }: Colleague, number: number): Promise<ProductRecord> =>
  (await ask<ProductCatalogData>('/product-catalog')).products.find((product) => product.id === uid(number))!;
const pageIn = async ({ ask }: Colleague, extId: number): Promise<CatalogRecord> =>
  (await ask<ProductCatalogData>('/product-catalog')).categories.find((page) => page.extId === extId)!;
const dips = async (colleague: Colleague) =>
  (await productIn(colleague, 101)).groups!.find(({ id: one }) => one === uid(11015))!;
const optionsIn = async ({ ask, shopId }: Colleague, name: keyof ShopOptionSettings) =>
  (await ask<ShopOptionSettings>(`/shop-options/${name}?shopId=${shopId}`))[name];

interface Place {
  place: string;
  staff: typeof brixo;
  address: string;
  /** Opens it, so that the colleague is faster. */
  open?: (page: Page) => Promise<void>;
  meanwhile: (colleague: Colleague) => Promise<unknown>;
  change: (page: Page) => Promise<void>;
  stored: (colleague: Colleague) => Promise<unknown>;
  /**
   * What must be stored in the end: the colleague's part and the page's part together.
   */
  both: unknown;
}
const places: Place[] = [
  {
    place: 'the dishes of a group',
    staff: brixo,
    address: `products/${uid(101)}?setBetaMode=1`,
    async open(page) {
      const group = page.locator('.product-part', { hasText: '000000011015' });
      await group.locator('summary').click();
      await button(group, 'Rediger').click();
      await page.getByRole('dialog').waitFor();
    },
    async meanwhile(colleague) {
      const { name, appearance, options, products } = await dips(colleague);
      // The colleague takes out the first dish, which the open dialog still lists. If the dialog
      // stored its whole list, that dish would be back. The expected 502 to 505, and then 601 for
      // Softice, show both changes.
      const subProductIds = products.slice(1).map(({ id_ref }) => id_ref!);
      const group = { name, appearance, options, subProductIds, productId: uid(101) };
      await colleague.ask(`/product-groups/${uid(11015)}`, 'PUT', group);
    },
    async change(page) {
      const dialog = page.getByRole('dialog');
      await dialog.getByPlaceholder('Søg efter en vare').fill('Softice');
      await dialog.getByRole('checkbox', { name: 'Softice', exact: true }).check();
      await button(dialog, 'Gem').click();
    },
    stored: async (colleague) => (await dips(colleague)).products.map(({ id_ref }) => id_ref),
    both: [502, 503, 504, 505, 601].map(uid),
  },
  {
    place: 'the shops that must not sell a dish',
    staff: brixo,
    address: `products/${uid(101)}?setBetaMode=1`,
    async open(page) {
      await button(page, 'Vælg butikker').click();
      await page.getByRole('dialog').getByLabel('Brixo Viby').waitFor();
    },
    // The colleague bars the dish from the shop that is logged in, and the page bars it from Brixo
    // Viby. Two shops make two rules; a single one would mean that the later save had replaced the
    // earlier.
    meanwhile: ({ ask, shopId }) => ask('/assortment-rules', 'PUT', { productId: uid(101), shopIds: [shopId] }),
    async change(page) {
      await page.getByRole('dialog').getByLabel('Brixo Viby').check();
      await button(page.getByRole('dialog'), 'Gem').click();
    },
    stored: async (colleague) => (await productIn(colleague, 101)).assortmentRules?.length,
    both: 2,
  },
  {
    place: 'the dishes and sections of a menu page',
    staff: vorlen,
    address: 'catalogPages',
    async open(page) {
      await page.getByRole('link', { name: 'Dip ( kiosk ) - 105' }).click();
      await button(page, 'Rediger').click();
      await button(page, 'Ny underkategori').waitFor();
    },
    async meanwhile(colleague) {
      // The menu page is sent back as a whole, with its id taken out and set beside the data.
      // Three elements are named here, and a fourth would be dropped by this save.
      const { id: pageId, elements = [], ...page } = await pageIn(colleague, 105);
      const [header, first, second] = elements;
      const changed = [header, { ...first, items: first!.items!.slice(1) }, second];
      await colleague.ask(`/catalog/${pageId}`, 'PUT', { id: pageId, data: { ...page, elements: changed } });
    },
    async change(page) {
      await button(page, 'Ny underkategori').click();
      await button(page, 'Gem ændringer').click();
    },
    // A section without a name is shown by the ids of its dishes. Dip has a name, the next two
    // give 4012 with 4013 and then 4014 alone, and the new section gives its name again.
    stored: async (colleague) =>
      (await pageIn(colleague, 105)).elements!.map(({ name, items }) => name ?? items!.map(({ id_ref }) => id_ref)),
    both: ['Dip', [4012, 4013].map(uid), [uid(4014)], 'Ny-underkategori'],
  },
  {
    place: 'the messages of a shop',
    staff: lundo,
    address: 'shopSettings',
    open: (page) => button(page, 'TILFØJ EXTRA BOX').click(),
    // The colleague stores a message and the payment options in one request, while the page has a
    // new box open that isn't stored yet.
    meanwhile: ({ ask, shopId }) =>
      ask(`/shop-options?shopId=${shopId}`, 'POST', {
        extraInfoBoxes: [{ message: 'Lukket nytårsdag', active: true, index: 0 }],
        paymentOptions: { shopPaymentOptionBypass: false, postpaidOrdersEnabled: false, prepaidOrdersEnabled: true },
      }),
    async change(page) {
      await page.getByPlaceholder('Enter message here').fill('Brug bagdøren');
      await button(page, 'GEM: Custom').click();
      // Nothing is pressed after this, so the click itself has to store the option. It may change
      // one of the three values and must leave the other two as the colleague stored them.
      await page.getByLabel('Butikken vælger selv').click();
    },
    stored: async (colleague) => [
      ((await optionsIn(colleague, 'extraInfoBoxes')) as { message: string }[]).map(({ message }) => message).sort(),
      await optionsIn(colleague, 'paymentOptions'),
    ],
    both: [
      ['Brug bagdøren', 'Lukket nytårsdag'],
      { shopPaymentOptionBypass: true, postpaidOrdersEnabled: false, prepaidOrdersEnabled: true },
    ],
  },
];

it.each(places)('keeps what a colleague has changed meanwhile in $place', async (place) => {
  const page = await openOffice(open, place.address, place.staff);
  const colleague = await colleagueOf(page, place.staff);
  // The page must have read the old state before the colleague writes. With the colleague first,
  // it would load the new state, and there would be nothing to bring together.
  await place.open?.(page);
  await place.meanwhile(colleague);
  await place.change(page);
  // The last click can return before the server has stored the change, so the question is repeated
  // for up to 20 seconds.
  await expect.poll(() => place.stored(colleague), { timeout: 20_000 }).toEqual(place.both);
  await page.close();
});

it('stores nothing where both have changed the same, says so, and lets staff go on', async () => {
  const page = await openOffice(open, `products/${uid(309)}`);
  const colleague = await colleagueOf(page, brixo);
  const price = page.getByLabel('Pris', { exact: true });
  const priceNow = async () => (await productIn(colleague, 309)).price;
  await button(page, 'Rediger').click();
  await price.fill('41');
  await colleague.ask(`/products/${uid(309)}`, 'PUT', { ...(await productIn(colleague, 309)), price: 39 });
  await pressAndRead(button(page, 'Gem ændringer'), 'En kollega har også ændret “Pris”');
  await page.getByText('Kollegaen har gemt “39”').waitFor();
  // The refused save leaves both sides as they were: 41 in the field, and 39 stored.
  expect([await price.inputValue(), await priceNow()]).toEqual(['41', 39]);
  // This press comes after the colleague's 39 has been shown, so it is taken as meant, and 41
  // wins.
  await pressAndRead(button(page, 'Gem ændringer'), 'Varen er gemt.');
  expect(await priceNow()).toBe(41);

  // Whoever changes the whole week doesn't open the day that a colleague has closed.
  await page.goto(new URL('/admin/timePicker', page.url()).href);
  const closes = page.getByRole('textbox', { name: 'Lukker', exact: true });
  // The first field counts for the whole week, as the six days of 20:00 at the end show. It is
  // filled before the colleague closes Sunday, so the page doesn't know of that yet.
  await closes.first().fill('20:00');
  const hours = async () =>
    (
      await colleague.ask<{ openingHoursByWeekDay: Record<string, { opens: string; closes: string }>[] }>(
        `/fast-food/shop-picker/${colleague.shopId}`,
      )
    ).openingHoursByWeekDay;
  // Each entry has a single weekday as its key. Sunday gets empty times, which stand for a closed
  // day, and the other days are sent back as they were.
  const closed = (await hours()).map((day) => ('Sunday' in day ? { Sunday: { opens: '', closes: '' } } : day));
  await colleague.ask('/fast-food/shop-picker', 'PUT', { shopId: colleague.shopId, openingHoursByWeekDay: closed });
  await pressAndRead(button(page, 'Gem'), 'En kollega har ændret søndag');
  expect(await hours()).toEqual(closed);
  // Unlike the price, the colleague's change outlives the second press: six days close at 20:00,
  // and Sunday stays closed.
  await pressAndRead(button(page, 'Gem'), 'Åbningstiderne er gemt.');
  expect((await hours()).map((day) => Object.values(day)[0]!.closes)).toEqual([...Array<string>(6).fill('20:00'), '']);
  await page.close();
});

it('says that a colleague has deleted a record, takes it off the list, and keeps what was typed', async () => {
  const page = await openOffice(open, 'voucherRules');
  const colleague = await colleagueOf(page, brixo);
  // A locator looks anew at each use. The same one first finds the row to press, and at the end
  // waits until that row is gone.
  const rows = page.getByRole('row').filter({ hasText: 'SOMMER' });
  await button(rows, /^Redigér/).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByLabel('Navn').fill('Sommer på havnen');
  const vouchers = await colleague.ask<{ voucherId: string; voucherCode: string }[]>('/vouchers');
  const { voucherId } = vouchers.find(({ voucherCode }) => voucherCode === 'SOMMER')!;
  await colleague.ask(`/vouchers/${voucherId}`, 'DELETE');
  await button(dialog, 'Gem').click();
  await dialog.getByText('En kollega har slettet det imens').waitFor();
  expect(await dialog.getByLabel('Navn').inputValue()).toBe('Sommer på havnen');
  await rows.waitFor({ state: 'detached' });
  mayFail(/404|errorObject/);
  await page.close();
});
