/** Staff go from the back office to the shop and back without a page load: neither may change how the other looks. */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { untilStill, useApplication } from './application';
import { applicationOn, show, signInAtOffice } from './screens';

const { open } = useApplication();

async function looks(page: Page): Promise<string[]> {
  await page.locator('main h1').first().waitFor();
  // Long forms are drawn bit by bit.
  let drawn = 0;
  const isWhole = async () => drawn === (drawn = await page.locator('#APPROOT *').count());
  await expect.poll(isWhole, { interval: 500 }).toBe(true);
  await untilStill(page);
  return page.evaluate(() => {
    const properties = ['font', 'color', 'background-color', 'border', 'padding', 'margin', 'display', 'cursor'];
    const elements = [...document.querySelectorAll('#APPROOT *')].map((element) => {
      const style = getComputedStyle(element);
      const look = properties.map((name) => `${name}: ${style.getPropertyValue(name)}`);
      // Under a held clock a control may keep the names of a transition that is over.
      const names = element.getAttribute('class')?.replace(/ \S+-transition-\S+/g, '');
      return [element.tagName, names, ...look].join('; ');
    });
    return [...new Set(elements)].sort();
  });
}

it.each([6, 100])('the shop and the back office of tenant %s', async (tenantId) => {
  const page = await open(`/open/${tenantId}/admin`, { width: 1280, height: 900 });
  let running = await applicationOn(page);
  const { orderId } = await signInAtOffice(running, tenantId);
  async function officeLooks(): Promise<string[]> {
    for (const address of [`/admin/orders/${orderId}`, '/admin/shops']) await show(running, address);
    return looks(page);
  }
  const office = await officeLooks();
  for (const address of ['/checkout', '/terms-conditions']) {
    await show(running, address);
    const shopAfterOffice = await looks(page);
    await page.reload();
    running = await applicationOn(page);
    expect(shopAfterOffice, address).toEqual(await looks(page));
    expect(await officeLooks()).toEqual(office);
  }
});
