/** A kiosk runs all day without a reload, on a slow processor. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { seed } from '../server/seed';
import type { Dish } from '../server/seed/dish';
import { useApplication } from './application';
import { button, kiosk } from './roads';
import { atMost, longestFreeze } from './speed';

/** A hundred drinks on the kiosks' page of drinks. */
function manyDrinks(now: Date) {
  const data = seed(now);
  const drinks = data.products.filter(
    ({ tenantId, unit, isActive }) => tenantId === 100 && unit === 'single' && isActive,
  );
  const copies = Array.from({ length: 100 }, (_, index): Dish => {
    const drink = drinks[index % drinks.length]!;
    return { ...drink, id: `drink-${index}`, name: `${drink.name} ${index}`, options: {} };
  });
  const rows = Array.from({ length: 34 }, (_, row) => ({
    objType: 'GridBlockElement',
    template: 'T3c',
    items: copies.slice(row * 3, row * 3 + 3).map(({ id }) => ({ id_ref: id })),
  }));
  const categories = data.categories.map((page) =>
    page.name === 'Drikkevarer' && page.channels?.includes('kiosk') ? { ...page, elements: rows } : page,
  );
  return { ...data, products: [...data.products, ...copies], categories };
}

const { open } = useApplication({ seed: manyDrinks });
async function openDrinks(page: Page): Promise<void> {
  await button(page, 'Spis her').click();
  await page.getByRole('link', { name: 'Drikkevarer' }).click();
  await page.locator('.product').nth(99).waitFor({ state: 'attached' });
}

it('answers each tap in the next frame, with a hundred drinks on the page', { retry: 2 }, async () => {
  const page = await open('/open/100/kiosk', kiosk);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await openDrinks(page);
  const takeOne = (index: number) =>
    page
      .locator('.product')
      .nth(index)
      .evaluate(async (tile: HTMLElement) => {
        tile.querySelector<HTMLElement>('.add')!.click();
        await new Promise(tile.ownerDocument.defaultView!.requestAnimationFrame);
        return tile.querySelector('output')?.textContent;
      });
  // The first taps load what a basket needs.
  for (const index of [0, 1, 2]) await takeOne(index);
  let quantity;
  const freeze = await longestFreeze(page, async () => (quantity = await takeOne(3)));
  expect([quantity, freeze < atMost(200) || freeze]).toEqual(['1', true]);
});

it('keeps nothing of the customers who have left', async () => {
  const page = await open('/open/100/kiosk', kiosk);
  const session = await page.context().newCDPSession(page);
  const serve = async (customers: number) => {
    for (let customer = 0; customer < customers; customer += 1) {
      await openDrinks(page);
      await button(page, /^Tilføj .* 3$/).click();
      await button(page, 'Afbryd bestilling').click();
      await button(page, 'Ja, afbryd').click();
    }
    await session.send('HeapProfiler.collectGarbage');
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6;
  };
  // The browser's own memory grows now and then; what is kept of customers grows with each of them.
  const used = [await serve(5)];
  const growth = () => used.at(-1)! - used.at(-2)!;
  do used.push(await serve(15));
  while (growth() >= 1 && used.length < 4);
  expect(growth(), `MB for fifteen customers, of ${used.join(', ')}`).toBeLessThan(1);
}, 180_000);
