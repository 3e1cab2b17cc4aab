/** A kiosk runs all day without a reload. */
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { manyDrinks, openDrinks } from './manyDrinks';
import { button, kiosk } from './roads';

const { open } = useApplication({ seed: manyDrinks });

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
