/** Steps that several roads share, named as customers would. */
import type { Locator, Page } from 'playwright-core';
import { defaultSettings } from '../server/settings';

export const button = (page: Page | Locator, name: string | RegExp): Locator => page.getByRole('button', { name });

export const chooseShop = (page: Page, name: string): Promise<void> =>
  page.locator('.shop:enabled', { hasText: name }).click();

export const addDish = (page: Page, name: string): Promise<void> => button(page, `Tilføj ${name}`).first().click();

export const goToBasket = (page: Page): Promise<void> => button(page, /Gå til kurv/).click();

export async function giveEmail(page: Page, email = 'anna@example.com'): Promise<void> {
  await page.getByLabel('Email').fill(email);
  await button(page, 'Næste').click();
}

/** Loads the page anew once it shows that; it must do so again. */
export async function reloadAt(shown: Locator): Promise<void> {
  await shown.waitFor();
  await shown.page().reload();
  await shown.waitFor();
}

/** On the payment page; the button takes the customer back to the shop. */
export async function pay(page: Page, how: 'Betal' | 'Afbryd' | 'Prøv et afvist kort'): Promise<void> {
  await page.getByRole('heading', { name: 'Betaling' }).waitFor();
  await button(page, how).click();
}

/** On the identity provider's page, which knows the address already. */
export async function identify(page: Page): Promise<void> {
  await page.getByText('En side til afprøvning').waitFor();
  await button(page, /^(Log ind|Opret konto)$/).click();
}

/** An order whose food is ready can be closed, to make room for the next one. */
export async function closeOrder(page: Page): Promise<void> {
  await button(page, 'Afslut ordren').click();
  await button(page.getByRole('dialog'), 'Ja').click();
}

interface OrderAtShop {
  customerDetails: { email?: string };
  totalAmountCents: number;
  aggregatePaymentStatus: string;
  receiptLines: { name: string }[];
}

/**
 * A customer's orders as the staff of the shop see them: the lines of the receipt, and how many kroner were paid. A shop
 * is its tenant's id, "_" and its number.
 */
export async function ordersOf(page: Page, email: string, shop: string): Promise<{ lines: string[]; paid: number }[]> {
  const api = new URL('/api', page.url()).href;
  const headers = { 'x-tenant-id': shop.split('_')[0]! };
  const credentials = { strategy: 'local', shopNumber: shop, password: defaultSettings.demoPassword };
  const signIn = await page.request.post(`${api}/authentication`, { headers, data: credentials });
  const { accessToken } = (await signIn.json()) as { accessToken: string };
  const answer = await page.request.get(`${api}/orders?$limit=500&$sort[id]=1`, {
    headers: { ...headers, authorization: accessToken },
  });
  const { data } = (await answer.json()) as { data: OrderAtShop[] };
  return data
    .filter(({ customerDetails }) => customerDetails.email === email)
    .map(({ aggregatePaymentStatus, receiptLines, totalAmountCents }) => ({
      lines: receiptLines.map(({ name }) => name),
      paid: aggregatePaymentStatus === 'paid' ? totalAmountCents / 100 : 0,
    }));
}
