/** Opens every address of every route table, each table inside one page, and finds the screen that it names. */
import { expect, it } from 'vitest';
import { useApplication } from './application';
import { addressesOf, applicationOn, show, signInAtOffice } from './screens';

const application = useApplication();
const kiosk = { width: 1920, height: 1076 };
const desktop = { width: 1280, height: 900 };

it.each([
  ['gt2 for Brixo', '/open/6/browser', undefined],
  ['gt2 for Vorlen', '/open/100/mobileBrowser', undefined],
  ['gt3 on a kiosk', '/open/100/kiosk', kiosk],
  ['gt3 on a desktop', '/open/100/desktopBrowser', desktop],
  ['gtDemo', '/open/1/browser', undefined],
  ['the default template', '/open/3/browser', desktop],
  ['the back office', '/open/3/admin', desktop],
])('%s', async (_table, door, size) => {
  const page = await application.open(door, size);
  const running = await applicationOn(page);
  const isOffice = door.endsWith('admin');
  const given: Record<string, string> = isOffice ? await signInAtOffice(running) : {};
  const addresses = await addressesOf(running, isOffice ? 'admin' : 'shop', given);
  expect(addresses).not.toEqual([]);
  for (const address of addresses) {
    const { screen, screens } = await show(running, address);
    expect(screens, address).toContain(screen);
  }
});
