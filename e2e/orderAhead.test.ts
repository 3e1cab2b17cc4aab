/** Food for Saturday: the checkout of the brands that cook days ahead, each with its own order of steps. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seriousFindings, useApplication } from './application';
import { fillBasket, heading, next, openShop, stepsOf, when, where, who } from './orderedAhead';
import { button, reloadAt } from './roads';

const { open } = useApplication();

/**
 * Also passed to the answers as `look`, so that dialogs are examined while they are open and not
 * only the step around them.
 */
const isAccessible = async (page: Page) => expect(await seriousFindings(page)).toEqual([]);

it.each([
  ['Marvik', 2],
  ['Lundo', 3],
  ['Kestrup', 5],
])('%s asks in its own order, and keeps every answer over a reload and a step back', async (_brand, tenant) => {
  const page = await openShop(open, tenant);
  const steps = stepsOf[tenant]!;
  await fillBasket(page, 'Ostefad');
  await reloadAt(page.getByText('TØM KURV'));
  await isAccessible(page);
  await next(page);
  for (const [index, { title, answer }] of steps.entries()) {
    await reloadAt(heading(page, title));
    // Entries count from 0 but addresses from 1: the first step, index 0, is at /checkout/step/1.
    expect(new URL(page.url()).pathname).toBe(`/checkout/step/${index + 1}`);
    await isAccessible(page);
    await answer(page, isAccessible);
    await next(page);
    // Waits until the step has really been left. Going back earlier could leave from the wrong
    // entry in the browser's history.
    await heading(page, title).waitFor({ state: 'detached' });
    // What was answered is still there, and has to be confirmed again.
    await page.goBack();
    await heading(page, title).waitFor();
    await page.goForward();
    // Nothing is filled in before this press, so it gets through only if the step still holds its
    // answers.
    await next(page);
    await heading(page, title).waitFor({ state: 'detached' });
  }
  // One past the last step: three steps end at step/4, the two of tenant 5 at step/3.
  await page.waitForURL(`**/checkout/step/${steps.length + 1}`);
  await button(page, 'Tilbage').click();
  // `when` comes last in each of the three orders, so one step back ends there for all brands.
  await heading(page, when.title).waitFor();
});

it('offers no day on which the shop is fully booked', async () => {
  const page = await open('/open/3/browser');
  await fillBasket(page, 'Hjemmebagt surdejsbrød');
  await next(page);
  // The first two steps of tenant 3. The third is opened by hand below, because its own answer
  // would pick a day and close the calendar.
  for (const { title, answer } of [where, who]) {
    await heading(page, title).waitFor();
    await answer(page);
    await next(page);
  }
  await page.getByLabel('Dato').click();
  await page.getByRole('dialog').getByRole('table').waitFor();
  // Two and three days from now, found by their Danish day and month. The word boundary keeps the
  // 4th from also matching the 14th.
  const [booked, free] = [2, 3].map((days) => {
    const date = new Date(Date.now() + days * 86_400_000);
    return button(page, new RegExp(`\\b${date.toLocaleDateString('da', { day: 'numeric', month: 'long' })}`));
  });
  // The two days can lie in different months: on the 28th of a month with 30 days, they are the
  // 30th and the 1st. `count` does not wait, which is why the table has to be there first.
  if (!(await free!.count())) await button(page, 'Næste måned').click();
  expect(await free!.isEnabled()).toBe(true);
  if (!(await booked!.count())) await button(page, 'Forrige måned').click();
  expect(await booked!.isDisabled()).toBe(true);
});
