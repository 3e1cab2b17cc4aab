/*
 * Measures the longest freeze in the office of a brand with 2,000 extra products, on a processor
 * slowed to a quarter of its speed. Each try signs in through a page of its own and walks through
 * price rules, search, a product and its groups, one step after the other. The shortest time of
 * each step is kept across the tries, and the slowest of these must stay within the limit. Tries
 * stop early once it does.
 */
import { expect, it } from 'vitest';
import { seed } from '../server/seed';
import { useApplication } from './application';
import { applicationOn, signInAtOffice } from './screens';
import { atMost, longestFreeze } from './speed';

/** A brand with 2,000 products. */
function largeMenu(now: Date) {
  const { products, ...data } = seed(now);
  const ofTenant = products.filter(({ tenantId }) => tenantId === 6);
  const [drink] = ofTenant.filter(({ name }) => name === 'Appelsinvand');
  // The index makes each id and name unique, and it spreads the copies evenly over departments 1
  // to 4, 500 in each. Number 1999 leaves a remainder of 3 and so lands in department 4.
  const copies = Array.from({ length: 2000 }, (_, index) => ({
    ...drink!,
    id: `copy-${index}`,
    name: `Sodavand nr. ${index}`,
    departmentId: 1 + (index % 4),
  }));
  return { ...data, products: [...products, ...copies] };
}
const { open } = useApplication({ seed: largeMenu });

it('lists, searches and offers 2,000 products without a freeze', async () => {
  const best: Record<string, number> = {};
  const limit = atMost(200);
  const worst = () => Math.max(...Object.values(best));
  // Each time in a new browser window: what opens for the first time takes longest.
  for (let tries = 0; tries < 6 && (!tries || worst() > limit); tries += 1) {
    const page = await open('/open/6/admin', { width: 1280, height: 900 });
    await signInAtOffice(await applicationOn(page), 6);
    await page.goto(new URL('/admin/products/?setBetaMode=1', page.url()).href);
    // Loading the page has replaced the application that signed in, so a new handle is needed for
    // the steps that use its router.
    const running = await applicationOn(page);
    const search = page.getByPlaceholder('Søg efter en vare');
    await search.waitFor();
    const session = await page.context().newCDPSession(page);
    // Slowed only once the search field is there, so that signing in and the first load run at
    // full speed.
    await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });

    const type = async (text: string, found: string) => {
      await search.fill(text);
      await page.getByText(found, { exact: true }).first().waitFor();
    };
    const dialog = page.getByRole('dialog');
    const openDialog = async (button: string) => {
      await page.getByRole('button', { name: button }).click();
      // The last row of the dialog, after the list of products.
      await dialog.locator('.jse-main').last().waitFor({ state: 'attached' });
    };
    const closeDialog = async () => {
      await page.keyboard.press('Escape');
      await dialog.waitFor({ state: 'detached' });
    };
    // The steps run in the order written, and each starts where the one before it ended. A dialog
    // must be closed before the next step, and openProduct needs the list that narrow has left.
    const steps: Record<string, () => Promise<unknown>> = {
      // Moves with the application's own router. Loading the address instead would start the
      // application anew and measure that.
      leave: () => running.evaluate(({ $router }) => $router.push('/admin/priceRules')),
      openRule: () => openDialog('Ny prisregel'),
      closeRule: closeDialog,
      open: async () => {
        await running.evaluate(({ $router }) => $router.push('/admin/products/'));
        await search.waitFor();
      },
      search: () => type('sodavand', 'Sodavand nr. 1003'),
      narrow: () => type('nr. 1999', 'Sodavand nr. 1999'),
      openProduct: async () => {
        // Opens the product by keyboard alone: the arrow moves from the search field into the
        // list, and Enter takes the product found there.
        await search.press('ArrowDown');
        await page.keyboard.press('Enter');
        await page.getByRole('button', { name: 'Ny gruppe' }).waitFor();
      },
      openGroup: () => openDialog('Ny gruppe'),
      closeGroup: closeDialog,
    };
    for (const [step, act] of Object.entries(steps)) {
      best[step] = Math.min(best[step] ?? Infinity, await longestFreeze(page, act));
    }
    await page.close();
  }
  expect(worst(), JSON.stringify(best)).toBeLessThan(limit);
}, 180_000);
