/** Food for Saturday: the checkout of the brands that cook days ahead, each with its own order of steps. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { button, reloadAt } from './roads';

const { open } = useApplication();

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
const next = (page: Page) => button(page, 'Næste').click();

async function fillBasket(page: Page, dish: string): Promise<void> {
  await page.goto(new URL(`/product/${encodeURIComponent(dish)}`, page.url()).href);
  await button(page, 'En mere').first().click();
  await button(page, 'Læg i kurv').click();
  await button(page, 'Gå til kurven').click();
  await heading(page, 'Din kurv').waitFor();
}

interface Step {
  title: string;
  answer: (page: Page) => Promise<void>;
}
const who: Step = {
  title: 'Hvem henter maden?',
  async answer(page) {
    await page.getByLabel('Navn').fill('Mette');
    await page.getByLabel('E-mail', { exact: true }).fill('mette@example.com');
    const repeated = page.getByLabel('Gentag e-mail');
    if (await repeated.count()) await repeated.fill('mette@example.com');
    await page.getByLabel('Telefon').fill('12345678');
  },
};
const where: Step = {
  title: 'Hvor henter du maden?',
  answer: (page) => page.getByRole('radio', { name: 'Strandby' }).check(),
};
const when: Step = {
  title: 'Hvornår henter du?',
  async answer(page) {
    await page.getByLabel('Dato').click();
    expect(await seriousFindings(page)).toEqual([]);
    await page.getByRole('dialog').locator('td button:enabled').last().click();
    await page.getByLabel('TT:MM').click();
    expect(await seriousFindings(page)).toEqual([]);
    await button(page, '12:00').click();
  },
};

it.each([
  ['Marvik', 2, [who, where, when]],
  ['Lundo', 3, [where, who, when]],
  ['Kestrup', 5, [who, when]],
])('%s asks in its own order, and keeps every answer over a reload and a step back', async (_brand, tenant, steps) => {
  const page = await open(`/open/${tenant}/browser`);
  if (tenant === 5) await page.locator('.shop-photo').first().click();
  await page.getByRole('link', { name: /kurv/i }).or(button(page, /kurv/i)).first().waitFor();
  await fillBasket(page, 'Ostefad');
  await reloadAt(page.getByText('TØM KURV'));
  expect(await seriousFindings(page)).toEqual([]);
  await next(page);
  for (const [index, { title, answer }] of steps.entries()) {
    await reloadAt(heading(page, title));
    expect(new URL(page.url()).pathname).toBe(`/checkout/step/${index + 1}`);
    expect(await seriousFindings(page)).toEqual([]);
    await answer(page);
    await next(page);
    await heading(page, title).waitFor({ state: 'detached' });
    // What was answered is still there, and has to be confirmed again.
    await page.goBack();
    await heading(page, title).waitFor();
    await page.goForward();
    await next(page);
    await heading(page, title).waitFor({ state: 'detached' });
  }
  await page.waitForURL(`**/checkout/step/${steps.length + 1}`);
  await button(page, 'Tilbage').click();
  await heading(page, when.title).waitFor();
});

it('offers no day on which the shop is fully booked', async () => {
  const page = await open('/open/3/browser');
  await fillBasket(page, 'Hjemmebagt surdejsbrød');
  await next(page);
  for (const { title, answer } of [where, who]) {
    await heading(page, title).waitFor();
    await answer(page);
    await next(page);
  }
  await page.getByLabel('Dato').click();
  const [booked, free] = [2, 3].map((days) => {
    const date = new Date(Date.now() + days * 86_400_000);
    return button(page, new RegExp(`\\b${date.toLocaleDateString('da', { day: 'numeric', month: 'long' })}`));
  });
  if (!(await free!.count())) await button(page, 'Næste måned').click();
  expect(await free!.isEnabled()).toBe(true);
  if (!(await booked!.count())) await button(page, 'Forrige måned').click();
  expect(await booked!.isDisabled()).toBe(true);
});
