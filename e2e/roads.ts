/** Steps that several roads share, named as customers would. */
import type { Locator, Page } from 'playwright-core';
import { defaultSettings } from '../server/settings';

export const button = (page: Page | Locator, name: string | RegExp): Locator => page.getByRole('button', { name });

/** A kiosk's screen, in pixels. */
export const kiosk = { width: 1920, height: 1076 };

export const chooseShop = (page: Page, name: string): Promise<void> =>
  page.locator('.shop:enabled', { hasText: name }).click();

export const addDish = (page: Page, name: string): Promise<void> => button(page, `Tilføj ${name}`).first().click();

export const goToBasket = (page: Page): Promise<void> => button(page, /Gå til kurv/).click();

export async function giveEmail(page: Page, email = 'anna@example.com'): Promise<void> {
  await page.getByLabel('Email').fill(email);
  await button(page, 'Næste').click();
}

/** Brixo's steps. */
export async function startOrder(page: Page, dish: string, shop = 'Aarhus C'): Promise<void> {
  await button(page, 'Bestil uden login').click();
  await chooseShop(page, shop);
  await addDish(page, dish);
}
export const aarhus = '6_1001';
export const takeAway = (page: Page): Promise<void> => button(page, 'Tag med').click();
export const accept = (page: Page): Promise<void> => page.getByLabel('Jeg accepterer').check();
export const sendOrder = (page: Page): Promise<void> => button(page, 'Til betaling').click();
export const isOrdered = (page: Page): Promise<void> =>
  page.getByRole('heading', { name: 'Tak for din ordre' }).waitFor();

/** Vorlen's steps. */
export async function openMenu(page: Page, shop: string, delivery: string): Promise<void> {
  await button(page, 'Bestil').click();
  await chooseShop(page, shop);
  const method = button(page, delivery);
  if ((await method.getAttribute('aria-pressed')) === 'false') await method.click();
  await button(page, 'Næste').click();
}

export async function tellWho(page: Page, email: string): Promise<void> {
  await page.getByLabel('Navn').fill('Mette');
  await page.getByLabel('Email').fill(email);
  await page.getByLabel('Telefonnummer').fill('12345678');
  await button(page, 'Næste').click();
}

/** On phones, with a dish in the basket, to the step that asks when it is fetched. */
export async function goToVorlensTime(page: Page): Promise<void> {
  await openMenu(page, 'Vesterbro', 'Afhent i restaurant');
  await addDish(page, 'Filterkaffe');
  await goToBasket(page);
  await button(page, /Videre/).click();
  await tellWho(page, 'anna@example.com');
}

/** Another tab of the same browser. It runs in a process of its own, and hears of this one's changes a little later. */
export async function openTab(page: Page, address = page.url()): Promise<Page> {
  const tab = await page.context().newPage();
  await tab.goto(address);
  return tab;
}

/** Loads the page anew once it shows that; it must do so again. */
export async function reloadAt(shown: Locator): Promise<void> {
  await shown.waitFor();
  await shown.page().reload();
  await shown.waitFor();
}

/**
 * Some news stand for a few seconds only, and on a busy machine the press alone may take longer: so the page itself looks
 * out for them, from before the press on.
 */
export async function pressAndRead(pressed: Locator, news: string, options?: { clickCount: number }): Promise<void> {
  const page = pressed.page();
  const lookout = await page.evaluateHandle((news) => {
    const lookout = { hasSeen: false };
    const observer = new MutationObserver((changes) => {
      const shown = changes.flatMap(({ type, target, addedNodes }) =>
        type === 'childList' ? [...addedNodes] : target,
      );
      lookout.hasSeen ||= shown.some(({ textContent }) => textContent?.includes(news));
    });
    observer.observe(document, { characterData: true, childList: true, subtree: true });
    return lookout;
  }, news);
  await pressed.click(options);
  await page.waitForFunction(({ hasSeen }) => hasSeen, lookout);
}

/**
 * From now on time passes in the page only as the test lets it: what counts seconds there counts none that a busy machine
 * takes. What moves or fades needs some, too. `page.clock.resume` ends it.
 */
export async function holdTime(page: Page): Promise<void> {
  const now = await page.evaluate(() => Date.now());
  // Never back: some time goes by until it is held.
  await page.clock.pauseAt(now + 5000);
}

/** Presses a quantity's minus or plus: three seconds after it was opened, the bare number takes their place. */
export async function changeQuantity(opened: Locator, pressed: Locator, presses = 1): Promise<void> {
  const page = opened.page();
  await holdTime(page);
  await opened.click();
  for (let press = 0; press < presses; press += 1) await pressed.click();
  await page.clock.resume();
}

