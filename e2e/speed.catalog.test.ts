import { expect, it, onTestFinished } from 'vitest';
import { seed } from '../server/seed';
import type { Dish } from '../server/seed/dish';
import { useApplication } from './application';
import { button } from './roads';
import { atMost, countWork, longestFreeze } from './speed';

/** A thousand burgers on the page of burgers, each with choices of its own. */
function manyBurgers(now: Date) {
  const data = seed(now);
  const copies = [6, 100].flatMap((tenantId) => {
    const burgers = data.products.filter((one) => one.tenantId === tenantId && one.departmentId === 1 && one.groups);
    return Array.from({ length: 1000 }, (_, index): Dish => {
      const burger = burgers[index % burgers.length]!;
      // Real pictures are photographs; the drawings that stand in for them cost the page more.
      return { ...burger, id: `burger-${index}`, name: `${burger.name} ${index}`, isActive: true, imageLinks: [] };
    });
  });
  const products = copies.slice(0, 1000).map(({ id }) => id);
  const categories = data.categories.map((page) =>
    page.name === 'Burgere' ? { ...page, elements: [{ objType: 'ProductCatalogList', props: { products } }] } : page,
  );
  return { ...data, products: [...data.products, ...copies], categories };
}

const { open } = useApplication({ seed: manyBurgers });

/** In the page: a fixed piece of work. */
const work = `for (let round = 0; round < 500; round += 1) {
  JSON.parse(JSON.stringify(Array.from({ length: 1000 }, (_, id) => ({ id, name: 'Burger ' + id, price: id / 2 }))));
}`;
/** What a slow phone takes for it, in ms: four times as long as a good computer. */
const slowPhone = 850;

/** In the page: scrolls as a thumb does. Half of the frames took less than the answer, in ms. */
const scroll = `(async () => {
  const times = [performance.now()];
  while (times.length <= 100) {
    scrollBy(0, 60);
    await new Promise(requestAnimationFrame);
    times.push(performance.now());
  }
  return times.slice(1).map((time, index) => time - times[index]).sort((one, two) => one - two)[50];
})()`;

it.each([
  ['Brixo', '/open/6/browser', []],
  ['Vorlen', '/open/100/mobileBrowser', ['Næste']],
])('%s shows a thousand products on a slow phone', { retry: 2 }, async (_brand, door, buttons) => {
  const page = await open(door);
  onTestFinished(() => page.close());
  await page.goto(new URL('/shop-selection', page.url()).href);
  const shop = page.locator('.shop:enabled').first();
  await shop.waitFor();
  const session = await page.context().newCDPSession(page);
  const rate = Math.max(1, slowPhone / (await longestFreeze(page, () => page.evaluate(work))));
  await session.send('Emulation.setCPUThrottlingRate', { rate });

  const freeze = await longestFreeze(page, async () => {
    await shop.click();
    for (const name of buttons) await button(page, name).click();
    await page.locator('.tile').nth(50).waitFor({ state: 'attached' });
  });
  expect(freeze, 'ms that the page stood still').toBeLessThan(atMost(450));
  expect(await page.evaluate<number>(scroll), 'ms for a frame').toBeLessThan(atMost(30));
  const quantity = await button(page, /^Tilføj .* 0$/).evaluate(async (plus: HTMLElement) => {
    const tile = plus.closest('.tile');
    plus.click();
    await new Promise(plus.ownerDocument.defaultView!.requestAnimationFrame);
    return tile?.querySelector('output')?.textContent;
  });
  expect(quantity, 'in the next frame').toBe('1');

  await session.send('Emulation.setCPUThrottlingRate', { rate: 1 });
  const tiles = page.locator('.tile');
  let before = 0;
  const drawn = await countWork(page, async () => {
    before = await tiles.count();
    await page.locator('.tiles.empty').first().waitFor({ state: 'detached' });
  });
  expect(drawn.calls / ((await tiles.count()) - before), 'calls for a tile').toBeLessThan(2000);
  const scrolled = await countWork(page, () => page.evaluate(scroll));
  expect(scrolled.calls / 100, 'calls for a frame').toBeLessThan(200);
  expect(drawn.searches + scrolled.searches, 'searches for a style').toBe(0);
});
