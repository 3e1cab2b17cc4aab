/** How the speed tests measure. Other programs hold up the browser too, so what counts is the processor's time. */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';

/** The most that something may take: the goal, or in `npm test` a multiple of it. */
export const atMost = (goal: number): number => goal * Number(process.env['TOLERANCE'] ?? 1);

interface TraceEvent {
  name: string;
  pid: number;
  tid: number;
  /** Microseconds of the processor. */
  tdur?: number;
  args: { name?: string };
}

/** The longest time, in ms, that the page stands still while something is done. */
export async function longestFreeze(page: Page, act: () => Promise<unknown>): Promise<number> {
  const browser = page.context().browser()!;
  await browser.startTracing(page, { categories: ['toplevel', '__metadata'] });
  await act();
  const trace = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] };
  const pages = trace.traceEvents
    .filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain')
    .map(({ pid, tid }) => `${pid}/${tid}`);
  const work = trace.traceEvents.filter(({ pid, tid }) => pages.includes(`${pid}/${tid}`));
  const longest = work.reduce((most, { tdur = 0 }) => Math.max(most, tdur / 1000), 0);
  expect(longest, 'what was measured').toBeGreaterThan(1);
  return longest;
}

interface Work {
  /** How many functions of ours run, the framework's among them. */
  calls: number;
  /** How often a change makes the browser look through everything around it, since a style uses `:has`. */
  searches: number;
}

/** Counts what the page does while something happens: that doesn't depend on what else the machine does. */
export async function countWork(page: Page, act: () => Promise<unknown>): Promise<Work> {
  const browser = page.context().browser()!;
  const session = await page.context().newCDPSession(page);
  await session.send('Profiler.enable');
  await session.send('Profiler.startPreciseCoverage', { callCount: true });
  await browser.startTracing(page, { categories: ['disabled-by-default-devtools.timeline.invalidationTracking'] });
  // Counting begins anew with each look at the numbers.
  await session.send('Profiler.takePreciseCoverage');
  await act();
  const { result } = await session.send('Profiler.takePreciseCoverage');
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString()) as {
    traceEvents: { args: { data?: { changedPseudo?: string } } }[];
  };
  await session.detach();
  return {
    calls: result
      .filter(({ url }) => url.includes('/assets/'))
      .flatMap(({ functions }) => functions)
      .reduce((sum, { ranges }) => sum + ranges[0]!.count, 0),
    searches: traceEvents.filter(({ args }) => args.data?.changedPseudo === 'has').length,
  };
}