/** What is posted next to this address arrives, and the page never learns of it. Collects all that is posted there. */
export async function loseAnswer(page: Page, address: string): Promise<unknown[]> {
  const posted: unknown[] = [];
  await page.route(address, async (route) => {
    if (route.request().method() !== 'POST') return route.fallback();
    if (posted.push(route.request().postDataJSON()) > 1) return route.fallback();
    await route.fetch();
    return route.abort();
  });
  return posted;
}

/** The customer pays, and the page that leads back is lost. So is the answer when the shop asks after the payment. */
export async function payUnnoticed(page: Page): Promise<void> {
  await page.waitForURL('**/stand-in/payment/**');
  await page.request.post(page.url(), { form: { answer: 'pay' }, maxRedirects: 0 });
  await page.route('**/api/orders/*', (route) =>
    route.request().method() === 'GET' ? route.abort() : route.fallback(),
  );
}

/** On the payment page; the button takes the customer back to the shop. */
export async function pay(page: Page, how: 'Betal' | 'Afbryd' | 'Prøv et afvist kort'): Promise<void> {
  await page.getByRole('heading', { name: 'Betaling' }).waitFor();
  await button(page, how).click();
  // The same page comes again.
  if (how === 'Prøv et afvist kort') await page.getByText('Kortet blev afvist').waitFor();
}

/** On the identity provider's page, which knows the address already. */
export async function identify(page: Page): Promise<void> {
  await page.getByText('En side til afprøvning').waitFor();
  await button(page, /^(Log ind|Opret konto)$/).click();
}

/** From the log-in page on. */
export async function logIn(page: Page, email: string): Promise<void> {
  await page.getByLabel('Indtast din e-mail').fill(email);
  await button(page, 'Næste').click();
  await identify(page);
}

/** The server fails once, and the customer reads of it. */
export async function refuse(page: Page, path: string, act: () => Promise<void>, told: string): Promise<void> {
  const address = new RegExp(`/api/${path}`);
  await page.route(address, (route) => route.fulfill({ status: 500, json: {} }));
  await act();
  await page.getByText(told).waitFor();
  await page.unroute(address);
}
/** The console tells of such refusals, of some of them late. */
export const refusals = /\b500\b|errorObject|could not be stored/;

/** An order whose food is ready can be closed, to make room for the next one. */
export async function closeOrder(page: Page): Promise<void> {
  await button(page, 'Afslut ordren').click();
  await button(page.getByRole('dialog'), 'Ja').click();
}

export interface OrderAtShop {
  orderNumber: string;
  pickupTime: string;
  customerDetails: { email?: string };
  orderOptions: { tableNumber?: string };
  productSelections: { productSelectionId: string }[];
  totalAmountCents: number;
  aggregatePaymentStatus: string;
  receiptLines: { name: string }[];
}

/** What the staff of a shop ask the server with. A shop is its tenant's id, "_" and its number. */
export async function staffAt(page: Page, shop: string): Promise<{ api: string; headers: Record<string, string> }> {
  const api = new URL('/api', page.url()).href;
  const headers = { 'x-tenant-id': shop.split('_')[0]! };
  const credentials = { strategy: 'local', shopNumber: shop, password: defaultSettings.demoPassword };
  const signIn = await page.request.post(`${api}/authentication`, { headers, data: credentials });
  const { accessToken } = (await signIn.json()) as { accessToken: string };
  return { api, headers: { ...headers, authorization: accessToken } };
}

/** Staff change a dish while customers have it in their baskets. */
export async function changeDish(page: Page, shop: string, dish: string, change: object): Promise<void> {
  const { api, headers } = await staffAt(page, shop);
  const catalog = await page.request.get(`${api}/product-catalog`, { headers });
  const { products } = (await catalog.json()) as { products: { id: string; name: string }[] };
  const { id } = products.find(({ name }) => name === dish)!;
  const answer = await page.request.put(`${api}/products/${id}`, { headers, data: change });
  if (!answer.ok()) throw new Error(await answer.text());
}

/** A customer's orders as the staff of the shop see them, the oldest first. */
export async function ordersAt(page: Page, shop: string, email: string): Promise<OrderAtShop[]> {
  const { api, headers } = await staffAt(page, shop);
  const answer = await page.request.get(`${api}/orders?$limit=500&$sort[id]=-1`, { headers });
  const { data } = (await answer.json()) as { data: OrderAtShop[] };
  return data.filter(({ customerDetails }) => customerDetails.email === email).reverse();
}

/** Of each order the lines of the receipt, and how many kroner were paid. */
export const ordersOf = async (page: Page, email: string, shop: string): Promise<{ lines: string[]; paid: number }[]> =>
  (await ordersAt(page, shop, email)).map(({ aggregatePaymentStatus, receiptLines, totalAmountCents }) => ({
    lines: receiptLines.map(({ name }) => name),
    paid: aggregatePaymentStatus === 'paid' ? totalAmountCents / 100 : 0,
  }));
