/** Whoever has their phone write twice as large can use every page, and pushes none sideways. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { fillBasket, heading, next, openShop, stepsOf, when } from './orderedAhead';
import { addDish, button, goToBasket, startOrder } from './roads';

/**
 * Drives the pages of an order in a window 320 pixels wide, with the root font size doubled.
 * `beyondEdge` sets that size itself each time it measures, so a check also counts after a
 * navigation has brought a new document. `fits` repeats the measurement until nothing sticks out,
 * which leaves time for loading and transitions. The first test walks through the steps of a
 * tenant up to the choice of time, the second through menu, dish dialog and basket.
 */
const { open } = useApplication();

/** How many pixels of the page, or of the open dialog, lie beyond its edge. */
const beyondEdge = (page: Page) =>
  page.evaluate(() => {
    document.documentElement.style.fontSize = '200%';
    const boxes = [document.documentElement, ...document.querySelectorAll('.modal-container, .modal-body')];
    // The widest excess decides: a page that fits gives 0, but a dialog with 340 pixels of content
    // in 320 makes the result 20.
    return Math.max(...boxes.map(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth));
  });
const fits = (page: Page) => expect.poll(() => beyondEdge(page), { message: page.url() }).toBeLessThanOrEqual(0);

it.each([3, 5])('shows the whole week in the calendar of tenant %s', async (tenant) => {
  const page = await openShop(open, tenant);
  await page.setViewportSize({ width: 320, height: 700 });
  await fits(page);
  await fillBasket(page, 'Ostefad');
  await fits(page);
  await next(page);
  for (const { title, answer } of stepsOf[tenant]!) {
    await heading(page, title).waitFor();
    await fits(page);
    if (title === when.title) break;
    await answer(page);
    await next(page);
  }
  // The loop stops before answering this step, because its answer takes `fits` along to measure
  // while the time is being chosen.
  await when.answer(page, fits);
});

it('leaves Brixo’s menu, dishes and basket within the screen', async () => {
  const page = await open('/open/6/browser', { width: 320, height: 700 });
  await startOrder(page, 'Softice');
  await fits(page);
  await addDish(page, 'Murermester Menu');
  await page.getByRole('dialog').waitFor();
  await fits(page);
  await button(page, 'LÆG I KURV').click();
  await goToBasket(page);
  await heading(page, 'Din kurv').waitFor();
  await fits(page);
});
