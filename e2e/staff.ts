/** Staff at the back office's door, and again when their sign-in has run out. */
import type { Page } from 'playwright-core';
import { defaultSettings } from '../server/settings';
import type { useApplication } from './application';
import { applicationOn } from './screens';

/** A page of the back office, its address under "/admin/", for the staff of Brixo in Aarhus or of another shop. */
export async function openOffice(
  open: ReturnType<typeof useApplication>['open'],
  address: string,
  { tenantId, shopNumber } = { tenantId: 6, shopNumber: '1001' },
): Promise<Page> {
  const page = await open(`/open/${tenantId}/admin`, { width: 1280, height: 900 });
  const running = await applicationOn(page);
  const staff = { tenantId, shopId: shopNumber, password: defaultSettings.demoPassword };
  await running.evaluate(({ $store }, staff) => $store.dispatch('adminLogin', staff), staff);
  await page.goto(new URL(`/admin/${address}`, page.url()).href);
  return page;
}

/** In Danish, or in English. */
export async function signIn(page: Page, shopNumber: string): Promise<void> {
  await page.getByLabel(/^(Butiksnummer|Shop number)/).fill(shopNumber);
  await page.getByLabel(/^(Adgangskode|Password)/).fill(defaultSettings.demoPassword);
  await page.keyboard.press('Enter');
}

/** In the dialog over the page, which knows the shop. */
export async function signInAgain(page: Page): Promise<void> {
  await page.getByRole('heading', { name: 'Log ind igen' }).waitFor();
  await page.getByLabel('Adgangskode').fill(defaultSettings.demoPassword);
  await page.keyboard.press('Enter');
}

/** The server takes the page's token no more. */
export async function expireSignIn(page: Page): Promise<void> {
  const running = await applicationOn(page);
  const expired = await running.evaluate(({ $store }) => $store.getters.jwtToken);
  await page.route('**/api/**', async (route) => {
    const { authorization } = await route.request().allHeaders();
    const isRefused = authorization === expired;
    return isRefused ? route.fulfill({ status: 401, json: { code: 401 } }) : route.fallback();
  });
}

/** A picture of one colour to be uploaded, painted by the browser. */
export async function paint(page: Page, name: string): Promise<{ name: string; mimeType: string; buffer: Buffer }> {
  const data = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 1600, height: 1000 });
    const context = canvas.getContext('2d')!;
    context.fillStyle = '#b0413e';
    context.fillRect(0, 0, 1600, 1000);
    return canvas.toDataURL('image/png').split(',')[1]!;
  });
  return { name, mimeType: 'image/png', buffer: Buffer.from(data, 'base64') };
}
