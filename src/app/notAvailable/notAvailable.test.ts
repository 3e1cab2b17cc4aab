/*
 * Mounts the two unavailable pages with a hand-made store of just two getters, and checks which
 * text a guest reads for a platform and its settings, and that the button calls the redirect.
 */
import { mount } from '@vue/test-utils';
import { expect, it, vi } from 'vitest';
import { storeKey } from '@/store/core';
import SiteNotAvailableTid100 from './SiteNotAvailableTid100.vue';
import SiteNotAvailableTid3 from './SiteNotAvailableTid3.vue';

const siteNotAvailableRedirect = vi.fn();
const show = (page: typeof SiteNotAvailableTid3, platform: string, tenantSettings: object) =>
  mount(page, {
    props: { siteNotAvailableRedirect, platform },
    global: { provide: { [storeKey as symbol]: { getters: { tenantSettings, imageCDNRoot: '/images' } } } },
  });
/**
 * The opening words of the standard text, enough to tell it from a custom one.
 */
const updating = 'Vi er i gang med at opdatere';

// The two pages choose differently on a phone. Tid3 takes the text of that platform and ignores
// the web's, while Tid100 takes the web's text even on iOS. An empty text counts as none.
it.each([
  [SiteNotAvailableTid3, '', { tenantUnavailableCustomText: 'Vi flytter' }, 'Vi flytter'],
  [SiteNotAvailableTid3, 'android', { tenantUnavailableCustomText: 'Vi flytter' }, updating],
  [SiteNotAvailableTid3, 'android', { tenantUnavailableCustomTextAndroid: 'Ny app' }, 'Ny app'],
  [SiteNotAvailableTid100 as never, 'ios', { tenantUnavailableCustomTextIos: 'Ny app' }, updating],
  [SiteNotAvailableTid100 as never, 'ios', { tenantUnavailableCustomText: 'Vi flytter' }, 'Vi flytter'],
  [SiteNotAvailableTid100 as never, '', { tenantUnavailableCustomText: '' }, updating],
])('%o on "%s" with %o says %s', (page, platform, settings, text) => {
  expect(show(page, platform, settings).find('p').text()).toContain(text);
});

it('leads to the brand’s own site', async () => {
  await show(SiteNotAvailableTid3, '', {}).find('button').trigger('click');
  expect(siteNotAvailableRedirect).toHaveBeenCalled();
});
