/*
 * Opens the terms from the profile page and checks in the store that they close once the page is
 * gone.
 */
import { expect, it, vi } from 'vitest';
import { openStore } from '@/store/testStore';
import { showScreen } from '../../shared/pages/testScreen';
import ProfilePage from './ProfilePage-gt2.vue';

vi.hoisted(() => Object.assign(window, { TENANT_ID: 6, CHANNEL_ALIAS: 'mobileBrowser' }));

it('leaves no open text over the next page', async () => {
  const { store } = await openStore({ 'GET /version.json': {} });
  // The v-if takes away the page alone while its host stays mounted, as when the customer goes on.
  const { page, press } = await showScreen(
    { components: { ProfilePage }, props: ['isLeft'], template: '<ProfilePage v-if="!isLeft" />' },
    store,
  );
  await press('Betingelser');
  expect(store.getters.termsAgreementShown).toBe(true);
  await page.setProps({ isLeft: true });
  expect(store.getters.termsAgreementShown).toBe(false);
});
