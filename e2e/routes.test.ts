/** Opens every address of every brand's shop and of the back office, each table inside one page: all screens have texts. */
import { expect, it } from 'vitest';
import { doors } from '../server/pages/open';
import { useApplication } from './application';
import { addressesOf, applicationOn, show, signInAtOffice } from './screens';

const application = useApplication();
const desktop = { width: 1280, height: 900 };

// The spread adds tenant 3's back office as one more row. It has no phone, so it opens at desktop
// size.
it.each([...doors, { brand: 'Lundo', tenantId: 3, channel: 'admin', phone: undefined } as const])(
  '$brand, $channel',
  async ({ tenantId, channel, phone }) => {
    const page = await application.open(`/open/${tenantId}/${channel}`, phone ? undefined : desktop);
    const running = await applicationOn(page);
    const isOffice = channel === 'admin';
    // Signing in also yields the ids of an order and a rule, which addressesOf puts into the
    // office's paths.
    const given: Record<string, string> = isOffice ? await signInAtOffice(running) : {};
    const addresses = await addressesOf(running, isOffice ? 'admin' : 'shop', given);
    // Without an address the loop below would check nothing and the test would still pass.
    expect(addresses).not.toEqual([]);
    for (const address of addresses) {
      const { screen, screens } = await show(running, address);
      expect(screens, address).toContain(screen);
      // Read again until the marker is gone, with the address named in a failure.
      await expect
        .poll(() => page.evaluate(() => document.body.innerText), { message: address })
        .not.toMatch(/translation missing!/i);
    }
  },
);
