/** A new customer's first page on a slow phone, held against a bare page that is as heavy. */
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { useApplication } from './application';
import { button } from './roads';
import { atMost } from './speed';

const { open } = useApplication();

const slowNetwork = { offline: false, latency: 150, downloadThroughput: 1.6e6 / 8, uploadThroughput: 0.75e6 / 8 };

/** How long the page takes until it shows something, in ms, and how many bytes have come by then. */
async function visit(page: Page, address: string, isShown: (page: Page) => Promise<unknown>) {
  const session = await page.context().newCDPSession(page);
  let bytes = 0;
  const asked: string[] = [];
  session.on('Network.requestWillBeSent', ({ request: { url } }) => void (url.includes('/api/') && asked.push(url)));
  session.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength));
  await session.send('Network.enable');
  await session.send('Network.emulateNetworkConditions', slowNetwork);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  const start = performance.now();
  await page.goto(address, { waitUntil: 'commit' });
  await isShown(page);
  const time = performance.now() - start;
  expect(asked, 'what the page asked for ahead is asked for again').toEqual([...new Set(asked)]);
  await page.context().close();
  return { time, bytes };
}

async function visitShop() {
  const page = await open('/404.html'); // of the same site, and fetches nothing else
  await page.evaluate("localStorage.setItem('tenant', '6'); localStorage.setItem('channel', 'browser')");
  return visit(page, new URL('/', page.url()).href, () => button(page, 'Bestil uden login').waitFor());
}

/** One page with one script that only says that it is there. */
async function visitBarePage(bytes: number) {
  const script = `/*${randomBytes(bytes)
    .toString('latin1')
    .replace(/[^ -)+-~]/g, 'x')}*/ document.body.append('Her')`;
  const server = createServer(({ url }, answer) => {
    if (url === '/script.js') answer.setHeader('content-type', 'text/javascript').end(script);
    else
      answer
        .setHeader('content-type', 'text/html')
        .end('<link rel=icon href=data:><body><script src=script.js></script>');
  });
  await once(server.listen(0, 'localhost'), 'listening');
  onTestFinished(() => void server.close());
  const page = await open('/404.html');
  const address = `http://localhost:${(server.address() as AddressInfo).port}/`;
  return visit(page, address, () => page.getByText('Her').waitFor());
}

it('comes soon', async () => {
  const limit = atMost(1.8);
  // Other programs hold up the browser too: the best of some tries counts.
  let best = Infinity;
  for (let tries = 0; tries < 6 && best > limit; tries += 1) {
    const shop = await visitShop();
    const bare = await visitBarePage(shop.bytes);
    best = Math.min(best, shop.time / bare.time);
  }
  expect(best, 'times as long as the bare page').toBeLessThan(limit);
});
