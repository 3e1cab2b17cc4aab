/** What a file of browser tests needs: the server over the built site, a browser, and an eye on the console. */
import axe from 'axe-core';
import type { AxeResults } from 'axe-core';
import type { FastifyInstance } from 'fastify';
import { chromium } from 'playwright-core';
import type { Browser, Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, beforeEach, expect, vi } from 'vitest';
import { findChromium } from '../scripts/chromium.mjs';
import { createServer, listen } from '../server/app';
import type { ServerOptions } from '../server/app';
import { momentOf } from '../server/days';
import { openLine } from './line';
import type { Line } from './line';

const phone = { width: 390, height: 844 };
/** Vuetify moves a field's label a frame later; left within that frame, the page has no label and no scale for it. */
const labelOfNoPage = 'translate(0px, 0px) scale(NaN)';
const args = ['gpu', 'quic', 'background-networking', 'component-update', 'sync'].map((what) => `--disable-${what}`);

/** The server may have data and settings of its own; `settings` may be changed while it runs. */
export function useApplication(options: ServerOptions = {}) {
  // For the server and for every page. Noon in Denmark, since no shop takes orders at night, on a Wednesday or the day
  // that is asked for: prices and sample orders differ from day to day.
  const noon = momentOf(process.env['DAY'] ?? '2027-01-13', '12:00').getTime();
  const problems: string[] = [];
  let expected: RegExp | undefined;
  const opened: Page[] = [];
  let server: FastifyInstance;
  let origin: string;
  let browser: Browser;
  let line: Line | undefined;

  beforeAll(async () => {
    const executablePath = findChromium();
    if (!executablePath)
      throw new Error('No Chromium: sudo apt-get install chromium-headless-shell, or set CHROMIUM to its path');
    vi.useFakeTimers({ toFake: ['Date'], now: noon, shouldAdvanceTime: true });
    server = await createServer(options);
    origin = await listen(server);
    browser = await chromium.launch({ executablePath, args: [...args, '--no-first-run'] });
  });
  // Pages that are there before the first test are for all of them.
  beforeEach(() => void opened.splice(0));
  afterEach(async ({ task }) => {
    if (task.result?.state === 'fail') await describePages(browser);
    await Promise.all(opened.splice(0).map(leave));
    const unexpected = problems.splice(0).filter((problem) => !expected?.test(problem));
    expected = undefined;
    expect(unexpected, 'errors and warnings in the console').toEqual([]);
  });
  afterAll(async () => {
    await browser?.close();
    line?.close();
    await server?.close();
    vi.useRealTimers();
  });

  return {
    /** What the console has complained of so far. */
    problems: problems as readonly string[],
    /** The test causes such complaints itself, sooner or later; without a pattern any. */
    mayFail: (pattern = /./) => void (expected = pattern),
    stopServer: () => server.close(),
    /** From now on pages reach the server through a line that loses what it is told to. */
    async goThroughLine(): Promise<Line> {
      line = await openLine(origin);
      origin = line.origin;
      return line;
    },
    /** Asks the server itself, past the page. */
    ask: async <T>(url: string, headers: Record<string, string>): Promise<T> =>
      (await server.inject({ url: `/api${url}`, headers })).json<T>(),
    async open(path: string, viewport = phone): Promise<Page> {
      const context = await browser.newContext({ viewport, locale: 'da-DK', timezoneId: 'Europe/Copenhagen' });
      context.setDefaultTimeout(60_000);
      // The browser adds what the real clock is ahead of ours.
      const ahead = performance.timeOrigin + performance.now() - Date.now();
      await context.clock.install({ time: noon - Math.max(0, ahead) });
      context.on('weberror', (failure) => problems.push(failure.error().message));
      context.on('console', (message) => {
        const isProblem = ['error', 'warning'].includes(message.type()) && !message.text().includes(labelOfNoPage);
        if (isProblem) problems.push(message.text());
      });
      context.on('page', keepIntercepting);
      const page = await context.newPage();
      opened.push(page);
      letRequestsFinish(page);
      await page.goto(origin + path);
      return page;
    },
  };
}

/** Whatever the page still does, such as asking the server, is no fault of the next test. */
async function leave(page: Page): Promise<void> {
  if (!page.isClosed()) await page.unrouteAll({ behavior: 'ignoreErrors' });
  await page.context().close();
}

/** What the failed test was looking at: on another machine nobody else can. */
async function describePages(browser: Browser): Promise<void> {
  for (const page of browser.contexts().flatMap((context) => context.pages())) {
    const text = await page.evaluate(() => document.body.innerText).catch(String);
    console.log(`--- ${page.url()}\n${text.replace(/\s*\n\s*/g, '\n').slice(0, 1500)}`);
  }
}

/** Before time jumps, what is under way gets its answer: else it runs into its own time limit. */
function letRequestsFinish(page: Page): void {
  const open = new Set<unknown>();
  page.on('request', (request) => open.add(request));
  for (const end of ['requestfinished', 'requestfailed'] as const) {
    page.on(end as 'requestfinished', (request) => open.delete(request));
  }
  const finished = async () => {
    for (let tries = 0; open.size && tries < 100; tries += 1) await new Promise((resolve) => setTimeout(resolve, 50));
  };
  const { clock } = page;
  const [fastForward, runFor] = [clock.fastForward.bind(clock), clock.runFor.bind(clock)];
  clock.fastForward = (ticks) => finished().then(() => fastForward(ticks));
  clock.runFor = (ticks) => finished().then(() => runFor(ticks));
}

/**
 * Once a test has answered a request itself, the browser asks it about every one until the page closes. Told to stop, it
 * loses answers that are under way, and the page waits for them for ever.
 */
function keepIntercepting(page: Page): void {
  const route = page.route.bind(page);
  page.route = async (...answered) => {
    await page.context().route('about:blank', (request) => request.fallback());
    return route(...answered);
  };
}

/** In the page: whether something moves or fades and will come to rest. */
const isMoving = `document.getAnimations().some(
  ({ playState, effect }) => playState === 'running' && effect?.getComputedTiming().endTime !== Infinity
)`;

/** Waits until nothing moves: half faded in, no colour is its own. */
export const untilStill = (page: Page): Promise<unknown> => page.waitForFunction(`!${isMoving}`);

/** What an accessibility scan of the page finds serious, twice in a row: something may move or load during the first. */
export async function seriousFindings(page: Page): Promise<string[]> {
  const isLoaded = await page.evaluate<boolean>(`'axe' in window`);
  if (!isLoaded) await page.evaluate(axe.source);
  for (let before = ''; ;) {
    await untilStill(page);
    // Of an empty record the JSON editor draws an empty tree. To list what is in order takes a tenth of the time.
    const violations = await page.evaluate<AxeResults['violations']>(
      `axe.run({ exclude: '.jse-tree-mode' }, { resultTypes: ['violations'] }).then(({ violations }) => violations)`,
    );
    const findings = violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ help, nodes }) => `${help}: ${nodes.map(({ target }) => target).join()}`);
    if (findings.join() === before) return findings;
    before = findings.join();
  }
}
