/** Steps at the brands that cook days ahead: from a dish to the last questions before the order is sent. */
import type { Page } from 'playwright-core';
import type { useApplication } from './application';
import { button } from './roads';

/**
 * Exact, so that a title is not found inside a longer heading.
 */
export const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });
/**
 * Resolves when the button has been pressed, not when the following step is shown. Callers wait
 * for the next heading themselves.
 */
export const next = (page: Page): Promise<void> => button(page, 'Næste').click();

export async function fillBasket(page: Page, dish: string): Promise<void> {
  // The page must already be in the shop, as the origin is taken from its address. Encoding is
  // needed for names with spaces or Danish letters, such as "Hjemmebagt surdejsbrød".
  await page.goto(new URL(`/product/${encodeURIComponent(dish)}`, page.url()).href);
  // Raises the amount from 0 to 1, so one press here means one dish in the basket.
  await button(page, 'En mere').first().click();
  await button(page, 'Læg i kurv').click();
  await button(page, 'Gå til kurven').click();
  await heading(page, 'Din kurv').waitFor();
}

/**
 * One question of the checkout. The title is the heading to wait for before `answer` is called;
 * `answer` fills in the step but leaves it to the caller to go on.
 */
export interface Step {
  title: string;
  /** `look` is called at each dialog that the answer is given in. */
  answer: (page: Page, look?: (page: Page) => Promise<unknown>) => Promise<void>;
}
export const who: Step = {
  title: 'Hvem henter maden?',
  async answer(page) {
    await page.getByLabel('Navn').fill('Mette');
    // Must be exact: "Gentag e-mail" contains the same word and would match as well.
    await page.getByLabel('E-mail', { exact: true }).fill('mette@example.com');
    const repeated = page.getByLabel('Gentag e-mail');
    // Not each form has this field. `count` does not wait, but the fields filled before it show
    // that the form is already there.
    if (await repeated.count()) await repeated.fill('mette@example.com');
    await page.getByLabel('Telefon').fill('12345678');
  },
};
export const where: Step = {
  title: 'Hvor henter du maden?',
  answer: (page) => page.getByRole('radio', { name: 'Strandby' }).check(),
};
export const when: Step = {
  title: 'Hvornår henter du?',
  async answer(page, look) {
    await page.getByLabel('Dato').click();
    await look?.(page);
    // Days that can't be chosen are disabled and therefore skipped. Looking only inside table
    // cells leaves out the buttons that change the month.
    await page.getByRole('dialog').locator('td button:enabled').last().click();
    await page.getByLabel('TT:MM').click();
    await look?.(page);
    await button(page, '12:00').click();
  },
};

/** Each brand asks in its own order. */
export const stepsOf: Record<number, Step[]> = { 2: [who, where, when], 3: [where, who, when], 5: [who, when] };

export async function openShop(open: ReturnType<typeof useApplication>['open'], tenant: number): Promise<Page> {
  const page = await open(`/open/${tenant}/browser`);
  // Here the shop is chosen before anything else, which is why this tenant has no `where` among
  // its steps.
  if (tenant === 5) await page.locator('.shop-photo').first().click();
  // The way to the basket is a link or a button, depending on the brand. `first` is needed because
  // both may be present, and waiting on two elements is an error.
  await page.getByRole('link', { name: /kurv/i }).or(button(page, /kurv/i)).first().waitFor();
  return page;
}

export async function goToLastQuestions(
  open: ReturnType<typeof useApplication>['open'],
  tenant: number,
  dish = 'Ostefad',
): Promise<Page> {
  const page = await openShop(open, tenant);
  await fillBasket(page, dish);
  await goThroughSteps(page, tenant);
  return page;
}

/** From the basket. */
export async function goThroughSteps(page: Page, tenant: number): Promise<void> {
  await next(page);
  for (const { title, answer } of stepsOf[tenant]!) {
    // Without this wait an answer could go into the step that is just being left, as some labels
    // may not exist yet.
    await heading(page, title).waitFor();
    await answer(page);
    await next(page);
  }
  await heading(page, 'Er det rigtigt?').waitFor();
}

/**
 * Expects the page at the last questions. The terms are accepted only after pickup has been
 * chosen, so the two checkboxes can't be ticked together.
 */
export async function payAtPickup(page: Page): Promise<void> {
  await page.getByLabel('Jeg giver samtykke').check();
  await button(page, 'Betal ved afhentning').click();
  await page.getByLabel('Jeg har læst og accepterer').check();
  await button(page, 'Fortsæt').click();
  await heading(page, 'Tak for din bestilling').waitFor();
}
