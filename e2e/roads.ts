/** Steps that several roads share, named as customers would. */
import type { Locator, Page } from 'playwright-core';

export const button = (page: Page, name: string | RegExp): Locator => page.getByRole('button', { name });

export const chooseShop = (page: Page, name: string): Promise<void> =>
  page.locator('.shop:enabled', { hasText: name }).click();

export const addDish = (page: Page, name: string): Promise<void> => button(page, `Tilføj ${name}`).first().click();

export const goToBasket = (page: Page): Promise<void> => button(page, /Gå til kurv/).click();

export async function giveEmail(page: Page, email = 'anna@example.com'): Promise<void> {
  await page.getByLabel('Email').fill(email);
  await button(page, 'Næste').click();
}

/** On the payment page; the button takes the customer back to the shop. */
export async function pay(page: Page, how: 'Betal' | 'Afbryd' | 'Prøv et afvist kort'): Promise<void> {
  await page.getByRole('heading', { name: 'Betaling' }).waitFor();
  await button(page, how).or(page.getByRole('link', { name: how, exact: true })).first().click();
}
