/*
 * Measures how long the order control panel freezes with 10,000 orders in its table, on a
 * processor slowed to a quarter. The page's own fetch is replaced first, so that the search gets
 * its orders from memory. Then three steps run in a fixed order, each starting from what the last
 * one left: the search brings the rows, typing narrows them, and clearing brings them back for the
 * next try.
 */
import { expect, it } from 'vitest';
import type { ControlPanelOrder } from '../src/domain/records/controlPanel';
import { useApplication } from './application';
import { button } from './roads';
import { atMost, longestFreeze } from './speed';
import { openOffice } from './staff';

const { open } = useApplication();

it('shows 10,000 orders within a second, and searches them as fast as one types', async () => {
  const page = await openOffice(open, 'ordercontrolpanel/');
  // The answer lies ready in the page: what the network takes is not measured.
  await page.evaluate(() => {
    const ask = window.fetch;
    let body: string | undefined;
    window.fetch = async (url, options) => {
      if (!String(url).includes('/order-statistics')) return ask(url, options);
      const make = async () => {
        const { orders } = (await (await ask(url, options)).json()) as { orders: ControlPanelOrder[] };
        // The few real orders are repeated under new numbers, MA200000 to MA209999. Typing
        // "MA2099" therefore leaves the hundred from MA209900 on.
        const many = Array.from({ length: 10_000 }, (_, index) => ({
          ...orders[index % orders.length]!,
          orderNumber: `MA${200_000 + index}`,
          orderExtId: `order-${index}`,
        }));
        return JSON.stringify({ orders: many, notFoundOrders: [] });
      };
      // Only the first search asks the server; later tries get the same text again.
      body ??= await make();
      // The response itself is empty and only its text() is replaced, so the text must be read
      // that way: json() would find nothing.
      return Object.assign(new Response(), { text: () => Promise.resolve(body!) });
    };
  });
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });

  const within = page.getByPlaceholder('Search within the table');
  const steps: Record<string, [limit: number, act: () => Promise<unknown>]> = {
    search: [
      1000,
      async () => {
        await button(page, 'Søg').click();
        await page.getByText('Fundne ordrer: 10000').waitFor();
        await page.locator('.order-number').first().waitFor();
      },
    ],
    type: [
      200,
      async () => {
        await within.pressSequentially('MA2099');
        await button(page, 'MA209900').waitFor();
      },
    ],
    clear: [200, () => within.fill('')],
  };
  // The best of some tries counts.
  const best: Record<string, number> = {};
  // Written as "not at most" because a step without a time yet compares as false, and so counts as
  // too slow. That lets the first try begin.
  const isTooSlow = () => Object.entries(steps).some(([step, [limit]]) => !(best[step]! <= atMost(limit)));
  for (let tries = 0; tries < 5 && isTooSlow(); tries += 1) {
    for (const [step, [, act]] of Object.entries(steps)) {
      // Each step keeps its own best: a search of 1200 ms and then 900 ms counts as 900, even if
      // typing was faster in the first try.
      best[step] = Math.min(best[step] ?? Infinity, await longestFreeze(page, act));
    }
  }
  expect(isTooSlow(), JSON.stringify(best)).toBe(false);
});
