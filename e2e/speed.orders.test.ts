/*
 * Measures how long the office's list of orders stands still on a processor slowed to a quarter of
 * its speed. The seed is rewritten so that one tenant's last 300 orders fall on today. After
 * signing in, the test presses four buttons in turn and times each one until the cards agree with
 * the counts above them. The last button leads back to the week, so the round can be repeated.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { dayOf } from '../server/days';
import { seed } from '../server/seed';
import { useApplication } from './application';
import { applicationOn, signInAtOffice } from './screens';
import { atMost, longestFreeze } from './speed';

/** Two weeks' orders, all for today. */
function busyFriday(now: Date) {
  const { orders = [], ...data } = seed(now);
  const ofShop = orders.filter((order) => order.tenantId === 3 && !('deletedAt' in order));
  return { ...data, orders: ofShop.slice(-300).map((order) => ({ ...order, pickupDate: dayOf(now) })) };
}
const { open } = useApplication({ seed: busyFriday });

/** Presses a button and waits for every card that the day or week counts. */
async function showCards(page: Page, button: string): Promise<void> {
  await page.evaluate((selector) => document.querySelector<HTMLElement>(selector)!.click(), button);
  await page.waitForFunction(() => {
    // The counts in the headings must add up to the cards drawn. At least one card is required,
    // since an empty page would agree with itself at zero.
    const counts = [...document.querySelectorAll('.day-head .count')].map(({ textContent }) => Number(textContent));
    const cards = document.querySelectorAll('.order-card:not(.nothing, [inert])').length;
    return cards > 0 && counts.reduce((sum, count) => sum + count, 0) === cards;
  });
}

it('opens and filters a day of 300 orders without a freeze', async () => {
  const page = await open('/open/3/admin', { width: 1280, height: 900 });
  await signInAtOffice(await applicationOn(page));
  await page.goto(new URL('/admin/orders', page.url()).href);
  await page.getByText('300 bestillinger').waitFor();
  page.setDefaultTimeout(30_000);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });

  const [day, week] = ['.waiting button:nth-child(2)', '.waiting button:nth-child(3)'];
  const department = '.departments button:last-child';
  // The order matters: the same department button is pressed twice, first to filter and then to
  // show everything again.
  const steps = { open: day, filter: department, showAll: department, back: week };
  // The best of some tries counts.
  const best: Record<string, number> = {};
  const limit = atMost(200);
  const worst = () => Math.max(...Object.values(best));
  for (let tries = 0; tries < 6 && (!tries || worst() > limit); tries += 1) {
    for (const [step, button] of Object.entries(steps)) {
      // Keeps the shortest time of each step: 250 ms and then 180 ms leave 180. The rounds end as
      // soon as the slowest step is within the limit, or after six.
      best[step] = Math.min(best[step] ?? Infinity, await longestFreeze(page, () => showCards(page, button)));
    }
  }
  expect(worst(), JSON.stringify(best)).toBeLessThan(limit);
});
