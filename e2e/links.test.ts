/** What customers find where a link can't show them what they came for: something that tells why. */
import type { Page } from 'playwright-core';
import { afterEach, describe, expect, it } from 'vitest';
import type { Settings } from '../server/settings';
import { useApplication } from './application';
import { button, chooseShop, giveEmail, goToBasket, startOrder } from './roads';
import { applicationOn } from './screens';

/**
 * Opens addresses that cannot lead where they should and looks for the text that explains it. The
 * tests share the `settings` object with the application: a test fills in `tenantSettings` before
 * it opens its page, and the hook empties them afterwards. `follow` goes to a link on the same
 * server as the page at hand, so a page has to be open first. The last group concerns a page whose
 * files are fetched only when needed, and what happens if they are gone, out of reach, or already
 * there.
 */
const settings: Partial<Settings> = {};
const { open, mayFail, problems } = useApplication({ settings });
// Only the property is replaced; the object itself must stay the one that was handed to the
// application.
afterEach(() => void (settings.tenantSettings = {}));

const follow = (page: Page, link: string) => page.goto(new URL(link, page.url()).href);
const heading = (page: Page, name: string) => page.getByRole('heading', { name }).waitFor();

async function openPhoneApp(link: string): Promise<Page> {
  // Init scripts run from the next navigation on. This first page gives `follow` a server to
  // resolve against, and the bridge is then in place before the application's own scripts run.
  const page = await open('/404.html');
  await page.addInitScript(() => {
    localStorage['tenant'] = '6';
    Object.assign(window, { phoneBridge: { platformId: 'ios', version: '2.9.0', ready: true } });
  });
  await follow(page, link);
  return page;
}

it('a channel that does not exist: the customer can put it right', async () => {
  const page = await open('/open/6/browser');
  // The browser keeps the channel: the next address fails too.
  for (const link of ['/?channelAlias=foo', '/']) {
    await follow(page, link);
    await page.getByText('Et forkert link').waitFor();
    await expect.poll(() => problems.join()).toContain('InvalidChannel');
  }
  mayFail();
  await button(page, 'Clear local storage').click();
  await page.waitForSelector('[data-screen]', { state: 'attached' });
});

it.each(['/open/6/browser', '/open/100/mobileBrowser'])('an address that no page has, %s', async (door) => {
  const page = await open(door);
  await follow(page, '/burgers/of/last/year');
  await heading(page, 'Siden findes ikke');
  await page.getByRole('link', { name: 'Gå til forsiden' }).click();
  await button(page, /^Bestil/)
    .first()
    .waitFor();
});

it('a shop that is switched off', async () => {
  settings.tenantSettings = { isTenantUnavailable: true, tenantUnavailableCustomText: 'Vi er tilbage kl. 14.' };
  const page = await open('/open/6/browser');
  await heading(page, 'Appen er midlertidigt ikke tilgængelig');
  await page.getByText('Vi er tilbage kl. 14.').waitFor();
  // The same settings still apply here, yet the office asks for its password: switching off the
  // shop does not lock out staff.
  await follow(page, '/admin');
  await page.getByLabel('Adgangskode').waitFor();
});

it('a phone app that is too old', async () => {
  // The parts must be compared as numbers: 9 is less than 10, so 2.9.0 is too old, while as text
  // "2.9.0" would sort after "2.10.0".
  settings.tenantSettings = { minimumMobileVersion: { ios: '2.10.0', android: '1.0.0' } };
  const page = await openPhoneApp('/#/checkout');
  await heading(page, 'Opdater');
  expect(page.url()).toContain('/#/obsolete-version');
});

it('the shop, also in a partner’s frame where the browser stores nothing', async () => {
  const page = await open('/404.html');
  await page.addInitScript(() => {
    // The getter throws as soon as the property is read, so even testing whether storage exists
    // fails unless the application catches it.
    const refuse = () => {
      throw new DOMException('The operation is insecure.', 'SecurityError');
    };
    for (const name of ['localStorage', 'sessionStorage']) {
      Object.defineProperty(window, name, { get: refuse, configurable: true });
    }
  });
  await follow(page, '/?from=vorlen');
  await button(page, 'Bestil').click();
  await chooseShop(page, 'Nørreport');
});

describe('a page that has yet to be fetched', () => {
  // Without waiting inside the page: it may leave.
  const goToTerms = (running: Awaited<ReturnType<typeof applicationOn>>) =>
    running.evaluate(({ $router }) => void $router.push('/terms-conditions').catch(() => undefined));

  it.each([
    ['in a browser', () => open('/open/6/browser')],
    ['in the phone app', () => openPhoneApp('/#/')],
  ])('comes anew when a deployment has replaced its files, %s', async (_where, start) => {
    const page = await start();
    let isOld = true;
    await page.route('**/assets/TradingConditions*', (request) =>
      isOld ? request.fulfill({ status: 404 }) : request.fallback(),
    );
    const running = await applicationOn(page);
    // Stays true through requests for scripts and data, turns false with the first request for a
    // document, and cannot turn back. It is registered after the application is running, so the
    // first load does not count.
    page.on('request', (request) => void (isOld &&= !request.isNavigationRequest()));
    await goToTerms(running);
    await heading(page, 'Handelsbetingelser for Brixo');
    // Shows that the heading came by loading the document anew, not by some second try within the
    // old page.
    expect(isOld).toBe(false);
    mayFail();
  });

  it('leaves customers without a connection where they are', async () => {
    const page = await open('/open/6/browser');
    const running = await applicationOn(page);
    // What is still being fetched must arrive first, or cutting the connection would break more
    // than the page in question.
    await page.waitForLoadState('networkidle');
    await page.context().setOffline(true);
    const notice = page.getByText('Siden kunne ikke hentes. Tjek din forbindelse, og prøv igen.');
    // The notice goes away by itself, so watching for it has to begin together with the
    // navigation.
    await Promise.all([notice.waitFor(), goToTerms(running)]);
    await button(page, 'Bestil uden login').waitFor();
    await page.context().setOffline(false);
    await notice.waitFor({ state: 'detached' }); // a kiosk has nobody to close it
    await page.close();
    mayFail();
  });

  it('is there already on the way to an order, for who loses the connection after the first dish', async () => {
    const page = await open('/open/6/browser');
    // Set up before the order starts, because the file may arrive at any moment while `startOrder`
    // is running.
    const lastStep = page.waitForResponse(/ShoppingCartStepUserData/);
    // Until a request has been seen, the difference below is minus infinity, so silence before the
    // first one does not pass as quiet.
    let askedAt = Infinity;
    page.on('request', () => void (askedAt = performance.now()));
    await startOrder(page, 'Softice');
    await lastStep;
    // Each request resets the time: with the last one at 5000 ms, this passes once the clock is
    // beyond 6000. Only then are the files for the coming steps taken to be there, and the
    // connection can go.
    await expect.poll(() => performance.now() - askedAt).toBeGreaterThan(1000);
    await page.context().setOffline(true);
    await goToBasket(page);
    await button(page, 'Næste').click();
    await giveEmail(page);
    mayFail();
  });
});
