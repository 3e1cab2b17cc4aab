import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { dayOf } from '../server/days';
import { seed } from '../server/seed';
import { useApplication } from './application';
import { applicationOn, signInAtOffice } from './screens';

/** Two weeks' orders, all for today. */
function busyFriday(now: Date) {
  const { orders = [], ...data } = seed(now);
  const ofShop = orders.filter((order) => order.tenantId === 3 && !('deletedAt' in order));
  return { ...data, orders: ofShop.slice(-300).map((order) => ({ ...order, pickupDate: dayOf(now) })) };
}
const { open } = useApplication({ seed: busyFriday });

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  /** Microseconds of the processor: other programs may have been in the way. */
  tdur?: number;
  args: { name?: string };
}

/** Presses a button, waits for every card that the day or week counts, and tells the longest freeze by then, in ms. */
async function longestFreeze(page: Page, button: string): Promise<number> {
  const browser = page.context().browser()!;
  await browser.startTracing(page, { categories: ['toplevel', '__metadata'] });
  await page.evaluate((selector) => document.querySelector<HTMLElement>(selector)!.click(), button);
  await page.waitForFunction(() => {
    const counts = [...document.querySelectorAll('.day-head .count')].map(({ textContent }) => Number(textContent));
    const cards = document.querySelectorAll('.order-card:not(.nothing, [inert])').length;
    return cards > 0 && counts.reduce((sum, count) => sum + count, 0) === cards;
  });
  const trace = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] };
  const pages = trace.traceEvents
    .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
    .map(({ pid, tid }) => `${pid}/${tid}`);
  const work = trace.traceEvents.filter(({ pid, tid }) => pages.includes(`${pid}/${tid}`));
  const longest = Math.max(...work.map(({ tdur = 0 }) => tdur / 1000));
  expect(longest, 'what was measured').toBeGreaterThan(1);
  return longest;
}

it('opens and filters a day of 300 orders without a freeze', { timeout: 120_000 }, async () => {
  const page = await open('/open/3/admin', { width: 1280, height: 900 });
  await signInAtOffice(await applicationOn(page));
  await page.goto(new URL('/admin/orders', page.url()).href);
  await page.getByText('300 bestillinger').waitFor();
  page.setDefaultTimeout(30_000);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });

  const [day, week] = ['.waiting button:nth-child(2)', '.waiting button:nth-child(3)'];
  const department = '.departments button:last-child';
  const steps = { open: day, filter: department, showAll: department, back: week };
  // Other programs hold up the browser, too: the best of some tries counts.
  const best: Record<string, number> = {};
  const worst = () => Math.max(...Object.values(best));
  for (let tries = 0; tries < 6 && (!tries || worst() > 200); tries += 1) {
    for (const [step, button] of Object.entries(steps)) {
      best[step] = Math.min(best[step] ?? Infinity, await longestFreeze(page, button));
    }
  }
  expect(worst(), JSON.stringify(best)).toBeLessThan(200);
});
