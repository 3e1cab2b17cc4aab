/** Whoever plans a party on an old phone leafs through the largest page of Marvik's, and opens the dish that asks most. */
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { button } from './roads';
import { atMost, longestFreeze } from './speed';

const { open } = useApplication();

it('opens a page of the menu and a dish without a freeze', { retry: 2 }, async () => {
  const page = await open('/open/2/browser');
  await page.locator('.product-tile').first().waitFor();
  await button(page, 'Menu').click();
  const link = page.getByRole('dialog').getByRole('link', { name: 'Buffet og menuer' });
  await link.waitFor();
  const session = await page.context().newCDPSession(page);
  // The processor is slowed only once the link stands ready, so the shop's first load isn't held
  // back; both measured steps are.
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });

  const dish = page.locator('.product-tile', { hasText: 'Festmenu fra disken' });
  // The wait belongs to the measured part: drawing the list as far as the dish counts too, not
  // just the click.
  const menu = await longestFreeze(page, async () => {
    await link.click();
    await dish.waitFor();
  });
  const choices = await longestFreeze(page, async () => {
    await dish.click();
    await page.getByText('Kransekage').waitFor();
  });
  // The worse step decides: freezes of 200 and 450 ms count as 450, which passes below 500 at a
  // tolerance of 1.
  expect(Math.max(menu, choices), 'ms that the page stood still').toBeLessThan(atMost(500));
});
