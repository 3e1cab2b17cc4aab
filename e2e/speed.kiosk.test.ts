/** A kiosk has a slow processor. */
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { manyDrinks, openDrinks } from './manyDrinks';
import { kiosk } from './roads';
import { atMost, longestFreeze } from './speed';

const { open } = useApplication({ seed: manyDrinks });

it('answers each tap in the next frame, with a hundred drinks on the page', { retry: 2 }, async () => {
  const page = await open('/open/100/kiosk', kiosk);
  const session = await page.context().newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await openDrinks(page);
  // Clicks inside the page and reads the quantity one frame later, so the time between test and
  // browser does not count. The result is undefined if the tile has no output by then.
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
  // The fourth drink is untouched by the taps before, so its quantity must go from nothing to 1.
  const freeze = await longestFreeze(page, async () => (quantity = await takeOne(3)));
  // Gives true when the freeze is short enough and otherwise its length, so a failure shows
  // quantity and milliseconds together.
  expect([quantity, freeze < atMost(200) || freeze]).toEqual(['1', true]);
});
